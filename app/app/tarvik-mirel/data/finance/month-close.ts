/*
 * Lists the steps of closing a month in working order, with who does each and whether it is done.
 * The mapping numbers them by position, so inserting a row shifts the numbers of those after it.
 */
import { daily, table } from '#kit';
import { person } from '../people.ts';

/** A step on the way to the closed month. */
export interface CloseStep {
  /** Its place, from 0 on. */
  i: number;
  t: string;
  who: string;
  /** Done. */
  d: boolean;
}

/**
 * Read once at load, outside the daily callback, so the steps keep the name as it was then.
 */
const ACCOUNTANT = person('u37').name;
const CHIEF = person('u17').name;

/**
 * Steps may be finished out of order: 0, 1 and 3 are done here while 2 is still open.
 */
export const CLOSE_STEPS: CloseStep[] = daily(() => table<CloseStep>()(
  ['t',                                                    'who',      'd'], [
  ['Загрузить выписки всех банков',                        ACCOUNTANT, true],
  ['Разнести поступления и списания',                      ACCOUNTANT, true],
  ['Закрыть авансовые отчёты',                             ACCOUNTANT, false],
  ['Начислить зарплату, НДФЛ и страховые взносы',          CHIEF,      true],
  ['Начислить амортизацию',                                CHIEF,      false],
  ['Сверить расчёты с поставщиками',                       ACCOUNTANT, false],
  ['Выставить УПД за месяц через ЭДО',                     ACCOUNTANT, false],
  ['Списать себестоимость продаж',                         CHIEF,      false],
  ['Рассчитать НДС к уплате',                              CHIEF,      false],
  ['Сформировать баланс и отчёт о финансовых результатах', CHIEF,      false],
]).map((step, i) => ({ i, ...step })));
