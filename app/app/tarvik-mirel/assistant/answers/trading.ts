/*
 * Answers questions about the trading bots and the portfolio. Importing it registers two topics in
 * one addTopics call, and their order counts: a request to stop the bots fits both, and the first
 * topic that returns an answer wins. Both read S.kill when asked, so text and buttons follow
 * whether the bots are stopped at that moment.
 */
import { BOTS, POSITIONS } from '#data';
import { count, html, S } from '#kit';
import { live } from '#shell';
import { list } from './parts.ts';
import { addTopics, finder } from './topics.ts';

const working = (): string =>
  `включено ${BOTS.filter(({ on }) => on).length} из ${count(BOTS.length, 'бота', 'ботов', 'ботов')}`;

const isOfTrade = finder('бот торг трейд');

const stop = [['Остановить всех ботов', 'do:killBots']] as const;

addTopics(
  {
    words: 'останов выключ стоп',
    module: 'trading',
    answer(question) {
      // Words for stopping say nothing of trading by themselves; undefined hands such a question
      // on to the next topic.
      if (!isOfTrade(question)) return;
      return S.kill
        ? { html: html`<p>Все боты уже остановлены.</p>`, acts: [['Открыть риски', 'go:trading.risk']] }
        : {
            html: html`<p>Сейчас ${working()}. Остановить всех? Открытые позиции останутся.</p>`,
            acts: stop,
          };
    },
  },
  {
    words: 'портфел трейд btc eth битко крипто биржев биржа биржи бирже рынк рынок позици бот',
    module: 'trading',
    answer() {
      // toSorted leaves BOTS in its own order. With drawdowns of 40 and 75 the bot at 75 comes
      // first; with no bots riskiest is undefined and its list item drops out.
      const [riskiest] = BOTS.toSorted((a, b) => b.dd - a.dd);
      return {
        html: html`<p>Портфель <b>${live('portfolioShort')}</b>, сегодня <b>${live('earned')}</b>.</p>
          ${list([
            count(POSITIONS.length, 'открытая позиция', 'открытые позиции', 'открытых позиций'),
            S.kill ? 'Все боты остановлены' : `Сейчас ${working()}`,
            ...(riskiest
              ? [html`Главный риск: «${riskiest.n}», выбрано <b>${riskiest.dd}%</b> дневного лимита просадки`]
              : []),
          ])}`,
        acts: [['Открыть терминал', 'go:trading'], ['Открыть риски', 'go:trading.risk'], ...(S.kill ? [] : stop)],
      };
    },
  },
);
