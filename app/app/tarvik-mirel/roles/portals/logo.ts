import { bizTileOf, initials, type Markup } from '#kit';

/** The monogram of a partner's company. Clients have one colour and suppliers another, whatever they are called. */
export const partnerLogo = (persona: string, co: string, size?: number): Markup =>
  bizTileOf({ short: initials(co), color: persona === 'client' ? '#9A6B12' : '#7C4A1E' }, size);
