import { BOTS, POSITIONS } from '#data';
import { count, html, S, usds } from '#kit';
import { live } from '#shell';
import { list } from '../parts.ts';
import type { Topic } from '../topics.ts';
import { finder } from '../words.ts';

const working = (): string =>
  `включено ${BOTS.filter(({ on }) => on).length} из ${count(BOTS.length, 'бота', 'ботов', 'ботов')}`;

const isOfTrade = finder('бот торг трейд');

const stop = [['Остановить всех ботов', 'do:killBots']] as const;

export const aboutTrading: Topic[] = [
  {
    words: 'останов выключ стоп',
    module: 'trading',
    answer(question) {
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
    words: 'портфел трейд btc eth битко крипто биржев биржа биржи бирже рынк рынок позици',
    module: 'trading',
    answer: () => ({
      html: html`<p>Портфель <b>${live('portfolioShort')}</b>, сегодня <b>${live('earned')}</b>. Открыто ${count(POSITIONS.length, 'позиция', 'позиции', 'позиций')}.</p>`,
      acts: [
        ['Открыть портфель', 'go:trading.portfolio'],
        ['Позиции в терминале', 'go:trading'],
      ],
    }),
  },
  {
    words: 'бот',
    module: 'trading',
    answer() {
      const [riskiest] = BOTS.toSorted((a, b) => b.dd - a.dd);
      return {
        html: html`<p>${S.kill ? 'Все боты остановлены' : `Сейчас ${working()}`}.</p>
          ${list(BOTS.map(({ n, on, pnl }) => html`${n}: <b>${usds(pnl)}</b>${!on && ', остановлен'}`))}
          ${riskiest && html`<p>Главный риск: «${riskiest.n}», выбрано <b>${riskiest.dd}%</b> дневного лимита просадки.</p>`}`,
        acts: [['Открыть ботов', 'go:trading.bots'], ['Открыть трейдинг', 'go:trading'], ...(S.kill ? [] : stop)],
      };
    },
  },
];
