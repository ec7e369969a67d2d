/*
 * Holds a short handwritten log of service releases, built in a callback given to `daily`, with
 * names looked up by `person` and times worked out by `earlier`. Nothing here sorts the rows, so a
 * new release has to be written at the top.
 */
import { daily, earlier, table } from '#kit';
import { person } from '../people.ts';

/** A release of a service to one of the environments. */
export interface Deploy {
  /**
   * Not a measure of age: the numbers rise down the list, from dp501 to dp505, while the releases
   * get older.
   */
  id: string;
  svc: string;
  /**
   * Text, so a plain string comparison misorders it: "0.9.12" comes before "0.9.2".
   */
  ver: string;
  /** The commit. */
  c: string;
  /** A person or an agent. */
  who: string;
  env: 'prod' | 'stage' | 'dev';
  st: 'ok' | 'fail' | 'run';
  /**
   * Wording rather than a number: the failed dp504 gives the time of its rollback here.
   */
  dur: string;
  t: string;
  /** How it was rolled out. */
  str: string;
}

/** Newest first. */
export const DEPLOYS: Deploy[] = daily(() => table<Deploy>()(
  ['id',    'svc',          'ver',    'c',       'who',              'env',   'st',   'dur',           't',                            'str'], [
  ['dp501', 'api',          '2.41.0', '9c1e2f7', person('u5').name,  'prod',  'ok',   '4 мин 12 с',    earlier('15:20', '18:00'),    'Канареечный'],
  ['dp502', 'web-retail',   '5.12.1', 'a41f9c2', person('u14').name, 'prod',  'ok',   '2 мин 48 с',    earlier('12:02', '18:00'),    'Последовательный'],
  ['dp503', 'ai-router',    '1.8.0',  '3be77a1', 'DevOps-агент',     'stage', 'ok',   '1 мин 30 с',    earlier('10:44', '18:00'),    'Сине-зелёный'],
  ['dp504', 'orders-svc',   '3.2.4',  'f00c9d1', person('u14').name, 'prod',  'fail', 'откат за 40 с', earlier('19:10', '18:00', 1), 'Канареечный'],
  ['dp505', 'trade-engine', '0.9.12', 'c91aa04', person('u5').name,  'prod',  'ok',   '58 с',          earlier('08:00', '18:00', 1), 'Последовательный'],
]));
