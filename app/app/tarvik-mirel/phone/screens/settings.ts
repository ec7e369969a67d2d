/*
 * Draws the phone's settings: theme, accent colour, currency, notifications and Face ID sign-in.
 * Theme and currency show the current value from S and name the action that changes it. The Face
 * ID switch reads its value from the store and calls FN.mFaceId by name, which writes it back.
 */
import { CUR, FN, html, type Piece, S, seg, setting, store, sw, toast } from '#kit';
import { accents } from '#modules/settings/look.ts';
import '#modules/settings/region.ts';
import { mCard, mNav, mRow, mSec } from '../shell/parts.ts';
import { isOpen, MS } from '../shell/screens.ts';

/** What the phone may tell of, whether it does so at first, and the screen without which there is nothing to tell. */
const NEWS: [name: string, on: boolean, screen: string][] = [
  ['Согласования', true, 'approvals'],
  ['Инциденты', true, 'xl_incident'],
  ['Сделки', true, 'crm'],
  ['Трейдинг', true, 'markets'],
  ['AI-агенты', false, 'agents'],
];

function news(): Piece {
  // A topic stays just if its screen is open to this user. If none is left, the whole card is
  // dropped, heading included.
  const open = NEWS.filter(([, , screen]) => isOpen(screen));
  return (
    open.length > 0 &&
    mCard(
      'Уведомления',
      open.map(([name, on]) => setting(name, '', sw(on, 'sw', {}, name))),
    )
  );
}

/**
 * The first item of each pair is compared with S.theme and passed on to setTheme, so it must be a
 * value that the theme setting knows; the second is the label.
 */
const THEMES = [
  ['light', 'Светлая'],
  ['dark', 'Тёмная'],
  ['system', 'Авто'],
] as const;

MS.settings = {
  title: 'Настройки',
  desc: 'Тема, акцентный цвет, валюта и уведомления — работают и на ПК.',
  hints: ['Тема', 'Акцент', 'Валюта', 'Уведомления'],
  // The currency choices come from CUR itself, so a currency added there appears here, with its
  // code as the value and its s as the label. Face ID counts as on until something has been
  // stored.
  render: () => html`${mNav('Настройки')}
    ${mCard('Тема', seg(THEMES, S.theme, 'setTheme', {}, 'Тема'))}
    ${mCard('Акцентный цвет', accents())}
    ${mCard(
      'Валюта',
      seg(
        Object.entries(CUR).map(([code, { s }]) => [code, s]),
        S.cur,
        'setCur',
        {},
        'Валюта',
      ),
    )}
    ${news()}
    ${mSec(null, [
      mRow({
        icon: 'faceid',
        title: 'Вход по Face ID',
        right: sw(store.get('faceId', true), 'sw', { fn: 'mFaceId' }, 'Вход по Face ID'),
      }),
      mRow({ icon: 'lock', title: 'Показать экран входа', use: { a: 'mLock' } }),
    ])}`,
};

// The key must stay the same as the fn of the switch above. The choice is stored first and
// confirmed after, with a message of the 'info' kind when it is turned off.
FN.mFaceId = (on: boolean) => {
  store.set('faceId', on);
  if (on) toast('Face ID включён');
  else toast('Face ID выключен', 'info');
};
