import { deal, SITE } from '#data';
import { $, A, chips, empty, html, type Markup, panel, patch, pick, pill, S, type Tone, tableHTML } from '#kit';
import { LIVE, LIVE_HOOKS, live, refresh } from '#shell';

declare module '#kit/state/state.ts' {
  interface State {
    /** The log shows failed requests only. */
    apiErr: boolean;
  }
}
S.apiErr = false;

/** A request to the system's own API. */
interface ApiRequest {
  id: number;
  /** The time of day. */
  t: string;
  m: string;
  p: string;
  /** The code of the answer, and after how many milliseconds it came. */
  s: number;
  l: number;
  /** Who has asked. */
  c: string;
}

const CALLS: [method: string, path: string][] = [
  ['GET', '/v1/orders?status=new'],
  ['POST', '/v1/crm/deals'],
  ['GET', '/v1/servers/metrics'],
  ['PATCH', '/v1/tasks/LM-214'],
  ['GET', '/v1/finance/balances'],
  ['POST', '/v1/ai/chat'],
  ['GET', '/v1/catalog/items?page=3'],
  ['POST', '/v1/webhooks/sbp'],
  ['DELETE', '/v1/sessions/4f2a'],
];

const CLIENTS = [SITE.shop, 'Tarvik Mirel iOS', `Партнёр ${deal('D-1042').co}`, 'Агент продаж', 'Tarvik Mirel Desktop'];

let count = 0;

/** Invents a request: six of seven succeed, and the assistant takes its time. */
function apiGen(at = new Date()): ApiRequest {
  const [m, p] = pick(CALLS);
  const luck = Math.random();
  const failure = luck < 0.9 ? 404 : luck < 0.95 ? 429 : 502;
  return {
    id: ++count,
    t: at.toTimeString().slice(0, 8),
    m,
    p,
    s: luck >= 0.86 ? failure : m === 'POST' ? 201 : 200,
    l: Math.round(20 + Math.random() * (p.includes('ai') ? 1400 : 220)),
    c: pick(CLIENTS),
  };
}

/** The last requests, newest first. */
export const API_LOG: ApiRequest[] = Array.from({ length: 14 }, (_, i) => apiGen(new Date(Date.now() - i * 1600)));

const TONES: Record<string, Tone> = { GET: 'info', POST: 'ok', DELETE: 'err' };

export const methodHTML = (method: string): Markup =>
  html`<code class="toned ${TONES[method] ?? 'warn'}"><b>${method}</b></code>`;

function rows(): Markup {
  const shown = API_LOG.filter(({ s }) => !S.apiErr || s >= 400).slice(0, 25);
  if (!shown.length) return empty('okc', 'Ошибок нет', 'Неудачные запросы появятся здесь');
  return tableHTML(
    [
      { l: 'Время', w: 88, r: ({ t }) => html`<span class="muted num">${t}</span>` },
      { l: 'Метод', w: 72, r: ({ m }) => methodHTML(m) },
      { l: 'Адрес', w: 216, r: ({ p }) => html`<code>${p}</code>` },
      { l: 'Код', w: 64, r: ({ s }) => pill(s, s < 300 ? 'ok' : s < 500 ? 'warn' : 'err', 'nd') },
      { l: 'Задержка', w: 84, r: ({ l }) => `${l} мс`, num: true },
      { l: 'Клиент', k: 'c' },
    ],
    shown,
    { cls: 'dense fixed', maxh: 560, row: ({ id }) => html`data-id="${id}"` },
  );
}

/** Nothing moves under the eyes of whoever points at a line. */
const isRead = (): boolean => !!$('#apiLog:hover');

LIVE.apiFlow = () => (isRead() ? pill('Пауза, пока вы читаете') : pill('Поток в реальном времени', 'ok', 'live'));

export const requestLog = (): Markup => html`<div class="toolbar">
    ${chips(
      [
        [0, 'Все запросы'],
        [1, 'Только ошибки'],
      ],
      Number(S.apiErr),
      'apiErr',
    )}
    <span class="grow"></span>${live('apiFlow')}
  </div>
  ${panel(null, rows(), { id: 'apiLog', flush: true })}`;

A.apiErr = ({ dataset }) => {
  S.apiErr = dataset.v === '1';
  refresh();
};

LIVE_HOOKS.push(() => {
  const body = $('#apiLog > .panel-body');
  if (!body) return;
  const request = apiGen();
  API_LOG.unshift(request);
  API_LOG.length = Math.min(API_LOG.length, 40);
  if (isRead()) return;
  patch(body, rows());
  // A colour that changes would be painted sixty times a second.
  $(`[data-id="${request.id}"]`, body)?.animate([{ opacity: 0, offset: 0 }], 900);
});
