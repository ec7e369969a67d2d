/*
 * Draws the files tab of a record: for those who may edit, a drop zone and the assistant's
 * document buttons, then a line for each file. What a line says and offers follows from fileState,
 * which works it out at each drawing from the entry's flags and from XFILES, the contents held in
 * memory.
 */
import { ago, data, dropZone, EMPTY, fmx, fnum, html, ibtn, ic, type Markup, panel, prog } from '#kit';
import type { Row } from '../../descriptor/field.ts';
import { idOf } from '../../engine/lookup.ts';
import { type FileEntry, xMeta } from '../../engine/meta.ts';
import { can, seesNotes } from '../../engine/rights.ts';
import { documentButtons } from './documents.ts';
import { XFILES } from './upload.ts';

/**
 * Tried in this order against the end of the name, in either case; the key is the icon.
 * "plan.XLSX" gives `table`, while "plan.zipx" matches none and gives `clip`.
 */
const ICONS: Record<string, RegExp> = {
  image: /\.(png|jpe?g|gif|webp|svg|heic)$/i,
  table: /\.(xlsx?|csv)$/i,
  file: /\.(pdf|docx?|txt|md|rtf)$/i,
  archive: /\.(zip|rar|7z)$/i,
  video: /\.(mp4|mov|webm)$/i,
};

/** The icon for a file of that name. */
export const fileIcon = (name: string): string => Object.keys(ICONS).find((icon) => ICONS[icon].test(name)) ?? 'clip';

/** The size of a file: "1,4 МБ". */
export function fsize(bytes: number): string {
  // The units are binary: 1,572,864 bytes are 1.5 times 1 << 20 and shown in МБ, 2,048 bytes make
  // 2 КБ, and 512 stay in bytes.
  if (bytes >= 1 << 20) return `${fnum(bytes / (1 << 20), 1)} МБ`;
  return bytes >= 1024 ? `${fmx(bytes / 1024, 0)} КБ` : `${bytes} Б`;
}

/** What is said of a file, whether it is still arriving, and whether nothing is left of what was in it. */
export function fileState({ id, size, who, at, up, own, kept }: FileEntry) {
  const here = XFILES.has(id);
  // An entry can still have `up` when its content is no longer in memory. It isn't arriving then,
  // and its line says that the upload broke off.
  const uploading = up !== undefined && here;
  // Needs `own`: a document from the assistant has no content here either, yet keeps its download
  // button.
  const gone = !!own && !here && !kept;
  const state = uploading
    ? html`${prog(up, 'acc', true)}загрузка ${Math.round(up)}%`
    : `${fsize(size)} · ${who} · ${ago(at)}${up !== undefined ? ' · загрузка прервалась' : gone ? ' · содержимое не сохранилось' : ''}`;
  return { state, uploading, gone };
}

function line(file: FileEntry, editable: boolean): Markup {
  const { id, name } = file;
  // While a file arrives, it has neither button. One whose content is gone can't be downloaded,
  // but whoever may edit can still delete it.
  const { state, uploading, gone } = fileState(file);
  return html`<div class="item" data-id="${id}">
    <span class="tile mute">${ic(fileIcon(name))}</span>
    <div><b>${name}</b><small>${state}</small></div>
    ${!uploading && !gone && ibtn('download', 'xdFileGet', 'Скачать', { data: { fid: id }, about: name })}
    ${!uploading && editable && ibtn('trash', 'xdFileDel', 'Удалить файл', { data: { fid: id }, about: name })}
  </div>`;
}

/** The record's files, and the ways to add to them. Partners see none of it. */
export function xdFiles(type: string, r: Row): Markup {
  if (!seesNotes(type)) return EMPTY;
  const id = idOf(type, r);
  const { f } = xMeta(type, id);
  const editable = can(type, 'edit', r);
  const documents = documentButtons(type, r);
  // The drop zone and the buttons inside find their record by this type and id.
  return html`<div class="stack"${data({ t: type, id })}>
    ${
      editable &&
      dropZone(
        'xdUpload',
        html`<b>Перетащите файлы сюда</b><br>или <span class="link">выберите на диске</span> до 50 МБ каждый`,
        {
          multiple: true,
        },
      )
    }
    ${editable && documents.length > 0 && html`<div class="row">${documents}</div>`}
    ${
      f.length
        ? panel(
            null,
            f.map((file) => line(file, editable)),
            { flush: true },
          )
        : html`<p class="muted">Файлов пока нет</p>`
    }
  </div>`;
}
