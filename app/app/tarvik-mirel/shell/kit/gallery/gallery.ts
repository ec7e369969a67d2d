// Shows every piece of the kit on one page of the dev server, for building and looking after it.
import '../styles.css';
import {
  A,
  ACCENTS,
  addDays,
  anyOf,
  applyTheme,
  av,
  avs,
  bizTileOf,
  btn,
  chips,
  coTile,
  dayTable,
  delta,
  drawCharts,
  dropZone,
  empty,
  facts,
  field,
  findHTML,
  funnelHTML,
  hbars,
  heatHTML,
  html,
  ibtn,
  ic,
  inp,
  kpi,
  logoSVG,
  type Markup,
  monoTile,
  named,
  note,
  optsHTML,
  pageHead,
  panel,
  panes,
  patch,
  pill,
  prog,
  qrSVG,
  ring,
  S,
  ST_PILL,
  seg,
  sel,
  signed,
  spanHTML,
  sparkSVG,
  stars,
  stats,
  stepsHTML,
  stp,
  sw,
  tableHTML,
  tabsHTML,
  tag,
  tally,
  today0,
  txa,
  WEEKDAYS,
} from '../index.ts';
import { ICONS } from '../markup/icon-table.ts';
import type { Tone } from '../markup/tones.ts';
import { chartsGallery } from './charts.ts';
import { conversationGallery } from './conversation.ts';
import { overlaysGallery } from './overlays.ts';

/**
 * The order counts. The progress bars take the first four tones, and the list of events takes the
 * first three by index, so that `ok`, `warn` and `err` meet the icons `okc`, `alert` and `server`.
 * Moving an entry here changes both.
 */
const TONES: Tone[] = ['ok', 'warn', 'err', 'info', 'acc', 'mute'];
/**
 * Class names for one row of buttons each. The empty string stands for a button without a look of
 * its own.
 */
const LOOKS = ['', 'pri', 'okfill', 'dangerfill', 'ghost'];
/**
 * Besides the small graphs, its length sets the number of days in the table of trips: twelve
 * values give twelve columns there, in the head, in both rows and in the foot. A value added here
 * widens that table too.
 */
const WALK = [42, 45, 44, 49, 47, 52, 58, 55, 61, 64, 62, 69];

/**
 * Each look gets one row, in which the same class is joined with the sizes `sm` and `xs`, with an
 * icon before or after the text, and with the disabled state.
 */
const buttons = LOOKS.map(
  (cls) => html`<div class="row">
    ${btn('Создать сделку', { cls, icon: 'plus' })}${btn('Открыть', { cls, after: 'chevd' })}
    ${btn('Меньше', { cls: `${cls} sm`, icon: 'filter' })}${btn('Ещё меньше', { cls: `${cls} xs`, icon: 'x', is: 14 })}
    ${ibtn('refresh', 'noop', 'Обновить', { cls })}${ibtn('more', 'noop', 'Ещё', { cls: `${cls} sm`, s: 16 })}
    ${btn('Недоступно', { cls, disabled: true })}
  </div>`,
);

/**
 * The pills take their text from `ST_PILL`, which has no entry for `info` and `acc`, so these two
 * show the name of the tone instead. The tally counts two paid rows and one waiting. `delta(-8,
 * false)` comes out in the `ok` colour, because a fall is the wanted way there, while
 * `delta(-3.1)` gets `err`. `WALK` is copied before `reverse`, which would otherwise turn it round
 * for its other users. The bars at the end stand at 30, 50, 70 and 90, with the third argument
 * true for the second and the fourth.
 */
const badges = html`
  <div class="row">${TONES.map((tone) => pill(ST_PILL[tone]?.[1] ?? tone, tone))}${pill('В эфире', 'err', 'live')}${pill('Без точки', 'acc', 'nd')}</div>
  ${tally(
    [
      ['wait', 'Ожидает оплаты', 'warn'],
      ['paid', 'Оплачен', 'ok'],
    ],
    [{ st: 'paid' }, { st: 'paid' }, { st: 'wait' }],
  )}
  <div class="row">${stp('ok')}${tag('Опт')}${tag('Северо-Западный федеральный округ')}<span class="cnt">12</span>${delta(12.4)}${delta(-3.1)}${delta(-8, false)}<kbd>Ctrl K</kbd><a href="#x">Ссылка</a></div>
  <div class="row">${av('Анна Соколова')}${av('Илья Морозов', 36)}${avs(['Павел Орлов', 'Мария Котова', 'Олег Ким'])}${monoTile('1С', '#C2410C')}${bizTileOf({ short: 'RT', color: '#3346F0' })}${coTile('ООО «Северный терминал»')}${TONES.map((tone) => html`<span class="tile ${tone}">${ic('bell')}</span>`)}</div>
  <div class="row">${[38, 72, 96].map((value) => ring(value))}${sparkSVG(WALK)}${sparkSVG([...WALK].reverse(), 96, 28, 'var(--s2)', false)}${logoSVG(28)}${qrSVG('Галерея', 84)}</div>
  ${named(coTile('ООО «Северный терминал»', 40), 'ООО «Северный терминал»', 'ИНН 7707083893, Санкт-Петербург')}
  ${stepsHTML(
    'Этап',
    [
      ['new', 'Лид'],
      ['offer', 'Предложение'],
      ['talks', 'Переговоры'],
      ['won', 'Выиграно'],
    ],
    'talks',
    { a: 'noop' },
  )}
  ${TONES.slice(0, 4).map((tone, i) => prog(30 + i * 20, tone, i % 2 > 0))}${prog(55)}`;

/**
 * Each city is its own id, so the selected chip below is named by the city itself. `as const`
 * keeps the pairs as tuples instead of arrays of any length.
 */
const REGIONS = ['Москва', 'Санкт-Петербург', 'Нижний Новгород', 'Екатеринбург', 'Ростов-на-Дону', 'Владивосток'].map(
  (city) => [city, city] as const,
);

/**
 * Nothing is validated here: the sum shows its error because the message and `err` are passed in
 * directly. The markup is built once, when the module loads, and `page` puts the same value in at
 * each redraw.
 */
const controls = html`
  <div class="cards">
    ${field('Название', inp('name', 'Например, поставка кофе'))}
    ${field('Ответственный', sel('who', ['Анна Соколова', 'Илья Морозов'], 'Илья Морозов'))}
    ${field('Сумма', inp('sum', '', 'сорок'), 'Введите число', 'err')}
    ${field('Срок', inp('due', '', '15 окт'), 'По договору')}
    ${field('Количество', html`<div class="quantity">${ibtn('minus', 'noop', 'Меньше')}${inp('many', '', '12')}${ibtn('plus', 'noop', 'Больше')}</div>`)}
  </div>
  ${field('Комментарий', txa('text', 'Что важно знать исполнителю'))}
  <div class="row">
    ${seg(
      [
        ['day', 'День'],
        ['week', 'Неделя'],
        ['month', 'Месяц', 'cal'],
      ],
      'week',
      'segv',
    )}
    ${sw(true, 'sw', undefined, 'Включено')}${sw(false, 'sw', undefined, 'Выключено')}
    <label class="row"><input type="checkbox" checked> Согласен</label><label class="row"><input type="radio" checked> Самовывоз</label>
  </div>
  ${chips([['all', 'Вся Россия'], ...REGIONS], 'Екатеринбург', 'chip')}
  ${anyOf('Города', REGIONS, 2)}
  <input type="range" value="40">
  <div class="toolbar">${findHTML('', 'Сделка, компания или номер', { in: 'noop' })}<span class="muted">Подсказка, если для неё есть место</span></div>
  ${dropZone('noop', html`<b>Перетащите файл сюда</b> или выберите его<small>XLSX, CSV до 50 МБ</small>`)}
  ${optsHTML('delivery', [
    ['self', 'Самовывоз', 'Сегодня до 21:00, без предоплаты', 'store'],
    ['courier', 'Курьер', 'Завтра с 10:00, оплата при получении', 'truck'],
  ])}
  ${panes([
    [
      'Договор',
      facts([
        ['Договор', '№ 48-П от 12 марта'],
        ['Лимит задолженности', '2 400 000 ₽'],
      ]),
    ],
    [
      'Обороты',
      stats([
        ['Выручка', '186 млн ₽'],
        ['Рост за год', signed(18.4)],
        ['Оценка', stars(3.6)],
        ['Просрочено', '2,4 млн ₽', 'err'],
      ]),
    ],
  ])}`;

/**
 * The third entry of a tab is its count. One tab passes 24, one passes 0 and the others leave it
 * out, so that zero can be compared with no count at all.
 */
const tabs = tabsHTML(
  [
    ['a', 'Обзор'],
    ['b', 'Заказы', 24],
    ['c', 'Номенклатура'],
    ['d', 'Взаиморасчёты с контрагентами', 0],
    ['e', 'Аналитика'],
  ],
  'a',
  'gallery',
);

/**
 * The cards differ in what they leave out: one has no change, one has a change of 0, one has a
 * graph. The debt passes `good: false` with a rise of 4.2, since growing debt is bad news.
 */
const figures = html`<div class="kpis">
  ${kpi({ label: 'Выручка за октябрь', value: '4,46 млрд ₽', d: 12.4, dl: 'к сентябрю', icon: 'coins' })}
  ${kpi({ label: 'Дебиторская задолженность', value: '318,2 млн ₽', d: 4.2, good: false, dl: '3 счёта просрочены', icon: 'receipt' })}
  ${kpi({ label: 'Заказы в работе', value: '1 284', icon: 'cart', dl: '42 ждут сборки', a: 'noop' })}
  ${kpi({ label: 'Оценка клиентов', value: '4,8', d: 0, icon: 'star' })}
  ${kpi({ label: 'Посетители', value: '86,4 тыс', d: 6.1, spark: { v: WALK } })}
</div>`;

/**
 * `sum` is finished text with its spaces and currency sign, not a number to reckon with. `done` is
 * a number, a percentage from 0 to 100, which goes to `prog` as it is.
 */
interface Order {
  id: string;
  client: string;
  tone: Tone;
  sum: string;
  done: number;
}

/**
 * The rows cover both ends of `done`, 100 and 0, and use just the four tones that `ST_PILL` knows.
 * A row with `info` or `acc` would get the pill of `mute` from `stp`, and so read as switched off.
 */
const ORDERS: Order[] = [
  { id: 'ЗК-10482', client: 'ООО «Северная торговая компания»', tone: 'ok', sum: '1 240 500 ₽', done: 100 },
  { id: 'ЗК-10481', client: 'ИП Константинопольский А. В.', tone: 'warn', sum: '84 200 ₽', done: 60 },
  { id: 'ЗК-10480', client: 'АО «Электромашиностроительный завод»', tone: 'err', sum: '12 400 000 ₽', done: 15 },
  { id: 'ЗК-10479', client: 'Кофейня на Покровке', tone: 'mute', sum: '9 800 ₽', done: 0 },
];

/**
 * A column with `r` builds its cell from the whole row, which is how the client's cell can also
 * name the order's id. The `row` option adds attributes to the line itself, here the action and
 * the id that it is about.
 */
const orders = tableHTML(
  [
    { l: 'Заказ', k: 'id', sort: true },
    { l: 'Клиент', r: ({ id, client }) => html`<b>${client}</b><small>Договор к ${id}</small>`, sort: true },
    { l: 'Состояние', r: ({ tone }) => stp(tone) },
    { l: 'Собрано', r: ({ done }) => prog(done, 'acc', true, 'Собрано'), w: 140 },
    { l: 'Сумма', k: 'sum', num: true, sort: true },
  ],
  ORDERS,
  { row: ({ id }) => html`data-a="noop" data-id="${id}"` },
);

/**
 * The days run from two before today to nine after it, counted once when the module loads. The
 * trips start at `line * 4 + 1`, so at index 1 for the first person and 5 for the second, and each
 * lasts three days; the other cells are `false`. The foot has to agree with them: at indexes 1 to
 * 3 and 5 to 7 one of the two is away, which leaves 1 in the office, and on the other days it is
 * 2.
 */
const trips = dayTable(
  'spans',
  'Сотрудник',
  WALK.map((_, i) => addDays(today0(), i - 2)),
  ['Анна Соколова', 'Илья Морозов'].map((who, line) => ({
    name: named(av(who), who),
    days: WALK.map(
      (_, i) => i === line * 4 + 1 && spanHTML({ long: 3, inside: html`<b>Казань</b><small>3 дня</small>` }),
    ),
  })),
  { foot: { name: 'В офисе', days: WALK.map((_, i) => (i > 0 && i < 8 && i !== 4 ? 1 : 2)) } },
);

/**
 * The index picks the tone, the icon and the times, so a fourth title would also need a fourth
 * icon: `ic` would get undefined.
 */
const items = ['Счёт оплачен', 'Остаток ниже минимума', 'Сервер не отвечает'].map(
  (title, i) => html`<div class="item"><span class="tile ${TONES[i]}">${ic(['okc', 'alert', 'server'][i])}</span>
    <div><b>${title}</b><small>Tarvik Retail, сегодня, 14:0${i}</small></div><span class="num muted">${i + 2} мин</span></div>`,
);

const HOURS = ['9', '10', '11', '12', '13', '14', '15', '16', '17', '18'];
/**
 * The five entries at indexes 1 to 5; `slice` leaves out the one at 6.
 */
const DAYS = WEEKDAYS.slice(1, 6);
/**
 * One row for each day and one column for each hour, in the order of `DAYS` and `HOURS`. The
 * formula gives the same whole numbers from 0 to 23 at each load: day 1 with hour index 4 is 7 +
 * 20 = 27, which leaves 3. On day 2 the last two hours, 17 and 18, are null instead, to show cells
 * without a value.
 */
const LOAD = DAYS.map((_, d) => HOURS.map((_, h) => (d === 2 && h > 7 ? null : (d * 7 + h * 5) % 24)));

/**
 * Holds the edge cases of a bar: a value of 0, and one bar with a colour of its own.
 */
const bars = hbars([
  { l: 'Маркетплейсы', v: 1840000 },
  { l: 'Рекомендации клиентов', v: 960000 },
  { l: 'Выставки', v: 120000, c: 'var(--s2)' },
  { l: 'Холодные звонки', v: 0 },
]);

/**
 * The last step is under one percent of the first, 12 of 1480, which shows how the funnel draws a
 * very small share.
 */
const STEPS = [
  { l: 'Заявка', v: 1480 },
  { l: 'Встреча', v: 620 },
  { l: 'Коммерческое предложение', v: 310 },
  { l: 'Договор', v: 12 },
];

/**
 * Reads the names from the table itself, so a new icon appears here without a change to this page.
 */
const icons = html`<div class="cards" style="--min:88px;gap:12px 4px">${Object.keys(ICONS).map(
  (name) =>
    html`<div class="stack muted" style="gap:4px;justify-items:center">${ic(name, 20)}<small>${name}</small></div>`,
)}</div>`;

/**
 * The keys are classes of the body, and the same keys travel in `data-v` to `A.galleryMark`. A new
 * entry gets its chip and its toggle from this line alone.
 */
const marks = { compact: 'Плотно', 'a11y-hc': 'Контраст', ul: 'Ссылки', big: '125%' };

/**
 * A function, because it reads the theme, the accent and the classes of the body anew for each
 * redraw; the constants above don't depend on these. `overlaysGallery` is called each time as
 * well, since its board changes when a card is dropped.
 */
const page = (): Markup => html`
  <main class="screen" style="max-width:1600px;margin:auto;padding:24px">
    <div class="stack">
      ${pageHead(
        'Элементы интерфейса',
        'Всё, из чего собраны экраны',
        html`
          ${seg(
            [
              ['light', 'Светлая', 'sun'],
              ['dark', 'Тёмная', 'moon'],
            ],
            S.theme,
            'galleryTheme',
          )}
          ${seg(
            ACCENTS.map(({ id, n }) => [id, n]),
            S.accent,
            'galleryAccent',
          )}
          ${Object.entries(marks).map(([mark, label]) => html`<button type="button" class="chip ${document.body.classList.contains(mark) && 'on'}" data-a="galleryMark" data-v="${mark}">${label}</button>`)}`,
      )}
      ${tabs} ${figures}
      <div class="grid">
        ${panel('Кнопки', html`<div class="stack">${buttons}</div>`, { cls: 'c6' })}
        ${panel('Метки и состояния', html`<div class="stack">${badges}</div>`, { cls: 'c6' })}
        ${panel('Заказы', orders, { cls: 'c8', sub: 'За последние 30 дней', acts: btn('Все заказы', { cls: 'ghost sm', after: 'arrowr' }), flush: true })}
        ${panel('События', items, { cls: 'c4', flush: true, acts: ibtn('more', 'noop', 'Ещё') })}
        ${panel('Командировки', trips, { flush: true })}
        ${panel('Поля', html`<div class="stack">${controls}</div>`, { cls: 'c6' })}
        ${panel('Замечания', html`<div class="stack">${TONES.map((tone) => note('spark', html`<b>Mirel:</b> запасы кофе закончатся через три дня, заказ поставщику подготовлен.`, tone))}</div>`, { cls: 'c6' })}
        ${panel('Загрузка по часам', heatHTML(DAYS, HOURS, LOAD, { showV: true }), { cls: 'c6' })}
        ${panel('Источники', bars, { cls: 'c3' })}
        ${panel('Воронка', funnelHTML(STEPS), { cls: 'c3' })}
        ${conversationGallery()}
        ${chartsGallery}
        ${overlaysGallery()}
        ${panel('Документы', empty('file', 'Документов пока нет', 'Загрузите договор или создайте счёт, и он появится здесь', btn('Создать счёт', { cls: 'pri', icon: 'plus' })), { cls: 'c4' })}
        ${panel('Значки', icons)}
      </div>
    </div>
  </main>`;

/**
 * Every change on this page ends here. `drawCharts` comes second, so that it works on the markup
 * that `patch` has just put in place.
 */
function show(): void {
  patch(document.body, page());
  drawCharts();
}

// The state is set first, because `applyTheme` takes no argument, and `show` follows so that the
// switch marks the new choice. The cast checks nothing: it relies on the switch in `page` offering
// only `light` and `dark`.
A.galleryTheme = (el) => {
  S.theme = el.dataset.v as typeof S.theme;
  applyTheme();
  show();
};

// Takes the same path as the theme. The value is one of the ids from `ACCENTS`, which `page` hands
// to the switch.
A.galleryAccent = (el) => {
  S.accent = el.dataset.v!;
  applyTheme();
  show();
};

// `toggle` returns whether the class is now on, and this decides the zoom: a first press of `big`
// sets 1.25, and a second sets the empty string, which removes the inline style. The other marks
// work by their class alone. The chip reads the class back when `show` draws it.
A.galleryMark = (el) => {
  const on = document.body.classList.toggle(el.dataset.v!);
  if (el.dataset.v === 'big') document.body.style.zoom = on ? '1.25' : '';
  show();
};

// Comes before the first `show`, so that the page is drawn with the theme already applied.
applyTheme();
show();
