/*
 * Builds the EGAIS tab as one piece of markup: four key figures, an explanatory note, the incoming
 * waybills, then the journal beside the stock. It holds no state. The counts and tables come from
 * the neighbouring modules at the moment of the call, so a new call to egaisHTML shows what has
 * changed since.
 */
import { EG } from '#data';
import { fmtD, html, kpi, type Markup, note } from '#kit';
import { journal, litres, openedToday, soldToday } from './journal.ts';
import { stock } from './stock.ts';
import { newWaybills, waybills } from './waybills.ts';

/**
 * EG.key is a function and is asked for the date at rendering time, while EG.ver is read as a
 * plain value.
 */
const figures = (): Markup => html`<div class="kpis">
  ${kpi({ label: 'УТМ', value: 'Работает', dl: `версия ${EG.ver} · ключ до ${fmtD(EG.key())}`, icon: 'server' })}
  ${kpi({ label: 'ТТН ждут ответа', value: newWaybills(), dl: 'принять или отказать', icon: 'inbox' })}
  ${kpi({ label: 'Вскрыто тары сегодня', value: openedToday(), dl: 'кеги в торговом зале', icon: 'box' })}
  ${kpi({ label: 'Продано в розлив', value: litres(soldToday()), dl: 'сегодня, журнал розничных продаж', icon: 'chart' })}
</div>`;

export const egaisHTML = (): Markup => html`${figures()}
  ${note(
    'info',
    'ЕГАИС нужен кофейням в Москве для алкоголя и пива: приёмка накладных от поставщиков, перевод в торговый зал, вскрытие кег при продаже в розлив и журнал розничных продаж. Пиво в бутылках дополнительно проверяется в «Честном знаке» на кассе.',
  )}
  ${waybills()}
  <div class="grid">${journal()}${stock()}</div>`;
