import { table } from '#kit';
import { bizN } from '../businesses.ts';

/** What the holding wants to reach, and the key results that show how far it has come. */
export interface Objective {
  o: string;
  /** Who answers for it, by the id. */
  w: string;
  /** How much of it is reached, in percent. */
  p: number;
  krs: [result: string, reached: number][];
}

export const OKRS: Objective[] = table<Objective>()(
  ['w',   'p', 'o',                                         'krs'], [
  ['u1',  68,  'Управлять всем холдингом из одного окна', [
    [`Все ${bizN()} работают в Tarvik Mirel`,         88],
    ['Отчёт совету директоров готов за один день',    64],
    ['Решения по запросам принимаются за 4 часа',     52],
  ]],
  ['u3',  64,  'Выпускать продукты быстрее и надёжнее', [
    ['Новые версии выходят каждую неделю',            75],
    ['Сервисы доступны 99,95% времени',               71],
    ['Автоматические тесты проверяют 80% кода',       46],
  ]],
  ['u11', 74,  'Сделать поддержку, которую советуют друзьям', [
    ['Первый ответ клиенту за 2 минуты',              82],
    ['Оценка клиентов не ниже 4,8 из 5',              78],
    ['AI сам решает 70% обращений',                   62],
  ]],
]);
