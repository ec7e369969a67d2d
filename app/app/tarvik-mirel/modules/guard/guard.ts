/*
 * Registers the guard section with the shell: its badge, its head and its tabs. Some tabs are
 * plain record views from `xView`, while others come from modules that `late` is given a loader
 * for. The shift tab joins both, with the grid above the list of the same `gshift` records.
 */
import { html, inStatus, late, note, pageHead } from '#kit';
import { createButton, xRows, xView } from '#records';
import { mod } from '#shell';

const { access } = late(() => import('./access.ts'));
const { cameras } = late(() => import('./cameras.ts'));
const { overview } = late(() => import('./overview.ts'));
const { shiftGrid } = late(() => import('./shift-grid.ts'));
// Nothing is taken from this module here: it is loaded for its side effect, the live hook that
// adds passes and redraws `#gAccess`.
late(() => import('./turnstiles.ts'));

mod({
  id: 'guard',
  name: 'Охрана',
  icon: 'shield',
  perm: 'Охрана',
  catalog: ['Безопасность и офис', 'Посты, смены, обходы, СКУД, видео и происшествия'],
  kw: 'охрана посты смены обходы происшествия пропуска гости скуд видеонаблюдение',
  help: 'Служба охраны Tarvik Security: посты на своих и клиентских объектах, график смен с отметкой прихода, обходы по меткам, происшествия, пропуска гостей и автомобилей, журнал СКУД и видеонаблюдение.',
  // Posts in alarm and new incidents add up to one number: 1 post and 2 incidents give 3. An
  // incident that has left the state `new` no longer counts, even while it is still open.
  badge: () => inStatus(xRows('gpost'), 'alarm') + inStatus(xRows('sinc'), 'new'),
  badgeTone: 'err',
  head: () =>
    pageHead(
      'Охрана',
      'Посты на объектах холдинга и клиентов, смены, обходы, пропуска и происшествия',
      html`
        ${createButton('visitor', 'Пропуск гостю', { icon: 'idcard' })}
        ${createButton('sinc', 'Сообщить о происшествии', { icon: 'alert', cls: 'pri' })}`,
    ),
  tabs: [
    ['overview', 'Обзор', overview],
    ['posts', 'Посты', () => xView('gpost')],
    ['shifts', 'График смен', () => html`${shiftGrid()}${xView('gshift')}`],
    ['patrols', 'Обходы', () => xView('patrol')],
    ['incidents', 'Происшествия', () => xView('sinc')],
    [
      'visitors',
      'Пропуска и гости',
      () => html`
        ${note('info', 'Пропуск можно оформить здесь или через «Заявки» → «Охрана». Гость получает код в SMS, охранник проверяет его на посту в приложении Tarvik Охрана.', 'info')}
        ${xView('visitor')}`,
    ],
    ['access', 'СКУД', access],
    ['video', 'Видео', cameras],
  ],
});
