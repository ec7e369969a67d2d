/*
 * Draws the exchange log as a table of its first `SHOWN` packages, each with a button to download
 * it. The button carries only the package id; `A.ocPkg` looks the package up again and builds the
 * XML at the click, not while drawing.
 */
import { OC_LOG } from '#data';
import { A, ago, btn, fnum, html, type Markup, panel, pill, tableHTML } from '#kit';
import { saveFile } from '#records';
import { packageFile } from './package-file.ts';
import { SHOWN } from './packages.ts';

/** What has gone over lately. */
export const log = (): Markup =>
  panel(
    null,
    tableHTML(
      [
        { l: 'Пакет', r: ({ id }) => html`<code>${id}</code>` },
        { l: 'Когда', r: ({ at }) => ago(at) },
        { l: 'В 1С', k: 'out', num: true },
        { l: 'Из 1С', k: 'in', num: true },
        { l: 'Длительность', num: true, cls: 'extra', r: ({ dur }) => `${fnum(dur, 1)} с` },
        { l: 'Результат', r: ({ err }) => (err ? pill('С ошибками', 'warn') : pill('Загружен', 'ok')) },
        {
          l: '',
          w: 152,
          r: ({ id }) => btn('Скачать XML', { cls: 'sm', icon: 'download', a: 'ocPkg', data: { id }, about: id }),
        },
      ],
      OC_LOG.slice(0, SHOWN),
    ),
    { flush: true },
  );

A.ocPkg = ({ dataset }) => {
  // The whole log is searched, not just the rows on show, so a package that newer ones have pushed
  // out of the table can still be saved.
  const one = OC_LOG.find(({ id }) => id === dataset.id);
  if (one) void saveFile(`Пакет_обмена_${one.id}.xml`, packageFile(one));
};
