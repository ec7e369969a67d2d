import { $, A, btn, closeModal, html, keepFocus, type Modal, openModal, patch, plural, stepsHTML, toast } from '#kit';
import { cnt, ENT, gw } from '../../descriptor/registry.ts';
import { xDelete } from '../../engine/operations.ts';
import { guard } from '../../engine/rights.ts';
import { parseCSV } from '../csv.ts';
import { saveFile } from '../save-file.ts';
import { importable, template, xImpSample, xMatchField } from './columns.ts';
import { readRows } from './read-rows.ts';
import { readText } from './read-text.ts';
import { importRows } from './run.ts';
import { checkStep } from './steps/check.ts';
import { columnsStep } from './steps/columns.ts';
import { doneStep } from './steps/done.ts';
import { fileStep } from './steps/file.ts';
import type { Wizard } from './wizard.ts';

const STEPS = { file: fileStep, columns: columnsStep, check: checkStep, done: doneStep };

/** Shows the step at which the import is. */
function show(wizard: Wizard, step = wizard.step): void {
  wizard.step = step;
  const { body, foot } = STEPS[step](wizard);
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
  const back = step === 'columns' || step === 'check';
  patch(
    $(':scope > footer', wizard.root)!,
    html`${back && btn('Назад', { a: 'xImpBack' })}<span class="grow"></span>${step !== 'done' && btn('Отмена', { a: 'closeModal' })}${foot}`,
  );
  keepFocus(wizard.root);
}

const wizardOf = (el: HTMLElement): Wizard => el.closest<Modal>('.modal')!.data as Wizard;

/** Opens the import of records of a type. */
A.xImport = ({ dataset: { t = '' } }) => {
  if (!guard(t, 'create')) return;
  const root = openModal({
    title: `Импорт: ${ENT[t]!.many.toLowerCase()}`,
    sub: 'Загрузите CSV или вставьте таблицу из Excel. Mirel сопоставит колонки с полями',
    size: 'lg',
    noFocus: true,
    foot: html`<span></span>`,
  });
  const nothing = { text: '', head: [], rows: [], map: [], checked: [], progress: 0 };
  const wizard: Wizard = { t, root, step: 'file', onTwin: 'skip', ...nothing };
  root.data = wizard;
  show(wizard);
  pasted(wizard).focus();
};

const pasted = ({ root }: Wizard): HTMLTextAreaElement => $<HTMLTextAreaElement>('#xImpText', root)!;

A.xImpFile = async (choice) => {
  const wizard = wizardOf(choice);
  const [file] = (choice as HTMLInputElement).files!;
  if (!file) return;
  try {
    pasted(wizard).value = await readText(file);
  } catch {
    return toast('Не удалось прочитать файл', 'err');
  }
  toast(`Файл «${file.name}» прочитан`);
  readTable(wizard);
};

A.xImpTpl = (el) => {
  const d = ENT[wizardOf(el).t]!;
  return saveFile(`${d.file ?? d.type}-шаблон.csv`, template(d));
};

A.xImpEx = (el) => {
  const wizard = wizardOf(el);
  pasted(wizard).value = xImpSample(ENT[wizard.t]!);
};

/** Reads the table and finds a field for each column. */
function readTable(wizard: Wizard) {
  wizard.text = pasted(wizard).value;
  const table = parseCSV(wizard.text).map((cells, i) => ({ at: i + 1, cells }));
  const [head, ...rows] = table.filter(({ cells }) => cells.some((cell) => cell.trim()));
  if (!rows.length) return toast('Нужна строка заголовков и хотя бы одна строка данных', 'warn');
  const found = head.cells.map((heading) => xMatchField(ENT[wizard.t]!, heading));
  wizard.head = head.cells;
  wizard.rows = rows;
  // Of several columns that suit a field, the first gets it.
  wizard.map = found.map((k, i) => (found.indexOf(k) === i ? k : ''));
  show(wizard, 'columns');
}

A.xImpMap = (select: HTMLSelectElement) => {
  wizardOf(select).map[Number(select.dataset.i)] = select.value;
};

function check(wizard: Wizard) {
  const d = ENT[wizard.t]!;
  const missing = importable(d).filter(
    ({ k, req, editOnly, when, def }) =>
      req && !editOnly && !when && def === undefined && !(k in (d.blank ?? {})) && !wizard.map.includes(k),
  );
  if (missing.length) return toast(`Сопоставьте обязательные поля: ${missing.map(({ l }) => l).join(', ')}`, 'warn');
  wizard.checked = readRows(d, wizard.rows, wizard.map, wizard.onTwin);
  show(wizard, 'check');
}

A.xImpTwin = (choice: HTMLInputElement) => {
  const wizard = wizardOf(choice);
  wizard.onTwin = choice.value as Wizard['onTwin'];
  check(wizard);
};

/** The records are written once the bar is full, even if the dialog is closed by then. */
function run(wizard: Wizard): void {
  show(wizard, 'done');
  const timer = setInterval(() => {
    wizard.progress += 18 + Math.random() * 20;
    if (wizard.progress >= 100) {
      clearInterval(timer);
      void importRows(wizard.t, wizard.checked, wizard.onTwin).then((result) => {
        wizard.result = result;
        show(wizard);
      });
    }
    show(wizard);
  }, 260);
}

const NEXT = { file: readTable, columns: check, check: run, done: () => {} };

A.xImpNext = (el) => {
  const wizard = wizardOf(el);
  NEXT[wizard.step](wizard);
};

A.xImpBack = (el) => {
  const wizard = wizardOf(el);
  show(wizard, wizard.step === 'check' ? 'columns' : 'file');
};

A.xImpUndo = (el) => {
  const { t, result } = wizardOf(el);
  closeModal();
  const gone = xDelete(t, result!.made, { quiet: true });
  const deleted = plural(gone.length, gw(ENT[t]!, 'удалён', 'удалена', 'удалено'), 'удалено', 'удалено');
  toast(`Импорт отменён: ${deleted} ${cnt(t, gone.length)}`, 'info');
};
