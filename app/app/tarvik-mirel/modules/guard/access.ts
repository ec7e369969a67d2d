/*
 * Shows the log of the turnstiles next to a summary, and lets the user block a card after a
 * refusal. Entries are tuples read by position, and isDenied is the one test behind the row's
 * look, the block button and the counts. The button passes the holder's name to gBlock, which asks
 * for confirmation before it records anything.
 */
import { ACCESS_LOG, type AccessEntry } from '#data';
import { A, confirmBox, fmx, html, type Markup, note, onAir, panel, pill, stats, tableHTML, toast } from '#kit';
import { changeButton, guardChange, xAudit } from '#records';
import { noPasses } from './turnstiles.ts';

/**
 * The result is the fifth element of an entry, after the time, the person, the door and the event.
 */
const isDenied = ([, , , , result]: AccessEntry): boolean => result === 'deny';

const journal = (): Markup =>
  tableHTML<AccessEntry>(
    [
      { l: 'Время', k: 0, w: 72 },
      { l: 'Кто', r: ([, who, door]) => html`<b>${who}</b><small class="folded">${door}</small>` },
      { l: 'Где', k: 2, cls: 'extra' },
      {
        l: 'Событие',
        r: (entry) => (isDenied(entry) ? pill(`Отказ: ${entry[3].toLowerCase()}`, 'err') : entry[3]),
      },
      {
        l: '',
        num: true,
        // Only refused entries offer the button. The name travels in data-who, from where gBlock
        // reads it.
        r: (entry) =>
          isDenied(entry) &&
          changeButton('guard', 'Заблокировать', { cls: 'sm', a: 'gBlock', data: { who: entry[1] }, about: entry[1] }),
      },
    ],
    ACCESS_LOG,
    { row: (entry) => html`${isDenied(entry) && html`class="denied"`}` },
  );

const MIREL = html`<b>Mirel:</b> две попытки прохода по чужой или заблокированной карте на КПП-1 склада Москва за утро. Проверьте записи камеры «Склад Москва, КПП-1» в 07:41 и 09:03.`;

/**
 * An empty log is replaced by the noPasses notice. The warning needs at least two refusals, since
 * its text speaks of two attempts.
 */
export const access = (): Markup => html`<div class="grid">
  ${panel('Журнал СКУД', ACCESS_LOG.length ? journal() : noPasses, { cls: 'c8', acts: onAir, flush: true })}
  ${panel(
    'Сводка за сутки',
    html`<div class="stack">
      ${stats([
        ['Проходов', fmx(1284)],
        ['Отказов', ACCESS_LOG.filter(isDenied).length + 3, 'err'],
        ['Автомобилей', 42],
      ])}
      ${ACCESS_LOG.filter(isDenied).length > 1 && note('alert', MIREL, 'warn')}
    </div>`,
    { cls: 'c4 short' },
  )}
</div>`;

A.gBlock = ({ dataset: { who = '' } }) => {
  // The right is checked before the dialog opens, so nobody confirms a block that would then be
  // refused.
  if (!guardChange('guard')) return;
  confirmBox({
    title: 'Заблокировать карту?',
    text: `${who} больше не сможет пройти ни через один турникет холдинга.`,
    ok: 'Заблокировать',
    danger: true,
    // The audit entry is written only upon confirmation; cancelling leaves no trace here.
    onOk() {
      xAudit('Заблокировал карту СКУД', who, 'warn');
      toast('Карта заблокирована на всех объектах');
    },
  });
};
