/*
 * Tells what matters today, and lists the meetings of today and tomorrow on request. The summary
 * gathers short lines under module keys and passes them to news, each source giving an empty list
 * when it has nothing to report. Two topics share it, and a business chosen in the shell changes
 * what it includes.
 */
import { inBiz } from '#data';
import { dDiff, html, money, once, pct, spokenDay, today0 } from '#kit';
import { meetings } from '#modules/dashboard/widgets/calendar.ts';
import { revenueFigure } from '#modules/dashboard/widgets/figures.ts';
import { overloaded } from '#modules/infra/inference.ts';
import { can, xRows, xShown } from '#records';
import { bizCur } from '#shell';
import { list, news, recordLink } from '../../wording/parts.ts';
import { awaitedDecisions } from '../finance/waiting.ts';
import { trouble } from '../technology/trouble.ts';
import type { Topic } from '../topics.ts';

/**
 * Without a change to compare with, the figure is left out altogether rather than shown alone.
 */
function revenue() {
  const { label, value, d, dl } = revenueFigure();
  return d === undefined ? [] : [html`${label}: <b>${value}</b>, ${pct(d)} ${dl}`];
}

/** The largest of the deals that were won last. */
function won() {
  // The difference is negated so that an ascending sort puts the latest first: -1 becomes 1 and
  // precedes -3, which becomes 3. A deal without a usable closing date counts as 0. Among deals of
  // the same day, the larger amount wins.
  const daysAgo = once((close: string) => -(dDiff(close) ?? 0));
  const [deal] = xShown('deal')
    .filter(({ stage }) => stage === 'won')
    .sort((a, b) => daysAgo(a.close) - daysAgo(b.close) || b.amt - a.amt);
  return deal ? [html`Выиграна сделка с ${recordLink('deal', deal.id, deal.co)}: <b>${money(deal.amt)}</b>`] : [];
}

const summary: Topic['answer'] = () => {
  const one = bizCur();
  // The servers are the whole holding's.
  const gpu = one || !can('server', 'edit') ? undefined : overloaded();
  const lines = news({
    dashboard: revenue,
    finance() {
      // Asks first whether any approval belongs to the current selection, so that the line is
      // dropped when there is none.
      return xRows('approval').some(({ biz }) => inBiz(biz))
        ? [html`На согласовании <b>${awaitedDecisions()}</b>`]
        : [];
    },
    crm: won,
    // A risk is told only when one business is chosen; for the whole holding this line stays
    // empty.
    holding: () => (one?.risk ? [one.risk] : []),
    infra: () =>
      gpu ? [html`${recordLink('server', gpu.id, gpu.id)}: <b>${trouble(gpu)}</b>, предлагаю вторую реплику`] : [],
  });
  // A falsy result from news means no answer at all, while an empty list still gives the message
  // that all is calm. The scaling button depends on the same gpu value as the infra line, so it is
  // missing when one business is chosen or the user may not edit servers.
  return (
    lines && {
      html: lines.length
        ? html`<p>Главное на ${spokenDay(today0())}${one && `, ${one.name}`}:</p>${list(lines)}`
        : html`<p>Сегодня всё спокойно.</p>`,
      acts: [['Открыть согласования', 'go:finance.payments'], gpu && ['Масштабировать GPU', 'do:scaleGpu']],
    }
  );
};

export const aboutDay: Topic[] = [
  {
    words: 'встреч звонок звонки созвон совещан календар',
    module: 'dashboard',
    answer: () => ({
      html: html`<p>Сегодня и завтра:</p>${list(meetings().map(([time, title, place]) => html`<b>${time}</b> ${title}, ${place}`))}`,
      acts: [['Открыть календарь', 'go:dashboard']],
    }),
  },
  { words: String.raw`важн сводк дашборд дела. итог главное нового новости мой\sдень`, answer: summary },
  // With anything else in the question, "сегодня" only says when.
  { words: 'сегодня', also: 'что. чем. как. расскаж план', answer: summary },
];
