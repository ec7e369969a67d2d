/*
 * Shows the command palette as a modal dialog and keeps its state in `CMD`, which is null while it
 * is closed. `openCmd` gathers the items once; after that each input runs `render`, which asks
 * `search` for the lines, draws them and marks the first. Arrow keys and the pointer move the
 * mark, while the focus stays in the input. Enter and a click both end in `cmdRun`, which closes
 * the palette before it runs the command.
 */
import { $, $$, A, clamp, element, empty, focusBack, html, ic, mobileOn, place, wayBack } from '#kit';
import { askMirel } from '../dock/ask.ts';
import { engine } from '../engine.ts';
import { type Command, command } from './command.ts';
import { cmdItems } from './commands.ts';

interface Palette {
  el: HTMLElement;
  /** Everything that can be found, gathered when the palette opens. */
  items: Command[];
  /** The lines shown now, and which of them Enter would choose. */
  list: Command[];
  act: number;
  /** Who gets the focus back. */
  way: HTMLElement[];
}

/** The open palette. */
export let CMD: Palette | null = null;

/**
 * Limits each of the four ranks in `search` and then their sum, so a common word doesn't fill the
 * page with lines.
 */
const MOST = 40;

/** The group of the line that hands a question on. */
const ASK = 'Mirel';

const askLine = (question: string, label: string, hint: string): Command =>
  command(ASK, 'spark', label, hint, () => askMirel(question));

/** The lines for what is typed. */
export function search(items: readonly Command[], typed: string): Command[] {
  const query = typed.trim();
  if (query.startsWith('?')) {
    // "? прогноз" asks "прогноз"; a lone "?" leaves an empty question, and the label shows "…"
    // instead.
    const question = query.slice(1).trim();
    return [askLine(question, `Спросить Mirel: ${question || '…'}`, 'Ctrl J')];
  }
  if (!query) {
    // Tabs are told from their sections only by the hint, which must match the one given in
    // `sectionCommands`.
    const first = (group: string, most: number) =>
      items.filter(({ g, hint }) => g === group && hint !== 'Вкладка').slice(0, most);
    return [...(engine.now?.topCommands() ?? []), ...first('Разделы', 8), ...first('Действия', 7)];
  }
  const name = query.toLowerCase();
  const words = name.split(/\s+/);
  // Titles that are or begin with what is typed come first, then those with a word that begins so.
  const found: Command[][] = [[], [], [], []];
  for (const item of items) {
    const { title } = item;
    // For "сер", the title "серверы" lands in rank 1 and "создать сервер" in rank 2, as the space
    // marks the beginning of a word.
    const group = found[title === name ? 0 : title.startsWith(name) ? 1 : title.includes(` ${name}`) ? 2 : 3];
    // The words may stand in any order: "выкатить деплой" finds "Деплой в продакшен" in rank 3.
    // The length is checked first, so once a rank is full, `kw()` isn't built for further lines
    // that fall into it.
    if (group.length < MOST && words.every((word) => item.kw().includes(word))) group.push(item);
  }
  // The question is added after the cut, so it is offered even beside 40 matches or none.
  return [...found.flat().slice(0, MOST), askLine(query, `Спросить Mirel: «${query}»`, 'AI')];
}

/** Marks the line that Enter would choose. */
function mark(act: number): void {
  if (!CMD) return;
  // The mark stops at the ends and doesn't wrap: among 10 lines, PageDown from 5 asks for 13 and
  // gets 9.
  CMD.act = clamp(act, 0, CMD.list.length - 1);
  $$('[role=option]', CMD.el).forEach((line, i) => {
    line.ariaSelected = String(i === CMD?.act);
  });
  // The focus never reaches the options, so this tells a screen reader which one is current. The
  // id has to match the one that `render` gives the line.
  $('input', CMD.el)!.setAttribute('aria-activedescendant', `cmd${CMD.act}`);
}

function render(): void {
  if (!CMD) return;
  const list = search(CMD.items, $<HTMLInputElement>('input', CMD.el)!.value);
  CMD.list = list;
  const lines = list.map(
    ({ g, icon, label, hint }, i) => html`${g !== list[i - 1]?.g && html`<h3 aria-hidden="true">${g}</h3>`}
      <button type="button" role="option" aria-description="${g}" id="cmd${i}" tabindex="-1" data-a="cmdRun" data-i="${i}">
        ${ic(icon)}<span>${label}</span><small>${hint}</small>
      </button>`,
  );
  place(
    $('.list', CMD.el)!,
    list.length ? html`${lines}` : empty('search', 'Ничего не найдено', 'Попробуйте другой запрос или спросите Mirel'),
  );
  $('[role=status]', CMD.el)!.textContent = `Найдено: ${list.filter(({ g }) => g !== ASK).length}`;
  mark(0);
}

const MOVES: Record<string, number | undefined> = { ArrowDown: 1, ArrowUp: -1, PageDown: 8, PageUp: -8 };

/** Opens the palette, unless it is open. */
export function openCmd(): void {
  if (CMD) return;
  const el = element(html`<section class="palette-shade">
    <section class="palette" role="dialog" aria-modal="true" aria-label="Поиск и команды">
      <label>
        ${ic('search', 18)}
        <input role="combobox" aria-expanded="true" aria-autocomplete="list" aria-controls="cmdlist" aria-label="Поиск и команды" autocomplete="off" spellcheck="false"
          placeholder="Раздел, ${engine.now?.denied('infra') ? 'запись' : 'клиент, сервер'} или команда. Вопрос к Mirel начните с «?»">
      </label>
      <div class="list" id="cmdlist" role="listbox" aria-label="Поиск и команды"></div>
      <p class="heard" role="status"></p>
      <footer>
        <span><kbd>↑</kbd><kbd>↓</kbd>выбор</span><span><kbd>Enter</kbd>открыть</span><span><kbd>Esc</kbd>закрыть</span>
      </footer>
    </section>
  </section>`);
  // `render` and `mark` do nothing without `CMD`, so it is set before the first drawing. The way
  // back is taken before the input gets the focus.
  CMD = { el, items: cmdItems(), list: [], act: 0, way: wayBack() };
  el.addEventListener('pointerdown', ({ target }) => {
    // Presses inside the dialog bubble up here too, but with another target.
    if (target === el) closeCmd();
  });
  el.addEventListener('pointermove', ({ target }) => {
    const line = (target as Element).closest<HTMLElement>('[role=option]');
    // A pointer moving within the marked line changes nothing, so the options aren't gone through
    // again.
    if (line?.ariaSelected === 'false') mark(Number(line.dataset.i));
  });
  el.addEventListener('input', render);
  el.addEventListener('keydown', (event) => {
    const move = MOVES[event.key];
    if (move) {
      mark(CMD!.act + move);
      $(`#cmd${CMD!.act}`)?.scrollIntoView({ block: 'nearest' });
    } else if (event.key === 'Enter' && !event.isComposing) cmdRun(CMD!.act);
    else if (event.key !== 'Tab') return;
    // Reached by the moving keys, Enter and Tab, which thus can't take the focus out of the
    // dialog. Other keys, and an Enter that only confirms composed text, have returned before.
    event.preventDefault();
  });
  document.body.append(el);
  render();
  // An element can take the focus only once it is in the document.
  $('input', el)!.focus();
}

/** Closes the palette and gives the focus back. */
export function closeCmd(): void {
  if (!CMD) return;
  const { el, way } = CMD;
  el.remove();
  CMD = null;
  focusBack(way);
}

/** Closes the palette and does what that line says. */
export function cmdRun(index: number): void {
  // Read first, since closing clears `CMD`. The command runs last, so that giving the focus back
  // can't take it from whatever the command opens.
  const chosen = CMD?.list[index];
  closeCmd();
  chosen?.run();
}

A.cmdRun = (el) => cmdRun(Number(el.dataset.i));

A.cmdk = () => {
  if (!mobileOn()) openCmd();
};
