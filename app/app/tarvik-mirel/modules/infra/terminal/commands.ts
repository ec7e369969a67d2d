import type { Server } from '#data';
import { html, type Markup, plainText, raw } from '#kit';
import { can, denyMsg } from '#records';
import { deployed } from '../deploy/deployed.ts';
import { answerAtOnce } from './assistant.ts';
import { containers, disks, help, logs, memory, pods, status, top, uptime } from './replies.ts';
import { LOGIN, prompt, termLines, termOut, termServer } from './session.ts';

interface Call {
  /** The command as typed, and its second word. */
  typed: string;
  what?: string;
  /** Does something that many milliseconds later, and tells of it. */
  later(ms: number, act: () => Markup): void;
}

type Command = (server: Server, call: Call) => Markup;

const arrow = html`<span class="toned acc">→</span>`;
const done = (text: string): Markup => html`<span class="toned ok">✓ ${text}</span>`;

const refused = (text: string): Markup => html`<span class="toned warn">${text}</span>`;

/** A command that changes the named service, or else the usual one, for those alone who may change the server. */
const changing =
  (usual: string, run: (service: string, later: Call['later']) => Markup): Command =>
  (server, { what = usual, later }) => {
    if (!can('server', 'edit', server)) return refused(denyMsg('server', 'edit'));
    if (!/^[\w.-]{1,40}$/.test(what))
      return refused(
        'Так сервис называться не может. В имени до 40 знаков: латинские буквы, цифры, точка, дефис и подчёркивание',
      );
    return run(what, later);
  };

const deploy = changing('api', (service, later) => {
  later(700, () => html`${arrow} Канареечный выпуск: 10% трафика`);
  later(1500, () => html`${arrow} Ошибок нет, переключаю 100% трафика`);
  later(2300, () => {
    deployed(service, 'prod', '2 мин 04 с');
    return done(`${service} 2.41.1 выкачен за 2 мин 04 с`);
  });
  return html`${arrow} Сборка образа tarvik/${service}:2.41.1…`;
});

const restart = changing('api-gateway', (service, later) => {
  later(900, () => done(`${service} снова работает`));
  return html`Перезапуск ${service}…`;
});

const unknown: Command = (_, { typed }) =>
  html`<span class="toned warn">команда не найдена:</span> ${typed}. Введите help`;

/** An answer as lines of text. */
function linesOf({ text }: Markup): string {
  const parted = text
    .replace(/\s+/g, ' ')
    .replace(/ ?<li\b/g, '\n  • <li')
    .replace(/<\/(t[dh]|dt)>/g, '  $&')
    .replace(/<\/(p|ul|ol|tr|dd)> ?/g, '\n</$1>');
  return plainText(raw(parted))
    .replace(/[ \u00a0]+$/gm, '')
    .replaceAll('\u00a0', ' ')
    .trim();
}

const ask: Command = (server, call) => {
  if (!answerAtOnce.now) return unknown(server, call);
  const answer = answerAtOnce.now(call.typed.slice(5).trim() || 'состояние серверов');
  return html`<span class="toned acc">Mirel:</span> ${linesOf(answer.html)}`;
};

/** Of a name with a star, a command only has to begin as it does. */
const COMMANDS: Record<string, Command> = {
  help,
  status,
  uptime,
  top,
  'docker ps': containers,
  'kubectl*': pods,
  'df*': disks,
  'free*': memory,
  logs,
  'deploy*': deploy,
  'restart*': restart,
  'mirel*': ask,
  whoami: () => html`${LOGIN} (Владелец, Tarvik Group)`,
};

function find(typed: string): Command {
  const text = typed.toLowerCase();
  const isMeant = (name: string) => (name.endsWith('*') ? text.startsWith(name.slice(0, -1)) : text === name);
  return COMMANDS[Object.keys(COMMANDS).find(isMeant) ?? ''] ?? unknown;
}

/** What was typed since the page opened, oldest first. */
export const TERM_H: string[] = [];

/** Runs a command in the terminal on the page. */
export function termExec(text: string): void {
  const lines = termLines();
  if (!lines) return;
  const typed = text.trim();
  termOut(lines, html`${prompt()} ${typed}`);
  lines.closest('.terminal')!.scrollTop = 0;
  if (!typed) return;
  TERM_H.push(typed);
  if (typed.toLowerCase() === 'clear') {
    lines.replaceChildren();
    return;
  }
  const later: Call['later'] = (ms, act) => setTimeout(() => termOut(lines, act()), ms);
  termOut(lines, find(typed)(termServer(), { typed, what: typed.split(/\s+/)[1], later }));
}
