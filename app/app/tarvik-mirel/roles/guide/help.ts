/*
 * Fills the help drawer for the section on screen with its purpose, tabs, the user's rights, first
 * steps and keys. `A.helpOpen` takes the current module once and hands it to the builders, some of
 * which return `false` to leave their part out. Clicks in the drawer come back through `helpStep`
 * and `helpAsk`, which both close it before they go on. A step travels as its index, so
 * `personaSteps()` has to keep its order between drawing and click.
 */
import type { Level } from '#data';
import {
  A,
  btn,
  closeDrawer,
  html,
  inSentence,
  item,
  type Markup,
  mobileOn,
  note,
  openDrawer,
  pill,
  topModal,
} from '#kit';
import { personaSteps } from '#modules/portal/first-steps.ts';
import { createButton, ENT, modDenial, PER, xModDenied, xModPerm, xPerm } from '#records';
import { askMirel, curMod, curTab, keysHTML, type Module, onKey } from '#shell';
import { MOD_HELP } from './module-help.ts';

/**
 * The module's own `help` wins over `MOD_HELP`, and the general sentence comes last. Only null or
 * undefined falls through: an empty `help` would be shown as it is.
 */
const purpose = ({ id, name, help }: Module): string =>
  help ??
  MOD_HELP[id] ??
  `Раздел «${name}». Данные обновляются в реальном времени, действия с записями — в карточке записи и в меню строки.`;

/** The section's tabs, with the one on screen marked. */
function tabs(module: Module): Markup | false {
  const { id, tabs } = module;
  const now = curTab(module);
  return (
    tabs.length > 1 &&
    html`<section><h3>Вкладки</h3>${tabs.map(([t, label]) =>
      item(html`<span class="grow">${label}</span>${t === now && pill('Вы здесь', 'acc', 'nd')}`, {
        a: 'go',
        r: id,
        t,
      }),
    )}</section>`
  );
}

/** The record types of a section to which the user has a certain access. */
const recordsAt = (level: Level, module: string): string[] =>
  Object.keys(ENT)
    .filter((type) => ENT[type]!.route === module && xPerm(type) === level)
    .map((type) => inSentence(ENT[type]!.many));

/** What the user may do in a section, and with which of its records that is otherwise. */
function rights({ id }: Module): Markup {
  // Denial has to be settled first, because the branches below describe what can be done in a
  // section that is open.
  if (xModDenied(id)) return note('lock', modDenial(id), 'warn');
  // `recordsAt` compares levels for equality, so types at `full` are not in this list.
  const own = recordsAt('own', id);
  const whose = PER() ? `Роль «${PER()!.n}»: ` : '';
  if (xModPerm(id) === 'read') {
    // A record type may have a higher level than its read-only section. With one type A at `full`
    // and another B at `own`, the text reads "A, свои B"; with neither, the join gives an empty
    // string and the sentence below says that nothing can be changed.
    const changed = [...recordsAt('full', id), ...own.map((many) => `свои ${many}`)].join(', ');
    const rest = changed
      ? `Создавать и менять можно только ${changed}`
      : 'Создавать и менять записи нельзя — кнопки будут неактивны';
    return note('eye', `${whose}только просмотр. ${rest}`, 'warn');
  }
  // Without a persona `whose` is empty, and the sentence begins with "У вас" instead of the role.
  const all = `${whose || 'У вас '}полный доступ: создание, изменение, экспорт и массовые действия`;
  return note('check', own.length ? `${all}. Только свои: ${own.join(', ')}` : all, 'ok');
}

function steps(): Markup | false {
  const all = personaSteps();
  return (
    all.length > 0 &&
    html`<section><h3>С чего начать</h3>${all.map(([title, hint], i) =>
      item(html`<span class="tile mute">${i + 1}</span><div><b>${title}</b><small>${hint}</small></div>`, {
        a: 'helpStep',
        i,
      }),
    )}</section>`
  );
}

/** Explains the screen that the user is looking at. */
A.helpOpen = () => {
  const module = curMod();
  if (mobileOn() || !module) return;
  const { id, name } = module;
  openDrawer({
    title: 'Справка',
    sub: name,
    body: html`<div class="help">
      <section><h3>Что здесь</h3><p>${purpose(module)}</p></section>
      ${!xModDenied(id) && tabs(module)}
      <section><h3>Ваши права</h3>${rights(module)}</section>
      ${steps()}
      ${keysHTML('Клавиши', [
        ['Поиск и команды', 'Ctrl K'],
        ['Mirel', 'Ctrl J'],
        ['Создать запись в списке', 'N'],
        ['Поиск по списку', '/'],
        ['Закрыть окно', 'Esc'],
        ['Эта справка', 'F1'],
      ])}
    </div>`,
    foot: html`${!PER()?.ext && createButton('req', 'Написать в IT', { icon: 'inbox', a: 'deskNew', data: { d: 'IT' } })}${btn('Обзор', { icon: 'play', a: 'tourStart' })}${btn('Спросить Mirel', { cls: 'pri', icon: 'spark', a: 'helpAsk', data: { q: `Как работать с разделом «${name}»?` } })}`,
  });
};

A.helpStep = ({ dataset: { i } }) => {
  // The third element of a step is its action. It is fetched before the drawer closes, and an
  // index that matches no step gives undefined, so the click then merely closes the drawer.
  const start = personaSteps()[Number(i)]?.[2];
  closeDrawer();
  start?.();
};

A.helpAsk = ({ dataset: { q = '' } }) => {
  closeDrawer();
  askMirel(q);
};

// Behind the dialog in which the user is at work nobody would see it.
onKey('F1', () => topModal() || A.helpOpen!(document.body), true);
