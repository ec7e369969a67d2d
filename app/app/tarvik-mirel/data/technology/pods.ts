/*
 * Holds a fixed list of pods for the cluster, each tied to a machine through `HOST`, so that its
 * `node` equals the `id` of an entry in `SERVERS`.
 */
import { table } from '#kit';
import { HOST } from './servers.ts';

/** A part of a service that runs in the Kubernetes cluster. */
export interface Pod {
  name: string;
  /** The namespace. */
  ns: string;
  st: 'Работает' | 'Выполнен' | 'Перезапуск';
  restarts: number;
  /** The server it runs on. */
  node: string;
  /**
   * Ready-made text with its unit, such as "6 ч" or "3 мин", so it cannot be sorted or added up as
   * it is.
   */
  age: string;
}

/**
 * The one pod that is restarting, with 4 restarts, stands on `HOST.gpu2`, the overloaded server.
 */
export const PODS: Pod[] = table<Pod>()(
  ['name',                    'ns',   'st',         'restarts', 'node',       'age'], [
  ['api-gateway-7d9f8c-x2k1', 'prod', 'Работает',   0,          HOST.api1,    '2 д'],
  ['api-gateway-7d9f8c-m8q4', 'prod', 'Работает',   0,          HOST.api2,    '2 д'],
  ['orders-svc-5b6d7-9xkpl',  'prod', 'Работает',   1,          HOST.api3,    '6 ч'],
  ['ai-router-84c1f-2vbn7',   'prod', 'Работает',   0,          HOST.gpu1,    '11 ч'],
  ['inference-llama-6f9-qq2', 'prod', 'Перезапуск', 4,          HOST.gpu2,    '3 мин'],
  ['queue-consumer-9a2b-t7r', 'jobs', 'Работает',   2,          HOST.worker2, '1 д'],
  ['etl-clickhouse-cron-4kd', 'bi',   'Выполнен',   0,          HOST.worker1, '1 ч'],
  ['cms-web-77f2-lmn3',       'web',  'Работает',   0,          HOST.web,     '9 д'],
]);
