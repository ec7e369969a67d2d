import { RU_REG, TAX } from '#data';
import { moneyIn } from '#kit';
import type { Template } from '../sets/templates.ts';

/** The tax regimes that a new company can choose. A patent is for sole traders. */
const WZ_REGS = ['osno', 'usn6', 'usn15', 'ausn'];

export const regimes = () => WZ_REGS.map((id) => [id, RU_REG()[id]!] as const);

/** The regimes that suit the templates; all others begin with the tax on income. */
const WZ_REG_DEF: Record<string, string | undefined> = {
  retail: 'osno',
  production: 'osno',
  construction: 'osno',
  staffing: 'osno',
  invest: 'osno',
  logistics: 'usn15',
  horeca: 'usn15',
  security: 'usn15',
};
export const wzRegDef = ({ id }: Template): string => WZ_REG_DEF[id] ?? 'usn6';

/** What a company pays under a regime this year. */
export function wzRegHint(regime: string): string {
  const N = TAX.ru();
  const sum = (amount: number) => moneyIn(amount, 'RUB');
  const vat = `НДС не платится, пока доход за год не больше ${sum(N.usnVatFree)}, дальше — ${N.usn5r}% или ${N.usn7r}%`;
  const hints: Record<string, string> = {
    osno: `НДС ${N.vat}%, налог на прибыль ${N.profit}%, декларация по НДС — до 25-го числа после квартала`,
    usn6: `Налог ${N.usn6}% с доходов. ${vat}`,
    usn15: `Налог ${N.usn15}% с разницы доходов и расходов, минимум ${N.usnMin}% с доходов. ${vat}`,
    ausn: `Налог ${N.ausn}% с доходов или ${N.ausn20}% с разницы, без страховых взносов: до ${N.ausnStaff} сотрудников и ${sum(N.ausnLim)} дохода`,
  };
  return hints[regime];
}
