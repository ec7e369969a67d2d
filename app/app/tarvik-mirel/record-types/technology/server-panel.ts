/*
 * Builds the contents of a server's panel: the overview with its live chart, and the tabs for
 * processes, logs and network. The overview puts the figures first, then a note if something is
 * wrong, then the load of CPU and memory. `load` is passed to the chart as a function, so the
 * values can be read again while the panel is open. `silence` words the message about a server
 * that is down and is exported for use elsewhere too.
 */
import { HOST, INCIDENTS, isOpenIncident, type Server } from '#data';
import { btn, clamp, facts, html, type Markup, note, panel, seriesColor, stats, tableHTML } from '#kit';
import { cpuHist, does, liveChart } from '#shell';

const percent = (value: number): string => `${Math.round(value)}%`;

/** A server's load in the last minute. */
function load(server: Server) {
  // A copy, so the chart doesn't hold the array that `cpuHist` returned.
  const cpu = [...cpuHist(server)];
  // The memory line is drawn around the current value with a wave of at most 2 points: at 60, it
  // stays between 58 and 62. Where the CPU has no value, memory gets none either, so both lines
  // have their gaps in the same places.
  const ram = cpu.map((busy, i) => busy && clamp(server.ram + 2 * Math.sin(i / 3), 0, 100));
  return {
    labels: cpu.map((_, i) => i),
    series: [
      { name: 'CPU', values: cpu },
      { name: 'Память', values: ram, color: seriesColor(1) },
    ],
  };
}

/** A server's size, what is wrong with it, and its load as it moves. */
export function serverOverview(r: Server): Markup {
  return html`
    ${stats([
      ['Процессор', `${r.cores} vCPU`],
      ['Память', `${r.mem} ГБ`],
      ['Аптайм', r.up ? `${r.up} дн.` : '—'],
      ['IP', html`<code>${r.ip}</code>`],
    ])}
    ${trouble(r)}
    <div>${liveChart('line', () => load(r), { h: 160, max: 100, noX: true, fmt: percent, yfmt: percent })}</div>`;
}

/** Says that a server is down, and which incident is still open for that. */
export function silence({ id }: Server, name = id): string {
  // The first open incident linked by `srv` is named. Without one, the message ends after the
  // first sentence.
  const incident = INCIDENTS.find((r) => r.srv === id && isOpenIncident(r));
  return `${name} не отвечает.${incident ? ` Инцидент ${incident.id}.` : ''}`;
}

/**
 * The states are tried in order of weight, and the first that fits decides: a server that is down
 * or off shows that and nothing about scaling. False leaves the place empty.
 */
function trouble(r: Server): Markup | false {
  const { id, st } = r;
  if (st === 'err') return note('alert', silence(r, 'Сервер'), 'err');
  if (st === 'mute') return note('power', 'Сервер выключен или ещё создаётся.');
  // Without a handler for scaling, the note appears without its button.
  const scale = does('scaleGpu');
  const help = scale && btn('Масштабировать', { cls: 'sm', data: scale });
  return id === HOST.gpu2 && note('alert', html`Память 94%, очередь инференса 312 запросов. ${help}`, 'warn');
}

/**
 * The database tag is tested first, so a server tagged both 'db' and 'gpu' shows postgres.
 */
const mainProcess = ({ tags }: Server): string =>
  tags.includes('db') ? 'postgres' : tags.includes('gpu') ? 'vllm-server' : 'node api/server.js';

/**
 * The first row depends on the server: its name comes from the tags, and its CPU is 60% of the
 * server's load, so 50 gives 30.
 */
export const serverProcesses = (r: Server): Markup =>
  tableHTML(
    [
      { l: 'PID', r: ([pid]) => pid },
      { l: 'Процесс', r: ([, name]) => html`<code>${name}</code>` },
      { l: 'CPU', num: true, r: ([, , cpu]) => `${cpu}%` },
      { l: 'Память', num: true, r: ([, , , ram]) => ram },
    ],
    [
      [1842, mainProcess(r), Math.round(r.cpu * 0.6), '4,2 ГБ'],
      [2210, 'containerd', 4, '310 МБ'],
      [981, 'node_exporter', 1, '48 МБ'],
      [3301, 'fluent-bit', 1, '62 МБ'],
    ] as const,
    { cls: 'dense' },
  );

/** The requests of the last forty seconds. */
export function serverLogs(): Markup {
  const lines = Array.from({ length: 10 }, (_, i) => {
    // Lines run from the oldest to the newest, 4 seconds apart: the first is 40 seconds old, the
    // last 4.
    const at = new Date(Date.now() - (10 - i) * 4000);
    return html`<span class="muted">${at.toLocaleTimeString('ru')}</span> GET /v1/orders 200 ${30 + 7 * i}ms\n`;
  });
  return panel(null, html`<pre>${lines}</pre>`);
}

export const serverNet = (): Markup =>
  facts([
    ['Входящий трафик', '184 Мбит/с'],
    ['Исходящий трафик', '226 Мбит/с'],
    ['Открытых соединений', '3 412'],
    ['Файрвол', '12 правил, порт 22 только через бастион'],
  ]);
