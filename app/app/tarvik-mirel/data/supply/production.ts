/** What one of the production sites makes. */
export interface Job {
  id: string;
  n: string;
  /** The volume with its unit: "120 кг". */
  q: string;
  /** The production site. */
  who: string;
  st: 'Запланировано' | 'Идёт' | 'Пауза' | 'Готово';
  /** Percent done. */
  p: number;
  /** The deadline: "18 окт, 18:00". */
  due: string;
}

export const WORK: Job[] = [];
