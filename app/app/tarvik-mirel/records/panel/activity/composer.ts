import { ME, PEOPLE } from '#data';
import { $, A, av, btn, html, type Markup, POP, pick, run, toast, verb } from '#kit';
import { onKey } from '#shell';
import { ENT } from '../../descriptor/registry.ts';
import { DB } from '../../engine/database.ts';
import { xNotify } from '../../engine/journal.ts';
import { xGet, xTitle } from '../../engine/lookup.ts';
import { mkey } from '../../engine/meta.ts';
import { xPickOpen } from '../../pickers/picker.ts';
import { type Shown, shown, xdRender } from '../shown.ts';
import { cmPush } from './comments.ts';
import { mentioned } from './mentions.ts';

/** Comments that are begun and not yet sent, by record. They wait while the person looks at other tabs and records. */
const unsent = new Map<string, string>();

const ANSWERS = [
  'Принято, посмотрю сегодня до конца дня',
  'Спасибо, беру в работу',
  'Ок, обновлю данные в карточке',
  'Согласен, двигаемся так',
];

/** Where comments are written. */
export const composer = ({ t, id }: Shown): Markup => html`<div class="composer">
  <textarea id="xdText" rows="2" aria-label="Комментарий" data-in="xdType" placeholder="Комментарий. @ — упомянуть коллегу, Ctrl Enter — отправить">
${unsent.get(mkey(t, id))}</textarea>
  <div>
    ${btn('Прикрепить файл', { icon: 'clip', cls: 'ghost sm', a: 'xdAttach' })}<input type="file" multiple hidden data-ch="xdUpload">
    ${btn('Упомянуть', { icon: 'user', cls: 'ghost sm', a: 'xdAt' })}
    <span class="grow"></span>${btn('Отправить', { cls: 'pri sm', a: 'xdSend' })}
  </div>
</div>`;

const box = (): HTMLTextAreaElement => $<HTMLTextAreaElement>('#xdText', shown()?.drawer)!;

/** Puts a text into a field as if it were typed there. */
function type(field: HTMLTextAreaElement, text: string, from: number, to: number): void {
  field.focus();
  field.setRangeText(text, from, to, 'end');
  field.dispatchEvent(new InputEvent('input', { bubbles: true }));
}

/** The letters of a name that is being typed behind an "@"; nothing elsewhere. */
const nameTyped = (field: HTMLTextAreaElement): string | undefined =>
  /@(\p{L}*)$/u.exec(field.value.slice(0, field.selectionStart))?.[1];

A.xdType = (el) => {
  const field = el as HTMLTextAreaElement;
  const { t, id } = shown()!;
  if (field.id === 'xdText') unsent.set(mkey(t, id), field.value);
  const query = () => nameTyped(field);
  if (query() === undefined || POP?.anchor === field) return;
  const items = PEOPLE.filter((p) => p !== ME).map(({ name, role }) => ({
    v: name,
    l: name,
    sub: role,
    lead: av(name, 24),
  }));
  xPickOpen(field, {
    items,
    w: 280,
    field: { el: field, query },
    onPick(name) {
      const end = field.selectionStart;
      type(field, `@${name} `, end - (query()?.length ?? 0) - 1, end);
    },
  });
};

A.xdAttach = (button) => (button.nextElementSibling as HTMLInputElement).click();

A.xdAt = () => {
  const field = box();
  const at = field.selectionStart;
  type(field, /\S$/.test(field.value.slice(0, at)) ? ' @' : '@', at, at);
};

A.xdReply = (el) => {
  const field = box();
  type(field, `@${el.dataset.who} `, 0, 0);
  field.selectionStart = field.value.length;
};

/** After a while, the colleague who was mentioned answers. */
function answer(type: string, id: string, who: string): void {
  const r = xGet(type, id);
  if (!r) return;
  cmPush(type, id, pick(ANSWERS), who);
  DB.save();
  xNotify({
    t: `${who} ${verb(who, 'ответил', 'ответила')} в «${xTitle(type, r)}»`,
    d: 'Комментарий в карточке',
    route: ENT[type]!.route ?? 'dashboard',
    kind: 'men',
    ic: 'msg',
  });
  xdRender();
}

A.xdSend = () => {
  const { t, id } = shown()!;
  const field = box();
  const text = field.value.trim();
  if (!text) {
    field.focus();
    return toast('Напишите комментарий', 'warn');
  }
  cmPush(t, id, text);
  unsent.delete(mkey(t, id));
  field.value = '';
  DB.save();
  xdRender();
  const names = mentioned(text);
  if (!names.length) return toast('Комментарий добавлен');
  toast(`Комментарий отправлен. ${names.join(', ')} ${names.length > 1 ? 'получат' : 'получит'} уведомление`);
  setTimeout(answer, 2600, t, id, names[0]);
};

onKey('Ctrl+Enter', () => shown() && document.activeElement === box() && run('xdSend'), true);
