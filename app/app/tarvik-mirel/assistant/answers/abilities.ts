/*
 * Answers questions about what the assistant can do and where its data come from. The module names
 * are worked out when the question is asked, so they follow the user's rights at that moment.
 */
import { html } from '#kit';
import { can, ENT, type Ent } from '#records';
import { MODS } from '#shell';
import { addTopics } from './topics.ts';

/** The names of the modules whose records the user may see. */
function sources(): string {
  // Types whose route leads to no named module drop out, and types that share a module name it
  // once.
  const types = (Object.values(ENT) as Ent[]).filter(({ type }) => can(type, 'view'));
  return [...new Set(types.flatMap(({ route }) => MODS[route ?? '']?.name ?? []))].join(', ');
}

addTopics({
  words: 'умеешь можешь помощь помоги данные источник',
  answer: () => ({
    html: html`<p>Отвечаю по данным разделов, которые вам открыты: ${sources()}.</p>
      <p>Ещё готовлю документы, ставлю задачи и заказываю товар. Важное делаю только после вашего подтверждения.</p>`,
    acts: [
      ['Сводка дня', 'ask:Что важного сегодня?'],
      ['Риски недели', 'ask:Какие риски на этой неделе?'],
    ],
  }),
});
