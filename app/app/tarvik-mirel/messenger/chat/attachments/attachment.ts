/*
 * Turns an attachment into markup by its kind. Papers, polls and recordings are drawn by their own
 * modules, while files, photos and places are drawn here. A file or photo carries its name in the
 * data of its element, from which the actions below save or show it.
 */
import type { Attachment, ChatMessage } from '#data';
import { A, html, ic, item, type Markup, openModal, tile } from '#kit';
import { fileIcon, saveFile } from '#records';
import { paperCard } from './paper-card.ts';
import { poll } from './poll.ts';
import { voice } from './voice.ts';

/** What comes with a message. */
export function attachment(message: ChatMessage, att: Attachment): Markup {
  switch (att.kind) {
    case 'doc':
      return paperCard(message, att);
    case 'file':
      return item(
        html`${tile(fileIcon(att.n))}<div><b>${att.n}</b><small>${att.size}</small></div>${ic('download', 16)}`,
        { a: 'cxFile', n: att.n },
      );
    case 'img':
      return html`<button type="button" class="photo" aria-label="Фото: ${att.cap}" data-a="cxImg" data-n="${att.cap}">${ic('image', 32)}<span>${att.cap}</span></button>`;
    case 'voice':
      return voice(message, att);
    case 'geo':
      return item(html`${tile('mappin')}<div><b>Геопозиция</b><small>${att.t}</small></div>`);
    case 'poll':
      return poll(message, att);
  }
}

// The ending is replaced, as what is saved is plain text: "a.pdf" becomes "a.txt". Other endings
// stay, so "a.png" becomes "a.png.txt".
A.cxFile = ({ dataset: { n = '' } }) =>
  saveFile(`${n.replace(/\.(pdf|xlsx|docx)$/, '')}.txt`, `Демо-файл из Tarvik Connect: ${n}`);

A.cxImg = ({ dataset: { n = '' } }) =>
  openModal({ title: n, body: html`<div class="empty">${ic('image', 48)}<p>Фото из переписки</p></div>` });
