/** The accent colours to choose from, each with that of its swatch. What they change stands in `tokens.css`. */
export const ACCENTS: readonly { id: string; n: string; c: string }[] = [
  { id: 'ultra', n: 'Ультрамарин', c: '#3346F0' },
  { id: 'violet', n: 'Фиалка', c: '#6D3FE0' },
  { id: 'fuchsia', n: 'Фуксия', c: '#C02686' },
  { id: 'ocean', n: 'Океан', c: '#0A74A8' },
  { id: 'graphite', n: 'Графит', c: '#262B36' },
];
