import { $, closeModal, html, ic, openModal, type Piece, place } from '#kit';

/** How long the phone looks at the face, and until it has shown that it knows it, in milliseconds. */
const [LOOK, KNOWN] = [900, 1350];

/** Has the phone look at its owner's face before something is done. Closing that stops it. */
export function mxFaceId(what: Piece, then: () => void): void {
  const sheet = openModal({
    title: 'Face ID',
    sub: what,
    size: 'sm',
    body: html`<div class="face-id" role="status">${ic('faceid', 48)}</div>`,
  });
  setTimeout(() => {
    const face = $('.face-id', sheet)!;
    face.classList.add('ok');
    place(face, ic('check', 48));
  }, LOOK);
  setTimeout(() => {
    if (!sheet.isConnected) return;
    closeModal(true, sheet);
    then();
  }, KNOWN);
}
