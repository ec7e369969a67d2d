/*
 * Opens the dialog that creates a trading bot or changes an existing one. A.newBot serves both: a
 * button with a bot's id edits that bot, and without one a new bot is made. Starting values come
 * from the market's price and the bot's own settings, and the confirmed form is written with
 * setBot(). A new bot also gets a strategy, a name made from strategy and market, and zeroed
 * results.
 */
import { BOTS, type BotSettings, MKT, type TradeBot } from '#data';
import { $, A, chart, count, fmx, html, lastNDays, type Markup, optsHTML, panel, S, stats, toast, walk } from '#kit';
import { formOf, freshId, guardChange, propose, whole, xAsk, xAudit } from '#records';
import { refresh } from '#shell';
import { setBot } from '../desk.ts';

/** How a bot trades. It is called after that. */
const STRATEGIES = [
  ['Сетка', 'Сетка', 'Покупки и продажи в диапазоне'],
  ['Усреднение', 'Усреднение (DCA)', 'Покупки по расписанию и на просадках'],
  ['Арбитраж', 'Арбитраж', 'Разница цен между биржами'],
  ['AI-сигналы', 'AI-сигналы', 'Модель по новостям и объёмам'],
] as const;

/**
 * These texts are the stored values as well as the labels, and the default '2x' below has to be
 * one of them.
 */
const LEVERAGE = ['1x', '2x', '3x'];

/** The prices between which a bot trades at first: 98 000 and 110 000 for Bitcoin, and for other markets as far apart. */
function limits(k: string): Pick<BotSettings, 'low' | 'high'> {
  // Scales a Bitcoin price by the ratio of the two opening prices and rounds to three significant
  // digits. For a market that opened at a twentieth of Bitcoin, 98 000 becomes 4900 and 110 000
  // becomes 5500. Number() is needed because toPrecision writes large values like "9.80e+4".
  const fit = (price: number) => Number(((price / MKT.BTC.open) * MKT[k].open).toPrecision(3));
  return { low: fit(98_000), high: fit(110_000) };
}

const GRID = 'Сеточная торговля';

const gridText = (levels: number): string => `${GRID}, ${count(levels, 'уровень', 'уровня', 'уровней')}`;

/** What a bot's strategy says with new settings: a grid names its levels or, in thousands, its limits. */
function strategyText({ strat }: TradeBot, { low, high, levels }: BotSettings): string {
  // Bots that are no grid keep their text. The comma test has to come before the last line, as
  // both kinds of grid text start with the same words.
  if (!strat.startsWith(GRID)) return strat;
  if (strat.startsWith(`${GRID},`)) return gridText(levels);
  // Limits are shown in thousands, so 98 000 is formatted as 98.
  return `${GRID} ${fmx(low / 1000, 3)}–${fmx(high / 1000, 3)} тыс`;
}

const strategy = (): Markup =>
  html`<div class="field wide"><span class="fl">Стратегия</span>${optsHTML('botHow', STRATEGIES)}</div>`;

const backtest = (): Markup =>
  panel(
    'Бэктест за 90 дней',
    html`<div class="stack">
      ${chart(
        'line',
        {
          labels: lastNDays(90),
          series: [
            { name: 'Бот', values: walk(90, 100, 0.024, 0.0012, 20) },
            { name: 'Купить и держать', values: walk(90, 100, 0.02, 0.0006, 32), color: 'var(--muted)' },
          ],
        },
        { h: 160, zero: false },
      )}
      ${stats([
        ['Доходность', '+11,4%', 'ok'],
        ['Макс. просадка', '−4,1%'],
        ['Сделок', 612],
      ])}
    </div>`,
    { cls: 'wide' },
  );

/** Sets up a new bot, or the one that the button names. */
A.newBot = ({ dataset: { id } }) => {
  // Checked before the dialog opens and again on confirming, since the right may have gone in the
  // meantime.
  if (!guardChange('trading')) return;
  const bot = BOTS.find((one) => one.id === id);
  const market = bot?.k ?? 'BTC';
  const capital = bot?.alloc ?? 100_000;
  // Later entries win: the bot's own settings replace the limits worked out from the market. What
  // is still absent gets the defaults on the next line: 40 levels, 2x leverage, a stop at 6.
  const set: Partial<BotSettings> = { ...limits(market), ...bot?.set };
  const { low, high, levels = 40, lev = '2x', stop = 6 } = set;
  const dialog = xAsk({
    title: bot ? `Настройки: ${bot.n}` : 'Новый торговый бот',
    size: 'lg',
    ok: bot ? 'Сохранить' : 'Запустить бота',
    fields: [
      ...(bot ? [] : [strategy()]),
      {
        k: 'k',
        l: 'Инструмент',
        t: 'select',
        opts: Object.values(MKT).map(({ k, sym }) => [k, sym] as const),
        req: true,
        def: market,
        // Its name and all that it has done speak of this one.
        ro: !!bot,
      },
      { k: 'alloc', l: 'Капитал, $', t: 'number', min: 0, def: capital },
      { k: 'low', l: 'Нижняя граница, $', t: 'number', min: 0, req: true, def: low },
      {
        k: 'high',
        l: 'Верхняя граница, $',
        t: 'number',
        min: 0,
        req: true,
        def: high,
        // Equal limits are refused too, because a grid needs a range between them.
        check: (price, r) => (price <= r.low ? 'Должна быть выше нижней' : undefined),
      },
      {
        k: 'levels',
        l: 'Уровней сетки',
        t: 'number',
        min: 1,
        req: true,
        def: levels,
        check: whole,
      },
      { k: 'lev', l: 'Плечо', t: 'select', opts: LEVERAGE, req: true, def: lev },
      { k: 'stop', l: 'Остановить при просадке', t: 'range', min: 1, max: 20, def: stop, w: 2 },
      backtest(),
    ],
    // k and alloc are taken out, and the remaining fields are stored together as the bot's
    // settings.
    onOk({ k, alloc: typed, ...set }) {
      if (!guardChange('trading')) return;
      // An empty field or a 0 falls back to the capital the dialog started with.
      const alloc = typed || capital;
      if (bot) {
        // The market is not written here, as it cannot be changed for an existing bot. The
        // strategy text is rebuilt because it may quote the levels or limits.
        setBot(bot.id, { alloc, set, strat: strategyText(bot, set) });
        xAudit('Настроил торгового бота', bot.n);
        toast('Настройки бота сохранены');
      } else {
        // The strategy choice is drawn for new bots alone, so it is read in this branch. Its value
        // is the first entry of a STRATEGIES row, which the next line uses to find the
        // description.
        const name = $<HTMLInputElement>('[name=botHow]:checked', dialog)!.value;
        const [, , text] = STRATEGIES.find(([id]) => id === name)!;
        const id = freshId('b');
        // The strategy and the part of the market's symbol before the slash make the name.
        const n = `${name} ${MKT[k].sym.split('/')[0]}`;
        // With the emergency stop active the bot is created switched off, and the message further
        // down says so.
        setBot(id, {
          id,
          n,
          k,
          strat: name === 'Сетка' ? gridText(set.levels) : text,
          on: !S.kill,
          pnl: 0,
          pnlp: 0,
          dd: 0,
          trades: 0,
          alloc,
          risk: 'ok',
          set,
        });
        xAudit('Создал торгового бота', n);
        toast(S.kill ? 'Бот создан, но не запущен: активен стоп-кран' : 'Бот запущен');
      }
      refresh();
    },
  });
  const form = formOf(dialog)!;
  // Limits that nobody has set yet follow the market.
  form.changed = (key) => {
    // Another market has another price level, so its limits are worked out anew and proposed to
    // the form. Changes to other fields leave them alone.
    if (key === 'k') propose(form, limits(String(form.entered.k)));
  };
};
