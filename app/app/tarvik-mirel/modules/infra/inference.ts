import { HOST, type Server } from '#data';
import { xGet } from '#records';
import { replicas } from './kubernetes.ts';

/** The service that the language models on the holding's own servers run as. */
export const INFERENCE = 'inference-llama';

/** The overloaded server of that service, until a second replica relieves it. */
export function overloaded(): Server | undefined {
  const server = xGet('server', HOST.gpu2);
  return server?.st === 'warn' && replicas.get()[INFERENCE] < 2 ? server : undefined;
}
