import { count, DRAWER, inFull, mobileOn, toast, topModal } from '#kit';
import { can, gw, idOf, showField, xForm, xOpen, xShowErrs } from '#records';
import { createFrom, leadOn, showFaults } from '#records/form/submit.ts';
import { mxFaceId } from './face-id.ts';

/** The field comes into sight without the focus: a keyboard would cover half of the form. */
showFaults.wrap((inner) => (form, wrong) => {
  if (!mobileOn()) return inner(form, wrong);
  xShowErrs(form, wrong, false);
  const [first, ...others] = Object.keys(wrong);
  if (!first) return;
  showField(form, first);
  const which = others.length
    ? count(others.length + 1, 'поле', 'поля', 'полей')
    : `поле «${form.fields[first]?.l ?? first}»`;
  toast(`Проверьте ${which}`, 'warn');
});

createFrom.wrap((inner) => (form, d, values, more) => {
  const create = () => inner(form, d, values, more);
  if (d.type === 'payment' && mobileOn()) mxFaceId(`Платёж ${inFull(Number(values.sum ?? 0))}`, create);
  else create();
});

/** The new record's card comes, unless somebody waits for the record: another form, or whatever has asked for it. */
leadOn.wrap((inner) => (form, d, r) => {
  const isAwaited = form.options.after || topModal() || DRAWER;
  if (!mobileOn() || isAwaited) return inner(form, d, r);
  if (!d.inner && can(d.type, 'view', r)) xOpen(d.type, idOf(d.type, r));
  toast(`${d.one} ${gw(d, 'создан', 'создана', 'создано')}`, 'ok', { label: 'Ещё', fn: () => xForm(d.type) });
});
