/*
 * Builds the infrastructure overview: key figures, a live CPU chart, the list of providers, and
 * the first three incidents and deploys. Servers, incidents and deploys are read from the records
 * while the page is built, whereas the providers and several figures are fixed text. The chart
 * gets its data through `load`, which chooses the servers and pairs their CPU history with the
 * labels in `TIMES`.
 */
import { type Deploy, HOST, type Incident, SERVERS, serversFine } from '#data';
import { empty, html, item, kpi, type Markup, panel, pill, stp, type Tone, tag, tile } from '#kit';
import { xGet, xLead, xRows } from '#records';
import { cpuHist, link, liveChart } from '#shell';

/** One server of each kind. For one that is gone, the first of the others stands in. */
const WATCHED = [HOST.api1, HOST.db, HOST.gpu2, HOST.worker1];

/** How long ago each measurement was taken, the last one just now. */
const TIMES = Array.from({ length: 40 }, (_, i) => (i < 39 ? `−${Math.round((39 - i) * 1.6)} с` : 'сейчас'));

/**
 * The third entry goes to `stp` as the state. The server numbers in the details are plain text and
 * do not follow `SERVERS`, so a change there has to be repeated here by hand.
 */
const PROVIDERS: [name: string, detail: string, state: string][] = [
  ['On-prem, ЦОД Москва', '2 GPU-сервера, 4×H100', 'ok'],
  ['AWS', '6 серверов, Франкфурт и Токио', 'ok'],
  ['Hetzner', '4 сервера, 1 недоступен', 'err'],
  ['Selectel, Москва', '2 сервера, персональные данные в РФ (152-ФЗ)', 'ok'],
  ['Yandex Cloud', 'ClickHouse для BI', 'warn'],
  ['Cloudflare', 'DNS, CDN и защита', 'ok'],
];

const percent = (value: number): string => `${Math.round(value)}%`;

function load() {
  const others = xRows('server').filter(({ id }) => !WATCHED.includes(id));
  const watched = WATCHED.flatMap((id) => xGet('server', id) ?? others.shift() ?? []);
  // The history is copied, so whatever the chart does to its array leaves the one from `cpuHist`
  // alone. The oldest of the 40 labels is −62 с, from 39 × 1.6 = 62.4 rounded.
  return { labels: TIMES, series: watched.map((server) => ({ name: server.id, values: [...cpuHist(server)] })) };
}

const figures = (): Markup => html`<div class="kpis">
  ${kpi({ label: 'Серверов', value: SERVERS.length, dl: `${serversFine()} в норме`, icon: 'server' })}
  ${kpi({ label: 'Доступность за 30 дней', value: '99,982%', dl: 'цель 99,95%', icon: 'activity' })}
  ${kpi({ label: 'Средняя загрузка CPU', value: '46%', d: 3.2, good: false, dl: 'за неделю', icon: 'cpu' })}
  ${kpi({ label: 'Расходы в месяц', value: '14 240 $', d: -6.8, good: false, dl: 'экономия после переезда', icon: 'coins' })}
</div>`;

/**
 * Hands over `load` itself and not its result, so that the chart can ask for fresh values. The
 * upper bound of 100 fits because the values are percentages.
 */
const processors = (): Markup =>
  panel('Загрузка CPU в реальном времени', liveChart('line', load, { h: 250, max: 100, xw: 90, yfmt: percent }), {
    cls: 'c8',
    sub: 'Обновляется каждые 1,6 секунды',
    acts: pill('Онлайн', 'ok', 'live'),
  });

const providers = (): Markup =>
  panel(
    'Провайдеры',
    PROVIDERS.map(([name, detail, state]) =>
      item(html`${tile('cloud', 'mute')}<div><b>${name}</b><small>${detail}</small></div>${stp(state)}`),
    ),
    { cls: 'c4', flush: true },
  );

/** Here only those alarm that nobody has taken on yet. */
const TONE: Record<string, Tone> = { Открыт: 'err', Решён: 'ok' };

/**
 * Statuses without an entry in `TONE` fall back to the info tone, so a new status needs no change
 * here unless it should stand out.
 */
const incident = (r: Incident): Markup =>
  item(
    html`${xLead('incident', r, 32)}
      <div><b>${r.t}</b><small>${r.id}, ${r.when}</small></div>${pill(r.st, TONE[r.st] ?? 'info')}`,
    link('infra', 'incidents'),
  );

/**
 * Anything but `ok` counts as undone and gets the tile in the error tone.
 */
const deploy = ({ svc, ver, who, t, env, st }: Deploy): Markup =>
  item(html`${st === 'ok' ? tile('rocket', 'ok') : tile('undo', 'err')}
    <div><b>${svc} ${ver}</b><small>${who}, ${t}</small></div>${tag(env)}`);

/**
 * An empty list is replaced by the text in `none`, so the panel keeps its place in the grid. With
 * one or two records it simply shows fewer lines.
 */
const latest = (title: string, lines: Markup[], none: string): Markup =>
  panel(title, lines.length ? lines : empty('check2', none), { cls: 'c6', flush: true });

export const overview = (): Markup => html`<div class="stack">
  ${figures()}
  <div class="grid roomy">
    ${processors()}${providers()}
    ${latest('Инциденты', xRows('incident').slice(0, 3).map(incident), 'Инцидентов нет')}
    ${latest('Последние деплои', xRows('deploy').slice(0, 3).map(deploy), 'Деплоев пока нет')}
  </div>
</div>`;
