import { BIZ, type Biz, legalName, ruOrg } from '#data';
import { byItself, whenLoaded, workWeek, xChanged, xCreate, xUpdate } from '#records';

type Former = Biz & { inn?: string; kpp?: string; ogrn?: string; reg?: string; inc?: number };

// Older versions have kept the company of a new business with that business, and what people changed of the head company in
// the settings.
whenLoaded(() => {
  const silent = { quiet: true, silent: true, norefresh: true } as const;
  for (const biz of BIZ as Former[]) {
    const { id, name, lead, city, type, inn, kpp = '', ogrn = '', reg = 'osno' } = biz;
    if (!inn) continue;
    byItself(() =>
      xCreate(
        'rulegal',
        { n: legalName(name), inn, kpp, ogrn, reg, dir: lead, addr: city, what: type, st: 'active', biz: id },
        silent,
      ),
    );
    for (const k of ['inn', 'kpp', 'ogrn', 'reg', 'inc'] as const) delete biz[k];
    xChanged('biz', id);
  }
  const { n, b: inn, addr, ...week } = workWeek.get() as Record<'n' | 'b' | 'addr', string | undefined>;
  const own = Object.entries({ n, inn, addr }).filter(([, value]) => value !== undefined);
  if (!own.length) return;
  byItself(() => xUpdate('rulegal', ruOrg().id, Object.fromEntries(own), silent));
  workWeek.set(week);
});
