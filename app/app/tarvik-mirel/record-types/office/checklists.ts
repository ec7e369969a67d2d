/*
 * Keeps the points to look at for each kind of check and turns them into fresh checklists with no
 * verdicts.
 */
import type { CheckPoint } from '#data';

/** What is looked at in each kind of check. */
const POINTS: Record<string, readonly string[]> = {
  'Стандарты сервиса': [
    'Встреча гостя за 30 секунд',
    'Чистота зала',
    'Соблюдение рецептуры',
    'Внешний вид персонала',
    'Сроки годности на витрине',
  ],
  Санитария: ['Журнал уборки', 'Медкнижки сотрудников', 'Хранение продуктов', 'Дезинфекция поверхностей'],
  'Охрана труда': ['Каски и жилеты', 'Огнетушители', 'Свободные проходы', 'Аптечки'],
  'Пожарная безопасность': ['Эвакуационные выходы', 'Сигнализация', 'Огнетушители', 'Инструктаж'],
  'Склад: приёмка и хранение': ['Температурный режим', 'Маркировка ячеек', 'Проверка накладных', 'FIFO при отгрузке'],
};

/**
 * The order of the keys is the order of the choices, and audit.ts takes the first as its default.
 */
export const AU_KINDS = Object.keys(POINTS);

/** A checklist on which nobody has judged anything yet. */
export const unjudged = (points: readonly string[]): CheckPoint[] => points.map((t) => ({ t, d: null }));

/**
 * An unknown kind gets two placeholder points, so the list is never empty. Each call builds new
 * objects, so audits don't share verdicts.
 */
export const checklistOf = (kind: string): CheckPoint[] => unjudged(POINTS[kind] ?? ['Пункт 1', 'Пункт 2']);
