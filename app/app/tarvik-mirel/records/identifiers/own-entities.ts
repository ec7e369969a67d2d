import { type OwnCompany, ruOrg } from '#data';
import { demoValue } from '../storage/demo-value.ts';

/** When the holding works, as the settings say it. */
export const workWeek = demoValue<Partial<Record<'from' | 'to' | 'off', string>>>('company', {});

/** How printed forms name a legal entity. */
export const requisitesLine = ({ n, inn, kpp }: Pick<OwnCompany, 'n' | 'inn' | 'kpp'>): string =>
  `${n}, ИНН ${inn}${kpp && `, КПП ${kpp}`}`;

/** A company's line of requisites for printed forms; the head company's where no other is named. */
export const ruOwnReq = (id?: string): string => requisitesLine(ruOrg(id));
