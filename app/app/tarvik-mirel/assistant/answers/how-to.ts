/*
 * Answers questions about how to make a record with the button that opens its form. The question
 * must ask how, use a verb of making and name a type of record; otherwise the result is undefined.
 */
import { html } from '#kit';
import { can, createButton } from '#records';
import { MODS } from '#shell';
import { finder } from '../wording/words.ts';
import { isMadeBy, MAKE, OPENING } from './forms/making.ts';
import { typeIn } from './forms/named-type.ts';
import { helpAnswer } from './office/help.ts';
import type { Answer } from './topics.ts';

/** Whether somebody wants to know where to click. */
const isHowTo = finder('как. где. куда. можно', true);

const isMaking = finder(`${MAKE} записать подать заводить поставить внести отправить пригласить`);

/** "Как создать сделку?" is answered with the button that opens the form. */
export function howToAnswer(question: string): Answer | undefined {
  // "Забронировать стол" becomes "оформить бронь стол", while "забронировать номер" keeps its
  // verb.
  const asked = question.replace(/забронировать(?! номер)/i, 'оформить бронь').replace(OPENING, 'создать');
  const made = isHowTo(question) && isMaking(asked) && typeIn(asked, true);
  if (!made || !isMadeBy(question, made.d.type)) return;
  const { type, nw, route, tab } = made.d;
  // Whoever may not create this type is told whom to turn to, not shown a button.
  if (!can(type, 'create')) return helpAnswer(question);
  // A type without a known route has no name here, so both the sentence about the section and its
  // button drop out.
  const name = MODS[route ?? '']?.name;
  return {
    html: html`<p>Нажмите «${nw}» и заполните форму.${name && ` Запись появится в разделе «${name}».`}</p>
      ${createButton(type, nw!, { cls: 'sm pri' })}`,
    acts: name ? [[`Открыть «${name}»`, `go:${route}${tab ? `.${tab}` : ''}`]] : [],
  };
}
