/*
 * Builds the imports tab: key figures, the list of imports, the list of currency contracts, deals
 * within the group, and the rules in words. It only reads: the rows come from xRows at each call,
 * and changes are made through the record types shown by xView. Deadlines and traced lines are
 * computed by import.ts, so the figures agree with its columns.
 */
import { type CurrencyContract, ruOrgN, TAX } from '#data';
import {
  count,
  dDiff,
  fmtD,
  groupBy,
  html,
  inStatus,
  item,
  kpi,
  type Markup,
  note,
  panel,
  pill,
  RUBS,
  sum,
  type Tone,
  tile,
} from '#kit';
import { isRecent } from '#record-types/term.ts';
import { xRows, xView } from '#records';
import { ruVatDue, tracedLines } from './import.ts';

function figures(): Markup {
  const [imports, contracts] = [xRows('ruimp'), xRows('rufx')];
  // Only the first figure is limited to a year. Unpaid VAT, traced goods and contracts are counted
  // over the whole list, whatever their age.
  const ofYear = imports.filter(({ date }) => isRecent(date, 365));
  // A payment that waits for a decision still counts here, because pay turns to 'paid' only once
  // the payment has been carried out.
  const unpaid = imports.filter(({ pay }) => pay === 'due');
  // Sorted by days from today, so the nearest deadline, or the one longest overdue, comes first.
  // With nothing unpaid, `first` is undefined and the figure says that everything is paid. The
  // assertions hold because ruVatDue gives a date even for an unreadable one.
  const [first] = unpaid.map(ruVatDue).sort((a, b) => dDiff(a)! - dDiff(b)!);
  return html`<div class="kpis">
    ${kpi({ label: 'Импорт из ЕАЭС за год', value: RUBS(sum(ofYear.map((r) => r.sum))), dl: count(ofYear.length, 'поставка', 'поставки', 'поставок'), icon: 'truck' })}
    ${kpi({ label: 'НДС при ввозе к уплате', value: RUBS(sum(unpaid.map(({ vat }) => vat))), dl: first ? `до ${fmtD(first)}` : 'всё уплачено', icon: 'coins' })}
    ${kpi({ label: 'Прослеживаемые товары', value: imports.flatMap(tracedLines).length, dl: 'позиции с РНПТ', icon: 'barcode' })}
    ${kpi({ label: 'Контракты на учёте', value: `${inStatus(contracts, 'onreg')} из ${contracts.length}`, dl: 'в банке, с УНК', icon: 'bank' })}
  </div>`;
}

const rules = (): Markup =>
  note(
    'info',
    html`<div class="stack"><p>При ввозе из стран ЕАЭС НДС ${TAX.ru().vat}% платит покупатель в России: до 20-го числа месяца после принятия товаров к учёту, вместе с заявлением о ввозе и декларацией по косвенным налогам. Статформу учёта перемещения товаров подаём в ФТС.</p>
      <p>Ввоз автомобильным транспортом — через СПОТ (система подтверждения ожидания поставки товаров, работает с 1 июня 2026, закон от 17.04.2026 № 101-ФЗ): не позднее чем за 2 календарных дня до ввоза подаём документ о предстоящей поставке и вносим обеспечительный платёж НДС, перевозчик получает QR-код для границы.</p>
      <p>Прослеживаемые товары: с 1 октября 2026 уведомление о ввозе не подаётся, если на товары оформлен документ о предстоящей поставке, — РНПТ ФНС присваивает по нему (постановление Правительства от 08.06.2026 № 709). Если количество или стоимость не совпали с документом или ввоза не было — корректировочное уведомление не позднее следующего рабочего дня после того, как это выявлено. РНПТ указываем в документах при перепродаже.</p></div>`,
  );

/** What a company trades with others of the group, against the sum from which the tax service controls the prices. */
function withinGroup(org: string, contracts: readonly CurrencyContract[]): Markup {
  // The threshold is compared strictly: if it were 100, contracts of 60 and 40 would stay below
  // it, while 60 and 41 would be controlled. Tone, label and wording are chosen together so that
  // they can't contradict each other.
  const { tco } = TAX.ru();
  // Adds up the contract sums as they stand, with no regard to dates or currency codes; the sum
  // field is kept in roubles.
  const traded = sum(contracts.map((r) => r.sum));
  const [tone, state, duty]: [Tone, string, string] =
    traded > tco
      ? [
          'warn',
          'Контролируемые',
          'контролируемые сделки: уведомление в ФНС до 20 мая следующего года и документация по ценам по запросу',
        ]
      : ['ok', 'Ниже порога', `ниже порога ${RUBS(tco)} — сделки не контролируемые`];
  // The same tone colours the tile and the pill.
  return item(
    html`${tile('split', tone)}
      <div class="grow"><b>${ruOrgN(org)} ↔ компании Tarvik Group в Казахстане</b><p class="muted">${RUBS(traded)} в год · ${duty}</p></div>
      ${pill(state, tone)}`,
  );
}

export function imports(): Markup {
  const { fxImp, fxExp } = TAX.ru();
  // Only contracts marked as within the group count, gathered by company because the threshold is
  // applied to a company's total and not to a single contract.
  const byCompany = groupBy(
    xRows('rufx').filter(({ grp }) => grp),
    ({ org }) => org,
  );
  // The panel of group deals is left out when no contract is marked as such, so no empty heading
  // appears. The rules come last.
  return html`
    ${figures()}
    ${xView('ruimp')}
    ${xView('rufx', {
      title: 'Валютные контракты',
      sub: `Импорт от ${RUBS(fxImp)} и экспорт от ${RUBS(fxExp)} ставим на учёт в банке и получаем УНК`,
    })}
    ${
      byCompany.size > 0 &&
      panel(
        'Сделки внутри группы',
        [...byCompany].map(([org, contracts]) => withinGroup(org, contracts)),
        { sub: 'Цены между компаниями группы должны быть рыночными', flush: true },
      )
    }
    ${rules()}`;
}
