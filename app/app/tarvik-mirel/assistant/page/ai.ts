/*
 * Registers the assistant's page as the module 'ai': its heading, badge, permission and eight
 * tabs. The tab views sit behind dynamic imports wrapped in late, so their code isn't a static
 * dependency here, while waitingProposals is imported outright because the badge and the decisions
 * tab both use it.
 */
import { AGENTS } from '#data';
import { btn, html, late, pageHead } from '#kit';
import { changeButton } from '#records';
import { mod } from '#shell';
import { waitingProposals } from '../decisions/queue.ts';

const { agents } = late(() => import('../agents/agents.ts'));
const { departments } = late(() => import('../autonomy/departments.ts'));
const { decisions } = late(() => import('../decisions/decisions.ts'));
const { chat } = late(() => import('./chat.ts'));
const { knowledge } = late(() => import('./knowledge.ts'));
const { models } = late(() => import('./models.ts'));
const { policy } = late(() => import('./policy.ts'));
const { usage } = late(() => import('./usage.ts'));

mod({
  id: 'ai',
  name: 'Mirel AI',
  icon: 'spark',
  perm: 'AI-агенты',
  catalog: ['AI и данные', 'Mirel, AI-агенты, решения на подтверждение и автономия по отделам'],
  kw: 'ии ai агенты модели чат база знаний промпты llm автономия решения подразделения уровни лимиты',
  // Waiting proposals come first; a count of 0 is falsy and gives way to the number of agents
  // switched on. With 3 waiting and 5 on it shows 3, with none waiting 5.
  badge: () => waitingProposals() || AGENTS.filter(({ on }) => on).length,
  head: () =>
    pageHead(
      'Mirel AI',
      'Помощник и команда AI-агентов. Видят данные всех систем в пределах ваших прав, а важные действия выполняют только после подтверждения',
      html`
        ${btn('Аварийная остановка агентов', { icon: 'power', cls: 'danger', a: 'agentsKill' })}
        ${changeButton('ai', 'Создать агента', { icon: 'plus', cls: 'pri', a: 'newAgent' })}`,
    ),
  tabs: [
    ['chat', 'Чат', chat],
    ['decisions', 'Решения', decisions, waitingProposals],
    ['depts', 'По подразделениям', departments],
    ['agents', 'Агенты', agents],
    ['models', 'Модели', models],
    ['knowledge', 'База знаний', knowledge],
    ['policy', 'Правила и доступ', policy],
    ['usage', 'Расходы', usage],
  ],
});
