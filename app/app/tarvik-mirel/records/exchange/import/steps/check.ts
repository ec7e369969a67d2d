/*
 * Builds the step between reading and writing from the rows that readRows has judged. The figures,
 * the list of errors, the choice for matches and the preview all come from wizard.checked. Another
 * choice goes to xImpTwin, which has the rows checked again and this step redrawn, while the
 * button leads on to the writing.
 */
import { btn, html, kpi, type Markup, note, pill, tableHTML } from '#kit';
import type { Ent } from '../../../descriptor/descriptor.ts';
import { ENT } from '../../../descriptor/registry.ts';
import { xPlain } from '../../../engine/plain.ts';
import { idLabel } from '../../cells.ts';
import type { ImportRow } from '../read-rows.ts';
import type { Step, Wizard } from '../wizard.ts';

/**
 * Expects rows with at least one message and shows the first of each. Of eight such rows, five are
 * listed and the last line speaks of 3 more.
 */
const errors = (rows: readonly ImportRow[]): Markup =>
  note(
    'alert',
    html`${rows.slice(0, 5).map(({ at, wrong }) => html`<div>Строка ${at}: ${wrong[0]}</div>`)}${
      rows.length > 5 && html`<div>и ещё ${rows.length - 5}</div>`
    }`,
    'err',
  );

/**
 * The key needn't be among the fields, and then idLabel names it.
 */
const labelOf = (d: Ent, k: string): string => d.F[k]?.l ?? idLabel(d);

/** What to do with rows whose record exists already. */
function twins({ t, onTwin, checked }: Wizard): Markup {
  const d = ENT[t]!;
  // Some rows may be matched by their id and others by another field, so the legend can name two
  // fields, each once.
  const by = new Set(checked.flatMap(({ twin, by }) => (twin && by ? [`«${labelOf(d, by)}»`] : [])));
  // The values must be those of OnTwin, as xImpTwin takes them over without a check.
  const choices = [
    ['skip', 'Пропустить, оставить как есть'],
    ['update', 'Обновить существующие записи'],
    ['create', 'Создать как новые'],
  ];
  return html`<fieldset class="choices">
    <legend>Что делать с совпадениями по ${by.size > 1 ? 'полям' : 'полю'} ${[...by].join(' и ')}</legend>
    ${choices.map(
      ([v, label]) =>
        html`<label><input type="radio" name="xImpTwin" value="${v}" data-ch="xImpTwin"${v === onTwin && html` checked`}> ${label}</label>`,
    )}
  </fieldset>`;
}

function preview({ t, map, checked }: Wizard): Markup {
  const d = ENT[t]!;
  // An error goes before a match: a row with both shows as an error.
  const state = ({ wrong, twin }: ImportRow) =>
    wrong.length ? pill('Ошибка', 'err') : twin ? pill('Совпадение', 'warn') : pill('Новая', 'ok');
  // Only the first four columns in use are shown, but i stays the place in the file, which cells
  // needs. If the first of three columns is left out, the others keep 1 and 2.
  const columns = map.flatMap((k, i) => (k ? [{ k, f: d.F[k], i }] : [])).slice(0, 4);
  return tableHTML(
    [
      { l: 'Строка', k: 'at' },
      ...columns.map(({ k, f, i }) => ({
        l: labelOf(d, k),
        cls: k === d.key ? 'record-id' : '',
        // What is wrong shows as it stands in the file.
        r: ({ twin, values, wrong, cells }: ImportRow) =>
          wrong.length || !f ? cells[i] : xPlain(f, { ...twin, ...values }[f.k]),
      })),
      { l: 'Статус', r: (row) => [state(row), row.wrong.map((message) => html`<small>${message}</small>`)] },
    ],
    checked.slice(0, 30),
    { cls: 'dense', maxh: 320 },
  );
}

/** Shows what the file comes to before anything is written. */
export const checkStep: Step = (wizard) => {
  const { checked } = wizard;
  const bad = checked.filter(({ wrong }) => wrong.length);
  const ready = checked.length - bad.length;
  // A part of the ready rows, not a third group: of ten rows with two wrong and three good
  // matches, eight are ready and three known.
  const known = checked.filter(({ twin, wrong }) => twin && !wrong.length).length;
  return {
    body: html`<div class="kpis">
        ${kpi({ label: 'Готово к импорту', value: ready })}
        ${kpi({ label: 'С ошибками', value: html`<span class="${bad.length && 'toned err'}">${bad.length}</span>` })}
        ${kpi({ label: 'Похожи на существующие', value: known })}
      </div>
      ${bad.length > 0 && errors(bad)}${checked.some(({ twin }) => twin) && twins(wizard)}
      ${preview(wizard)}`,
    foot: btn(`Импортировать ${ready}`, {
      cls: 'pri',
      a: 'xImpNext',
      disabled: !ready,
    }),
  };
};
