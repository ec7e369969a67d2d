import type { Tone } from '#kit';

/** What has to be paid or filed next, until when, and how far that is. */
export const TAXES: readonly (readonly [what: string, due: string, state: string, tone: Tone])[] = [
  ['Декларация по НДС за 3 квартал',                                 '26 октября', 'Готовится',           'info'],
  ['РСВ и 6-НДФЛ за 9 месяцев',                                      '26 октября', 'Готовится',           'info'],
  ['ЕНП: НДС, аванс по налогу на прибыль, НДФЛ и страховые взносы',  '28 октября', 'Через 12 дней',       'warn'],
  ['Уведомление об исчисленных суммах НДФЛ',                         '26 октября', 'Отправлено',          'ok'],
  ['УПД за сентябрь через оператора ЭДО',                            '5 октября',  'Отправлены все 312',  'ok'],
];
