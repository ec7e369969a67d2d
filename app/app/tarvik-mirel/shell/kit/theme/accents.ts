/** The accent colours to choose from. What they change stands in `tokens.css`. */
export const ACCENTS: readonly { id: string; n: string }[] = [
  { id: 'ultra', n: 'Ультрамарин' },
  { id: 'violet', n: 'Фиалка' },
  { id: 'fuchsia', n: 'Фуксия' },
  { id: 'ocean', n: 'Океан' },
  { id: 'graphite', n: 'Графит' },
];
