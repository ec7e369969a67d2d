import { html } from '#kit';
import { can, ENT, type Ent } from '#records';
import { MODS } from '#shell';
import { isHeard, SOURCES } from '../../context/sources.ts';
import type { Topic } from '../topics.ts';

/** The names of the modules that conversations may tell of. */
function sources(): string {
  const own = (Object.values(ENT) as Ent[]).flatMap(({ type, route }) => (can(type, 'view') && route) || []);
  const modules = new Set([...own, ...SOURCES.flatMap(({ parts }) => parts)]);
  return [...modules]
    .filter(isHeard)
    .flatMap((id) => MODS[id]?.name ?? [])
    .join(', ');
}

export const aboutAbilities: Topic = {
  words: 'ты. тебя умеешь можешь помощь помоги данные источник',
  answer: () => ({
    html: html`<p>Отвечаю по данным разделов, которые вам открыты: ${sources()}.</p>
      <p>Ещё готовлю документы, ставлю задачи и заказываю товар. Важное делаю только после вашего подтверждения.</p>`,
    acts: [
      ['Сводка дня', 'ask:Что важного сегодня?'],
      ['Риски недели', 'ask:Какие риски на этой неделе?'],
    ],
  }),
};
