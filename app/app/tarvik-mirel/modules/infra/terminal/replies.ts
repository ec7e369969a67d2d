/*
 * Builds the replies that the terminal prints for its commands, as text with toned spans. Several
 * derive their numbers from the fields of the chosen server, the pods come from `PODS`, and the
 * rest is fixed. Columns are made by padding with spaces, so they line up only where spaces and
 * line breaks are kept and all characters are equally wide. `cells` makes one row and `grid` puts
 * rows under each other; the replies change no state.
 */
import { PODS, type Server } from '#data';
import { html, type Markup, pick, type Tone } from '#kit';
import { answerAtOnce } from './assistant.ts';

/** Cells under each other: each begins where its column does, given how wide the columns before it are. */
const cells = (widths: readonly number[], texts: readonly (string | number)[]): string =>
  texts.map((text, i) => String(text).padEnd(widths[i] ?? 0)).join('');

/**
 * Takes plain text and numbers only, because the rows are joined into one string. A reply that
 * needs a toned cell, such as `pods`, has to put its rows together itself.
 */
const grid = (widths: readonly number[], lines: readonly (readonly (string | number)[])[]): Markup =>
  html`${lines.map((texts) => cells(widths, texts)).join('\n')}`;

const toned = (tone: Tone, text: string): Markup => html`<span class="toned ${tone}">${text}</span>`;

const clock = (secondsAgo = 0): string => new Date(Date.now() - secondsAgo * 1000).toLocaleTimeString('ru');

const COMMANDS = [
  ['status', 'состояние сервисов'],
  ['uptime', 'время работы и нагрузка'],
  ['top', 'самые нагруженные процессы'],
  ['docker ps', 'контейнеры'],
  ['kubectl get pods', 'поды Kubernetes'],
  ['df -h', 'диски'],
  ['free -m', 'память'],
  ['logs', 'последние строки журнала'],
  ['deploy сервис', 'выкатить сервис'],
  ['restart сервис', 'перезапустить сервис'],
  ['mirel вопрос', 'спросить Mirel'],
  ['clear', 'очистить экран'],
];

export function help(): Markup {
  // The line about Mirel appears only once an assistant has been set, which is looked up at each
  // call. The longest usage, `kubectl get pods`, has 16 characters, so padding to 18 leaves two
  // spaces; one of 18 or more would touch its description.
  const known = COMMANDS.filter(([usage]) => answerAtOnce.now || !usage.startsWith('mirel'));
  return html`Команды:${known.map(([usage, what]) => `\n  ${usage.padEnd(18)}${what}`)}`;
}

export function status({ cpu, up }: Server): Markup {
  // The rounded value is what gets compared with 80: 80.4 becomes 80 and stays ok, 80.5 becomes 81
  // and warns.
  const load = Math.round(cpu);
  const line = (tone: Tone, name: string, state: string) => html`${toned(tone, '●')} ${name.padEnd(17)}${state}`;
  return html`${line('ok', 'api-gateway', 'active (running)  2 дня')}
${line('ok', 'orders-svc', 'active (running)  6 ч')}
${line('ok', 'node_exporter', `active (running)  ${up} дн.`)}
${line(load > 80 ? 'warn' : 'ok', 'нагрузка CPU', `${load}%`)}`;
}

export function uptime({ cpu, up }: Server): Markup {
  // Three load averages made from the one CPU value: 50 gives 2.00, 1.85 and 1.67. The growing
  // divisors make the load look as if it were rising.
  const load = [25, 27, 30].map((share) => (cpu / share).toFixed(2)).join(', ');
  return html` ${clock()} up ${up} days, load average: ${load}`;
}

export function top({ cpu, tags }: Server): Markup {
  // The order decides for a server with both tags: `db` wins over `gpu`.
  const busiest = tags.includes('db') ? 'postgres' : tags.includes('gpu') ? 'vllm-server' : 'node';
  return html`  PID USER     %CPU %MEM COMMAND
 1842 app      ${(cpu * 0.6).toFixed(1).padStart(4)} 12.8 ${busiest}
 2210 root      4.1  0.9 containerd
  981 nobody    0.7  0.1 node_exporter`;
}

/**
 * There are three widths for four columns, since the last needs no padding. An id of 12 characters
 * in a column of 14 leaves two spaces.
 */
export const containers = ({ up }: Server): Markup =>
  grid(
    [14, 30, 14],
    [
      ['CONTAINER ID', 'IMAGE', 'STATUS', 'NAMES'],
      ['9f1c2e7a3b10', 'tarvik/api-gateway:2.41.0', 'Up 2 days', 'api-gateway'],
      ['3be77a1c9d02', 'tarvik/orders-svc:3.2.3', 'Up 6 hours', 'orders-svc'],
      ['7a41f9c22e11', 'prom/node-exporter:1.8', `Up ${up} days`, 'node_exporter'],
    ],
  );

/**
 * Needs an entry for each status a pod can have, because `pods` calls `padEnd` on what it finds
 * here.
 */
const POD_STATES = { Работает: 'Running', Выполнен: 'Completed', Перезапуск: 'CrashLoop' };

/**
 * The state is padded before it is toned, so the tags do not count towards the width. Each pod
 * brings its own line break in front, as the header row ends without one.
 */
export const pods = (): Markup =>
  html`${cells([32, 7, 11, 10], ['NAME', 'READY', 'STATUS', 'RESTARTS', 'AGE'])}${PODS.map(
    ({ name, st, restarts, age }) => {
      const state = POD_STATES[st].padEnd(11);
      return html`\n${cells([32, 7], [name, '1/1'])}${st === 'Перезапуск' ? toned('warn', state) : state}${cells([10], [restarts, age])}`;
    },
  )}`;

/** Of a disk of 500 GB. */
export function disks({ disk }: Server): Markup {
  // The share is a percentage, so one percent of 500 GB is 5 GB: 62 gives 310G used and 190G left.
  const used = Math.round(disk * 5);
  return grid(
    [18, 8, 6, 7, 6],
    [
      ['Файловая система', 'Размер', 'Исп.', 'Дост.', 'Исп%', 'Смонтировано'],
      ['/dev/nvme0n1p1', '500G', `${used}G`, `${500 - used}G`, `${disk}%`, '/'],
    ],
  );
}

export function memory({ mem, ram }: Server): Markup {
  const total = mem * 1024;
  // Both values are in megabytes: 64 GB make 65536, of which 25 percent are 16384. What is free is
  // the total less this rounded number, so the two add up exactly.
  const used = Math.round((total * ram) / 100);
  return grid(
    [8, 8, 8],
    [
      ['', 'всего', 'занято', 'свободно'],
      ['Mem:', total, used, total - used],
    ],
  );
}

/**
 * The third entry is markup because part of it is toned; the others are plain strings.
 */
const REQUESTS = [
  'GET /v1/orders 200 41ms',
  'POST /v1/approvals 201 88ms',
  html`${toned('warn', 'WARN')} slow query 840ms`,
  'worker: sync_ymarket done 1.2s',
];

/** Newest first. */
export const logs = (): Markup =>
  html`${[0, 3, 6, 9, 12, 15].map((ago, i) => html`${i > 0 && '\n'}<span class="muted">${clock(ago)}</span> ${pick(REQUESTS)}`)}`;
