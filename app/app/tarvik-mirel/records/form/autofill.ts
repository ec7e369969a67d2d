import { $, A, addDays, btn, count, html, type Markup, place, putText, toast, today0, txa } from '#kit';
import { ENT } from '../descriptor/registry.ts';
import { controlOf, formOf, xSet } from '../editing/state.ts';
import { attempt } from '../engine/attempt.ts';
import { formId } from '../fields/control.ts';
import { isEmpty } from '../fields/empty.ts';
import { focusFirst } from './errors.ts';
import { xExtract } from './extract.ts';
import { footnote, type RecordForm } from './record-form.ts';
import { formWords } from './words.ts';

const READING = 700;

const sample = () => `Добрый день! Меня зовут Ирина Соболева, ООО «Северный терминал», ИНН 7707083893.
Просим подготовить договор на оснащение склада в городе Москва на сумму 18,5 млн ₽ до ${addDays(today0(), 45).toLocaleDateString('ru')}.
Расчётный счёт 40702 810 4 3800 0123456 в ПАО Сбербанк, БИК 044525225.
+7 (916) 204-37-15, i.soboleva@terminal-sever.ru`;

/** Where a text is pasted for the assistant to fill the form from. */
export const aiPanel = (): Markup => html`<div class="autofill" hidden>
  <p>Вставьте письмо, сообщение, реквизиты или визитку. Mirel разложит их по полям</p>
  ${txa(formId(), 'Текст', '', 5)}
  <div class="row">
    ${btn('Распознать', { cls: 'pri sm', icon: 'spark', a: 'xAiRun' })}${btn('Вставить пример', { cls: 'sm', a: 'xAiSample' })}${btn(
      'Отмена',
      { cls: 'ghost sm', a: 'xAiToggle' },
    )}
  </div>
</div>`;

function at(el: HTMLElement) {
  const form = formOf(el) as RecordForm;
  return {
    form,
    panel: $('.autofill', form.root)!,
    text: $<HTMLTextAreaElement>('.autofill textarea', form.root)!,
  };
}

A.xAiToggle = (el) => {
  const { panel, text } = at(el);
  panel.hidden = !panel.hidden;
  if (!panel.hidden) text.focus();
};

/** A text from which the form of that type can be filled, for whoever tries it. */
export const aiSample = (type: string): string => ENT[type]!.aiSample ?? sample();

A.xAiSample = (el) => {
  const { form, text } = at(el);
  putText(text, aiSample(form.t));
};

A.xAiRun = (el: HTMLButtonElement) => {
  const { form, panel, text } = at(el);
  fillFrom(form, text, el, () => {
    panel.hidden = true;
  });
};

/** Reads what was pasted, which the button shows, and fills in the form. `close` takes the text out of the way before that. */
export function fillFrom(
  form: RecordForm,
  text: HTMLTextAreaElement,
  button: HTMLButtonElement,
  close: () => void,
): void {
  const { noText, found, nothing } = formWords();
  if (!text.value.trim()) {
    toast(noText, 'warn');
    text.focus();
    return;
  }
  const label = [...button.childNodes];
  button.disabled = true;
  place(button, html`<i class="spin"></i><span>Распознаю…</span>`);
  setTimeout(() => {
    if (!text.isConnected) return;
    button.disabled = false;
    button.replaceChildren(...label);
    close();
    const filled = fill(form, text.value);
    const fields = filled.length && filledByMirel(form, filled);
    focusFirst(form);
    if (fields) toast(found(fields));
    else toast(nothing, 'warn');
  }, READING);
}

/** Shows which fields the assistant has filled in, for the person to check. Returns how many, in words. */
export function filledByMirel(form: RecordForm, keys: readonly string[]): string {
  for (const k of keys) {
    const control = controlOf(form, k);
    control?.closest('[data-wrap]')?.classList.add('filled');
    control?.closest('details')?.setAttribute('open', '');
  }
  form.ai = true;
  const fields = count(keys.length, 'поле', 'поля', 'полей');
  footnote(form, `Mirel заполнил ${fields}. Проверьте перед сохранением`);
  return fields;
}

/** Puts what the text says into the fields that it is about. Returns their keys. */
function fill(form: RecordForm, text: string): string[] {
  const values = attempt(() => ENT[form.t]!.ai!(xExtract(text), text)) ?? {};
  const found = Object.entries(values).filter(([k, value]) => form.fields[k] && !isEmpty(value));
  for (const [k, value] of found) xSet(form, k, value);
  return found.map(([k]) => k);
}
