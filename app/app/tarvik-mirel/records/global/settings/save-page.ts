import { ME } from '#data';
import { A, fmtPhone, formVals, store, toast, validate } from '#kit';
import { renderView, updSide } from '#shell';
import { xChanged } from '../../engine/changes.ts';
import { xAudit } from '../../engine/journal.ts';
import { inRecords } from '../../engine/names.ts';
import { emailOk, phoneOk } from '../../identifiers/contacts.ts';
import { xRenamePerson } from '../rename-person.ts';
import { xSaveBar } from './save-bar.ts';

/** Saves the user's own data from a form with the fields `name`, `role`, `email` and `phone`. */
A.saveProfile = (form) => {
  const right = validate(form, [
    ['name', 'Введите имя'],
    ['email', 'Рабочая почта в формате imya@tarvik.ru', emailOk],
    ['phone', 'Нужно 11 цифр', (phone) => !phone || phoneOk(phone)],
  ]);
  if (!right) return;
  const { name, role, email, phone } = formVals(form);
  const before = ME.name;
  Object.assign(ME, { name, email, role: role || ME.role, ph: phone ? fmtPhone(phone) : ME.ph });
  const places = xRenamePerson(before, name);
  xAudit('Изменил профиль', name);
  xChanged('employee', ME.id);
  xSaveBar(false);
  updSide();
  renderView(true);
  toast(name === before ? 'Профиль сохранён' : `Профиль сохранён. Имя обновлено в ${inRecords(places)}`);
};

/** Saves the company's data: `n` is its name, `b` the second field of the form. */
A.saveCompany = (form) => {
  const { n, b } = formVals(form);
  store.set('company', { n, b });
  xAudit('Изменил данные компании', n || 'Tarvik Group');
  xSaveBar(false);
  toast('Данные компании сохранены');
};
