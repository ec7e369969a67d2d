import { bizN, INTEG, ME, SERVERS } from '#data';
import {
  $,
  composer,
  conversation,
  firstName,
  html,
  ibtn,
  logoSVG,
  type Markup,
  nameHTML,
  open,
  patch,
  plural,
  S,
  slot,
  tag,
} from '#kit';
import { engine } from '../engine.ts';
import { curMod, MODS } from '../router/modules.ts';
import { msgHTML } from './chat.ts';

/** Questions that the assistant suggests, by route. Where there are none, those of the command center hold. */
export const COP_SUGG: Record<string, string[] | undefined> = {};

/** The greeting of the hour. */
export function greeting(): string {
  const hour = new Date().getHours();
  if (hour < 5) return 'Доброй ночи';
  if (hour < 12) return 'Доброе утро';
  return hour < 18 ? 'Добрый день' : 'Добрый вечер';
}

const isOpen = (module: string): boolean => !engine.now?.denied(module);

/** What the assistant knows of, as far as the user may see it. */
export const inSight = open((): string => {
  if (!Object.keys(MODS).every(isOpen)) return 'данные разделов, которые вам открыты';
  const connected = INTEG.filter(({ on }) => on).length;
  const integrations = plural(connected, 'интеграцию', 'интеграции', 'интеграций');
  const servers = plural(SERVERS.length, 'сервер', 'сервера', 'серверов');
  return `все данные холдинга: ${bizN()}, ${connected} ${integrations} и ${SERVERS.length} ${servers}`;
});

/** What people can have done, each with the module that it takes. */
const TASKS = [
  ['подготовь КП', 'crm'],
  ['останови ботов', 'trading'],
  ['сравни маржу бизнесов', 'holding'],
];

/** The assistant's first message. */
export const copWelcome = open((): Markup => {
  const tasks = TASKS.filter(([, module]) => isOpen(module)).map(([task]) => `«${task}»`);
  return msgHTML({
    html: html`<p>${greeting()}, ${firstName(ME.name)}. Я вижу ${inSight()}.</p>
      <p>Спросите что угодно${tasks.length > 0 && ` или поручите задачу: ${tasks.join(', ')}`}.</p>`,
  });
});

/** What people are likely to ask on the screen. */
export const suggested = open((): readonly string[] => COP_SUGG[S.route] ?? COP_SUGG.dashboard ?? []);

/** The suggested questions for the screen. */
export const copSugg = open(
  (): Markup =>
    html`${suggested().map(
      (question) => html`<button type="button" class="chip" data-a="copAsk" data-q="${question}">${question}</button>`,
    )}`,
);

/** Shows how the assistant answers now, and lets people choose. */
export const answerMode = slot<() => Markup>();

/** Where the assistant has its knowledge from, each with the module that shows it. */
const SOURCES = [
  ['CRM', 'crm'],
  ['1С', 'accounting'],
  ['Банки', 'finance'],
  ['Серверы', 'infra'],
  ['Биржи', 'trading'],
  ['+47', 'integrations'],
];

/** Those of them that the user may see. */
function sourcesHTML(): Markup | false {
  const names = SOURCES.filter(([, module]) => isOpen(module)).map(([name]) => name);
  return names.length > 0 && html`<div class="sources" aria-label="Источники данных">${names.map(tag)}</div>`;
}

const context = () => `Контекст: ${curMod()?.name ?? ''}`;

/** The content of the assistant's dock. */
export const copilotHTML = open(
  (): Markup => html`
    <header>
      <i class="mark">${logoSVG(16)}</i>
      ${nameHTML('Mirel', context())}
      ${ibtn('plus', 'copClear', 'Новый диалог')}${ibtn('x', 'toggleCop', 'Закрыть Mirel')}
    </header>
    ${sourcesHTML()}
    ${conversation('copchat', [copWelcome(), S.copMsgs.map(msgHTML)])}
    <div class="questions strip" id="copsugg">${copSugg()}</div>
    ${composer('copin', 'mirel', {
      send: 'copSend',
      label: 'Вопрос к Mirel',
      placeholder: 'Спросите или поручите задачу…',
      tools: html`${ibtn('clip', 'attachFile', 'Прикрепить файл')}${ibtn('mic', 'voiceIn', 'Голосовой ввод')}`,
      after: answerMode.now?.(),
    })}`,
);

/** Tells the dock which screen is shown now. */
export function updDock(): void {
  const line = $('#dock header small');
  if (!line) return;
  line.textContent = context();
  patch($('#copsugg')!, copSugg());
}
