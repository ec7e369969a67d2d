/*
 * Takes a question about the data, shows a waiting panel and, after a moment, an answer as chart
 * and table that can be kept as a widget. `A.biAsk` writes straight into `#biAnswer` and remembers
 * in `about` which business the answer covers. `A.biKeep` relies on that, so it works on the
 * answer last shown.
 */
import { type Biz, HREV } from '#data';
import { $, A, btn, dropSecondClick, hbars, html, inp, type Markup, note, panel, patch, toast } from '#kit';
import { go } from '#shell';
import { addWidget } from '../builder/widgets.ts';
import { type ChartFigures, chartPanel, items } from '../chart-panel.ts';
import { byCity, noRevenue, seller } from './sales.ts';

/**
 * Serves both as the hint in the field and as the question when the field is left empty.
 */
const USUAL = 'выручка по городам за 30 дней';

/** The answer isn't part of the screen's markup, so it stays when the rest of that changes, and goes with the screen. */
export const question = (): Markup => html`<div>
  <form class="row">
    <div class="grow">${inp('biQuestion', `Спросите данные: «${USUAL}» или «топ-5 товаров по марже»`, '', 'text', html`aria-label="Вопрос к данным" autocomplete="off"`)}</div>
    <button class="btn pri" data-a="biAsk">Спросить</button>
  </form>
  <div id="biAnswer" data-own="answer" role="status"></div>
</div>`;

const thinking = panel('Mirel думает…', html`<div class="row"><i class="spin"></i>Пишу SQL и проверяю данные</div>`);

const answer = (asked: string, found: ChartFigures): Markup =>
  chartPanel(
    `Ответ: ${asked}`,
    found,
    (all) => html`<div class="stack">
      ${hbars(items(all), all)}
      ${note('spark', 'Москва и Санкт-Петербург дают 62% выручки. Быстрее всего растёт Казань: +34% за месяц после открытия склада.')}
    </div>`,
    {
      sub: `${found.whose}. Mirel построил запрос к ClickHouse за 0,8 с`,
      acts: btn('На дашборд', { cls: 'sm', icon: 'plus', a: 'biKeep' }),
    },
  );

/**
 * At most one answer is pending, and a new question cancels it.
 */
let answering: ReturnType<typeof setTimeout> | undefined;

/** The business that the answer on show is about. */
let about: Biz | undefined;

A.biAsk = () => {
  const place = $('#biAnswer')!;
  const asked = $<HTMLInputElement>('#biQuestion')!.value.trim() || USUAL;
  const show = (what: Markup) => patch(place, html`<div style="padding-top:var(--gap)">${what}</div>`);
  // Without this, the answer to an earlier question could replace the later one's waiting panel.
  clearTimeout(answering);
  show(thinking);
  answering = setTimeout(() => {
    // The user may have left the screen while the answer was pending, and then its place is no
    // longer in the document.
    if (!place.isConnected) return;
    // The business is taken when the answer appears, not at the click, so a filter changed in
    // between counts.
    about = seller();
    // Without a business, the holding's revenue decides whether there is anything to show.
    const isEmpty = !(about?.rev ?? HREV());
    show(isEmpty ? panel(`Ответ: ${asked}`, noRevenue(), { sub: about?.name }) : answer(asked, byCity(1, about)));
  }, 1100);
};

A.biKeep = () => {
  // `figuresOf` answers this metric and breakdown with `byCity(1, …)`, the same call that made the
  // answer. Without an id it takes `retail`.
  addWidget({ type: 'bar', src: 'ClickHouse: продажи', metric: 'Выручка', dim: 'Город', biz: about?.id });
  dropSecondClick();
  toast('Виджет добавлен на дашборд', 'ok', { label: 'Открыть', fn: () => go('bi', 'builder') });
};
