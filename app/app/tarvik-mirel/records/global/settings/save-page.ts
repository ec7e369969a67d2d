/*
 * Checks and saves two settings forms, the user's profile and the company's data. Each action
 * returns at a failed check before it writes anything, so the bar of unsaved changes stays. After
 * writing, it takes the bar away and redraws the page. The profile goes into the shared `ME` and
 * its new name on into the records, while the company's data are split between `workWeek` and the
 * record of the legal entity.
 */
import { ME, PEOPLE, ruOrg } from '#data';
import { $, A, digits, fmtPhone, formVals, proposed, toast, validate } from '#kit';
import { renderView, updSide } from '#shell';
import { ENT } from '../../descriptor/registry.ts';
import { xCheckOne } from '../../editing/check.ts';
import { xChanged } from '../../engine/changes.ts';
import { xAudit } from '../../engine/journal.ts';
import { inRecords } from '../../engine/names.ts';
import { xUpdate } from '../../engine/operations/update.ts';
import { emailOk, phoneOk } from '../../identifiers/contacts.ts';
import { workWeek } from '../../identifiers/own-entities.ts';
import { guardChange } from '../module-rights.ts';
import { xRenamePerson } from '../rename-person.ts';
import { xSaveBar } from './save-bar.ts';

/** Saves the user's own data from a form with the fields `name`, `role`, `email` and `phone`. */
A.saveProfile = (form) => {
  const { name, role, email, phone } = formVals(form);
  // Records know people by their names.
  const isTaken = PEOPLE.some((person) => person !== ME && person.name === name);
  const own = ENT.employee?.F.email;
  // The form of the address is checked first; the employee field's own check runs only when that
  // passes and the field exists.
  const wrongMail = emailOk(email)
    ? own && xCheckOne('employee', { ...ME }, own, email)
    : 'Рабочая почта в формате imya@tarvik.ru';
  const right = validate(form, [
    ['name', isTaken ? 'Так зовут другого сотрудника' : 'Введите имя', () => !!name && !isTaken],
    ['email', wrongMail ?? '', () => !wrongMail],
    ['phone', 'Нужно 11 цифр', (phone) => !phone || phoneOk(phone)],
  ]);
  if (!right) return;
  // `ME` is overwritten in place by the next statement, so the old name has to be kept for the
  // renaming.
  const before = ME.name;
  // An empty role or phone leaves the old value, as the checks let both through.
  Object.assign(ME, { name, email, role: role || ME.role, ph: phone ? fmtPhone(phone) : ME.ph });
  const places = xRenamePerson(before, name);
  xAudit('Изменил профиль', name);
  xChanged('employee', ME.id);
  xSaveBar(false);
  updSide();
  renderView(true);
  toast(name === before ? 'Профиль сохранён' : `Профиль сохранён. Имя обновлено в ${inRecords(places)}`);
};

/** Saves the company's data: `n` is its name, `b` its taxpayer number. From then on its papers name them so. */
A.saveCompany = (form) => {
  if (!guardChange('security')) return;
  const company = formVals(form);
  company.b = digits(company.b);
  const wrongInn = xCheckOne('rulegal', { ...ruOrg() }, ENT.rulegal!.F.inn!, company.b);
  const right = validate(form, [
    ['n', 'Введите название'],
    ['b', wrongInn, () => !wrongInn],
    ['to', 'Должно быть позже начала', (to) => to > company.from],
  ]);
  if (!right) return;
  // Another window may have saved the rest in the meantime.
  const changed = Object.entries(company).filter(([id, value]) => value !== proposed($(`#${id}`, form)!));
  // Unchanged fields are absent here. If only `to` was changed, `week` is `{ to }` and `own` below
  // is empty, so the record is not updated and only the journal gets an entry. A cleared address
  // still counts, since only `undefined` is left out.
  const { n, b: inn, addr, ...week } = Object.fromEntries(changed);
  workWeek.set({ ...workWeek.get(), ...week });
  const own = Object.entries({ n, inn, addr }).filter(([, value]) => value !== undefined);
  // The name comes from the whole form, because `n` is undefined when it was not changed.
  const entry = ['Изменил данные компании', company.n] as const;
  if (own.length) xUpdate('rulegal', ruOrg().id, Object.fromEntries(own), { entry, quiet: true, norefresh: true });
  else xAudit(...entry);
  xSaveBar(false);
  renderView(true);
  toast('Данные компании сохранены');
};
