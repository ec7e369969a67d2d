import { html } from '#kit';
import { createButton } from '#records';
import { MODS } from '#shell';
import { typeIn } from './forms/named-type.ts';
import type { Answer } from './topics.ts';
import { finder } from './words.ts';

/** Whether somebody wants to know where to click. */
export const isHowTo = finder('как. где. куда. можно', true);

const isMaking = finder('созда добав завести заводить оформ выстав поставить внести сделать пригласить');

/** "Как создать сделку?" is answered with the button that opens the form. */
export function howToAnswer(question: string): Answer | undefined {
  const made = isHowTo(question) && isMaking(question) && typeIn(question);
  if (!made) return;
  const { type, nw, route, tab } = made.d;
  const name = MODS[route ?? '']?.name;
  return {
    html: html`<p>Заполните эту форму.${name && ` Готовое появится в разделе «${name}».`}</p>
      ${createButton(type, nw!, { cls: 'sm pri' })}`,
    acts: name ? [[`Открыть «${name}»`, `go:${route}${tab ? `.${tab}` : ''}`]] : [],
  };
}
