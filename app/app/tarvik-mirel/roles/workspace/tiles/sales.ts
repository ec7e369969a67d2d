/*
 * Registers the tiles of personas in sales, support and marketing. The small helpers on top keep
 * deals and tickets counted alike wherever they appear, and being functions they read the rows at
 * each call. `personaTiles` later drops closed screens and picks plural forms.
 */
import { proposals } from '#assistant/decisions/queue.ts';
import { isOpenB2b, isOpenDeal } from '#data';
import { count, inStatus, MONTHS_G, money, sum, today0 } from '#kit';
import { PLAN_REACHED } from '#modules/crm/analytics.ts';
import { roas, spending } from '#modules/marketing/campaigns.ts';
import { RATING, SOLVED_ALONE } from '#modules/support/statistics.ts';
import { isMyTask } from '#record-types/projects/task.ts';
import { ENT, xRows, xShown } from '#records';
import { TILES } from '../tile.ts';

/**
 * `sales` and `manager` both count through this, so "Мои сделки" has no filter of its own: which
 * deals belong there is settled by `xShown`.
 */
const openDeals = () => xShown('deal').filter(isOpenDeal);
const inFunnel = (): string => money(sum(openDeals().map(({ amt }) => amt)));
const openTickets = () => xRows('ticket').filter(({ st }) => st === 'open');

TILES.sales = () => {
  // The tile's value is a sum as text, so the number of deals is put into words here: 21 gives "21
  // сделка".
  const deals = count(openDeals().length, 'сделка', 'сделки', 'сделок');
  // The department is matched by its exact name, and only proposals still waiting count.
  const proposed = proposals().filter(({ st, d }) => st === 'wait' && d === 'Продажи').length;
  return [
    ['Воронка', inFunnel(), deals, 'contact', 'crm', 'pipeline'],
    ['Заказы B2B', xShown('b2b').filter(isOpenB2b).length, 'в работе', 'cart', 'client', 'orders'],
    ['Обращения', openTickets().length, 'открыто', 'lifebuoy', 'support', 'inbox'],
    ['Решения Mirel', proposed, 'ждут решения', 'spark', 'ai', 'decisions'],
  ];
};

TILES.manager = () => [
  ['Мои сделки', openDeals().length, 'в работе', 'contact', 'crm', 'deals'],
  ['В воронке', inFunnel(), 'сумма', 'coins', 'crm', 'pipeline'],
  [
    'Мои задачи',
    xRows('task').filter((r) => isMyTask(r) && r.st !== 'done').length,
    'открыто',
    'listtodo',
    'portal',
    'today',
  ],
  ['План месяца', `${PLAN_REACHED}%`, 'выполнено', 'target', 'crm', 'analytics'],
];

// Urgent tickets are picked from the open ones, so the second figure can't exceed the first.
TILES.support = () => [
  ['Открытые обращения', openTickets().length, 'во всех каналах', 'lifebuoy', 'support', 'inbox'],
  [
    'Срочные',
    openTickets().filter(({ pri }) => pri === 'high').length,
    'приоритет высокий',
    'alert',
    'support',
    'inbox',
  ],
  ['Закрыто агентом', SOLVED_ALONE, 'без оператора', 'bot', 'support', 'stats'],
  ['Оценка клиентов', RATING, 'из 5', 'star', 'support', 'stats'],
];

TILES.marketing = () => {
  const { spent, budget } = spending();
  // `getMonth` counts from 0, so March takes index 2 and `MONTHS_G` has to begin with January.
  const month = MONTHS_G[today0().getMonth()];
  return [
    ['ROAS', roas(), 'по холдингу', 'chart', 'marketing', 'campaigns'],
    ['Кампаний', inStatus(xShown('campaign'), 'run'), 'активно', 'megaphone', 'marketing', 'campaigns'],
    ['На проверке', inStatus(xShown('post'), 'review'), ENT.post!.forms, 'file', 'cms', 'content'],
    [`Бюджет ${month}`, money(budget), `потрачено ${money(spent)}`, 'coins', 'marketing', 'campaigns'],
  ];
};
