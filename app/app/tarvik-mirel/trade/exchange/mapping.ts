/*
 * Shows which object of the accounting system stands for each object here, and lets people change
 * it. The section on show is kept in `S.ocMapG`, which its action sets before `refresh`. An edit
 * goes through `match`, so correcting a row here also settles the exchange error that points to
 * it.
 */
import { type Mapping, OC_MAP, OC_MAP_ST } from '#data';
import { A, eachUser, html, type Markup, panel, pillOf, S, seg, tableHTML, toast } from '#kit';
import { changeButton, guardChange, xAsk, xGet } from '#records';
import { refresh } from '#shell';
import { match } from './errors.ts';

declare module '#kit/state/state.ts' {
  interface State {
    /** The section of the mapping on show; empty for all. */
    ocMapG: string;
  }
}
eachUser(() => {
  S.ocMapG = '';
});

/** The name of an object here, as people have it now. */
export function nameOf({ a, rec }: Mapping): string {
  // Without `rec`, or when its record is gone or has no name, the name stored in the mapping is
  // used.
  const name = rec && xGet(...rec)?.n;
  if (!name) return a;
  // Goods carry their code in front: `rec` of `['sku', 'A-1']` with the name "Кофе" gives "A-1
  // Кофе". Other records give the name alone.
  return rec[0] === 'sku' ? `${rec[1]} ${name}` : name;
}

/** What the objects of this system are in the accounting system. */
export function mapping(): Markup {
  // Taken from the whole mapping rather than the filtered rows, so the other sections stay on
  // offer; a `Set` keeps the order of first appearance.
  const groups = [...new Set(OC_MAP.map(({ g }) => g))];
  return html`<div class="stack">
    ${seg([['', 'Все'], ...groups.map((group) => [group, group] as const)], S.ocMapG, 'ocMapG', {}, 'Раздел')}
    ${panel(
      null,
      tableHTML(
        [
          { l: 'Раздел', cls: 'extra', r: ({ g }) => html`<span class="muted">${g}</span>` },
          { l: 'В Tarvik Mirel', r: (one) => html`<b>${nameOf(one)}</b>` },
          { l: 'В 1С', k: 'b' },
          { l: 'Как сопоставлено', r: ({ st }) => pillOf(OC_MAP_ST, st) },
          {
            l: '',
            r: (one) =>
              changeButton('onec', 'Изменить', { cls: 'sm', a: 'ocMapEdit', data: { id: one.id }, about: nameOf(one) }),
          },
        ],
        OC_MAP.filter(({ g }) => !S.ocMapG || g === S.ocMapG),
      ),
      { flush: true },
    )}
  </div>`;
}

A.ocMapG = ({ dataset: { v = '' } }) => {
  S.ocMapG = v;
  refresh();
};

A.ocMapEdit = ({ dataset }) => {
  const one = OC_MAP.find(({ id }) => id === dataset.id);
  // An unknown row ends this before the right to change is asked.
  if (!one || !guardChange('onec')) return;
  // A dash marks a row without a counterpart. It is turned into an empty field, so that the
  // required entry has to be typed and the dash is not saved as a name.
  xAsk({
    title: 'Сопоставление',
    sub: `${one.g}: ${nameOf(one)}`,
    ok: 'Сохранить',
    fields: [{ k: 'b', l: 'Объект в 1С', req: true, max: 100, w: 2, def: one.b === '—' ? '' : one.b }],
    onOk({ b }) {
      // No status is passed, so the row becomes `manual`, even if it was matched automatically
      // before.
      match(one.id, b);
      refresh();
      toast('Сопоставление сохранено');
    },
  });
};
