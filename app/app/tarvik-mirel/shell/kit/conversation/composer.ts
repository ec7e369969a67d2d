import { $ } from '../basics/dom.ts';
import { aboutItem } from '../controls/about-item.ts';
import { btn, ibtn } from '../controls/buttons.ts';
import { data, html, type Markup, type Piece } from '../markup/html.ts';
import { userId } from '../state/each-user.ts';

export interface ComposerOptions {
  /** The action that sends. It gets what is written by `takeMessage`, and decides what an empty message means. */
  send: string;
  /** What its button says, where it doesn't send but saves. */
  save?: string;
  placeholder?: string;
  /** What is written there, for screen readers. */
  label?: string;
  /** What it begins with, such as the message that is being edited. */
  text?: string;
  /** The action that hears every letter. */
  typed?: string;
  /** Texts of several lines are usual: Enter begins the next one, and Ctrl+Enter sends. */
  long?: boolean;
  /** What is being answered or edited, with the way out of it. */
  above?: Piece;
  /** Buttons at the left, and in front of the one that sends. */
  tools?: Piece;
  after?: Piece;
  /** A tick box that makes the next message one of another kind, and what the empty field then says. */
  tick?: string;
  ticked?: string;
}

/**
 * Where a message is written, in a text area with that id. What isn't sent yet waits by what it is about, also when the
 * window closes: a conversation, a record, a message that is being edited. Another user finds nothing of it.
 */
export function composer(id: string, about: string, options: ComposerOptions): Markup {
  const {
    send,
    save,
    placeholder = '',
    label = 'Сообщение',
    text,
    typed,
    long,
    above,
    tools,
    after,
    tick,
    ticked,
  } = options;
  const keys = long ? 'Control+Enter' : 'Enter';
  return aboutItem(
    `${userId}${id}:${about}`,
    html`${above && html`<div>${above}</div>`}${ticked && html`<p>${ticked}</p>`}
      <textarea id="${id}" name="${id}" rows="1" placeholder="${placeholder}" aria-label="${label}" aria-keyshortcuts="${keys}"${data({ in: typed })}>
${text}</textarea>
      <div>
        ${tools}<span class="grow"></span>
        ${tick && html`<label class="row"><input type="checkbox" name="tick"> ${tick}</label>`}
        ${after}${save ? btn(save, { cls: 'pri sm', a: send }) : ibtn('send', send, 'Отправить', { cls: 'pri', s: 16 })}
      </div>`,
    html`class="composer" kept`,
  );
}

/** What is written in the composer that the element belongs to, which then is ready for the next ordinary message. */
export function takeMessage(el: HTMLElement): { text: string; ticked: boolean } {
  const composer = el.closest<HTMLElement>('.composer')!;
  const field = $<HTMLTextAreaElement>('textarea', composer)!;
  const tick = $<HTMLInputElement>('input[name=tick]', composer);
  const text = field.value.trim();
  const ticked = !!tick?.checked;
  // Nothing is left to keep, not even that a text to edit has been emptied.
  field.value = field.defaultValue = '';
  if (tick && text) tick.checked = false;
  field.dispatchEvent(new InputEvent('input', { bubbles: true }));
  field.focus();
  return { text, ticked };
}

document.addEventListener('keydown', (event) => {
  const el = event.target as HTMLElement;
  const composer = el.closest<HTMLElement>('.composer');
  if (event.key !== 'Enter' || event.shiftKey || event.isComposing || !composer) return;
  if (!el.matches('[aria-keyshortcuts=Enter]') && !event.ctrlKey && !event.metaKey) return;
  event.preventDefault();
  if (!event.repeat) $('.pri', composer)?.click();
});
