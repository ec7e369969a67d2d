/*
 * Draws the security overview: key figures, a score and a list of advice on what to improve.
 * fixes() gathers the advice from sessions, secrets, users and API keys anew at each drawing, so a
 * row goes away once its cause does. Most rows only lead to the tab where the matter is settled;
 * asking users for a second factor is done right here by secFix, which refreshes the page
 * afterwards.
 */
import { type ApiKey, agentTasks, CONTRACTORS, HSTAFF, type Person, type Secret, userCount } from '#data';
import {
  A,
  btn,
  count,
  empty,
  html,
  item,
  kpi,
  type Markup,
  monthName,
  panel,
  pill,
  ring,
  type Tone,
  tile,
  toast,
} from '#kit';
import { UNUSED } from '#record-types/access/api-key.ts';
import { term, unchanged } from '#record-types/access/secret.ts';
import { askForTfa, isAsked } from '#record-types/access/user.ts';
import { isRecent } from '#record-types/term.ts';
import { changeButton, guardChange, xRows } from '#records';
import { link, refresh } from '#shell';
import { isSuspicious } from './sessions.ts';

/**
 * Read from the records at each call, so the figure, the advice and secFix agree on who lacks a
 * second factor.
 */
export const withoutTfa = (): Person[] => xRows('user').filter(({ tfa }) => !tfa);

/** Whether nobody has used a key for 60 days: "64 дня назад", or never since it was made. */
const isIdle = ({ last, created }: ApiKey): boolean =>
  last === UNUSED ? !isRecent(created, 60) : / д(ень|ня|ней) /.test(last) && Number.parseInt(last, 10) >= 60;

/**
 * Names at most two and counts the others: five names give the first two and «и ещё 3», two are
 * joined by «и», a single one stands alone.
 */
function listed(names: string[]): string {
  const rest = names.length - 2;
  return rest > 0 ? `${names.slice(0, 2).join(', ')} и ещё ${rest}` : names.join(' и ');
}

/**
 * The common shape of a piece of advice: a toned icon, a title with its detail, and at the end a
 * button or a pill.
 */
const fix = (icon: string, tone: Tone, text: string, detail: string, button: Markup): Markup =>
  item(html`${tile(icon, tone)}<div><b>${text}</b><small>${detail}</small></div>${button}`);

/**
 * A button that carries a link to a tab instead of an action, so it changes no data by itself.
 */
const way = (label: string, route: string, tab: string): Markup => btn(label, { cls: 'sm', data: link(route, tab) });

const signIn = (): Markup =>
  fix(
    'alert',
    'err',
    'Подозрительный вход из Дубая',
    'iPad, 3 неудачные попытки, 3 дня назад',
    way('Проверить', 'security', 'sessions'),
  );

/**
 * What is shown as the age and as the advised term comes from the secret's own record type; the
 * choice of which secrets appear is made in fixes() by sev.
 */
const oldSecret = (r: Secret): Markup =>
  fix(
    'vault',
    'warn',
    `${r.n} не менялся ${unchanged(r)}`,
    `Рекомендуем менять раз в ${term(r)} дней`,
    way('Сменить', 'security', 'vault'),
  );

/**
 * The button gives way to a pill only when all of these people have been asked. If one more user
 * without a second factor turns up, the button is back. The list must not be empty, since every()
 * is true of an empty one; fixes() sees to that.
 */
const oneFactor = (people: Person[]): Markup =>
  fix(
    'lock',
    'warn',
    `У ${count(people.length, 'пользователя', 'пользователей', 'пользователей')} нет двухфакторной защиты`,
    listed(people.map(({ name }) => name)),
    people.every(isAsked)
      ? pill('Требование отправлено', 'info')
      : changeButton('security', 'Включить', { cls: 'sm', a: 'secFix' }),
  );

const idleKeys = (keys: ApiKey[]): Markup =>
  fix(
    'key',
    'info',
    `${count(keys.length, 'API-ключ не использовался', 'API-ключа не использовались', 'API-ключей не использовались')} 60 дней`,
    listed(keys.map(({ n }) => n)),
    way('Отозвать', 'integrations', 'keys'),
  );

/** What weakens the protection now, each with the way to its end. */
function fixes(): Markup[] {
  const people = withoutTfa();
  const keys = xRows('apikey').filter(isIdle);
  // The order here is the order on the screen: sign-in, secrets, second factor, keys. Secrets get
  // a row each, while people and keys are gathered into one row per kind. Empty groups add
  // nothing, so an empty result means that there is no advice at all.
  return [
    ...(isSuspicious() ? [signIn()] : []),
    ...xRows('secret')
      .filter(({ sev }) => sev === 'warn')
      .map(oldSecret),
    ...(people.length ? [oneFactor(people)] : []),
    ...(keys.length ? [idleKeys(keys)] : []),
  ];
}

function figures(): Markup {
  const open = withoutTfa().length;
  // Rounded down so that 100% appears only when nobody is left out: 1 open among 300 users gives
  // 99.67 and shows 99%. With no users the divisor becomes 1, which gives 100% instead of NaN.
  const secured = Math.floor((1 - open / (xRows('user').length || 1)) * 100);
  const staff = count(HSTAFF(), 'сотрудник', 'сотрудника', 'сотрудников');
  return html`<div class="kpis">
    ${kpi({ label: 'Пользователей', value: userCount(), dl: `${staff} и ${CONTRACTORS} подрядчика`, icon: 'users' })}
    ${kpi({ label: 'Двухфакторная защита', value: `${secured}%`, dl: `${open} без 2FA`, icon: 'lock' })}
    ${kpi({ label: 'Вход через SSO', value: 'Включён', dl: 'Google Workspace', icon: 'key' })}
    ${kpi({ label: `Действий AI за ${monthName()}`, value: agentTasks(), dl: 'все в журнале', icon: 'bot' })}
  </div>`;
}

export function overview(): Markup {
  const found = fixes();
  return html`<div class="stack">
    ${figures()}
    <div class="grid">
      ${panel(
        null,
        html`<div class="row" style="gap:16px">${ring(86, 96, 9)}<div class="grow"><h3>Оценка защиты 86 из 100</h3><p class="muted">Выше, чем у 78% компаний вашего размера</p></div></div>`,
        { cls: 'c4 short' },
      )}
      ${panel('Что улучшить', found.length ? found : empty('shield', 'Всё в порядке', 'Новые советы появятся здесь'), { cls: 'c8', flush: true })}
    </div>
  </div>`;
}

A.secFix = () => {
  if (!guardChange('security')) return;
  // Those who have been asked already are passed over, so using the button again reaches only the
  // rest.
  for (const r of withoutTfa()) if (!isAsked(r)) askForTfa(r);
  refresh();
  toast('Пользователям отправлено требование включить 2FA при следующем входе');
};
