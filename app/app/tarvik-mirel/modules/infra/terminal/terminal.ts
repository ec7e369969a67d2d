import { SERVERS } from '#data';
import { $, A, btn, empty, html, type Markup, panel, S, sel } from '#kit';
import { can, denyMsg, xRows } from '#records';
import { go, refresh } from '#shell';
import { answerAtOnce } from './assistant.ts';
import { TERM_H, termExec } from './commands.ts';
import { prompt, termBanner, termServer } from './session.ts';

const quick = () => [
  'status',
  'docker ps',
  'kubectl get pods',
  'df -h',
  'top',
  'deploy api',
  ...(answerAtOnce.now ? ['mirel почему растёт нагрузка'] : []),
];

function quickButton(cmd: string): Markup {
  const barred = cmd.startsWith('deploy') && !can('server', 'edit');
  const title = barred ? denyMsg('server', 'edit') : undefined;
  return btn(html`<code>${cmd}</code>`, { cls: 'sm', a: 'termRun', data: { cmd }, disabled: barred, title });
}

/** The lines and what is being typed stay until another server is chosen: `data-own` keeps them. */
export function terminal(): Markup {
  if (!SERVERS.length) return panel(null, empty('server', 'Серверов пока нет'));
  const { id: now } = termServer();
  const ids = xRows('server').flatMap(({ id, st }) => (st === 'err' ? [] : [id]));
  if (!ids.includes(now)) ids.unshift(now);
  return html`<div class="row terminal-bar">
      <div class="row">
        ${sel('termServer', ids, now, html`aria-label="Сервер" data-ch="termSrv"`)}
        <span class="muted">SSH через бастион, сессия записывается в аудит</span>
      </div>
      <div class="row">
        ${quick().map(quickButton)}
      </div>
    </div>
    <div class="terminal" data-own="${now}" data-a="termFocus" tabindex="-1">
      <div>
        <div role="log" aria-label="Терминал ${now}">${termBanner()}</div>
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

A.termRun = ({ dataset: { cmd = '' } }) => {
  termExec(cmd);
  // Enter would press the button again.
  field()?.focus({ preventScroll: true });
};

/** A click leads to the command line, unless it ends a selection. */
A.termFocus = () => {
  if (getSelection()?.isCollapsed) field()?.focus({ preventScroll: true });
};

/** Whether a key writes, or moves, in the command line. Those that copy and select are meant for the text in sight. */
function isForLine({ key, code, ctrlKey, metaKey, altKey, shiftKey }: KeyboardEvent): boolean {
  if (ctrlKey || metaKey) return code === 'KeyV';
  return !altKey && (key.length === 1 || /^(Enter|Backspace|Delete)$/.test(key) || (/^Arrow/.test(key) && !shiftKey));
}

// Before other keys get their meaning: who has selected something in the terminal and types on means the command line.
addEventListener(
  'keydown',
  (event) => {
    const at = event.target as Element;
    const view = at.closest?.('.terminal');
    const input = field();
    if (!view || !input || event.isComposing || !isForLine(event)) return;
    if (at !== input) {
      input.focus();
      event.stopPropagation();
    }
    // There it stays while lines come, unless somebody scrolls.
    view.scrollTop = 0;
    if (event.key === 'Enter') {
      termExec(input.value);
      input.value = '';
    } else if (event.key === 'ArrowUp') {
      event.preventDefault();
      input.value = TERM_H.at(-1) ?? '';
    }
  },
  true,
);
