/*
 * Draws the 1С exchange screen and handles its controls. `sync` builds the whole view anew from
 * `OC_BASES` and `OC_PLAN`, while `S.ocBase` decides whose state and settings appear. The handlers
 * at the end change that id or write a row through the `keptTable` setters, then call `refresh` to
 * draw the result. Importing `run.ts` for its effects registers `LIVE.exchange`, which
 * `live('exchange')` refers to by name.
 */
import {
  type AccountingBase,
  OC_BASES,
  OC_DIR,
  OC_PLAN,
  type PlanEntry,
  TAX,
  withInitials,
  workingCompanies,
} from '#data';
import {
  A,
  eachUser,
  FN,
  field,
  html,
  ic,
  item,
  type Markup,
  note,
  panel,
  pill,
  pillOf,
  S,
  sel,
  stats,
  tableHTML,
  toast,
} from '#kit';
import { changeSwitch, guardChange, keptTable, mayChange } from '#records';
import { live, refresh } from '#shell';
import { errors } from './errors.ts';
import './run.ts';
import { often, SCHEDULES } from './schedules.ts';

declare module '#kit/state/state.ts' {
  interface State {
    /** The accounting base on show. */
    ocBase: string;
  }
}
// Starts on the first base, so that `base` finds a row before anybody has picked one.
eachUser(() => {
  S.ocBase = OC_BASES[0].id;
});

/**
 * `A.ocEvery` reads the row back through `base` right after this setter, so a change has to show
 * in `OC_BASES` itself.
 */
export const setBase = keptTable('exchangeBases', OC_BASES, 'id');
const setPlan = keptTable('exchangePlan', OC_PLAN, 'id');

/**
 * `S.ocBase` must be the id of a row here: for an unknown id this gives undefined, and `sync`
 * fails on reading `st`.
 */
const base = (): AccountingBase => OC_BASES.find(({ id }) => id === S.ocBase)!;

/** "ООО «Первая», «Вторая» и ИП Ладынин Р. И." */
const ownCompanies = (): string =>
  new Intl.ListFormat('ru').format(workingCompanies().map(withInitials)).replaceAll(', ООО ', ', ');

/**
 * A base without an `org` of its own is listed under our working companies. The id in `v` is what
 * `A.ocBase` receives on a click.
 */
const baseLine = ({ id, n, org, st }: AccountingBase): Markup =>
  item(
    html`<span class="toned ${st === 'on' && 'ok'}">${ic('db')}</span><div><b>${n}</b><small>${org ?? ownCompanies()}</small></div>
    ${st === 'on' ? pill('Подключено', 'ok') : pill('Запланировано')}`,
    { a: 'ocBase', v: id },
    id === S.ocBase ? 'on' : '',
  );

/**
 * Stands in place of the live exchange for a base whose `st` isn't 'on'.
 */
const planned = (): Markup =>
  note(
    'clock',
    `База 1С сестринского холдинга Tarvik Mirel KZ в Алматы подключится для сверки расчётов внутри группы: поставки товаров из Казахстана и лицензии. Обмен — встречные документы и акты сверки в формате EnterpriseData, контрагенты-нерезиденты сопоставляются по регистрационному номеру. В нашей 1С документы — УПД и УКД, ставка НДС ${TAX.docVat()}%.`,
  );

/**
 * The switch names `ocPlan` and the id of the entry, which is how a change reaches `FN.ocPlan`. An
 * entry with nothing exchanged today shows a dash instead of 0.
 */
const plan = (): Markup =>
  panel(
    'План обмена',
    tableHTML<PlanEntry>(
      [
        { l: 'Что', r: ({ n }) => html`<b>${n}</b>` },
        { l: 'Направление', r: ({ dir }) => pillOf(OC_DIR, dir) },
        { l: 'Главная система', k: 'master' },
        { l: 'Сопоставление', cls: 'extra', r: ({ key }) => html`<span class="muted">${key}</span>` },
        { l: 'Сегодня', num: true, r: ({ today }) => today || '—' },
        { l: 'Вкл.', r: ({ id, n, on }) => changeSwitch('onec', on, ['Да', 'Нет'], { fn: 'ocPlan', id }, n) },
      ],
      OC_PLAN,
    ),
    { cls: 'c8', flush: true, sub: 'Справочники сопоставляются по ключам, документы выгружаются после проведения' },
  );

/**
 * Without the right to change, the schedule is drawn disabled; `A.ocEvery` still checks that right
 * itself.
 */
function settings({ ver, format, lock, every }: AccountingBase): Markup {
  const off = !mayChange('onec') && html`disabled`;
  return panel(
    'Настройки',
    html`<div class="stack">
      ${stats([
        ['Версия 1С', ver],
        ['Формат', format],
        ['Дата запрета', lock || '—'],
      ])}
      ${field('Расписание', sel('ocEvery', SCHEDULES, every, html`data-ch="ocEvery" ${off}`))}
      ${note('lock', 'Документы до даты запрета изменения (закрытый период) 1С больше не принимает. Исправление — сторно в текущем периоде.')}
    </div>`,
  );
}

const RULES = [
  'Tarvik Mirel — главный по контрагентам, товарам и документам',
  '1С — главный по счетам учёта, ОС и зарплате',
  'Обмен через веб-сервис 1С в формате EnterpriseData, квитанции о загрузке',
  'Ошибки не теряются: документ ждёт исправления в очереди',
];

const rules = (): Markup =>
  panel(
    'Как устроено',
    RULES.map((rule) => item(html`<span class="toned ok">${ic('check')}</span><div>${rule}</div>`)),
    { flush: true },
  );

/** The exchange with the accounting system: how it goes, what goes wrong, and what takes part in it. */
export const sync = (): Markup => html`<div class="stack">
  ${panel(null, OC_BASES.map(baseLine), { flush: true })}
  ${base().st === 'on' ? panel(null, live('exchange')) : planned()}
  ${errors()}
  <div class="grid roomy">
    ${plan()}
    <div class="stack c4">${settings(base())}${rules()}</div>
  </div>
</div>`;

A.ocBase = ({ dataset: { v = '' } }) => {
  S.ocBase = v;
  refresh();
};

// A select gives its value as a string, while `often` compares with `===` against the numbers in
// `SCHEDULES`: "15" would match nothing and the lookup would throw. The message comes after
// `setBase` because it reads the stored row, so choosing 15 announces "каждые 15 минут".
A.ocEvery = ({ value }: HTMLSelectElement) => {
  if (!guardChange('onec')) return;
  setBase(S.ocBase, { every: Number(value) });
  refresh();
  toast(`Обмен будет запускаться ${often(base())}`);
};

FN.ocPlan = (on: boolean, { dataset: { id = '' } }) => {
  if (guardChange('onec')) {
    setPlan(id, { on });
    const { n } = OC_PLAN.find((entry) => entry.id === id)!;
    toast(on ? `«${n}» снова выгружается в 1С` : `«${n}» больше не участвует в обмене`, 'info');
  }
  // Runs after a refusal too, so that the switch is drawn again from the stored `on`.
  refresh();
};
