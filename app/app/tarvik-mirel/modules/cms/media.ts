/*
 * Shows the media library as a grid of cards beside the details of one chosen file, and handles
 * choosing, adding and deleting. The choice is kept in S.mediaSel as a position in library(),
 * newest first, so it means another file as soon as one is added or removed. That is why adding
 * and deleting both put it back to 0. Handlers change the state first and then call refresh, which
 * draws from it.
 */
import { type Media, mediaDay, mediaUrl } from '#data';
import {
  A,
  aboutItem,
  confirmBox,
  dropZone,
  empty,
  facts,
  field,
  html,
  ibtn,
  ic,
  type Markup,
  nameHTML,
  panel,
  S,
  toast,
  txa,
} from '#kit';
import { changeButton, fsize, guardChange } from '#records';
import { refresh } from '#shell';
import { deleteFile, library, sourceOf } from './library.ts';
import { addMedia } from './upload.ts';

declare module '#kit/state/state.ts' {
  interface State {
    /** The position of the picture on show in the media library. */
    mediaSel: number;
  }
}
S.mediaSel = 0;

/**
 * A position past the end falls back to the newest file, so the result is undefined only when the
 * library is empty.
 */
const chosen = (): Media | undefined => library()[S.mediaSel] ?? library()[0];

/**
 * A file without a kept picture is drawn as its icon on its own colour.
 */
function picture(file: Media, size: number): Markup {
  const source = sourceOf(file);
  return source
    ? html`<img class="shot" src="${source}" alt="">`
    : html`<span class="shot" style="background:${file.c}">${ic(file.i, size)}</span>`;
}

function card(file: Media, index: number): Markup {
  // Each library() call sorts a new array but holds the same objects, so comparing by identity
  // works. It also marks the first card when chosen() has fallen back to it, which comparing
  // positions would miss.
  const on = file === chosen();
  return html`<button type="button" class="${on && 'on'}" aria-pressed="${String(on)}" data-a="mediaSel" data-i="${index}">
    ${picture(file, 28)}${nameHTML(file.n, fsize(file.sz))}
  </button>`;
}

const about = (file: Media): Markup =>
  panel(
    'Файл',
    html`<div class="stack">
      ${picture(file, 48)}
      <b>${file.n}</b>
      ${facts([
        ['Размер', fsize(file.sz)],
        ['Загружен', mediaDay(file)],
        ['Используется', '2 страницы'],
      ])}
      ${aboutItem(
        `media ${file.id}`,
        field(
          'Альт-текст',
          txa('mediaAlt', 'Описание для незрячих и поиска', 'Сотрудник склада собирает заказ Tarvik Retail', 2),
        ),
        html`kept`,
      )}
      <div class="row">
        ${ibtn('copy', 'copy', 'Скопировать ссылку', { cls: '', s: 16, data: { copy: mediaUrl(file) } })}
        ${changeButton('cms', 'Удалить', { cls: 'danger', icon: 'trash', a: 'mediaDel' })}
      </div>
    </div>`,
  );

export function media(): Markup {
  const file = chosen();
  const zone = dropZone(
    'mediaAdd',
    html`<b>Перетащите изображения или видео</b>
      <small>JPG, PNG, WebP, MP4. Mirel подпишет файлы и добавит альт-тексты</small>
      <span class="btn">Выбрать файлы</span>`,
    { accept: 'image/*', multiple: true },
  );
  const files = file
    ? html`<div class="cards library">${library().map(card)}</div>`
    : empty('image', 'В медиатеке пока пусто', 'Загрузите первое изображение');
  return html`<div class="${file && 'media'}">
    ${panel(null, html`<div class="stack">${zone}${files}</div>`)}
    ${file && about(file)}
  </div>`;
}

A.mediaSel = ({ dataset: { i } }) => {
  S.mediaSel = Number(i);
  refresh();
};

A.mediaAdd = (input: HTMLInputElement) => {
  // Copied into an array first, because clearing the input below also empties its file list.
  const files = [...(input.files ?? [])];
  // The same file can then be chosen again.
  input.value = '';
  if (guardChange('cms')) addMedia(files);
};

A.mediaDel = () => {
  // Taken before the question opens, so the file deleted is the one asked about, even if the
  // choice changes meanwhile.
  const file = chosen();
  if (!file || !guardChange('cms')) return;
  confirmBox({
    title: 'Удалить файл?',
    text: 'Файл пропадёт со страниц, где используется.',
    ok: 'Удалить',
    danger: true,
    onOk() {
      deleteFile(file);
      S.mediaSel = 0;
      refresh();
      toast('Файл удалён', 'info');
    },
  });
};
