import { HOST, SERVERS, type Server } from '#data';
import { $$, clamp, html, type Markup, patch, prog } from '#kit';

type Load = 'cpu' | 'ram';

/** A server's load as a bar and a figure. */
export function srvMetric(server: Server, key: Load): Markup {
  const value = Math.round(server[key]);
  const tone = value >= 90 ? 'err' : value >= 75 ? 'warn' : 'acc';
  return html`<span class="share metric">${prog(value, tone, true)}<b>${server.st === 'err' ? '—' : `${value}%`}</b></span>`;
}

/** Moves the servers' load a little. Elements with `data-srvm="api-prod-01:cpu"` show it. */
export function serversTick(): void {
  for (const server of SERVERS) {
    if (server.st === 'err') continue;
    // The second inference server stands for one that can't keep up.
    const busy = server.id === HOST.gpu2;
    server.cpu = clamp(server.cpu + (Math.random() - 0.5) * 7, busy ? 80 : 4, busy ? 97 : 92);
    server.ram = clamp(server.ram + (Math.random() - 0.5) * 1.6, busy ? 92 : 10, busy ? 97 : 90);
  }
  for (const el of $$('[data-srvm]')) {
    const [id, key] = el.dataset.srvm!.split(':');
    const server = SERVERS.find((row) => row.id === id);
    if (server) patch(el, srvMetric(server, key as Load));
  }
}
