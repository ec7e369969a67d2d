/*
 * Shows which systems hold personal data and whether each keeps it in Russia, and lets a breach be
 * marked as fixed. The `ok` flag drives it all: the pill, whether a row has a button, and whether
 * A.pdFix accepts the press. The action keeps the new state through keepSystem and then has the
 * page drawn again.
 */
import { PD_SYS, type PdSystem } from '#data';
import { A, fmx, html, type Markup, panel, pill, tableHTML, toast } from '#kit';
import { changeButton, guardChange, keptTable } from '#records';
import { refresh } from '#shell';

const keepSystem = keptTable('pdSystems', PD_SYS, 'id');

const localisation = ({ ok, note }: PdSystem): Markup =>
  html`${ok ? pill('Соблюдена', 'ok') : pill('Нарушение', 'err')}${note && html`<small>${note}</small>`}`;

/** Which systems hold personal data, and where these are kept. */
export const systems = (): Markup =>
  panel(
    'Где хранятся персональные данные',
    tableHTML(
      [
        { l: 'Система', r: ({ n }) => html`<b>${n}</b>` },
        { l: 'Данные', k: 'what', cls: 'extra' },
        { l: 'Людей', num: true, r: ({ subj }) => (subj === undefined ? '—' : fmx(subj)) },
        { l: 'Хранение', k: 'where' },
        { l: 'Локализация в России', r: localisation },
        {
          l: '',
          // Only a system in breach gets the button. Its id travels in the data attributes to
          // A.pdFix.
          r: ({ id, n, ok }) =>
            !ok && changeButton('ru', 'Исправить', { cls: 'sm', a: 'pdFix', data: { id }, about: n }),
        },
      ],
      PD_SYS,
    ),
    {
      sub: 'Первичная запись и хранение данных граждан России — в российских дата-центрах. В Казахстан передаём по уведомлению о трансграничной передаче или обезличенно',
      flush: true,
    },
  );

A.pdFix = ({ dataset }) => {
  // Asks for `!ok` again, so a second press on a system that is already fixed finds nothing and
  // shows no second toast.
  const system = PD_SYS.find(({ id, ok }) => id === dataset.id && !ok);
  if (!system || !guardChange('ru')) return;
  // Passes only the fields that change. `where` and `note` go together with `ok`, since the table
  // shows all three side by side.
  keepSystem(system.id, {
    ok: true,
    where: 'Москва, Selectel',
    note: 'Копия перенесена в Москву, в Алматы — только обезличенные данные',
  });
  toast('Резервная копия переписки перенесена в российский ЦОД');
  refresh();
};
