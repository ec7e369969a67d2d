import { btn, dropZone, html, note, txa } from '#kit';
import type { Step } from '../wizard.ts';

/** A text area takes long to show more than so many characters, and nobody reads them there. */
const LONG = 300_000;

/** Asks for the table: a file, or what was copied from one. */
export const fileStep: Step = ({ text, file }) => ({
  body: html`${dropZone(
    'xImpFile',
    html`<b>Перетащите CSV-файл сюда</b>
      <small>или выберите на диске. Разделитель ; , или табуляция, кодировка UTF-8</small>
      <span class="btn sm">Выбрать файл</span>`,
    { accept: '.csv,.txt,.tsv' },
  )}
  <div class="field">
    <span class="fl">
      <label for="xImpText">Или вставьте данные</label>
      <button type="button" class="link" data-a="xImpEx">Подставить пример</button> ·
      <button type="button" class="link" data-a="xImpTpl">Скачать шаблон</button>
    </span>
    ${
      text.length > LONG
        ? note(
            'file',
            html`<div class="row"><span class="grow">${file ? `Прочитан файл «${file}»` : 'Вставлена большая таблица'}</span>${btn('Вставить другие данные', { cls: 'sm', a: 'xImpClear' })}</div>`,
          )
        : txa(
            'xImpText',
            'Скопируйте строки из Excel или Google Таблиц вместе с заголовками',
            text,
            6,
            html`wrap="off" spellcheck="false"`,
          )
    }
  </div>`,
  foot: btn('Далее', { cls: 'pri', a: 'xImpNext' }),
});
