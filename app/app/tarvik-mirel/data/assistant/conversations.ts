import { addDays, daily, monthName, today0 } from '#kit';
import { deal } from '../sales/deals.ts';

/** A conversation with the assistant. It is called after its first question. */
export interface MirelTalk {
  id: string;
  title: string;
  at: Date;
}

/** Those that were held before. */
export const CONVS: MirelTalk[] = daily(() =>
  ([
    [0, 'Сводка по холдингу за неделю'],
    [0, `КП для ${deal('D-1044').co}`],
    [1, 'Почему упала маржа Logistics'],
    [1, `Прогноз ДДС на ${monthName()}`],
    [5, 'Анализ отзывов Tarvik Retail 5.12'],
    [7, 'План запуска Tarvik Café №4'],
    [9, 'Сравнение облачных провайдеров'],
  ] as const).map(([ago, title], i) => ({ id: `c${i}`, title, at: addDays(today0(), -ago) })),
);
