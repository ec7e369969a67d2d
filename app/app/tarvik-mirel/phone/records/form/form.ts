import { $, btn, element, html, ibtn, ic, type Markup, MODALS, named } from '#kit';
import {
  canCreate,
  ENT,
  type Ent,
  focusFirst,
  formId,
  formOf,
  numberOf,
  type Row,
  showForm,
  shownFields,
  xDefaults,
  xForm,
  xFormBody,
  xGet,
  xLead,
  xTitle,
} from '#records';
import type { RecordForm } from '#records/form/record-form.ts';
import { onPhone } from '../../shell/on-phone.ts';
import { mBtn } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';
import './from-text.ts';
import './pickers.ts';
import './saving.ts';
import './words.ts';

// The engine's form dialog, which is a screen of the phone there. What only that has is hidden on the desktop.

const saveLabel = (d: Ent, r?: Row | null): string => (r ? 'Готово' : (d.createLbl ?? 'Создать'));

const bar = (d: Ent, r?: Row | null): Markup => html`<header class="m-nav">
  <span>${ibtn('chevl', 'closeModal', 'Назад', { s: 24 })}</span><h1>${r ? 'Изменить' : d.nw}</h1><span class="acts">${btn(saveLabel(d, r), { cls: 'ghost m-save', a: 'xSubmit' })}</span>
</header>`;

/** What stands above the fields: which record it is, or what the new one is for, and who can fill them in. */
const intro = (d: Ent, r?: Row | null): Markup => html`<div class="m-intro">
  ${r ? named(xLead(d.type, r, 34), xTitle(d.type, r), numberOf(d.type, r)) : d.formSub && html`<p class="muted">${d.formSub}</p>`}
  ${
    !r &&
    d.ai &&
    html`<button type="button" class="btn" data-a="mxAi">${ic('spark', 20)}<span>Заполнить с помощью Mirel<small>Вставьте письмо, сообщение или реквизиты</small></span></button>`
  }
</div>`;

const footnote = (isNew: boolean): Markup =>
  html`<p class="m-note"><i>*</i> обязательные поля${isNew && ' · черновик сохраняется автоматически'}</p>`;

/** Gives the dialog of a form what only the phone shows. */
function dress(form: RecordForm): RecordForm {
  const { root } = form;
  const d = ENT[form.t]!;
  const r = xGet(form.t, form.id);
  root.classList.add('m-form');
  root.prepend(element(bar(d, r)));
  $('.form', root)!.before(element(intro(d, r)));
  $('.form', root)!.after(element(footnote(!r)));
  root.append(element(html`<div class="m-home" aria-hidden="true"></div>`));
  return form;
}

showForm.wrap((inner) => (d, r, options) => dress(inner(d, r, options)));

/** No keyboard comes before somebody wants to type. */
onPhone(focusFirst, (inner, form, key) => {
  if (!key && form.root.matches('.m-form')) form.root.focus();
  else inner(form, key);
});

// One may be open already when the phone is first shown.
for (const modal of MODALS) if ($(':scope > .body > .form', modal)) dress(formOf(modal) as RecordForm);

/** The type whose form is shown as an example: that of a deal, for those who may create one. */
const example = (): string => ['deal', ...Object.keys(ENT)].find(canCreate) ?? 'deal';

// An example of what `xForm` and `xNew` open, for those who look at all screens.
MS.xf = {
  title: 'Форма записи',
  desc: 'Создание и изменение любой записи: проверка полей, маски телефона, ИНН и банковских реквизитов, выбор людей, дат и тегов в шторках, черновик и заполнение из текста с помощью Mirel.',
  hints: ['Проверка полей', 'Выбор в шторке', 'Черновик', 'Заполнение с Mirel'],
  get type() {
    return example();
  },
  act: 'create',
  open: () => xForm(example()),
  // What its picture shows.
  render() {
    const d = ENT[example()]!;
    const first = xDefaults(d);
    const fields = xFormBody(shownFields(d, 'create', first), first, formId());
    return html`${bar(d)}${intro(d)}<div class="form">${fields}</div>${footnote(true)}`;
  },
  foot: () => mBtn(saveLabel(ENT[example()]!), { a: 'xSubmit' }),
};
