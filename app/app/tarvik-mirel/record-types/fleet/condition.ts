import type { Vehicle } from '#data';
import { fmtD, fmx } from '#kit';
import { isDue } from '../term.ts';

/** It burns over 5 % more than allowed. */
export const isThirsty = ({ fuel, norm }: Vehicle): boolean => norm > 0 && fuel > norm * 1.05;

/** Less than 1000 km are left until the next service. */
export const isServiceDue = ({ to }: Vehicle): boolean => to < 1000;

/** Its insurance ends within 30 days, or has ended. */
const isInsuranceEnding = ({ ins }: Vehicle): boolean => isDue(ins, 30);

export const needsAttention = (r: Vehicle): boolean => isThirsty(r) || isServiceDue(r) || isInsuranceEnding(r);

/** What is wrong with a vehicle, and what to do about it. */
export function vehicleAdvice(r: Vehicle): string {
  const { fuel, norm, to, ins } = r;
  const found = [
    isThirsty(r) && `перерасход топлива ${fmx((fuel / norm - 1) * 100, 0)}% к норме — проверьте маршрут и стиль вождения`,
    isServiceDue(r) && (to > 0 ? `до ТО осталось ${fmx(to)} км, запишите машину на сервис` : 'ТО просрочено'),
    isInsuranceEnding(r) && `страховка заканчивается ${fmtD(ins)}`,
  ].filter(Boolean);
  return `${found.join('; ') || 'машина в порядке'}.`;
}
