/** From so many percent on a cell is full. */
export const FULL = 85;

/** What the colours of cells mean, from the emptiest on. */
export const LEVELS = [
  { n: 'Свободна', c: 'var(--line-2)' },
  { n: 'До 50%', c: 'var(--good-mark)' },
  { n: '50–85%', c: 'var(--warn-mark)' },
  { n: 'Заполнена', c: 'var(--bad-mark)' },
];

/** The colour that says how full a cell is. */
export const levelColor = (full: number): string => LEVELS[full >= FULL ? 3 : full >= 50 ? 2 : full > 0 ? 1 : 0].c;
