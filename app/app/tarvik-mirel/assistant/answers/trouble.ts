import { HOST, type Server } from '#data';
import { replicas } from '#modules/infra/kubernetes.ts';
import { xGet } from '#records';

/** The service that the language models on the holding's own servers run as. */
export const INFERENCE = 'inference-llama';

/** The overloaded server of that service, until a second replica relieves it. */
export function overloaded(): Server | undefined {
  const server = xGet('server', HOST.gpu2);
  return server?.st === 'warn' && replicas.get()[INFERENCE] < 2 ? server : undefined;
}

const LOADS = [
  ['ram', 'память'],
  ['disk', 'диск'],
  ['cpu', 'процессор'],
] as const;

/** What is wrong with a server. */
export function trouble(server: Server): string {
  if (server.st === 'err') return 'не отвечает';
  if (server.st === 'mute') return 'выключен';
  const [[key, name]] = LOADS.toSorted(([a], [b]) => server[b] - server[a]);
  return `${name} ${Math.round(server[key])}%`;
}
