/*
 * Answers questions about trading: stopping the bots, why some stand still, how they all perform,
 * currency rates, and the portfolio. Nothing is stopped by asking; the answer only offers the
 * button for it. The bots' state is read from BOTS and from the switch `S.kill`, which overrides
 * the single bots in the texts on their state.
 */
import { BOTS, MKT, POSITIONS, type TradeBot } from '#data';
import { ago, count, html, type Markup, S, usds } from '#kit';
import { chgHTML, live, pxHTML } from '#shell';
import { isHeard } from '../../context/sources.ts';
import { proposals } from '../../decisions/queue.ts';
import { list } from '../../wording/parts.ts';
import { finder, nameIn } from '../../wording/words.ts';
import type { Topic } from '../topics.ts';

const working = (): string =>
  `включено ${BOTS.filter(({ on }) => on).length} из ${count(BOTS.length, 'бота', 'ботов', 'ботов')}`;

/** The price of the market that a question names. */
function price(question: string): Markup | undefined {
  // The Russian word for bitcoin, in any form, is turned into the ticker first, so «биткоина» can
  // match a market whose `k` is BTC.
  const named = question.replace(/битко\p{L}+/iu, 'BTC');
  // The first market in the order of MKT wins, so a question that names two gets the price of one.
  const market = Object.values(MKT).find(({ k }) => finder(`${k}.`)(named));
  return market && html`<p>${market.sym}: ${pxHTML(market.k)}, сегодня ${chgHTML(market.k)}.</p>`;
}

/**
 * flatMap filters and maps at once: an empty array adds nothing to the result, while a currency
 * adds its line.
 */
const currencies = (): Markup[] =>
  Object.values(MKT).flatMap(({ k, name, cls }) => (cls === 'Валюта' ? html`${name}: <b>${pxHTML(k)}</b>` : []));

const stop = [['Остановить всех ботов', 'do:killBots']] as const;

/** Which bots stand still, and why, as far as the agent that stopped them has said so. */
function stopped(): Markup {
  // The general stop is checked first, and then no reasons are listed for single bots.
  if (S.kill) return html`<p>Все боты остановлены стоп-краном.</p>`;
  // Proposals are read only if `ai` is heard. Otherwise a bot without a time of its own gets the
  // answer that no reason was recorded.
  const done = isHeard('ai') ? proposals() : [];
  // The bot's own `at` comes first and gives just the time it was switched off. Without it, the
  // reason comes from the first proposal about this bot, if there is one.
  const why = ({ id, at }: TradeBot) =>
    at ? `Выключен ${ago(at)}.` : (done.find(({ bot }) => bot === id)?.why ?? 'Причина не записана.');
  const off = BOTS.filter(({ on }) => !on);
  return html`<p>Сейчас ${working()}.${off.length > 0 && ' Остановлены:'}</p>
    ${off.length > 0 && list(off.map((bot) => html`<b>${bot.n}</b>. ${why(bot)}`))}`;
}

export const aboutTrading: Topic[] = [
  {
    words: 'останови. остановите. остановить выключи. выключите. выключить стоп.',
    also: 'бот торг трейд',
    module: 'trading',
    answer(question) {
      const one = nameIn(
        question,
        BOTS.map(({ n }) => n),
      );
      // For a bot named in the question the answer only points to the list of bots, because the
      // button at hand stops all of them.
      if (one)
        return {
          html: html`<p>«${one}» можно выключить в списке ботов.</p>`,
          acts: [['Открыть ботов', 'go:trading.bots']],
        };
      // The button is offered while at least one bot is on. The question in the text also says
      // that open positions stay open.
      return BOTS.some(({ on }) => on)
        ? { html: html`<p>Сейчас ${working()}. Остановить всех? Открытые позиции останутся.</p>`, acts: stop }
        : { html: html`<p>Все боты уже остановлены.</p>`, acts: [['Открыть ботов', 'go:trading.bots']] };
    },
  },
  {
    words: 'бот',
    also: 'останов выключ почему стоит. стоят',
    module: 'trading',
    answer: () => ({ html: stopped(), acts: [['Открыть ботов', 'go:trading.bots']] }),
  },
  {
    words: 'бот',
    module: 'trading',
    answer() {
      // toSorted works on a copy, so the list below keeps the order of BOTS. `riskiest` has the
      // largest `dd`, and is undefined only when there are no bots.
      const [riskiest] = BOTS.toSorted((a, b) => b.dd - a.dd);
      return {
        html: html`<p>${S.kill ? 'Все боты остановлены' : `Сейчас ${working()}`}.</p>
          ${list(BOTS.map(({ n, on, pnl }) => html`${n}: <b>${usds(pnl)}</b>${!on && ', остановлен'}`))}
          ${riskiest && html`<p>Главный риск: «${riskiest.n}», выбрано <b>${riskiest.dd}%</b> дневного лимита просадки.</p>`}`,
        acts: [['Открыть ботов', 'go:trading.bots'], ['Открыть трейдинг', 'go:trading'], ...stop],
      };
    },
  },
  {
    words: 'курс. курса. курсы.',
    also: 'доллар валют евро юан рубл тенге',
    module: 'trading',
    answer: () => ({
      html: html`<p>Вижу только курсы валют, которыми торгуем:</p>${list(currencies())}`,
      acts: [['Открыть трейдинг', 'go:trading']],
    }),
  },
  {
    words: 'портфел трейд btc eth битко крипто биржев биржа биржи бирже рынк рынок позици',
    module: 'trading',
    // When the question names no market, price gives undefined and the answer starts with the
    // portfolio.
    answer: (question) => ({
      html: html`${price(question)}<p>Портфель <b>${live('portfolioShort')}</b>, сегодня <b>${live('earned')}</b>. Открыто ${count(POSITIONS.length, 'позиция', 'позиции', 'позиций')}.</p>`,
      acts: [
        ['Открыть портфель', 'go:trading.portfolio'],
        ['Позиции в терминале', 'go:trading'],
      ],
    }),
  },
];
