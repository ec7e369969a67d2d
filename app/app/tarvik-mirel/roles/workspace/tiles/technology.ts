/*
 * Registers on the shared TILES table one function for each of four roles, which builds rows of a
 * label, a figure, a caption, an icon and the place the tile leads to. Nothing is exported:
 * importing the module is what puts the functions in place. Figures that are called for or counted
 * inside them are worked out anew whenever tiles are built.
 */
import { doneAlone } from '#assistant/decisions/decisions.ts';
import { waitingProposals } from '#assistant/decisions/queue.ts';
import { limitUsed } from '#assistant/page/usage.ts';
import { AGENTS, AI_SPENT, BOTS, isOpenIncident, SERVERS, serversFine } from '#data';
import { inStatus, usd } from '#kit';
import { waitingIn } from '#modules/desk/department.ts';
import { ENT, xRows } from '#records';
import { live } from '#shell';
import { admUsers } from '../../admin/users.ts';
import { accessRequests } from '../../admin/waiting.ts';
import { outOf, TILES } from '../tile.ts';

/**
 * Sets those that are on against the whole list, so two running out of three become outOf(2, 3).
 */
const working = (robots: readonly { on: boolean }[]): string =>
  outOf(robots.filter(({ on }) => on).length, robots.length);

TILES.admin = () => {
  // Read once, so that both user tiles count over the same list.
  const users = admUsers();
  return [
    ['Запросы доступа', accessRequests().length, 'в очереди IT', 'key', 'desk', 'queue'],
    ['Без 2FA', users.filter(({ tfa }) => !tfa).length, ENT.user!.forms, 'shield', 'admin', 'users'],
    ['Приглашения', inStatus(users, 'invited'), 'не приняты', 'mail', 'admin', 'users'],
    ['Заявки в IT', waitingIn('IT'), 'открыто', 'inbox', 'itdesk', 'queue'],
  ];
};

TILES.cto = () => {
  const incidents = xRows('incident').filter(isOpenIncident);
  return [
    ['Серверы', outOf(serversFine(), SERVERS.length), 'в норме', 'server', 'infra', 'overview'],
    ['Инциденты', incidents.length, 'открыто', 'alert', 'infra', 'incidents'],
    ['Заявки в IT', waitingIn('IT'), 'открыто', 'inbox', 'itdesk', 'queue'],
    ['Приложения', xRows('app').length, 'в сторах', 'rocket', 'apps', 'list'],
  ];
};

TILES.ai = () => [
  ['Решения Mirel', waitingProposals(), 'ждут людей', 'spark', 'ai', 'decisions'],
  ['Агентов', working(AGENTS), 'работают', 'bot', 'ai', 'agents'],
  ['Автономно за сутки', doneAlone(), 'действия в лимитах', 'zap', 'ai', 'decisions'],
  ['Модели', usd(AI_SPENT, 0), `${limitUsed()} лимита`, 'coins', 'ai', 'usage'],
];

TILES.trader = () => {
  // toSorted works on a copy, so the shared BOTS keeps its order. The largest dd comes first: of
  // 3, 8 and 5, the bot with 8 is shown. BOTS must hold at least one bot, because the tile reads
  // its fields.
  const [riskiest] = BOTS.toSorted((a, b) => b.dd - a.dd);
  return [
    ['Портфель', live('portfolioShort'), 'все счета', 'candles', 'trading', 'portfolio'],
    ['Боты', working(BOTS), 'работают', 'bot', 'trading', 'bots'],
    ['Ближе к лимиту', `${riskiest.dd}%`, `«${riskiest.n}»`, 'alert', 'trading', 'risk'],
  ];
};
