/*
 * Tells users what the assistant can do for them, by the modules open to them.
 */
import { html } from '#kit';
import { MODS } from '#shell';
import { openModules } from '../../context/here.ts';
import type { Topic } from '../topics.ts';
import { toPartner } from './partner.ts';

export const aboutAbilities: Topic = {
  words: 'ты. тебя умеешь можешь помощь помоги данные источник',
  // Partners get their own text first; the list is for everybody else. Each open module needs an
  // entry in `MODS`, or reading its name throws.
  answer: () =>
    toPartner() ?? {
      html: html`<p>Отвечаю по разделам, которые вам открыты: ${openModules()
        .map((id) => MODS[id]!.name)
        .join(', ')}.</p>
      <p>Ещё готовлю документы, ставлю задачи и заказываю товар. Важное делаю только после вашего подтверждения.</p>`,
      acts: [
        ['Сводка дня', 'ask:Что важного сегодня?'],
        ['Риски недели', 'ask:Какие риски на этой неделе?'],
      ],
    },
};
