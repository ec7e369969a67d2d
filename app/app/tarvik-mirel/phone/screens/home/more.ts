import { ME } from '#data';
import { VMODS } from '#industries/engine/registry.ts';
import { A, count, html, inSentence, type Markup, type Piece, S, store } from '#kit';
import { ENT, PER, trashed } from '#records';
import { pCreatable } from '#roles/frame/create-menu.ts';
import { go, type Module, mayCreate, navGroups, showFrame } from '#shell';
import { MX_LISTS } from '../../records/list/lists.ts';
import { screenOf } from '../../shell/modules.ts';
import { mCard, mHead, mRow, mSec, mTiles, type Tile } from '../../shell/parts.ts';
import { mProfile } from '../../shell/profile.ts';
import { mRoleRows } from '../../shell/role.ts';
import { MS, toScreen } from '../../shell/screens.ts';
import './help.ts';
import { SECTIONS } from './sections.ts';

/** Leads to those of the places that the user may see. */
function places(title: string, all: readonly Tile[]): Piece {
  const open = all.filter(([, , use]) => use);
  return open.length > 0 && mCard(title, mTiles(open));
}

const sections = (): Tile[] => Object.entries(SECTIONS).map(([id, icon]) => [MS[id]!.title, icon, toScreen(id)]);

const lists = (): Tile[] => MX_LISTS.map(([type, title]) => [title, ENT[type]!.icon, toScreen('xl', type)]);

/** Sections of the desktop, as far as the phone has a screen of its own for them. */
const onPhone = (modules: readonly Module[]): Tile[] =>
  modules.map(({ id, name, icon }) => {
    const [screen = '', p] = screenOf(id) ?? [];
    return [name, icon, screen === 'more' ? undefined : toScreen(screen, p)];
  });

/** The sections in the sidebar of the desktop that the user may open, but for those that have a row here. */
const ownSections = (): Module[] =>
  navGroups().flatMap(([, modules]) => modules.filter(({ id }) => id !== 'settings' && id !== 'chat'));

/** What the owner's businesses have taken from the catalog, and the way there. */
const industries = (): Piece => {
  const use = toScreen('m_cat');
  return html`
    ${places('Отраслевые модули', onPhone(ownSections().filter(({ id }) => VMODS[id])))}
    ${use && mSec(null, mRow({ icon: 'puzzle', title: 'Модули и отрасли', sub: 'Каталог, шаблоны и новый бизнес', use }))}`;
};

const system = (): Markup =>
  mSec(null, [
    mRow({ icon: 'settings', title: 'Настройки', use: toScreen('settings') }),
    !PER() && mRow({ icon: 'help', title: 'Помощь и обучение', use: { a: 'mHelp' } }),
    mRoleRows(),
  ]);

/** What the user may create first of all. */
function creatable(): string {
  const active = PER();
  if (!active) return 'Сделка, задача, счёт, платёж и другое';
  const [first, ...others] = pCreatable(active).map((type) => ENT[type]!.one);
  return [first, ...others.slice(0, 3).map(inSentence)].join(', ');
}

function records(): Markup {
  const n = trashed().length;
  return mSec(null, [
    mayCreate() &&
      mRow({
        icon: 'plus',
        title: 'Создать запись',
        sub: creatable(),
        use: { a: 'mxCreate' },
      }),
    mRow({
      icon: 'trash',
      tone: 'mute',
      title: 'Корзина',
      sub: n ? `${count(n, 'запись', 'записи', 'записей')}, хранятся 30 дней` : 'Пусто',
      use: toScreen('xtrash'),
    }),
  ]);
}

MS.more = {
  title: 'Ещё',
  app: 'owner head',
  tab: 'more',
  desc: 'Все модули экосистемы, настройки и выход. Отсюда же можно открыть версию для ПК.',
  hints: [
    `Все ${count(Object.keys(SECTIONS).length, 'модуль', 'модуля', 'модулей')}`,
    'Профиль и настройки',
    'Версия для ПК',
  ],
  less: {
    desc: 'Всё, что открыто в вашей роли, настройки и выход. Отсюда же можно открыть версию для ПК.',
    hints: ['Профиль и настройки', 'Версия для ПК'],
  },
  render: () => html`
    ${mHead('Ещё')}${mProfile(ME, PER()?.n ?? `${ME.role}, Tarvik Group`)}
    ${PER() ? places('Мои разделы', onPhone(ownSections())) : html`${places('Модули', sections())}${system()}`}
    ${places('Записи', lists())}${records()}
    ${PER() ? system() : industries()}
    <p class="m-version">Tarvik Mirel 3.4.1${PER() ? `, роль «${PER()!.n}»` : ' (3410), демо-данные'}</p>`,
};

/** Shows the desktop, also where there is only room for the phone: as it was left, or the section that is named. */
A.mDesktop = ({ dataset: { r, t } }) => {
  S.forceDesktop = true;
  S.device = 'desktop';
  store.set('device', S.device);
  showFrame();
  if (r) go(r, t);
};
