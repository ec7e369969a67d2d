import { CAMS, SI_ST, type Visitor } from '#data';
import { count, dDiff, groupBy, html, labelOf, type Markup, sum } from '#kit';
import { isToday } from '#record-types/guard/day.ts';
import { hasCome } from '#record-types/guard/duty.ts';
import { gpostN } from '#record-types/guard/post-name.ts';
import { xRows } from '#records';
import { forPeople } from '../../context/visible.ts';
import { list, recordLink, until } from '../../wording/parts.ts';
import { finder } from '../../wording/words.ts';
import type { Topic } from '../topics.ts';

const guest = ({ id, n, co, host, from, to }: Visitor): Markup =>
  html`${forPeople(html`${recordLink('visitor', id, n)}${co && `, ${co}`}`)}: ${from}–${to}, к кому: ${host}`;

const isTomorrow = finder('завтра');

function guests(question: string): Markup {
  const passes = xRows('visitor');
  const inside = passes.filter(({ st }) => st === 'in');
  const awaited = passes
    .filter(({ st, date }) => st === 'plan' && (dDiff(date) ?? -1) >= 0)
    .sort((a, b) => dDiff(a.date)! - dDiff(b.date)! || a.from.localeCompare(b.from));
  const days = groupBy(
    isTomorrow(question) ? awaited.filter(({ date }) => dDiff(date) === 1) : awaited,
    ({ date }) => date,
  );
  const day = (date: string) => ({ 0: 'Сегодня', 1: 'Завтра' })[dDiff(date)!] ?? until(date);
  return html`<p>Сейчас на объектах ${count(inside.length, 'гость', 'гостя', 'гостей')}${days.size ? '.' : ', новых не ждём.'}</p>
    ${!isTomorrow(question) && list(inside.map(guest))}
    ${[...days].map(([date, some]) => html`<p>${day(date)} придут:</p>${list(some.map(guest))}`)}`;
}

/** Who stands on which post now, with the same figures as the overview of the guards. */
function posts(): Markup {
  const all = xRows('gpost');
  const shifts = xRows('gshift').filter(isToday);
  const onDuty = shifts.filter(hasCome);
  const missing = shifts.filter(({ st }) => st === 'miss');
  const byPost = groupBy(onDuty, ({ post }) => post);
  const names = (post: string) =>
    byPost
      .get(post)
      ?.map(({ who }) => who)
      .join(', ');
  return html`<p>На постах сейчас <b>${onDuty.length} из ${sum(all.map(({ need }) => need))}</b>${
    missing.length > 0 && html`, не вышли: ${missing.map(({ who }) => who).join(', ')}`
  }.</p>
    ${list(all.map(({ id, n }) => html`${recordLink('gpost', id, n)}: ${names(id) ?? html`<b>никого</b>`}`))}`;
}

export const aboutGuard: Topic[] = [
  {
    words: String.raw`гость гости гостя гостей гостям посетител визит пропуск. пропуска. пропусков кто\sпридет кто\sпридут`,
    module: 'guard',
    answer: (question) => ({ html: guests(question), acts: [['Пропуска и гости', 'go:guard.visitors']] }),
  },
  {
    words: 'камера. камеры. камер. видеонаблюд',
    module: 'guard',
    answer() {
      const off = CAMS.filter(({ on }) => !on);
      return {
        html: html`<p>Работают <b>${CAMS.length - off.length} из ${CAMS.length}</b> камер${off.length > 0 && `, нет сигнала: ${off.map(({ n }) => n).join(', ')}`}.</p>`,
        acts: [['Открыть видео', 'go:guard.video']],
      };
    },
  },
  {
    words: 'происшеств тревог',
    module: 'guard',
    answer() {
      const open = xRows('sinc').filter(({ st }) => st !== 'closed');
      return {
        html: open.length
          ? html`<p>Открытых происшествий: <b>${open.length}</b>.</p>
              ${list(open.map(({ id, t, post, st, at }) => html`${recordLink('sinc', id, t)}: ${gpostN(post)}, ${at}, ${labelOf(SI_ST, st).toLowerCase()}`))}`
          : html`<p>Открытых происшествий нет.</p>`,
        acts: [['Открыть происшествия', 'go:guard.incidents']],
      };
    },
  },
  {
    words: 'посту. постах постов. охранник охрана. охране. охраны. охрану. дежурит дежурят проходн',
    module: 'guard',
    answer: () => ({
      html: posts(),
      acts: [
        ['Открыть охрану', 'go:guard'],
        ['График смен', 'go:guard.shifts'],
      ],
    }),
  },
];
