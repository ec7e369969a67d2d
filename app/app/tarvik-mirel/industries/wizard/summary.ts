/*
 * Shows what is about to be launched: the tile, the main entries, some counts, the plan of work
 * and the monthly price of the industry modules. It changes nothing and reads WZ afresh at each
 * drawing. The launch uses the same wzTile for the business it creates.
 */
import { BIZ, RU_REG } from '#data';
import { bizTileOf, fnum, html, ic, named, note, panel, stats } from '#kit';
import { VPRICE } from '../sets/catalog.ts';
import { industryMods, invited, NO_BANK, WZ, wzRegOn } from './state.ts';
import type { Step } from './steps.ts';

/**
 * The colours are handed out in turn, so the ninth business gets the first one again.
 */
const WZ_COL = ['#0F766E', '#7C3AED', '#B45309', '#0369A1', '#BE185D', '#4D7C0F', '#9333EA', '#C2410C'];

/** The tile by which the business will be known: its two letters and its colour. */
export function wzTile() {
  // The leading "Tarvik" goes, so that businesses named after the holding don't all share the same
  // letters. Digits, spaces and signs go too.
  const letters = WZ.name.replace(/^tarvik\s+/i, '').replace(/[^a-zа-я]/gi, '');
  // The added BZ fills up short names: "Tarvik Fitness" gives FI, "Tarvik 7" gives BZ and "A"
  // gives AB. The colour follows the number of existing businesses: with 10 of them, 10 % 8 picks
  // index 2. The launch asks for the tile before the new business is entered, so it isn't counted
  // itself.
  return { short: `${letters}BZ`.slice(0, 2).toUpperCase(), color: WZ_COL[BIZ.length % WZ_COL.length] };
}

/**
 * A further legal entity keeps the regime of its business, so its line on taxes names none.
 */
function plans(): string[] {
  const taxes = wzRegOn() ? `налоги по режиму ${RU_REG()[WZ.reg]} и банк` : 'налоги и банк';
  const industries = industryMods().map(({ n }) => n);
  return [
    `Создаст роли и выдаст права по шаблону «${WZ.tpl.n}»`,
    'Соберёт дашборд руководителя с показателями отрасли',
    `Настроит план счетов, ${taxes}`,
    'Составит чек-лист запуска на 2 недели',
    ...(industries.length ? [`Добавит в меню отраслевые модули: ${industries.join(', ')}`] : []),
  ];
}

export const summary: Step = {
  name: 'Запуск',
  body() {
    const { name, tpl, city, inn, kpp, reg, lead, mods, roles, integ, bank } = WZ;
    // Each industry module costs the same VPRICE, so their number is enough for the sum; with none
    // chosen the sentence on the price is left out.
    const priced = industryMods().length;
    return html`
      ${panel(
        null,
        html`<div class="stack">
          ${named(bizTileOf(wzTile(), 44), name, `${tpl.n} · ${city} · ИНН ${inn}, КПП ${kpp}`)}
          <p class="muted">${wzRegOn() && `Налоговый режим: ${RU_REG()[reg]}. `}Руководитель: ${lead}</p>
          ${stats([
            ['Модулей', mods.length],
            ['Ролей', roles.length],
            ['Приглашений', invited().length],
            ['Подключений', integ.filter(({ on }) => on).length + Number(bank !== NO_BANK)],
          ])}
        </div>`,
      )}
      <div>
        <h3>Что Mirel сделает при запуске</h3>
        <ul class="plans">${plans().map((plan) => html`<li>${ic('check')}${plan}</li>`)}</ul>
      </div>
      ${note('info', html`${priced > 0 && `Отраслевые модули: ${fnum(priced * VPRICE)}\u00a0₽ в месяц. `}Остальные модули входят в тариф холдинга.`)}`;
  },
};
