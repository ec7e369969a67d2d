import { ENT } from '#records';
import { MS } from '../../shell/screens.ts';
import { listScreen } from './screen.ts';

/** The types of records whose lists people look for by name: those of "Ещё", in this order. */
const TYPES =
  'deal contact company activity ticket campaign order sku po supplier invoice payment approval doc task project employee vacancy candidate leave server incident deploy app post workflow apikey webhook';

/** What some of them are called where there is little room. */
const TITLES: Record<string, string> = {
  activity: 'Звонки и встречи',
  payment: 'Платежи',
  approval: 'Согласования',
  leave: 'Отсутствия',
  webhook: 'Вебхуки',
};

/** The lists that have a name of their own on the phone. */
export const MX_LISTS: readonly (readonly [type: string, title: string])[] = TYPES.split(' ')
  .filter((type) => ENT[type])
  .map((type) => [type, TITLES[type] ?? ENT[type]!.many]);

MS.xl = listScreen('Список записей');
for (const [type, title] of MX_LISTS) MS[`xl_${type}`] = listScreen(title, type);

/** Those that people come to from elsewhere: papers, and what the law asks of companies. */
const OTHERS = 'sale retc agree rcpt move invent woff edoc rulegal rupermit ruemp ruimp'.split(' ');
for (const type of OTHERS) MS[`xl_${type}`] = listScreen(ENT[type]!.many, type);
