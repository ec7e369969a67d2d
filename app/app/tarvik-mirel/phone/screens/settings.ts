import { CUR, FN, html, S, seg, setting, store, sw, toast } from '#kit';
import { accents } from '#modules/settings/look.ts';
import '#modules/settings/region.ts';
import { mCard, mNav, mRow, mSec } from '../shell/parts.ts';
import { MS } from '../shell/screens.ts';

/** What the phone may tell of, and whether it does so at first. */
const NEWS: [name: string, on: boolean][] = [
  ['Согласования', true],
  ['Инциденты', true],
  ['Сделки', true],
  ['Трейдинг', true],
  ['AI-агенты', false],
];

const THEMES = [
  ['light', 'Светлая'],
  ['dark', 'Тёмная'],
  ['system', 'Авто'],
] as const;

MS.settings = {
  title: 'Настройки',
  desc: 'Тема, акцентный цвет, валюта и уведомления — работают и на ПК.',
  hints: ['Тема', 'Акцент', 'Валюта', 'Уведомления'],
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
    ${mCard(
      'Уведомления',
      NEWS.map(([name, on]) => setting(name, '', sw(on, 'sw', {}, name))),
    )}
    ${mSec(null, [
      mRow({
        icon: 'faceid',
        title: 'Вход по Face ID',
        right: sw(store.get('faceId', true), 'sw', { fn: 'mFaceId' }, 'Вход по Face ID'),
      }),
      mRow({ icon: 'lock', title: 'Показать экран входа', use: { a: 'mLock' } }),
    ])}`,
};

FN.mFaceId = (on: boolean) => {
  store.set('faceId', on);
  if (on) toast('Face ID включён');
  else toast('Face ID выключен', 'info');
};
