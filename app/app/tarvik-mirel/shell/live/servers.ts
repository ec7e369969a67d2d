import { HOST, isRunning, SERVERS, type Server } from '#data';
import { $$, clamp, hashStr, html, type Markup, patch, prog, walk } from '#kit';

type Load = 'cpu' | 'ram';

const CPU = new WeakMap<Server, number[]>();

/** What a server's load may have been before the first tick. */
function past(server: Server): number[] {
  if (!isRunning(server)) return new Array(40).fill(0);
  const loads = walk(40, Math.max(2, server.cpu), 0.09, 0, hashStr(server.id));
  return loads.map((load) => clamp(load, 2, 99)).reverse();
}

/** A server's processor load at the last 40 ticks, in percent; 0 while it was off. */
export function cpuHist(server: Server): number[] {
  let hist = CPU.get(server);
  if (!hist) {
    hist = past(server);
    CPU.set(server, hist);
  }
  return hist;
}

/** A server's load, or how full its disk is, as a bar and a figure. */
export function srvMetric(server: Server, key: Load | 'disk'): Markup {
  const isDown = server.st === 'err';
  const value = isDown ? 0 : Math.round(server[key]);
  const tone = value >= 90 ? 'err' : value >= 75 ? 'warn' : 'acc';
  return html`<span class="share metric">${prog(value, tone, true)}<b>${isDown ? '—' : `${value}%`}</b></span>`;
}

/** The same, moving with the load. */
export const liveMetric = (server: Server, key: Load): Markup =>
  html`<span data-srvm="${server.id}:${key}">${srvMetric(server, key)}</span>`;

/** Moves the servers' load a little. */
export function serversTick(): void {
  for (const server of SERVERS) {
    const hist = cpuHist(server);
    const on = isRunning(server);
    if (on) {
      // The second inference server stands for one that can't keep up.
      const busy = server.id === HOST.gpu2;
      server.cpu = clamp(server.cpu + (Math.random() - 0.5) * 7, busy ? 80 : 4, busy ? 97 : 92);
      server.ram = clamp(server.ram + (Math.random() - 0.5) * 1.6, busy ? 92 : 10, busy ? 97 : 90);
    }
    hist.push(on ? server.cpu : 0);
    hist.shift();
  }
  for (const el of $$('[data-srvm]')) {
    const [id, key] = el.dataset.srvm!.split(':');
    const server = SERVERS.find((row) => row.id === id);
    if (server) patch(el, srvMetric(server, key as Load));
  }
}
