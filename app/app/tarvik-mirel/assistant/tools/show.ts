/*
 * Lets the model open a record or a section on the user's screen. What it names is looked up
 * first, so a wrong name fails in any conversation. Where the screen can't be changed, the model
 * gets a link to pass on instead.
 */
import { xOpen } from '#records';
import { go, MODS } from '#shell';
import { isOpen } from '../context/lines.ts';
import { askedRecord, type Tool, textOf } from './registry.ts';
import { canShow, expectFree } from './screen.ts';

const text = { type: 'string' };

export const showTools: Tool[] = [
  {
    name: 'open_record',
    description: 'Открывает карточку записи на экране пользователя.',
    inputSchema: { type: 'object', properties: { type: text, id: text }, required: ['type', 'id'] },
    execute(input, { step, chat }) {
      const { d, id } = askedRecord(input);
      // Comes before the check for a busy person, since a link interrupts nobody.
      if (!canShow(chat)) return `Карточку открыть нельзя из этого окна — дай ссылку [ID](rec:${d.type}:${id})`;
      expectFree();
      xOpen(d.type, id);
      // Told only after opening, so a refusal is never reported as done.
      step('eye', `Открыл ${d.acc} ${id}`);
      return `Открыта карточка ${id}`;
    },
  },
  {
    name: 'open_screen',
    description: 'Открывает раздел и вкладку системы на экране пользователя (например finance и payments).',
    inputSchema: {
      type: 'object',
      properties: {
        route: { type: 'string', description: 'id раздела' },
        tab: { type: 'string', description: 'id вкладки, необязательно' },
      },
      required: ['route'],
    },
    execute(input, { step, chat }) {
      const route = textOf(input.route);
      // Has to precede the lookup in MODS, which takes for granted that the section exists.
      if (!isOpen(route)) throw new Error(`Раздел недоступен роли или не существует: ${route}`);
      const { name, tabs } = MODS[route]!;
      // An unknown tab isn't an error: it stays undefined, and the section is opened or linked
      // without one.
      const [tab] = tabs.find(([id]) => id === textOf(input.tab)) ?? [];
      if (!canShow(chat))
        return `Из этого окна экран не открыть — дай ссылку [Название](go:${route}${tab ? `.${tab}` : ''})`;
      expectFree();
      go(route, tab);
      step('eye', `Открыл экран «${name}»`);
      return `Открыт экран «${name}»`;
    },
  },
];
