import { go } from '#shell';

/** Former tabs of this module, and where they are by now: stored links may still name them. */
export const ERP_MOVED: Record<string, readonly [route: string, tab: string] | undefined> = {
  purchase: ['procurement', 'po'],
  suppliers: ['procurement', 'suppliers'],
  logistics: ['logistics', 'overview'],
};

go.wrap((inner) => (route, tab) => {
  const moved = route === 'erp' && tab && Object.hasOwn(ERP_MOVED, tab) && ERP_MOVED[tab];
  if (moved) inner(...moved);
  else inner(route, tab);
});
