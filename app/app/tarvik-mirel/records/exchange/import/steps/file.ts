import { btn, dropZone, field, html, txa } from '#kit';
import type { Step } from '../wizard.ts';

/** Asks for the table: a file, or what was copied from one. */
export const fileStep: Step = ({ text }) => ({
  body: html`${dropZone(
    'xImpFile',
    html`<b>Перетащите CSV-файл сюда</b>
      <small>или выберите на диске. Разделитель ; , или табуляция, кодировка UTF-8</small>
      <span class="btn sm">Выбрать файл</span>`,
    { accept: '.csv,.txt,.tsv' },
  )}
  ${field(
    html`Или вставьте данные
      <button type="button" class="link" data-a="xImpEx">Подставить пример</button> ·
      <button type="button" class="link" data-a="xImpTpl">Скачать шаблон</button>`,
    txa(
      'xImpText',
      'Скопируйте строки из Excel или Google Таблиц вместе с заголовками',
      text,
      6,
      html`wrap="off" spellcheck="false"`,
    ),
  )}`,
  foot: btn('Далее', { cls: 'pri', a: 'xImpNext' }),
});
