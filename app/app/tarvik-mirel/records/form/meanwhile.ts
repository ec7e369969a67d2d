import type { Row } from '../descriptor/field.ts';
import { xSet } from '../editing/state.ts';
import { xGet } from '../engine/lookup.ts';
import { xEq, xPlain } from '../engine/plain.ts';
import { isFixed } from '../fields/fixed.ts';
import type { RecordForm } from './record-form.ts';

/**
 * Says which of the entered fields have changed in the record since the form took them from there. It says so once:
 * the form goes on from how they stand now, so that saving again writes what was entered. What the record keeps by now
 * gets its value back.
 */
export function meanwhile(form: RecordForm, values: Row): string {
  const now = xGet(form.t, form.id);
  if (!now) return '';
  const news: string[] = [];
  for (const k of Object.keys(form.entered)) {
    const f = form.fields[k];
    if (!f || !(k in values) || xEq(values[k], now[k])) continue;
    if (isFixed(f, now)) {
      xSet(form, k, now[k]);
      news.push(`Поле «${f.l}» уже нельзя изменить, в нём снова прежнее значение.`);
    } else if (!xEq(form.first[k], now[k]))
      news.push(`Поле «${f.l}» изменилось, пока форма была открыта: сейчас ${xPlain(f, now[k], now)}.`);
    form.first[k] = now[k];
  }
  return news.join(' ');
}
