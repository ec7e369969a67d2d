/*
 * Registers the support module with the shell: its menu entry, badge, page head and tabs. The
 * screens are brought in through late() and dynamic imports, and the tabs refer to the functions
 * taken from there. Tickets and statistics are wrapped in forViewers for the ticket records.
 */
import { btn, html, inStatus, late, pageHead } from '#kit';
import { createButton, forViewers, xRows, xView } from '#records';
import { link, mod } from '#shell';

const { drawLines, inbox } = late(() => import('./inbox.ts'));
// Nothing is taken from this module; it is loaded for its effect, as it registers the keys when it
// runs.
late(() => import('./keys.ts'));
const { knowledgeBase } = late(() => import('./knowledge-base.ts'));
const { rules } = late(() => import('./rules.ts'));
const { statistics } = late(() => import('./statistics.ts'));

mod({
  id: 'support',
  name: 'Поддержка',
  icon: 'lifebuoy',
  perm: 'CRM',
  catalog: ['Продажи и клиенты', 'Обращения из WhatsApp, Telegram, почты и сайта с SLA и агентом поддержки'],
  source: 'CRM и продажи',
  kw: 'тикеты обращения helpdesk клиенты sla',
  // Counts the tickets with status 'open', so waiting and closed ones do not add to the badge.
  badge: () => inStatus(xRows('ticket'), 'open'),
  head: () =>
    pageHead(
      'Поддержка',
      'Обращения из WhatsApp, Telegram, почты, сайта и приложений в одном окне. Агент поддержки отвечает сам и передаёт сложное людям',
      html`
        ${link('integrations') && btn('Каналы', { icon: 'plug', data: link('integrations') })}
        ${createButton('ticket', 'Новое обращение', { cls: 'pri', title: 'Новое обращение (N)' })}`,
    ),
  tabs: [
    ['inbox', 'Обращения', forViewers('ticket', inbox)],
    ['list', 'Все обращения', () => xView('ticket')],
    ['stats', 'Статистика', forViewers('ticket', statistics)],
    ['kb', 'База знаний', knowledgeBase],
    ['sla', 'SLA и правила', rules],
  ],
  // The inbox markup holds just the frame of its list, so the lines are drawn once the view
  // exists. Other tabs need no such step.
  mount: (view, tab) => tab === 'inbox' && drawLines(view),
});
