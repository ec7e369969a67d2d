import { type Answer, addTopics } from '#assistant/answers/topics.ts';
import { addContext } from '#assistant/context/lines.ts';
import { summaryOf } from '#assistant/context/records.ts';
import { count, html, inStatus, money, plural, sum } from '#kit';
import { isToday } from '#record-types/today.ts';
import { xShown } from '#records';
import { cafeAverage } from './points.ts';

function answer(): Answer {
  const today = xShown('kshift').filter(isToday);
  const open = inStatus(today, 'open');
  const receipts = sum(today.map(({ chk }) => chk));
  return {
    html: html`<p>Сегодня ${plural(open, 'открыта', 'открыты', 'открыто')} <b>${count(open, 'кассовая смена', 'кассовые смены', 'кассовых смен')}</b>.
      Выручка за день <b>${money(sum(today.map((r) => r.sum)))}</b>, ${count(receipts, 'чек', 'чека', 'чеков')}.</p>`,
    acts: [['Касса и смены', 'go:pos.list']],
  };
}

function average(): Answer {
  const today = cafeAverage(xShown('kshift').filter(isToday));
  return {
    html: html`<p>Средний чек кофеен сегодня <b>${money(today, { full: true })}</b>.</p>`,
    acts: [['Касса и смены', 'go:pos.list']],
  };
}

const ofDesks = { module: 'pos', type: 'kshift', answer } as const;

// What people ask the assistant about the cash desks. Guards and couriers have shifts and cash, too, and what lies
// "в кассе" is the accountants' cash.
addTopics(
  // That of the whole business has its orders in it, too.
  { words: String.raw`средн\S+\sчек`, also: 'кофе кафе café касс смен', ...ofDesks, answer: average },
  {
    words: 'касс z-отч x-отч чек. чека. чеки. чеков.',
    unless: 'кассе. средн кассац кассовый. кассового. кассовые. чек-лист курьер',
    ...ofDesks,
  },
  {
    words: 'смен. смена. смену. смены. кассе.',
    also: 'откр закр выруч кофе кафе точк магаз',
    unless: 'курьер охран пост',
    ...ofDesks,
  },
);

addContext(summaryOf('kshift'));
