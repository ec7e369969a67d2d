import { ENT } from '#records';

/** The types of records whose lists people look for by name: those of "Ещё", in this order. */
const TYPES =
  'deal contact company activity ticket campaign order sku po supplier invoice payment approval doc task project employee vacancy candidate leave server incident deploy app post workflow apikey webhook';

/** The lists that have a name of their own on the phone. */
export const MX_LISTS: readonly (readonly [type: string, title: string])[] = TYPES.split(' ')
  .filter((type) => ENT[type])
  .map((type) => [type, ENT[type]!.many]);
