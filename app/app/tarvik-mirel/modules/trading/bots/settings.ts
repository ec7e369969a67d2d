import { BOTS, type BotSettings, MKT } from '#data';
import { $, A, chart, count, html, lastNDays, type Markup, optsHTML, panel, S, stats, toast, walk } from '#kit';
import { guardChange, xAsk } from '#records';
import { refresh } from '#shell';

/** How a bot trades. It is called after that. */
const STRATEGIES = [
  ['Сетка', 'Сетка', 'Покупки и продажи в диапазоне'],
  ['Усреднение', 'Усреднение (DCA)', 'Покупки по расписанию и на просадках'],
  ['Арбитраж', 'Арбитраж', 'Разница цен между биржами'],
  ['AI-сигналы', 'AI-сигналы', 'Модель по новостям и объёмам'],
] as const;

const LEVERAGE = ['1x', '2x', '3x'];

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
  if (!guardChange('trading')) return;
  const bot = BOTS.find((one) => one.id === id);
  const { lev = '2x', low = 98_000, high = 110_000, levels = 40, stop = 6 }: Partial<BotSettings> = bot?.set ?? {};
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
        def: bot?.k ?? 'BTC',
      },
      { k: 'alloc', l: 'Капитал, $', t: 'number', min: 0, def: bot?.alloc ?? 100_000 },
      { k: 'low', l: 'Нижняя граница, $', t: 'number', min: 0, def: low },
      { k: 'high', l: 'Верхняя граница, $', t: 'number', min: 0, def: high },
      { k: 'levels', l: 'Уровней сетки', t: 'number', min: 1, def: levels },
      { k: 'lev', l: 'Плечо', t: 'select', opts: LEVERAGE, req: true, def: lev },
      { k: 'stop', l: 'Остановить при просадке', t: 'range', min: 1, max: 20, def: stop, w: 2 },
      backtest(),
    ],
    onOk({ k, alloc: typed, ...set }) {
      if (!guardChange('trading')) return;
      const alloc = typed || bot?.alloc || 100_000;
      if (bot) {
        Object.assign(bot, { k, alloc, set });
        toast('Настройки бота сохранены');
      } else {
        const how = $<HTMLInputElement>('[name=botHow]:checked', dialog)!.value;
        const [name, , text] = STRATEGIES.find(([id]) => id === how)!;
        const levels = count(set.levels ?? 40, 'уровень', 'уровня', 'уровней');
        BOTS.push({
          id: `b${Date.now()}`,
          n: `${name} ${MKT[k].sym.split('/')[0]}`,
          k,
          strat: name === 'Сетка' ? `Сеточная торговля, ${levels}` : text,
          on: !S.kill,
          pnl: 0,
          pnlp: 0,
          dd: 0,
          trades: 0,
          alloc,
          risk: 'ok',
          set,
        });
        toast(S.kill ? 'Бот создан, но не запущен: активен стоп-кран' : 'Бот запущен');
      }
      refresh();
    },
  });
};
