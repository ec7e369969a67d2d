/*
 * Builds the form fields that the settings drawer and the wizard share, and reads the ticked tools
 * back out of them. A slider carries the name of its action in data-in. The loop at the end
 * registers one action for each key of SAYS, and that action rewrites the number beside the slider
 * as it moves. The same formatter therefore makes the first text and the later ones.
 */
import { CHAT_MODELS } from '#data';
import { $$, A, anyOf, field, fnum, html, type Markup, sel, usd } from '#kit';

const TOOLS = [
  'CRM',
  'ERP',
  'Финансы',
  'Почта',
  'WhatsApp',
  'Telegram',
  'База знаний',
  'Серверы',
  'Календарь',
  'Поиск в интернете',
];

/** The systems that an agent may use. It keeps those that others aren't offered. */
export function toolsField(chosen: readonly string[]): Markup {
  // The Set keeps the order and drops repeats: CRM and one tool that TOOLS lacks give eleven
  // boxes, with the unknown one last.
  const offered = [...new Set([...TOOLS, ...chosen])].map((tool) => [tool, tool] as const);
  return html`<div class="field"><span class="fl">Инструменты</span>${anyOf('Инструменты', offered, chosen)}</div>`;
}

export const toolBoxes = (root: ParentNode): HTMLInputElement[] => $$('[name=Инструменты]', root);

export const chosenTools = (root: ParentNode): string[] =>
  toolBoxes(root).flatMap(({ checked, value }) => (checked ? value : []));

export function modelField(chosen: string): Markup {
  const names = CHAT_MODELS.map(({ n }) => n);
  return field('Модель', sel('agModel', names, chosen));
}

const dollars = (value: number): string => usd(value, 0);

/** What stands beside a slider, by the action that it runs while it moves. */
const SAYS = { agT: (value: number) => fnum(value / 10, 1), naLM: dollars, limR: dollars };

/**
 * The output has to stay right after the input, since the registered action finds it as the next
 * sibling. For agT a position of 3 reads as 0.3, though the field's value remains 3.
 */
export const slider = (
  id: string,
  [min, max]: [number, number],
  value: number,
  action: keyof typeof SAYS,
  more?: Markup,
): Markup =>
  html`<div class="ctl" data-ft="range">
    <input type="range" id="${id}" name="${id}" min="${min}" max="${max}" value="${value}" data-in="${action}" ${more}>
    <output for="${id}" data-own="${value}">${SAYS[action](value)}</output>
  </div>`;

/**
 * An agent with no stored heat gets 3, because the default stands in for undefined.
 */
export const heatField = (value = 3): Markup => field('Креативность', slider('agHeat', [0, 10], value, 'agT'));

export const limitField = (value = 150): Markup => field('Бюджет в месяц', slider('agLimit', [10, 500], value, 'naLM'));

for (const [action, text] of Object.entries(SAYS))
  A[action] = (moved: HTMLInputElement) => {
    moved.nextElementSibling!.textContent = text(Number(moved.value));
  };
