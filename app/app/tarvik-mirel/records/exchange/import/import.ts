/*
 * Drives the import dialog through its four steps. One Wizard object, kept in the data of the
 * modal, carries the text, the table, the field of each column, the checked rows and the result,
 * and the actions find it again from the element that was used. NEXT ties a step to what leads on
 * from it: read parses the text, check turns the rows into records, run writes them. These hand a
 * generator to work, and show draws either the step or, while busy is set, the progress.
 */
import {
  $,
  A,
  btn,
  closeModal,
  count,
  html,
  inSentence,
  keepFocus,
  MODALS,
  type Modal,
  openModal,
  patch,
  prog,
  stepsHTML,
  toast,
} from '#kit';
import { ENT } from '../../descriptor/registry.ts';
import { guard } from '../../engine/allow.ts';
import { undoToast } from '../../engine/undo.ts';
import { DB } from '../../storage/database.ts';
import { readTable } from '../csv.ts';
import { saveFile } from '../save-file.ts';
import { bitByBit } from './bit-by-bit.ts';
import { areForeign, entersIds, importable, template, xImpSample, xMatchField } from './columns.ts';
import { readRows } from './read-rows.ts';
import { readText } from './read-text.ts';
import { importRows } from './run.ts';
import { checkStep } from './steps/check.ts';
import { columnsStep } from './steps/columns.ts';
import { doneStep } from './steps/done.ts';
import { fileStep } from './steps/file.ts';
import { undoImport } from './undo.ts';
import type { Step, Wizard } from './wizard.ts';

const STEPS = { file: fileStep, columns: columnsStep, check: checkStep, done: doneStep };

/** What any step shows while its work takes long. */
const busyStep: Step = ({ busy }) => ({
  body: html`<p><i class="spin"></i> ${busy!.what}</p>${prog(busy!.progress, 'acc', false, busy!.what)}`,
  foot: '',
});

/** Shows the step at which the import is. */
function show(wizard: Wizard, step = wizard.step): void {
  wizard.step = step;
  const { busy } = wizard;
  // A set busy wins over the step, so it must be cleared before show can draw the step itself.
  const { body, foot } = (busy ? busyStep : STEPS[step])(wizard);
  const way = stepsHTML(
    'Шаги импорта',
    [
      ['file', 'Файл'],
      ['columns', 'Колонки'],
      ['check', 'Проверка'],
      ['done', 'Готово'],
    ],
    step,
  );
  patch($('.body', wizard.root)!, html`<div class="stack" data-id="${step}">${way}${body}</div>`);
  // Once the writing begins the step is done, so there is no way back from there.
  const back = !busy && (step === 'columns' || step === 'check');
  patch(
    $(':scope > footer', wizard.root)!,
    html`${btn('Назад', { a: 'xImpBack', attrs: back ? undefined : html`hidden` })}<span class="grow"></span>${step !== 'done' && btn('Отмена', { a: 'closeModal' })}${foot}`,
  );
  keepFocus(wizard.root);
}

/** Shows how far something is. Returns whether it shall go on: closing the dialog ends all but the writing. */
function wait(wizard: Wizard, what: string, progress: number): boolean {
  wizard.busy = { what, progress };
  show(wizard);
  // run sets the step to done before it first calls this, which is what exempts the writing.
  return wizard.step === 'done' || MODALS.includes(wizard.root);
}

/** Does what a step is about, and shows how far that is when it takes long. */
function work<R>(wizard: Wizard, what: string, task: Iterator<number, R>, done: (result: R) => void): void {
  // The numbers that the task yields are per cents for wait; what it returns in the end goes to
  // done.
  bitByBit(
    task,
    (progress) => wait(wizard, what, progress),
    (result) => {
      const { busy } = wizard;
      // This comes before done, whose call of show would otherwise draw the progress again. The
      // old value still tells below whether the progress was on show.
      wizard.busy = undefined;
      done(result);
      // Until now there was only "Отмена" to press.
      if (busy) $(':scope > footer > .pri', wizard.root)?.focus();
    },
  );
}

const wizardOf = (el: HTMLElement): Wizard => el.closest<Modal>('.modal')!.data as Wizard;

/** Opens the import of records of a type. */
A.xImport = ({ dataset: { t = '' } }) => {
  if (!guard(t, 'create')) return;
  const root = openModal({
    title: `Импорт: ${inSentence(ENT[t]!.many)}`,
    sub: 'Загрузите CSV или вставьте таблицу из Excel. Mirel сопоставит колонки с полями',
    size: 'lg',
    noFocus: true,
    foot: html`<span></span>`,
  });
  const nothing = { text: '', head: [], rows: [], map: [], checked: [] };
  const wizard: Wizard = { t, root, step: 'file', onTwin: 'skip', ...nothing };
  // Must be set before anything in the dialog is used, as wizardOf reads it from there.
  root.data = wizard;
  show(wizard);
  pasted(wizard)?.focus();
};

/**
 * Null when the step shows no text area: at the later steps, during the progress, and where a note
 * stands for a long text.
 */
const pasted = ({ root }: Wizard): HTMLTextAreaElement | null => $<HTMLTextAreaElement>('#xImpText', root);

A.xImpFile = async (choice) => {
  const wizard = wizardOf(choice);
  const [file] = (choice as HTMLInputElement).files!;
  if (!file) return;
  // Keeps what was typed before the progress takes the place of the text area, so that it is there
  // again if the file can't be read.
  wizard.text = pasted(wizard)?.value ?? wizard.text;
  const tell = (progress: number) => wait(wizard, `Читаю файл «${file.name}»…`, progress);
  tell(0);
  try {
    wizard.text = await readText(file, tell);
  } catch {
    wizard.busy = undefined;
    show(wizard);
    return toast('Не удалось прочитать файл', 'err');
  }
  // When the dialog is closed, readText may return only the part read so far, which must not be
  // taken for the table.
  if (!MODALS.includes(wizard.root)) return;
  wizard.file = file.name;
  toast(`Файл «${file.name}» прочитан`);
  // The progress has replaced the text area, so read finds none and keeps the text and the name of
  // the file.
  read(wizard);
};

A.xImpTpl = (el) => {
  const d = ENT[wizardOf(el).t]!;
  return saveFile(`${d.file ?? d.type}-шаблон.csv`, template(d));
};

A.xImpEx = (el) => {
  const wizard = wizardOf(el);
  wizard.text = xImpSample(ENT[wizard.t]!);
  show(wizard);
  // What was typed there would stay otherwise.
  pasted(wizard)!.value = wizard.text;
};

/** Makes room for another table where a long one was read. */
A.xImpClear = (el) => {
  const wizard = wizardOf(el);
  // An empty text is below the limit of the file step, so the text area comes back instead of the
  // note.
  wizard.text = '';
  show(wizard);
  pasted(wizard)?.focus();
};

/** Reads the table and finds a field for each column. */
function read(wizard: Wizard) {
  const d = ENT[wizard.t]!;
  const area = pasted(wizard);
  // What stands in the text area counts, and since it may have been edited, it no longer bears the
  // name of a file.
  if (area) Object.assign(wizard, { text: area.value, file: undefined });
  work(wizard, 'Читаю таблицу…', readTable(wizard.text), (table) => {
    // Rows with nothing but blanks are dropped first, so the headings may stand below empty lines.
    // With no rows left head is undefined, but then the next check ends it.
    const [head, ...rows] = table.filter(({ cells }) => cells.some((cell) => cell.trim()));
    if (!rows.length) {
      show(wizard);
      return toast('Нужна строка заголовков и хотя бы одна строка данных', 'warn');
    }
    // A column of ids that match none of our records is left out, unless people enter the ids of
    // this type. If the fields found are name, phone, name, the map becomes name, phone and an
    // empty text.
    const found = head.cells.map((heading, i) => {
      const k = xMatchField(d, heading);
      return k === d.key && !entersIds(d) && areForeign(d, rows, i) ? '' : k;
    });
    wizard.head = head.cells;
    wizard.rows = rows;
    // Of several columns that suit a field, the first gets it.
    wizard.map = found.map((k, i) => (found.indexOf(k) === i ? k : ''));
    show(wizard, 'columns');
  });
}

A.xImpMap = (select: HTMLSelectElement) => {
  // Changes the map in place without drawing anew; check reads it when the user goes on.
  wizardOf(select).map[Number(select.dataset.i)] = select.value;
};

function check(wizard: Wizard) {
  const d = ENT[wizard.t]!;
  // A required field needs no column if it is asked for only in editing, has a default or stands
  // in blank. One that depends on a condition is left to readRows, which can test the condition
  // for each row.
  const missing = importable(d).filter(
    ({ k, req, editOnly, when, def }) =>
      req && !editOnly && !when && def === undefined && !(k in (d.blank ?? {})) && !wizard.map.includes(k),
  );
  if (missing.length) return toast(`Сопоставьте обязательные поля: ${missing.map(({ l }) => l).join(', ')}`, 'warn');
  work(wizard, 'Проверяю данные…', readRows(d, wizard.head, wizard.rows, wizard.map, wizard.onTwin), (checked) => {
    wizard.checked = checked;
    show(wizard, 'check');
  });
}

A.xImpTwin = (choice: HTMLInputElement) => {
  const wizard = wizardOf(choice);
  wizard.onTwin = choice.value as Wizard['onTwin'];
  // The choice decides which values a row gets and what counts as wrong with it, so all rows are
  // read again.
  check(wizard);
};

const takeBack = ({ t, result }: Wizard) => toast(`Импорт отменён: ${undoImport(t, result!)}`, 'info');

/** Writes the records, even if the dialog is closed meanwhile. */
function run(wizard: Wizard): void {
  const ready = wizard.checked.filter(({ wrong }) => !wrong.length).length;
  const what = `Импортирую ${count(ready, 'строку', 'строки', 'строк')}…`;
  // Set before the first wait, so that closing the dialog doesn't stop the writing. The result
  // isn't there yet, but busy keeps doneStep from being drawn without it.
  wizard.step = 'done';
  wait(wizard, what, 0);
  DB.putOff();
  work(wizard, what, importRows(wizard.t, wizard.checked, wizard.onTwin), async (result) => {
    // Comes after the last row; the answer decides between the message of success here and the
    // warning in the last step.
    wizard.stored = await DB.flush();
    wizard.result = result;
    if (wizard.stored) {
      const message = `Импорт: создано ${result.made.length}, обновлено ${result.updated}`;
      // A closed dialog can't offer to take the import back.
      if (result.made.length && !MODALS.includes(wizard.root)) undoToast(message, () => takeBack(wizard));
      else toast(message);
    }
    show(wizard);
  });
}

/**
 * The last step has nothing to lead on to; its button closes the dialog.
 */
const NEXT = { file: read, columns: check, check: run, done: () => {} };

A.xImpNext = (el, event) => {
  const wizard = wizardOf(el);
  // The second click of a double one would already mean the next step.
  if (event instanceof UIEvent && event.detail > 1) return;
  NEXT[wizard.step](wizard);
};

A.xImpBack = (el) => {
  const wizard = wizardOf(el);
  // The wizard keeps its text and map. Going on from the file step reads the text again, though,
  // and replaces the fields chosen by hand.
  show(wizard, wizard.step === 'check' ? 'columns' : 'file');
};

A.xImpUndo = (el) => {
  // Taken while the button still stands in its dialog, since takeBack needs the result after that
  // is closed.
  const wizard = wizardOf(el);
  closeModal();
  takeBack(wizard);
};
