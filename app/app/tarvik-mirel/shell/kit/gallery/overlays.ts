/*
 * Registers a menu, actions and a drop handler under names that start with `demo`, and builds two
 * panels whose buttons call them by these names. Loading the module is enough to register them,
 * and a name has to be the same in the registry and in the button. The dialogs and toasts only act
 * out their results; what really changes is the stage of a deal on the board, which is kept in
 * `DEALS` while the page is open.
 */
import { kanbanHTML, kcard } from '../actions/kanban.ts';
import { A, KB_DROP, MENUS } from '../actions/registry.ts';
import { $ } from '../basics/dom.ts';
import { btn } from '../controls/buttons.ts';
import { sw } from '../controls/choices.ts';
import { field, inp, txa } from '../controls/fields.ts';
import { formVals, validate } from '../controls/values.ts';
import { html, type Markup } from '../markup/html.ts';
import { panel } from '../markup/panels.ts';
import { patch } from '../markup/place.ts';
import type { Status } from '../markup/tones.ts';
import { confirmBox } from '../overlays/confirm.ts';
import { openDrawer } from '../overlays/drawer.ts';
import { closeModal, openModal, topModal } from '../overlays/modal.ts';
import { openPop } from '../overlays/popover.ts';
import { type ToastKind, toast } from '../overlays/toast.ts';

// Found through `menu: 'demo'` in the data of the first button. Only the last entry names an
// action of its own.
MENUS.demo = () => [
  { head: 'Сделка' },
  { label: 'Открыть', icon: 'eye', kbd: 'Enter' },
  { label: 'Сменить ответственного', sub: 'Сейчас: Марина Кузнецова', icon: 'users' },
  { label: 'Следить за изменениями', icon: 'bell', check: true, data: { keep: 1 } },
  'sep',
  { label: 'Удалить', icon: 'trash', danger: true, a: 'demoDelete' },
];

A.demoPop = (el) => {
  openPop(el, inp('demoWho', 'Имя или отдел'), {
    w: 280,
  });
};

// The size comes from the button's `data-v`. The plain button has an empty string there, which
// `||` turns into undefined, so no size is passed.
A.demoModal = (el) => {
  const modal = openModal({
    title: 'Новая встреча',
    sub: 'Участники получат приглашение сразу',
    size: (el.dataset.v || undefined) as 'sm' | 'lg' | 'xl' | undefined,
    body: html`<div class="stack">
      ${field('Тема', inp('demoTopic', 'О чём встреча'), 'Видна всем участникам')}
      ${field('Повестка', txa('demoPlan'))}
    </div>`,
    foot: html`${btn('Отмена', { a: 'closeModal' })}${btn('Назначить', { cls: 'pri', a: 'demoSave' })}`,
  });
  // Only a topic counts as unsaved work, which is also all that the question says will be lost. A
  // modal with nothing but an agenda is not dirty.
  modal.guard = {
    dirty: () => !!formVals(modal).demoTopic,
    ask: () =>
      confirmBox({
        title: 'Закрыть без сохранения?',
        text: 'Тема встречи пропадёт.',
        danger: true,
        // The topic is still in its field at this point, so `dirty` would still be true. Passing
        // `true` closes without asking again.
        onOk: () => closeModal(true),
      }),
  };
};

// Stops when no modal is open or the topic fails validation, and then the modal stays. The topic
// is read before the modal closes, as the toast needs it afterwards.
A.demoSave = () => {
  const modal = topModal();
  if (!modal || !validate(modal, [['demoTopic', 'Укажите тему']])) return;
  const { demoTopic } = formVals(modal);
  closeModal(true);
  toast(html`Встреча <b>${demoTopic}</b> назначена`);
};

// The text is repeated 80 times so that the body outgrows the window and has to scroll. An empty
// `data-v` gives the normal width, `wide` the wide one.
A.demoDrawer = (el) => {
  openDrawer({
    title: 'ООО «Северный терминал»',
    sub: 'Клиент с 2019 года',
    wide: !!el.dataset.v,
    body: html`<p>${'Договор, переписка и счета клиента стоят здесь. '.repeat(80)}</p>`,
    foot: btn('Открыть сделку', { cls: 'pri', a: 'demoModal' }),
  });
};

// Nothing leaves `DEALS`: confirming shows a toast for eight seconds, and its undo just shows
// another.
A.demoDelete = () =>
  confirmBox({
    title: 'Удалить сделку?',
    text: 'Она попадёт в корзину, оттуда её можно вернуть.',
    ok: 'Удалить',
    danger: true,
    onOk: () =>
      toast('Сделка удалена', 'info', { label: 'Отменить', fn: () => toast('Сделка вернулась'), ms: 8000, bar: true }),
  });

const STAGES: Status[] = [
  ['new', 'Новые', 'info'],
  ['talk', 'Переговоры', 'acc'],
  ['contract', 'Договор', 'warn'],
  ['won', 'Успех', 'ok'],
];
/**
 * `stage` has to be an id from `STAGES`. Drops write to it, so moved cards survive a redraw but
 * not a reload. No deal starts in `won`, which shows an empty column.
 */
const DEALS = [
  { id: '1', stage: 'new', name: 'Склад на Варшавском шоссе', sum: '42 млн ₽' },
  { id: '2', stage: 'new', name: 'Обслуживание серверов', sum: '3,1 млн ₽' },
  {
    id: '3',
    stage: 'talk',
    name: 'Поставка оборудования для медицинского центра «Здоровье столицы»',
    sum: '18,5 млн ₽',
  },
  { id: '4', stage: 'contract', name: 'Охрана объекта', sum: '950 тыс ₽' },
];

const board = (): Markup =>
  kanbanHTML(
    'demo',
    STAGES,
    DEALS,
    ({ id, name, sum }) => kcard(id, { a: 'toast', msg: name }, html`${name}<br><b>${sum}</b>`),
    { add: 'demoModal' },
  );

// The key matches the first argument of `kanbanHTML`. The stage is stored before the board is
// drawn again from `DEALS`; with an unknown id nothing is stored and the board is drawn as it was.
KB_DROP.demo = (id, stage) => {
  const deal = DEALS.find((row) => row.id === id);
  if (deal) deal.stage = stage;
  patch($('#demoBoard')!, board());
};

const KINDS: ToastKind[] = ['ok', 'info', 'warn', 'err'];
const MESSAGE = 'Счёт № 2209 отправлен на согласование в бухгалтерию';

/** Everything that floats or answers, to be tried by hand. */
export const overlaysGallery = (): Markup => html`
  ${panel(
    'Меню, окна и сообщения',
    html`<div class="stack">
      <div class="row">
        ${btn('Меню', { a: 'menu', data: { menu: 'demo', align: 'left' }, after: 'chevd' })}
        ${btn('Поиск', { a: 'demoPop', icon: 'search' })}
        ${['', 'sm', 'lg', 'xl'].map((v) => btn(`Окно ${v}`, { a: 'demoModal', data: { v } }))}
        ${['', 'wide'].map((v) => btn(`Панель ${v}`, { a: 'demoDrawer', data: { v } }))}
        ${btn('Удалить', { a: 'demoDelete', cls: 'dangerfill' })}
      </div>
      <div class="row">
        ${KINDS.map((kind) => btn(`Сообщение ${kind}`, { a: 'toast', data: { type: kind, msg: MESSAGE } }))}
        ${btn('Скопировать', { a: 'copy', icon: 'copy', data: { copy: 'ИНН 7707083893' } })}
        ${sw(true, 'sw', { t1: 'Уведомления включены', t0: 'Уведомления выключены' }, 'Уведомления')}
      </div>
    </div>`,
  )}
  ${panel('Доска', html`<div id="demoBoard">${board()}</div>`, { sub: 'Карточки можно перетаскивать' })}`;
