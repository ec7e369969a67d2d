/** Values of `--accent`, `--accent-2`, `--accent-soft`, `--accent-text` and `--accent-ink`. */
type Shades = readonly [accent: string, stronger: string, soft: string, text: string, ink: string];

export interface Accent {
  id: string;
  n: string;
  /** The colour of its swatch. */
  c: string;
  light?: Shades;
  dark?: Shades;
}

/** The accent colours to choose from. The first is the style sheet's own. */
export const ACCENTS: readonly Accent[] = [
  { id: 'ultra', n: 'Ультрамарин', c: '#3346F0' },
  {
    id: 'violet',
    n: 'Фиалка',
    c: '#6D3FE0',
    light: ['#6D3FE0', '#5A2FC7', '#EEE8FD', '#5B2FD0', '#FFFFFF'],
    dark: ['#8B66F5', '#9C7DF7', 'rgba(139,102,245,.18)', '#B49BFA', '#FFFFFF'],
  },
  {
    id: 'fuchsia',
    n: 'Фуксия',
    c: '#C02686',
    light: ['#C02686', '#A31F71', '#FBE7F2', '#A8206F', '#FFFFFF'],
    dark: ['#E0479F', '#E866AE', 'rgba(224,71,159,.18)', '#F08CC4', '#FFFFFF'],
  },
  {
    id: 'ocean',
    n: 'Океан',
    c: '#0A74A8',
    light: ['#0A74A8', '#08608C', '#E1F1F9', '#0A6896', '#FFFFFF'],
    dark: ['#2AA3DB', '#4BB3E3', 'rgba(42,163,219,.18)', '#7CCBF0', '#FFFFFF'],
  },
  {
    id: 'graphite',
    n: 'Графит',
    c: '#262B36',
    light: ['#262B36', '#151821', '#E8EAEE', '#262B36', '#FFFFFF'],
    dark: ['#D7DBE3', '#FFFFFF', 'rgba(215,219,227,.14)', '#E3E6EC', '#0E1220'],
  },
];
