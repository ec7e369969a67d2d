import { btn, field, html, ic, txa } from '#kit';
import { fileButton } from '../../choose-file.ts';
import type { Step } from '../wizard.ts';

/** Asks for the table: a file, or what was copied from one. */
export const fileStep: Step = ({ text }) => {
  const choose = btn('Выбрать файл', { icon: 'upload', a: 'chooseFile' });
  const paste = html`Или вставьте данные <button type="button" class="link" data-a="xImpEx">Подставить пример</button>`;
  const invitation = 'Скопируйте строки из Excel или Google Таблиц вместе с заголовками';
  return {
    body: html`<div class="drop">
        ${ic('upload', 24)}<b>Перетащите CSV-файл сюда</b>
        <p>или выберите на диске. Разделитель ; , или табуляция, кодировка UTF-8</p>
        <div class="row">
          ${fileButton(choose, 'xImpFile', html`accept=".csv,.txt,.tsv"`)}
          ${btn('Скачать шаблон', { icon: 'download', cls: 'ghost', a: 'xImpTpl' })}
        </div>
      </div>
      ${field(paste, txa('xImpText', invitation, text, 6, html`wrap="off" spellcheck="false"`))}`,
    foot: btn('Далее', { cls: 'pri', a: 'xImpNext' }),
  };
};
