/** Feminine first names that don't end in "а" or "я". */
const FEMININE = new Set([
  'Любовь',
  'Нинель',
  'Адель',
  'Эсфирь',
  'Рахиль',
  'Юдифь',
  'Николь',
  'Мишель',
  'Айгуль',
  'Гузель',
  'Асель',
  'Айгерим',
]);
const MASCULINE = new Set(['Илья', 'Никита', 'Mirel']);

/** The verb form for a person, chosen by the name: `verb(who, 'создал', 'создала')`. */
export function verb(name: string, masculine: string, feminine: string): string {
  const [first = '', second = ''] = name.split(/[\s,]+/);
  if (MASCULINE.has(first)) return masculine;
  return FEMININE.has(first) || /[ая]$/.test(first) || /(?:ова|ева|ёва|ина|ая)$/.test(second) ? feminine : masculine;
}
