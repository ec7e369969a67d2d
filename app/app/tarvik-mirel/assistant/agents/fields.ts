import { $$, A, anyOf, field, fnum, html, type Markup } from '#kit';
import { usd } from './table.ts';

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
  const offered = [...new Set([...TOOLS, ...chosen])].map((tool) => [tool, tool] as const);
  return html`<div class="field"><span class="fl">Инструменты</span>${anyOf('Инструменты', offered, chosen)}</div>`;
}

export const toolBoxes = (root: ParentNode): HTMLInputElement[] => $$('[name=Инструменты]', root);

export const chosenTools = (root: ParentNode): string[] =>
  toolBoxes(root).flatMap(({ checked, value }) => (checked ? value : []));

const slider = (id: string, [min, max]: [number, number], value: number, action: string, text: string): Markup =>
  html`<div class="ctl" data-ft="range">
    <input type="range" id="${id}" name="${id}" min="${min}" max="${max}" value="${value}" data-in="${action}">
    <output for="${id}" data-own="${value}">${text}</output>
  </div>`;

const tenths = (value: number): string => fnum(value / 10, 1);

export const heatField = (value = 3): Markup =>
  field('Креативность', slider('agHeat', [0, 10], value, 'agT', tenths(value)));

export const limitField = (value = 150): Markup =>
  field('Бюджет в месяц', slider('agLimit', [10, 500], value, 'naLM', usd(value)));

for (const [action, text] of [
  ['agT', tenths],
  ['naLM', usd],
] as const)
  A[action] = (moved: HTMLInputElement) => {
    moved.nextElementSibling!.textContent = text(Number(moved.value));
  };
