/*
 * Shows a record's files with a way to attach more, and opens a menu for the one that is pressed.
 * The list passes on only a file's id; the handler looks the file up again in the record's meta,
 * so the menu goes by its state at the press and not at the drawing.
 */
import { btn, counter, html, item, type Markup, menuHTML, openPop, tile } from '#kit';
import { can, documentButtons, fileIcon, fileState, idOf, onRecord, type Row, xGet, xMeta } from '#records';
import { mSec } from '../../shell/parts.ts';

/** The record's files, the way to attach more, and the documents that the assistant can prepare. */
export function files(type: string, r: Row): Markup {
  const { f } = xMeta(type, idOf(type, r));
  const isOpen = can(type, 'edit', r);
  // Without the right to edit, no documents are asked for and their row is left out.
  const documents = isOpen ? documentButtons(type, r) : [];
  return html`<div data-tab="files">${mSec(
    html`Файлы ${counter(f.length)}`,
    html`${f.map((file) =>
      item(
        html`${tile(fileIcon(file.name), 'mute', 36)}<div><b>${file.name}</b><small>${fileState(file).state}</small></div>`,
        { a: 'mxFile', id: file.id },
      ),
    )}
    ${!f.length && !isOpen && html`<p class="muted item">Файлов пока нет</p>`}
    ${isOpen && html`${btn('Прикрепить файл или фото', { icon: 'clip', cls: 'ghost wide', a: 'xdAttach' })}<input type="file" multiple hidden data-ch="xdUpload">`}
    ${documents.length > 0 && html`<div class="row m-end">${documents}</div>`}`,
  )}</div>`;
}

/** What can be done with a file. */
onRecord('mxFile', (t, id, el) => {
  const file = xMeta(t, id).f.find((one) => one.id === el.dataset.id);
  // No menu opens if the record has no file with that id by now.
  if (!file) return;
  // A file still uploading or gone can't be downloaded, but whoever may edit the record can still
  // delete it.
  const { state, uploading, gone } = fileState(file);
  const data = { t, id, fid: file.id };
  openPop(
    el,
    menuHTML([
      { head: html`<b>${file.name}</b><br>${state}` },
      ...(uploading || gone ? [] : [{ label: 'Скачать', icon: 'download', a: 'xdFileGet', data }]),
      ...(can(t, 'edit', xGet(t, id))
        ? [{ label: 'Удалить файл', icon: 'trash', danger: true, a: 'xdFileDel', data }]
        : []),
    ]),
  );
});
