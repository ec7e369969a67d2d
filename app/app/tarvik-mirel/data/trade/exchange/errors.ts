import { knownTwice } from './mapping.ts';

/** Why a document can't be exchanged. It lasts until its mapping says what is meant. */
export interface ExchangeError {
  id: string;
  t: string;
  d: string;
  /** The id of that mapping. */
  map: string;
  /** What settles it: a choice of the company there, an account for the costs, or a new item there. */
  fix: 'map' | 'acc' | 'create';
}

export const OC_ERR: ExchangeError[] = [
  {
    id: 'oe1', map: 'm1', fix: 'map',
    get t() { return `Контрагент «${knownTwice().n}»: в 1С два контрагента с ИНН ${knownTwice().bin}`; },
    d: 'Счёт СЧ-2026-0914 не выгружен, пока не выбран нужный контрагент',
  },
  {
    id: 'oe2', map: 'm14', fix: 'acc',
    t: 'Списание СП-204: для склада Москва не задан счёт затрат',
    d: 'Порча товара списывается через счёт 94 «Недостачи и потери от порчи ценностей» на 44.01 «Издержки обращения» или 91.02 «Прочие расходы»',
  },
  {
    id: 'oe3', map: 'm5', fix: 'create',
    t: 'Номенклатура «Подарочный набор „Кофейное утро“» отсутствует в 1С',
    d: 'Сборка СБ-19 будет выгружена после создания номенклатуры',
  },
];
