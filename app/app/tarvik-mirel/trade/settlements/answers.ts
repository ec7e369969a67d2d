/*
 * Answers the assistant's questions about clients' credit, debts and terms, and supplies a line
 * about blocked clients as context for the trade module. Importing it is enough, as addTopics and
 * addContext run at load. Most topics go through tell, which speaks of one client if the question
 * names one and of all blocked clients otherwise; terms and debtors serve the topics on conditions
 * and on who owes most. Lists draw on trSettle, a single client on trCredit, and line words both
 * alike.
 */
import { type Answer, addTopics } from '#assistant/answers/topics.ts';
import { addContext } from '#assistant/context/lines.ts';
import { isTypeHeard, offSource } from '#assistant/context/sources.ts';
import { listFirst, MOST, recordLink } from '#assistant/wording/parts.ts';
import { nameIn } from '#assistant/wording/words.ts';
import { AGREES, ALL_BUYERS, isSaleTerms } from '#data';
import { fmx, html, type Markup, money } from '#kit';
import { trCredit } from '../agreements/credit.ts';
import { type Settlement, trSettle } from './settle.ts';

/**
 * The filter keeps the order of trSettle, so the largest overdue sums stay in front wherever this
 * list is cut short.
 */
const blocked = () => trSettle().filter(({ block }) => block);

/**
 * Takes just the four fields it prints, so that both a Settlement and a Credit with the name added
 * fit. Without an overdue sum or a limit, that part of the sentence drops out.
 */
function line({ cp, debt, over, lim }: Pick<Settlement, 'cp' | 'debt' | 'over' | 'lim'>): Markup {
  return html`<b>${cp}</b>: долг ${money(debt)}${over > 0 && html`, просрочено ${money(over)}`}${lim > 0 && html`, лимит ${money(lim)}`}`;
}

/** The client whom a question names. "Покупатели" is no name. */
function clientIn(question: string): string | undefined {
  // Both sources are needed: a client may have an agreement but no invoices, or owe money without
  // an agreement.
  const names = [...AGREES.filter(isSaleTerms), ...trSettle()].map(({ cp }) => cp);
  return nameIn(
    question,
    names.filter((name) => name !== ALL_BUYERS),
  );
}

/** On what terms a client buys, or anybody in the shops. */
function terms(question: string): Answer | undefined {
  // A client's own name goes before the general word for buyers, so a question that has both gets
  // that client's terms. Where trCredit gives no agreement, there is no answer from here.
  const { ag } = trCredit(clientIn(question) ?? nameIn(question, [ALL_BUYERS]) ?? '');
  return (
    ag && {
      html: html`<p>${recordLink('agree', ag.id, ag.n)}: вид цены «${ag.pt}»${ag.disc > 0 && `, скидка ${fmx(ag.disc)}%`}, ${ag.pay.toLowerCase()}.</p>`,
      acts: [['Соглашения', 'go:trade.agree']],
    }
  );
}

function tell(question: string): Markup {
  const one = clientIn(question);
  if (one) {
    const credit = trCredit(one);
    return html`<p>${line({ cp: one, ...credit })}. ${credit.block ? `Отгрузка заблокирована: ${credit.why}` : 'Отгружать можно'}.</p>`;
  }
  // No client was named, or none that clientIn knows, so the answer covers everybody who is
  // blocked.
  const clients = blocked();
  if (!clients.length) return html`<p>Все клиенты в пределах лимитов.</p>`;
  return html`<p>Отгрузка заблокирована:</p>${listFirst(clients, line)}
    <p>Отгрузить можно с согласия финансового директора: кнопка «Запросить исключение» в реализации.</p>`;
}

const answer = (question: string): Answer => ({
  html: tell(question),
  acts: [
    ['Взаиморасчёты', 'go:trade.settle'],
    ['Соглашения', 'go:trade.agree'],
  ],
});

/** Who owes most. */
const debtors = (): Answer => ({
  html: html`<p>Больше всего должны:</p>
    ${listFirst(
      trSettle()
        .filter(({ debt }) => debt > 0)
        .sort((a, b) => b.debt - a.debt),
      line,
    )}`,
  acts: [['Взаиморасчёты', 'go:trade.settle']],
});

/**
 * Spread first in each topic below, so that a topic can put its own answer after it, as those with
 * terms and with the reconciliation act do.
 */
const ofClients = { module: 'trade', uses: 'finance', ofOne: true, answer } as const;

// Agents, bots and taxes have limits, too.
addTopics(
  {
    ...ofClients,
    words: 'лимит кредит',
    unless: 'кредитор ты. теб тво агент ai. ии. mirel мирел модел бот курьер банк доход усн налог патент',
  },
  { ...ofClients, words: 'блокир заблокир', also: 'отгруз клиент покупател реализац' },
  { ...ofClients, words: String.raw`не\sотгру`, unless: 'заказ' },
  { ...ofClients, words: 'отгруз отгруж', also: 'почему нельзя можно можем' },
  { ...ofClients, words: 'услови скидк отсрочк', unless: 'отпуск работ труда', answer: terms },
  {
    ...ofClients,
    words: 'сверк',
    unless: 'выписк банк',
    // The state of the debt comes first, as for the other topics, then the place where the act is
    // made.
    answer: (question) => ({
      html: html`${tell(question)}<p>Акт сверки с клиентом — во взаиморасчётах, в его строке.</p>`,
      acts: [['Взаиморасчёты', 'go:trade.settle']],
    }),
  },
  // Who owes how much is for the finance department to tell, business by business. Others hear of it here.
  {
    words: 'задолж дебитор',
    unless: 'поставщик',
    // Checked at each question, not once at load, because what the user hears of can change.
    when: () => !isTypeHeard('invoice'),
    module: 'trade',
    uses: 'finance',
    answer: debtors,
  },
);

addContext({
  modules: ['trade'],
  text() {
    // Without finance as a source, the debts must not get into the context, so this comes before
    // anything is read.
    if (offSource('finance')) return;
    const clients = blocked().slice(0, MOST);
    // Here a zero overdue sum is left out, and the debt is told in any case.
    const told = clients.map(
      ({ cp, debt, over }) => `${cp} — долг ${money(debt)}${over ? `, просрочка ${money(over)}` : ''}`,
    );
    // With nobody blocked there is no line at all, rather than a heading with nothing after it.
    return told.length ? `Отгрузка заблокирована кредитным контролем: ${told.join('; ')}` : undefined;
  },
});
