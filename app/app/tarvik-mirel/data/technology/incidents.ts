import { carryDate, daily, dateStr, earlier, hhmm, minutesAgo, type Status, table } from '#kit';
import { person } from '../people.ts';
import { HOST } from './servers.ts';

/** Something that went wrong with the servers. */
export interface Incident {
  id: string;
  t: string;
  sev: 'err' | 'warn' | 'info';
  st: 'Открыт' | 'Расследуем' | 'Наблюдаем' | 'Решён';
  /** The server, where one is to blame. */
  srv?: string;
  /** A person, an agent or a service. */
  who: string;
  when: string;
  /** How long it took, once it is solved. */
  dur: string;
  /** What was learned from it. */
  post?: string;
}

export const INC_ST: Status<Incident['st']>[] = [
  ['Открыт',     'Открыт',     'err'],
  ['Расследуем', 'Расследуем', 'warn'],
  ['Наблюдаем',  'Наблюдаем',  'info'],
  ['Решён',      'Решён',      'ok'],
];

/** Whether somebody still has to care for it. One that is only watched isn't solved yet. */
export const isOpenIncident = ({ st }: Incident): boolean => st !== 'Решён';

/** The moment that many minutes ago. */
function justBefore(minutes: number): string {
  const moment = new Date(minutesAgo(minutes));
  return carryDate(`сегодня, ${hhmm(moment)}`, moment);
}

export const INCIDENTS: Incident[] = daily(() => table<Incident>()(
  ['id',      'sev',  'st',        'who',             'when',                         'dur',    't', 'srv'], [
  ['INC-482', 'err',  'Открыт',    person('u5').name, justBefore(47),               '47 мин', `${HOST.backup} не отвечает, резервных копий нет`, HOST.backup],
  ['INC-481', 'warn', 'Решён',     'DevOps-агент',    earlier('21:05', '18:00', 1), '38 мин', 'Задержка API выросла до 900 мс', undefined],
  ['INC-480', 'warn', 'Решён',     person('u5').name, earlier('19:10', '18:00', 1), '6 мин',  'Откат orders-svc 3.2.4 после ошибок 5xx', undefined],
  ['INC-477', 'info', 'Наблюдаем', 'Интеграции',      dateStr(-2),                    '—',      'Wildberries API: превышен лимит запросов', undefined],
]));
