/*
 * Writes the Kazakh norms of a year as one Russian paragraph. It takes the norms of that year and
 * of the next from kz, formats them, and adds a closing sentence only when a compared norm
 * differs.
 */
import { fnum } from '#kit';
import type { When } from '../dates.ts';
import { kz } from './in-force.ts';

const whole = (value: number) => fnum(value).replace(/\s/g, ' ');
/**
 * Decimal comma, as Russian writes it: 3.5 gives "3,5%".
 */
const percent = (value: number) => `${String(value).replace('.', ',')}%`;

/** The Kazakh norms of a year in one paragraph, with what changes on the next 1 January. */
export function kzSummary(when?: When): string {
  const N = kz(when);
  // For a year before 2026 N.year stays the year asked for: 2025 is compared with 2026, both give
  // the 2026 norms, and no change is reported.
  const next = kz(new Date(N.year + 1, 0, 1));
  const draft = (norms: typeof N, key: 'mrp' | 'mzp') => (norms.pending.includes(key) ? ' (по проекту бюджета)' : '');
  // For 2026: 10 000 × 4 325 = 43 250 000 tenge.
  const turnover = whole(N.vatRegMrp * N.mrp);
  const limit = whole(N.snrLimMrp * N.mrp);

  const title = N.early
    ? 'До 2026 года действовал прежний Налоговый кодекс, его нормы здесь не ведутся. Налоги РК с 2026 года'
    : `Налоги РК ${N.year}`;
  const vat = [
    `НДС ${percent(N.vat)} (лекарства и медицина ${percent(N.vatMed)}, периодика ${percent(N.vatPrint)}, экспорт 0%)`,
    `МРП ${whole(N.mrp)} ₸${draft(N, 'mrp')}`,
    `МЗП ${whole(N.mzp)} ₸${draft(N, 'mzp')}`,
  ];
  const ipn = [
    `ИПН ${percent(N.ipn)} и ${percent(N.ipnHigh)} с годового облагаемого дохода сверх ${whole(N.ipnThrMrp)} МРП`,
    `вычет ${whole(N.ipnDedMrp)} МРП в месяц`,
  ];
  const employer = [
    `ОПВР ${percent(N.opvr)}`,
    `СО ${percent(N.so)}`,
    `ООСМС ${percent(N.oosms)}`,
    `СН ${percent(N.sn)}`,
  ];
  const norms = [
    `${title}: ${vat.join(', ')}`,
    ipn.join(', '),
    `с работника ОПВ ${percent(N.opv)}, ВОСМС ${percent(N.vosms)}`,
    `работодатель: ${employer.join(', ')}`,
    `КПН ${percent(N.cit)}`,
    `постановка на учёт по НДС с оборота ${whole(N.vatRegMrp)} МРП (${turnover} ₸) за год`,
    `упрощённая декларация ${percent(N.snr)}, лимит ${whole(N.snrLimMrp)} МРП (${limit} ₸)`,
    'Tarvik Staff — упрощённая декларация, не плательщик НДС.',
  ].join('; ');

  // Equal norms leave false, which the filter drops. From 2026 to 2027 all three differ; from 2027
  // to 2028 just ОПВР does, 4,5% to 5%. A change in another norm needs its own entry here.
  const changes = [
    next.vatMed !== N.vatMed && `НДС на лекарства ${percent(next.vatMed)}`,
    next.opvr !== N.opvr && `ОПВР ${percent(next.opvr)}`,
    next.mrp !== N.mrp && `МРП ${whole(next.mrp)} ₸${draft(next, 'mrp')}`,
  ].filter(Boolean);
  // The last item of norms ends with a full stop, so the new sentence can follow directly.
  return changes.length ? `${norms} С 1 января ${next.year}: ${changes.join(', ')}.` : norms;
}
