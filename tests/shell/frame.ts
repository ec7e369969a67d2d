import { closeDrawer, closeModal, closePop, html, MODALS, pageHead, S } from '#kit';
import { mod, renderApp } from '#shell';
import '#kit/styles.css';
import '#shell/styles.css';

for (const id of ['dashboard', 'crm', 'hr'] as const)
  mod({
    id,
    name: { dashboard: 'Командный центр', crm: 'CRM', hr: 'Персонал' }[id]!,
    icon: 'box',
    perm: ({ dashboard: 'Командный центр', crm: 'CRM', hr: 'HR' } as const)[id],
    tabs:
      id === 'crm'
        ? [
            ['list', 'Сделки'],
            ['board', 'Доска'],
          ]
        : undefined,
    render: (tab) => html`${pageHead(id)}<p id="tab">${tab}</p><input id="typed">`,
  });

/** Puts a fresh page with three modules into the window, signed in and on the dashboard. */
export function start(): void {
  closePop();
  closeDrawer();
  while (MODALS.length) closeModal(true);
  document.body.innerHTML = '<div id="app"></div>';
  Object.assign(S, { route: 'dashboard', tab: null, logged: true, cop: false, copMsgs: [] });
  renderApp();
}

export { text } from '../page/read.ts';

/** Presses a key as the layout in use would report it. */
export const press = (code: string, key: string, held: KeyboardEventInit = {}): boolean =>
  (document.activeElement ?? document.body).dispatchEvent(
    new KeyboardEvent('keydown', { code, key, bubbles: true, cancelable: true, ...held }),
  );
