import { count, DRAWER, inFull, toast, topModal } from '#kit';
import { can, gw, idOf, showField, xForm, xOpen, xShowErrs } from '#records';
import { createFrom, leadOn, showFaults } from '#records/form/submit.ts';
import { onPhone } from '../../shell/on-phone.ts';
import { mxFaceId } from './face-id.ts';

/** The field comes into sight without the focus: a keyboard would cover half of the form. */
onPhone(showFaults, (_, form, wrong) => {
  xShowErrs(form, wrong, false);
  const [first, ...others] = Object.keys(wrong);
  if (!first) return;
  showField(form, first);
  const which = others.length
    ? count(others.length + 1, 'поле', 'поля', 'полей')
    : `поле «${form.fields[first]?.l ?? first}»`;
  toast(`Проверьте ${which}`, 'warn');
});

onPhone(createFrom, (inner, form, d, values, more) => {
  const create = () => inner(form, d, values, more);
  if (d.type === 'payment') mxFaceId(`Платёж ${inFull(Number(values.sum ?? 0))}`, create);
  else create();
});

/** The new record's card comes, unless another form is still open, or whatever has asked for the record waits for it. */
onPhone(leadOn, (inner, form, d, r) => {
  const done = `${d.one} ${gw(d, 'создан', 'создана', 'создано')}`;
  if (topModal() || DRAWER) return toast(done);
  if (form.options.after && !form.options.forItself) return inner(form, d, r);
  if (!d.inner && can(d.type, 'view', r)) xOpen(d.type, idOf(d.type, r));
  toast(done, 'ok', { label: 'Ещё', fn: () => xForm(d.type) });
});
