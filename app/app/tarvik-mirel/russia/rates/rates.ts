/*
 * Draws the page of tax norms: the Russian norms, deadlines and businesses in one column, and the
 * calculator, coming changes, Kazakh norms and sources in the other. All the figures come from
 * TAX, and the tables of changes from txChanges. rates() puts the panels together and decides
 * whether the opening note has to explain the draft mark.
 */
import { list } from '#assistant/wording/parts.ts';
import { companyOf, RU_REG, sellerOf, TAX } from '#data';
import { empty, html, type Markup, note, panel, pill, tableHTML } from '#kit';
import { xBusinesses } from '#records';
import { calculator } from './calculator.ts';
import { txChanges } from './changes.ts';
import { deadlines } from './deadlines.ts';
import { draft, russianNorms } from './russian-norms.ts';
import { normList } from './summary.ts';

function businesses(): Markup {
  // Names of the regimes by their code. A code without a name here is shown as it is.
  const regimes = RU_REG();
  return panel(
    'Бизнесы холдинга в Москве',
    tableHTML(
      [
        { l: 'Бизнес', k: 'name' },
        { l: 'Юрлицо', r: ({ id }) => companyOf(id)?.n ?? html`<span class="muted">своего юрлица нет</span>` },
        { l: 'Режим', r: ({ id }) => regimes[sellerOf(id).reg] ?? sellerOf(id).reg },
        {
          l: 'НДС в документах',
          r({ id }) {
            // The rate is a string, so the check for zero below compares with '0'. That rate gets
            // a plain pill, any other the accent.
            const rate = TAX.vatOfBiz(id);
            return pill(TAX.vatLabel(rate), rate === '0' ? undefined : 'acc');
          },
        },
      ],
      xBusinesses(),
    ),
    { sub: 'Юрлица и режимы — раздел «Россия: ООО и ИП»', flush: true },
  );
}

function changesHTML(country: 'RU' | 'KZ'): Markup {
  const changes = txChanges(country);
  const { year } = TAX.ru();
  // No difference between the two years is an ordinary result, so it gets a message instead of a
  // table with headings only.
  if (!changes.length)
    return empty('cal', 'Изменений не объявлено', 'Новые нормы появятся здесь, когда их внесут в налоговый движок');
  return tableHTML(
    [
      { l: 'Норма', r: ([name, , , isDraft]) => html`${name}${isDraft && html` ${draft}`}` },
      { l: String(year), r: ([, now]) => now, num: true },
      { l: String(year + 1), r: ([, , next]) => html`<b>${next}</b>`, num: true },
    ],
    changes,
    { cls: 'dense' },
  );
}

/**
 * `year` is that of the Kazakh norms; the heading of the changes adds one to it, so 2026 announces
 * 1 January 2027.
 */
const kazakhstan = (year: number): Markup =>
  panel(
    `Казахстан, ${year} — справка`,
    html`<div class="stack">
      <div class="answer">${normList(TAX.kzSummary())}</div>
      <p class="muted">Нормы Республики Казахстан — для сестринского холдинга Tarvik Group в Казахстане (Tarvik Mirel KZ) и расчётов с казахстанскими поставщиками. Суммы — в тенге.</p>
      <h4>С 1 января ${year + 1} в Казахстане</h4>
      ${changesHTML('KZ')}
    </div>`,
    { sub: 'Налоговый кодекс РК 2026, Социальный кодекс, закон о бюджете' },
  );

/** The publications, the Russian ones first. */
function sources(): Markup {
  // 1 for a Russian key, 0 for another. Subtracting a from b puts the ones first, and as the sort
  // is stable, the order within each group stays as in TAX.SRC.
  const isRussian = ([key]: [string, string]) => Number(key.startsWith('ru.'));
  const all = Object.entries(TAX.SRC).toSorted((a, b) => isRussian(b) - isRussian(a));
  const lines = all.map(([key, address]) => {
    // Each address has to be absolute: new URL throws on anything else, and the whole page would
    // fail with it.
    const { host } = new URL(address);
    return html`<code class="muted">${key}</code> <a href="${address}" target="_blank" rel="noreferrer" aria-label="${host}: ${key}">${host}</a>`;
  });
  return panel('Источники', html`<div class="answer sources">${list(lines)}</div>`, {
    sub: 'Подробно — docs/norms-and-sources.md',
  });
}

/** The norms that all other screens compute with, and what changes next. */
export function rates(): Markup {
  const [N, K] = [TAX.ru(), TAX.kz()];
  // The changes are searched too, because a draft may concern only next year's norms, and
  // `pending` of the current ones wouldn't show it. The result may be a number or a boolean and
  // serves only as a condition.
  const isDraft =
    N.pending.length || K.pending.length || [...txChanges('RU'), ...txChanges('KZ')].some(([, , , isOne]) => isOne);
  return html`<div class="stack">
    ${note(
      'info',
      `Все ставки и пороги берутся из одного налогового движка: документы, касса, зарплата, проверки и Mirel считают по ним. Нормы проверены ${TAX.CHECKED} по открытым источникам${
        isDraft ? '; значения с отметкой «проект» — по проекту закона, ещё не принятого' : ''
      }. Прототип не заменяет консультацию бухгалтера.`,
    )}
    <div class="grid roomy">
      <div class="stack c7">${russianNorms()}${deadlines()}${businesses()}</div>
      <div class="stack c5">
        ${calculator()}
        ${panel(`С 1 января ${N.year + 1} в России`, changesHTML('RU'))}
        ${kazakhstan(K.year)}
        ${sources()}
      </div>
    </div>
  </div>`;
}
