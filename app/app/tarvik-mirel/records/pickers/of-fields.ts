import { $, A, closePop, mobileOn, POP } from '#kit';
import type { AnyField, Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { current, type Form, fieldOf, formOf, xRead, xSet } from '../editing/state.ts';
import { can } from '../engine/rights.ts';
import { chipsOf } from '../fields/kinds/chips.ts';
import { chosenValue } from '../fields/options.ts';
import { xForm } from '../form/form.ts';
import { xDatePop } from './calendar.ts';
import { personItem, tagItem, xPickItems } from './items.ts';
import { xPickOpen } from './picker.ts';

// What the buttons and boxes of controls open. Each stands in the control of its field.

function at(el: HTMLElement) {
  const control = el.closest<HTMLElement>('[data-fk]')!;
  const form = formOf(control)!;
  const f = fieldOf(form, control);
  return { control, form, f, value: current(form, f.k), input: $<HTMLInputElement>('input', control)! };
}

/** Enters what the person has chosen, and what comes with it. */
function choose(form: Form, f: AnyField, value: unknown): void {
  xSet(form, f.k, value);
  for (const [k, v] of Object.entries(f.brings?.(value, xRead(form)) ?? {})) if (form.fields[k]) xSet(form, k, v);
}

/**
 * Offers what may stand in a field: a person, a business, a record, one of its options. `r` is the record, or the values of
 * its form so far.
 */
export function pickOne(
  anchor: HTMLElement,
  type: string,
  f: AnyField,
  r: Row,
  onPick: (value: unknown) => void,
): void {
  const value = r[f.k];
  const items = xPickItems(f, r, type);
  // What isn't required can be taken back.
  const isKept = f.req || f.t === 'bool' || (f.t === 'select' && f.def);
  if (value && !isKept) items.unshift({ v: '', l: 'Не выбрано' });
  const target = f.create && f.ref && can(f.ref, 'create') ? ENT[f.ref] : undefined;
  xPickOpen(anchor, {
    items,
    sel: [String(typeof value === 'boolean' ? Number(value) : (value ?? ''))],
    ph: { user: 'Имя или должность', biz: 'Бизнес' }[f.t as string],
    w: Math.max(300, anchor.offsetWidth),
    onPick: (v) => onPick(chosenValue(f, v, r)),
    create:
      target &&
      ((text) =>
        xForm(target.type, undefined, {
          single: true,
          preset: target.tk ? { [target.tk]: text } : undefined,
          after: (made: Row) => onPick(made[f.vkey ?? target.key]),
        })),
  });
}

/** The same for several people, or words, among which there may be new ones. */
export function pickSome(
  anchor: HTMLElement,
  type: string,
  f: AnyField,
  r: Row,
  onDone: (all: string[]) => void,
): void {
  const sel = (r[f.k] ?? []) as string[];
  const items = xPickItems(f, r, type);
  const isWords = f.t === 'tags';
  const others = sel
    .filter((v) => !items.some((item) => item.v === v))
    .map((v) => (isWords ? tagItem(v) : personItem({ name: v, role: '' })));
  xPickOpen(anchor, {
    items: [...others, ...items],
    sel,
    ph: isWords ? 'Найти или добавить' : 'Имя или должность',
    onDone,
    free: isWords,
    createLbl: 'Добавить',
  });
}

A.xpOpen = (el) => {
  const { form, f } = at(el);
  pickOne(el, form.t, f, xRead(form), (value) => choose(form, f, value));
};

/** What a calendar stands at: in a list or the record panel, the whole editor, so that its buttons stay in sight. */
const calendarAt = (el: HTMLElement): HTMLElement => el.closest<HTMLElement>('.inline') ?? el;

function openCalendar(el: HTMLElement, typed?: HTMLInputElement): void {
  const { form, f, value, input } = at(el);
  const pick = (date: string) => {
    xSet(form, f.k, date);
    // That would bring up the keyboard of a phone.
    if (!mobileOn()) input.focus();
  };
  xDatePop(calendarAt(el), String(value ?? ''), pick, typed).ariaLabel = f.l;
}

A.xDateOpen = (el) => {
  if (el instanceof HTMLButtonElement && POP?.anchor === calendarAt(el)) closePop();
  else openCalendar(el);
};

/** Shows a calendar beside a field in which a date is typed. The field keeps the focus, the calendar follows it. */
export const xDateBeside = (input: HTMLInputElement): void => openCalendar(input, input);

/** People are chosen from a list, tags are typed with suggestions. On the phone, both are ticked in one. */
A.xTagsFocus = (el) => {
  const { control, form, f, input } = at(el);
  if (POP?.anchor === el) return f.t === 'users' ? closePop() : undefined;
  if (f.t === 'users' || mobileOn()) return pickSome(el, form.t, f, xRead(form), (values) => xSet(form, f.k, values));
  const items = xPickItems(f, xRead(form), form.t);
  const chosen = chipsOf(control);
  input.focus();
  const others = items.filter((item) => !chosen.includes(item.v));
  if (others.length)
    xPickOpen(el, {
      items: others,
      w: 260,
      loose: true,
      field: { el: input, query: () => input.value },
      onPick: (tag) => xSet(form, f.k, [...chipsOf(control), tag]),
    });
};

A.xChipDel = (el) => {
  const { control, form, f, input } = at(el);
  const gone = el.parentElement!.dataset.v;
  xSet(
    form,
    f.k,
    chipsOf(control).filter((value) => value !== gone),
  );
  input.focus();
};
