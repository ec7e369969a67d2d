/*
 * Puts a launch page in place of the dashboard while the business on show has a `launch` that
 * isn't switched off. The page joins the checklist, modules, team and connections, and
 * `launchPlan` offers the checklist alone. Ticking a step or leaving the page goes through
 * `change`, which writes the business's record, and the next drawing reads the state from there.
 */
import { BIZ_BY, type Biz, INTEG } from '#data';
import {
  A,
  ago,
  av,
  btn,
  data,
  empty,
  html,
  item,
  type Markup,
  pageHead,
  panel,
  pill,
  pillOf,
  plural,
  ring,
  tile,
  toast,
} from '#kit';
import { DASH_BANDS, dashboardPage } from '#modules/dashboard/dashboard.ts';
import { can, denyMsg, guard, mayChange, openLink, undoToast, xUpdate } from '#records';
import { ACCOUNT_ST } from '#roles/admin/user-list.ts';
import { admUsers } from '#roles/admin/users.ts';
import { bizCur } from '#shell';
import { modN, modTags } from '../sets/module-choice.ts';
import { BIZ_MODS, modsOf } from '../sets/module-sets.ts';
import { TPL_BY } from '../sets/templates.ts';
import type { Launch, LaunchStep } from './launch.ts';

function checklist(biz: Biz, { todo }: Launch): Markup {
  const done = todo.filter(({ d }) => d).length;
  const all = todo.length;
  // Whoever may not edit the business sees the boxes disabled, with the reason as their title.
  const barred = !can('biz', 'edit', biz);
  const line = ({ t, s, r, tab, d }: LaunchStep, i: number) => {
    // Where `openLink` gives no way, the step is shown without its button.
    const way = openLink(r, tab);
    return item(html`
      <input type="checkbox" aria-label="${t}"${data({ ch: 'launchTick', id: biz.id, i })}${d && html` checked`}${barred && html` disabled title="${denyMsg('biz', 'edit')}"`}>
      <div><b>${t}</b><small>${s}</small></div>
      ${way && btn('Открыть', { cls: 'sm', data: way, about: t })}`);
  };
  return panel(
    'Чек-лист запуска',
    html`
      ${item(html`
        ${ring((done / all) * 100, 64, 7, 'var(--accent)')}
        <div>
          <b>${done} из ${all} ${plural(all, 'шага', 'шагов', 'шагов')} готово</b>
          <small>${
            done === all
              ? 'Бизнес готов к работе. Можно переключиться на обычный дашборд'
              : 'Mirel напомнит о незакрытых шагах в утренней сводке'
          }</small>
        </div>`)}
      ${todo.map(line)}`,
    { cls: 'c8 short launch', sub: 'Отмечайте шаги: прогресс видят все руководители бизнеса', flush: true },
  );
}

/** Draws something about the business on show, while that begins. */
function atLaunch(draw: (biz: Biz, launch: Launch) => Markup): Markup | undefined {
  // `off` only hides the launch. Its steps stay in the record, which is what lets `launchEnd` be
  // undone.
  const biz = bizCur();
  return biz?.launch && !biz.launch.off ? draw(biz, biz.launch) : undefined;
}

/** What is still to be done for it. */
export const launchPlan = (): Markup | undefined => atLaunch(checklist);

function modules({ id }: Biz): Markup {
  const mods = BIZ_MODS[id];
  return panel('Модули', modTags(mods), {
    sub: modN(modsOf(mods).length),
    acts: mayChange('catalog') && btn('Настроить', { cls: 'sm', a: 'bizMods', data: { id } }),
  });
}

/** Who works there or is invited to. */
function team({ id }: Biz): Markup {
  // People are matched by the id of their business; with none found, the panel invites to add
  // some.
  const people = admUsers().filter(({ biz }) => biz === id);
  const way = openLink('admin', 'users');
  return panel(
    'Команда',
    people.length
      ? people.map(({ name, email, role, st }) =>
          item(html`${av(name, 32)}<div><b>${role}</b><small>${email}</small></div>${pillOf(ACCOUNT_ST, st)}`),
        )
      : empty('users', 'Пока никого', 'Роли уже настроены, осталось пригласить людей'),
    { acts: way && btn('Пригласить', { cls: 'sm', data: way }), flush: true },
  );
}

/** The first data of a service come in this time. Then the connection is as the catalogue says, if the service is in it. */
const HOUR = 3_600_000;

function connections({ at, integ }: Launch): Markup {
  const way = openLink('integrations', 'catalog');
  // The hour is counted from the launch, not from when a service was connected. After 20 minutes,
  // 1,200,000 is below 3,600,000 and it is still new; at exactly one hour it no longer is.
  const isNew = Date.now() - at < HOUR;
  const line = (service: Launch['integ'][number]) => {
    const { n } = service;
    // In the first hour the choice made at the launch counts. Later the catalogue's entry of the
    // same name does, and a service that it lacks keeps the launch's choice.
    const { on } = (!isNew && INTEG.find((one) => one.n === n)) || service;
    const said = isNew ? 'Данные придут в\u00a0течение\u00a0часа' : 'Данные приходят';
    const state = isNew ? pill('Подключается', 'info') : pill('Подключено', 'ok');
    return item(html`
      ${tile('plug', on ? 'acc' : 'mute')}
      <div><b>${n}</b><small>${on ? said : 'Не подключено'}</small></div>
      ${on ? state : way && btn('Подключить', { cls: 'sm', data: way, about: n })}`);
  };
  return panel('Подключения', integ.length ? integ.map(line) : empty('plug', 'Без подключений'), { flush: true });
}

/** What the command center shows of a business that has just begun. */
function launchHTML(biz: Biz, launch: Launch): Markup {
  // A template that is no longer known leaves the business's own type as the heading's kind.
  const kind = TPL_BY[launch.tpl]?.n ?? biz.type;
  const plain =
    can('biz', 'edit', biz) && btn('Обычный дашборд', { icon: 'chart', a: 'launchEnd', data: { id: biz.id } });
  return html`
    ${pageHead(
      `${biz.name}: запуск`,
      `${kind} · ${biz.city} · создан ${ago(launch.at)}. Выручка, деньги и склад появятся на дашборде, когда придут первые данные.`,
      plain,
    )}
    ${DASH_BANDS.map((band) => band())}
    <div class="grid">
      ${checklist(biz, launch)}
      <div class="stack c4">${modules(biz)}${team(biz)}${connections(launch)}</div>
    </div>`;
}

// The test runs inside the inner function, at each drawing, so it follows a switch to another
// business. The ordinary dashboard is only drawn when there is no launch to show.
dashboardPage.wrap((inner) => () => atLaunch(launchHTML) ?? inner());

/** Changes how a business's launch stands, and says in the audit log what was done. */
function change({ id, launch }: Biz, changes: Partial<Launch>, what: string, about: string): void {
  // `launch` is written as a whole, so the old one is spread first to keep the parts that don't
  // change. Callers must have made sure that there is one.
  xUpdate('biz', id, { launch: { ...launch!, ...changes } }, { entry: [what, about] });
}

A.launchTick = ({ dataset: { id = '', i } }) => {
  const biz = BIZ_BY[id];
  if (!biz?.launch || !guard('biz', 'edit', biz)) return;
  // The index comes from the page as text: "2" flips the third step. The list and the step are
  // copied, so the old record isn't altered in passing.
  const todo = biz.launch.todo.map((step, at) => (at === Number(i) ? { ...step, d: !step.d } : step));
  // This is read after the flip, so `d` tells the new state, which chooses the log entry and
  // whether a toast appears.
  const { t, d } = todo[Number(i)];
  change(biz, { todo }, d ? 'Отметил шаг запуска' : 'Вернул шаг запуска', `${biz.name}: ${t}`);
  const left = todo.filter((step) => !step.d).length;
  if (d) toast(left ? `Шаг «${t}» выполнен, осталось ${left}` : 'Все шаги запуска выполнены');
};

A.launchEnd = ({ dataset: { id = '' } }) => {
  const biz = BIZ_BY[id];
  if (!biz?.launch || !guard('biz', 'edit', biz)) return;
  change(biz, { off: true }, 'Закрыл чек-лист запуска', biz.name);
  undoToast(
    `Показан обычный дашборд ${biz.name}`,
    () => {
      // The business is read again because steps may have been ticked since. Going back to the
      // earlier copy would lose them.
      const now = BIZ_BY[id];
      if (now?.launch) change(now, { off: false }, 'Вернул чек-лист запуска', now.name);
    },
    'info',
  );
};
