/*
 * Draws the Moscow screen with its service cards, reporting calendar and tax rates, in one of two
 * modes: the holding's current connections or a checklist for a new company. The mode is one
 * stored flag, which the buttons, the note and the cards each read again while drawing. Switching
 * it means writing the flag and then refreshing.
 */
import { moscowServices, TAX } from '#data';
import { A, btn, fmx, html, type Markup, note, panel, stats, store, toast } from '#kit';
import { createButton } from '#records';
import { refresh } from '#shell';
import { deadline } from '../deadline.ts';
import { ledBy, serviceCard } from '../service-card.ts';
import { reportingCalendar } from './reporting-calendar.ts';

/** Whether the screen shows what a new company has to do, in place of what those of the holding have. */
const isForNew = (): boolean => store.get('mskDemo', false);

// Reads the flag once and reuses the new value for the message. The store has to be written before
// refresh, because the redrawn screen takes its mode from there.
A.mskDemo = () => {
  const on = !isForNew();
  store.set('mskDemo', on);
  refresh();
  toast(on ? 'Показываем чек-лист для нового юрлица или новой точки' : 'Показываем текущие подключения', 'info');
};

/**
 * Both variants run the same action; the label names the mode that a press leads to, not the one
 * on screen.
 */
export const moscowButtons = (): Markup => html`
  ${isForNew() ? btn('Показать подключения', { icon: 'eyeoff', a: 'mskDemo' }) : btn('Чек-лист новой точки', { icon: 'eye', a: 'mskDemo' })}
  ${createButton('biz', 'Новое юрлицо', { icon: 'wand', cls: 'pri', a: 'bizWizard', data: { t: 'branch_ru' } })}`;

const ABOUT = {
  forNew:
    'Чек-лист для нового юрлица или новой точки: что подключить до начала работы. Мастер «Новое юрлицо» оформит реквизиты (ИНН, КПП, ОГРН проверяются по контрольным цифрам), подключит ЭДО, Честный знак, Меркурий, ГИС ЭПД, кассы и банк и соберёт чек-лист регистрации.',
  now: 'Все юрлица холдинга в Москве работают с этими органами и сервисами. Статусы и сроки — демонстрационные.',
};

function services(): Markup[] {
  // The state belongs to the mode, not to a service, so every card shows the same pill.
  const state = isForNew() ? (['При открытии', 'mute'] as const) : (['Подключено', 'ok'] as const);
  return moscowServices().map(({ icon, n, what, how, when }) =>
    serviceCard(icon, n, state, what, html`${ledBy('plug', how)}${ledBy('clock', when)}`),
  );
}

/** So many of the next days stand in the calendar. */
const DAYS = 10;

/**
 * The limit counts entries, not dates: three duties on the 25th take three of the ten places.
 * Cutting from the front keeps the soonest, since reportingCalendar returns them sorted.
 */
const calendar = (): Markup =>
  panel(
    'Календарь отчётности',
    reportingCalendar()
      .slice(0, DAYS)
      .map(({ date, what, to }) => deadline(date, what, to)),
    {
      cls: 'reporting',
      flush: true,
      foot: html`<p class="muted">Если срок выпадает на выходной, он переносится на следующий рабочий день, кроме НДС по импорту. Событийные сроки (ЕФС-1, уведомления МВД) Mirel ставит сам при приёме и увольнении.</p>`,
    },
  );

function taxes(): Markup {
  const { vat, profit, insRate, insOver } = TAX.ru();
  return panel(
    'Налоги юрлиц в Москве',
    stats([
      ['НДС', `${vat}%`],
      ['Налог на прибыль', `${profit}%`],
      ['Страховые взносы', `${insRate}% в пределах базы, ${fmx(insOver)}% сверх`],
    ]),
  );
}

export const moscow = (): Markup => html`
  ${note('info', isForNew() ? ABOUT.forNew : ABOUT.now)}
  <div class="grid">
    <div class="cards c8" style="--min:300px">${services()}</div>
    <div class="stack c4">${calendar()}${taxes()}</div>
  </div>`;
