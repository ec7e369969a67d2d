/*
 * Shows the figures and face values of the gift certificates and lets people issue more. The
 * button names the action `certIssue`, whose dialog passes the new total to `changeLoyalty`;
 * `refresh` then draws the panel with it.
 */
import { A, count, fmx, html, inFull, type Markup, panel, plural, stats, toast } from '#kit';
import { changeButton, guardChange, whole, xAsk } from '#records';
import { refresh } from '#shell';
import { changeLoyalty, loyalty } from './loyalty.ts';

/** The gift certificates: how many there are, and what they are worth. */
export function certificates(): Markup {
  const { issued, sold, used, nom } = loyalty().certs;
  const figures = stats([
    ['Выпущено', fmx(issued)],
    ['Продано', fmx(sold)],
    ['Погашено', fmx(used)],
  ]);
  return panel(
    'Подарочные сертификаты',
    html`<div class="stack">${figures}
      <p>Номиналы ${nom.map(inFull).join(', ')}. При продаже сертификата — чек по <span class="num">54-ФЗ</span> с признаком «аванс», при погашении — чек «полный расчёт» с зачётом аванса.</p></div>`,
    { cls: 'c6', acts: changeButton('trade', 'Выпустить', { icon: 'plus', cls: 'sm', a: 'certIssue' }) },
  );
}

A.certIssue = () => {
  if (!guardChange('trade')) return;
  const { nom } = loyalty().certs;
  // The second face value is chosen at first, so the list needs two for a default.
  xAsk({
    title: 'Выпуск подарочных сертификатов',
    ok: 'Выпустить',
    fields: [
      {
        k: 'sum',
        l: 'Номинал',
        t: 'select',
        seg: true,
        opts: nom.map((sum) => [sum, inFull(sum)] as const),
        def: nom[1],
      },
      { k: 'q', l: 'Количество', t: 'number', req: true, min: 1, max: 5000, check: whole, def: 100 },
    ],
    onOk({ sum, q }) {
      // `changeLoyalty` replaces the value, so it needs the total: 1000 and 100 more make 1100.
      // The count is read again here and not when the dialog opens, so that certificates issued in
      // between aren't lost.
      changeLoyalty({ issued: loyalty().certs.issued + q });
      refresh();
      const made = `${plural(q, 'Выпущен', 'Выпущено', 'Выпущено')} ${count(q, 'сертификат', 'сертификата', 'сертификатов')}`;
      toast(`${made} по ${inFull(sum)}. Коды загружены на кассы`);
    },
  });
};
