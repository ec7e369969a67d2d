/*
 * Plays through an import of clients and deals without reading a file or changing a record. The
 * first dialog offers the source and a place for a file, importFile shows the name of the chosen
 * one, and importGo replaces the dialog's content with a progress bar that a timer moves on until
 * it closes with a message.
 */
import {
  $,
  A,
  btn,
  closeModal,
  dropZone,
  html,
  type Markup,
  openModal,
  optsHTML,
  patch,
  place,
  prog,
  setModal,
  toast,
  topModal,
} from '#kit';

/** Moves clients and deals over from another system, as if. */
A.importData = () =>
  openModal({
    title: 'Импорт данных',
    sub: 'Перенесите клиентов и сделки из других систем',
    body: html`<div class="stack">
      ${optsHTML('source', [
        ['file', 'Excel или CSV', 'Загрузите файл, Mirel сопоставит колонки', 'table'],
        ['bitrix', 'Битрикс24', 'Сделки, контакты и задачи', 'grid'],
        ['amo', 'amoCRM', 'Двусторонняя синхронизация', 'repeat'],
        ['1c', '1С', 'Контрагенты и договоры', 'db'],
      ])}
      ${dropZone('importFile', html`<b>Перетащите файл сюда</b> или выберите его<small>XLSX, CSV до 50 МБ</small>`, {
        accept: '.csv,.xlsx,.xls',
      })}
    </div>`,
    foot: html`${btn('Отмена', { a: 'closeModal' })}${btn('Начать импорт', { cls: 'pri', a: 'importGo' })}`,
  });

A.importFile = (input: HTMLInputElement) => {
  // A cancelled choice gives no file and leaves the text as it was.
  const [file] = input.files ?? [];
  if (file) place($('div', input.parentElement!)!, html`<b>${file.name}</b><small>Файл готов к загрузке</small>`);
};

const STEPS = [
  'Сопоставляю колонки…',
  'Проверяю дубликаты по ИНН и телефону…',
  'Создаю контакты и компании…',
  'Привязываю сделки…',
];

/**
 * Each step lasts 26 points: at 60 the division gives 2, the third step, and from 78 on the last
 * one stays.
 */
const underway = (done: number): Markup => html`<div class="stack" role="status">
  <div class="row"><i class="spin"></i><b>Импорт идёт</b></div>
  ${prog(done, 'acc', false, 'Импорт данных')}
  <span class="muted">${STEPS[Math.min(3, Math.floor(done / 26))]}</span>
</div>`;

A.importGo = () => {
  // Remembered so that the timer keeps to this dialog even when another opens above it.
  const dialog = topModal()!;
  let done = 0;
  setModal({ body: underway(done), foot: btn('Свернуть', { a: 'closeModal' }) });
  const timer = setInterval(() => {
    // Each tick adds from 12 to just under 26, so 100 is reached in four to nine ticks, about two
    // to four seconds.
    done += 12 + Math.random() * 14;
    // A dialog closed early ends the timer without a message. If another dialog is on top at 100,
    // the timer goes on and waits, because closeModal is not told which dialog to close.
    if (!dialog.isConnected) clearInterval(timer);
    else if (done < 100) patch($('.body', dialog)!, underway(done));
    else if (topModal() === dialog) {
      clearInterval(timer);
      closeModal();
      toast('Импорт завершён: 1 284 контакта, 312 компаний, 96 сделок. Дубликатов: 41');
    }
  }, 420);
};
