/*
 * Holds the security settings that apply to all accounts and draws the page on which they are
 * changed. What is stored is laid over the defaults in one shared object, and the controls read
 * their values from it when they are drawn. A change first passes the permission check, then goes
 * into that object and the store, and at last into the audit log and a toast.
 */
import { A, FN, facts, field, html, type Markup, panel, pill, sel, setting, store, toast, whenStored } from '#kit';
import { changeSwitch, guardChange, mayChange, xAudit, xRedraw } from '#records';

/**
 * Each key needs a value here, because a stored record may lack some. With only `vpn: true`
 * stored, `tfa` stays true and `len` stays '12'.
 */
const FIRST = {
  tfa: true,
  sso: true,
  lock: true,
  sess: true,
  vpn: false,
  ext: true,
  pd: true,
  imp: true,
  geo: true,
  /** The length of passwords, and how often they change. */
  len: '12',
  turn: 'Не требовать',
};

/** What the administrator has decided about the security of all accounts. */
export const POLICY = { ...FIRST, ...store.get('policy', {}) };
whenStored('policy', () => {
  // The object is refilled and not replaced, since importers hold on to it. `FIRST` goes in before
  // the stored record, so a key missing there returns to its default instead of keeping the last
  // value.
  Object.assign(POLICY, FIRST, store.get('policy', {}));
  xRedraw();
});

/**
 * The type leaves out `len` and `turn`, which hold a text from a list and not on or off. A row
 * with the fourth element gets a fixed label in place of a switch.
 */
const POLICIES: [id: Exclude<keyof typeof POLICY, 'len' | 'turn'>, title: string, text: string, isFixed?: true][] = [
  ['tfa', 'Двухфакторная защита для всех', 'Без 2FA войти нельзя, включая клиентов и поставщиков'],
  [
    'sso',
    'Вход сотрудников через корпоративный аккаунт',
    'Google Workspace или Microsoft 365, пароль Tarvik Mirel не нужен',
  ],
  ['lock', 'Блокировка после 5 неверных попыток', 'Разблокирует администратор или сам пользователь через SMS'],
  ['sess', 'Сеанс завершается через 12 часов', 'Полевые приложения — после конца смены'],
  ['vpn', 'Доступ из-за рубежа только через VPN', 'Mirel предупредит, если вход будет из новой страны'],
  [
    'ext',
    'Внешние пользователи видят только свои данные',
    'Клиенты — свои заказы и счета, поставщики — свои тендеры и заказы',
    true,
  ],
  [
    'pd',
    'Выгрузка персональных данных — с согласованием',
    'Паспортные данные, телефоны и адреса клиентов выгружаются только после подтверждения руководителя (152-ФЗ)',
  ],
  [
    'imp',
    'Вход от имени пользователя записывается в журнал',
    'Пользователь получает уведомление, все действия помечаются',
    true,
  ],
  ['geo', 'Отметка прихода только на объекте', 'Курьеры, охрана и аутстафф отмечаются по геолокации и QR на посту'],
];

function set(change: Partial<typeof POLICY>): void {
  Object.assign(POLICY, change);
  // The whole object is stored, not just the change, so the untouched settings are written along
  // with it.
  store.set('policy', POLICY);
}

const policy = ([id, title, text, isFixed]: (typeof POLICIES)[number]): Markup =>
  setting(
    title,
    text,
    isFixed
      ? pill('Всегда включено')
      : changeSwitch('admin', POLICY[id], ['Включена', 'Выключена'], { fn: 'admPol', v: id }, title),
  );

FN.admPol = (on, { dataset }) => {
  if (!guardChange('admin')) return;
  // The id comes from a switch that `policy` drew from this same list, so the row is there to be
  // found.
  const [id, title] = POLICIES.find(([one]) => one === dataset.v)!;
  set({ [id]: on });
  xAudit(on ? 'Включил политику' : 'Выключил политику', title, on ? 'info' : 'warn');
  toast(on ? 'Политика включена для всех пользователей' : 'Политика выключена', 'info');
};

const PASSWORDS = {
  len: ['Минимальная длина', ['8', '10', '12', '14']],
  turn: ['Смена пароля', ['Не требовать', 'Каждые 90 дней', 'Каждые 180 дней']],
} as const;

const choice = (id: keyof typeof PASSWORDS, hint?: string): Markup => {
  const [label, options] = PASSWORDS[id];
  // The select carries 'len' or 'turn' as its id, and `admPw` uses that id as the key to set.
  // Somebody who may not change anything sees the value in a disabled list.
  return field(
    label,
    sel(id, options, POLICY[id], html`data-ch="admPw"${!mayChange('admin') && html` disabled`}`),
    hint,
  );
};

A.admPw = ({ id, value }: HTMLSelectElement) => {
  if (!guardChange('admin')) return;
  set({ [id]: value });
  xAudit('Изменил парольную политику', `${PASSWORDS[id as keyof typeof PASSWORDS][0]}: ${value}`);
  toast('Парольная политика обновлена');
};

export const policies = (): Markup => html`<div class="grid">
  ${panel('Политики безопасности', POLICIES.map(policy), { cls: 'c7' })}
  <div class="stack c5">
    ${panel('Пароли', html`<div class="stack">${choice('len')}${choice('turn', 'NIST рекомендует не требовать регулярную смену при включённой 2FA')}</div>`)}
    ${panel(
      'Хранение данных',
      facts([
        ['Журнал действий', '3 года'],
        ['Видеозаписи', '30 дней'],
        ['Корзина', '30 дней'],
        ['Резервные копии', '90 дней'],
      ]),
    )}
  </div>
</div>`;
