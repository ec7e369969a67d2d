import { SERVERS } from '#data';
import { $, A, btn, empty, html, type Markup, panel, S, sel } from '#kit';
import { xRows } from '#records';
import { go, refresh } from '#shell';
import { aiAnswer } from './assistant.ts';
import { TERM_H, termExec } from './commands.ts';
import { prompt, termBanner } from './session.ts';

const quick = () => [
  'status',
  'docker ps',
  'kubectl get pods',
  'df -h',
  'top',
  'deploy api',
  ...(aiAnswer.now ? ['mirel почему растёт нагрузка'] : []),
];

/** The lines and what is being typed stay until another server is chosen: `data-own` keeps them. */
export function terminal(): Markup {
  if (!SERVERS.length) return panel(null, empty('server', 'Серверов пока нет'));
  const ids = xRows('server').flatMap(({ id, st }) => (st === 'err' ? [] : [id]));
  if (!ids.includes(S.termSrv)) ids.unshift(S.termSrv);
  return html`<div class="row terminal-bar">
      <div class="row">
        ${sel('termServer', ids, S.termSrv, html`aria-label="Сервер" data-ch="termSrv"`)}
        <span class="muted">SSH через бастион, сессия записывается в аудит</span>
      </div>
      <div class="row">
        ${quick().map((cmd) => btn(html`<code>${cmd}</code>`, { cls: 'sm', a: 'termRun', data: { cmd } }))}
      </div>
    </div>
    <div class="terminal" data-own="${S.termSrv}" data-a="termFocus" tabindex="-1">
      <div>
        <div role="log" aria-label="Терминал ${S.termSrv}">${termBanner()}</div>
        <p><span>${prompt()}</span><input aria-label="Команда терминала" autocomplete="off" spellcheck="false"></p>
      </div>
    </div>`;
}

const field = () => $<HTMLInputElement>('.terminal input');

/** The terminal that the person has come to. */
let entered: Element | null = null;

/** Whoever comes to a terminal can type at once, but the arrows that lead through tabs or servers go on to the next. */
export function enterTerminal(): void {
  const here = $('.terminal');
  if (here === entered) return;
  entered = here;
  if (!document.activeElement?.matches(':is([role=tab], select):focus-visible')) field()?.focus();
}

A.termSrv = ({ value }: HTMLSelectElement) => {
  S.termSrv = value;
  refresh();
};

A.srvSsh = ({ dataset: { id = '' } }) => {
  S.termSrv = id;
  go('infra', 'terminal');
};

A.termRun = ({ dataset: { cmd = '' } }) => termExec(cmd);

/** A click leads to the command line, unless it ends a selection. */
A.termFocus = () => {
  if (getSelection()?.isCollapsed) field()?.focus({ preventScroll: true });
};

// Before other keys get their meaning: who has selected something in the terminal and types on means the command line.
addEventListener(
  'keydown',
  ({ key, target, ctrlKey, altKey, metaKey }) => {
    const isText = key.length === 1 && !ctrlKey && !altKey && !metaKey;
    if (isText && (target as Element).matches?.('.terminal')) field()?.focus();
  },
  true,
);

document.addEventListener('keydown', (event) => {
  const input = event.target as HTMLInputElement;
  if (event.isComposing || !input.matches('.terminal input')) return;
  if (event.key === 'Enter') {
    termExec(input.value);
    input.value = '';
  } else if (event.key === 'ArrowUp') {
    event.preventDefault();
    input.value = TERM_H.at(-1) ?? '';
  }
});
