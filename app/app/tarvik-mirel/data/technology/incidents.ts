/** Something that went wrong with the servers. */
export interface Incident {
  id: string;
  t: string;
  sev: 'err' | 'warn' | 'info';
  st: 'Открыт' | 'Расследуем' | 'Наблюдаем' | 'Решён';
  /** The server, where one is to blame. */
  srv?: string;
  who: string;
  when: string;
  dur: string;
  /** What was learned from it. */
  post?: string;
}

export const INCIDENTS: Incident[] = [];
