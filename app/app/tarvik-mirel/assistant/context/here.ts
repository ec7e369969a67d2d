/*
 * Tells the language model who is asking, when, from which screen, which modules it may speak of
 * and which data sources are off. The lines read the current state when they're asked for, so a
 * change of role, business or source shows in the next question.
 */
import { BIZ_BY, ME, ROLES } from '#data';
import { hhmm, S, spokenDay, WEEKDAYS } from '#kit';
import { PER, XS } from '#records';
import { curMod, MODS, MODULE_IDS } from '#shell';
import { type ContextLine, isOpen } from './lines.ts';
import { isOn, SOURCES } from './sources.ts';

/** The role in which the user asks, by its title. */
export const roleName = (): string => PER()?.n ?? (XS.asRole === null ? 'Владелец холдинга' : ROLES[XS.asRole]);

/** The modules that conversations may tell of, in the order of the sidebar. */
export const openModules = (): string[] => MODULE_IDS.filter(isOpen);

/** "crm — CRM и продажи [pipeline Воронка, deals Сделки]" */
function about(id: string): string {
  // The id is sure to be in MODS, because openModules keeps only those that isOpen has found
  // there.
  const { name, tabs } = MODS[id]!;
  // A module with a single tab is told without brackets, as there is nothing to choose.
  return `${id} — ${name}${tabs.length > 1 ? ` [${tabs.map(([tab, label]) => `${tab} ${label}`).join(', ')}]` : ''}`;
}

export const hereLines: ContextLine[] = [
  { text: () => `Пользователь: ${[ME.name, ME.role].filter(Boolean).join(', ')}. Роль в системе: «${roleName()}».` },
  {
    text() {
      // Read once, so that weekday, date and time can't fall on different sides of midnight.
      const now = new Date();
      const day = `${WEEKDAYS[now.getDay()].toLowerCase()}, ${spokenDay(now)} ${now.getFullYear()} года`;
      const biz = BIZ_BY[S.biz];
      return `Сегодня: ${day}, ${hhmm(now)}. Открытый экран: ${curMod()?.name ?? ''}.${biz ? ` Выбран бизнес «${biz.name}»: только о нём строки с пометкой «${biz.name}», остальные о всём холдинге.` : ''}`;
    },
  },
  {
    text: () => `Разделы, доступные роли (id — название [вкладки]): ${openModules().map(about).join('; ')}.`,
  },
  {
    text() {
      const off = SOURCES.filter((source) => !isOn(source)).map(({ name }) => name);
      // With every source on, undefined leaves the line out of the context.
      return off.length
        ? `Отключены источники данных: ${off.join(', ')}. Их данных ты не видишь. Спросят о них — скажи об этом и дай ссылку [Источники данных](go:ai.chat).`
        : undefined;
    },
  },
];
