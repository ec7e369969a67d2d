import { VIS_ST, type Visitor } from '#data';
import {
  A,
  btn,
  closeModal,
  dateStr,
  facts,
  fmtD,
  hhmm,
  html,
  labelOf,
  openModal,
  type Piece,
  type Said,
  toast,
  verb,
} from '#kit';
import { isCurrent, isToday } from '#record-types/today.ts';
import { tmSpan, xLead, xSeen, xSetStatus } from '#records';
import { mRow } from '../../shell/parts.ts';
import { comesHere, gPost } from './own.ts';

const step = ({ id }: Visitor, label: string, v: Visitor['st'], cls = 'pri') =>
  btn(label, { cls, a: 'gVisSet', data: { id, v } });

/** Whether the guard can do that with a guest now. Who shows the code of a day that is over may come, too. */
const canBe = ({ st }: Visitor, to: string): boolean => (to === 'out' ? st === 'in' : st === 'plan' || st === 'miss');

const steps = (r: Visitor): Piece => [
  canBe(r, 'denied') && step(r, 'Отказать во входе', 'denied', 'danger'),
  canBe(r, 'in') && step(r, 'Впустить', 'in'),
  canBe(r, 'out') && step(r, 'Отметить выход', 'out'),
];

/** Shows who has come, and what for. */
export function openPass(id?: string): void {
  const r = xSeen('visitor', id);
  if (!r) return;
  const day = !isToday(r) && `${fmtD(r.date, { rel: true })}, `;
  openModal({
    title: `Пропуск ${r.id}`,
    body: html`<div class="stack">${mRow({ lead: xLead('visitor', r, 44), title: r.n, sub: r.co })}${facts([
      ['К кому', r.host],
      ['Время', [day, tmSpan(r)]],
      ...(comesHere()(r) ? [] : [['Объект', r.obj] as const]),
      ['Документ', r.doc || '—'],
      ['Вид', [r.kind, r.car].filter(Boolean).join(', ')],
      ['Статус', labelOf(VIS_ST, r.st)],
    ])}</div>`,
    foot: steps(r),
  });
}

const SAID: Record<string, (r: Visitor) => Said> = {
  in: ({ n, host }) => [`${n} ${verb(n, 'вошёл', 'вошла')}. ${host} ${verb(host, 'получил', 'получила')} уведомление`],
  out: () => [`Выход отмечен в ${hhmm(new Date())}`],
  denied: () => ['Во входе отказано, запись в журнале', 'warn'],
};

A.gVisSet = ({ dataset: { id, v = '' } }) => {
  closeModal();
  const r = xSeen('visitor', id);
  if (!r) return;
  // The office may have cancelled the pass while the guard was looking at it.
  if (!canBe(r, v)) return void toast(`Статус пропуска уже «${labelOf(VIS_ST, r.st)}»`, 'warn');
  // Who comes by the pass of another day or site is a guest of here and now.
  const extra =
    v === 'in' ? { date: isCurrent(r) ? r.date : dateStr(0), obj: comesHere()(r) ? r.obj : gPost()?.obj } : {};
  xSetStatus('visitor', id, v, { may: true, skipNeed: true, extra, said: SAID[v](r) });
};
