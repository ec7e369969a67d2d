import { PLACE, VISITORS, type Visitor } from '#data';
import { fmtD } from '#kit';
import { saveFile, tmSpan } from '#records';
import { xDocHTML } from '../printing/paper.ts';

/** The sites that guests come to; most come to the first. */
export const VIS_OBJ = [PLACE.office, PLACE.moscow, PLACE.petersburg, PLACE.cafe];

/** A new pass code: six digits that no other pass has, since the guard finds the guest by them. */
export function code6(): string {
  for (;;) {
    const code = String(100_000 + Math.floor(Math.random() * 900_000));
    if (!VISITORS.some((pass) => pass.code === code)) return code;
  }
}

/** Saves the pass as the guest prints it. */
export function savePass(r: Visitor): void {
  const facts = [
    ['Гость', r.n],
    ['Компания', r.co],
    ['К кому', r.host],
    ['Объект', r.obj],
    ['Дата', `${fmtD(r.date)}, ${tmSpan(r)}`],
    ['Код', r.code],
  ] as const;
  saveFile(`Пропуск ${r.id}.html`, xDocHTML(`Пропуск ${r.id}`, facts));
}
