import { A, closeModal, html, type Markup, textLink } from '#kit';
import { can, ENT, xGet, xOpen } from '#records';

/** What a record may be called: "СЧ-2026-0915", "vc108". */
const ID = /(\p{L}[\p{L}\d]*-?\d[\d-]*)/u;

/** An id as a link to its record, where there is one that the user may see. */
function linked(id: string): Markup | string {
  const type = Object.keys(ENT).find((one) => {
    const r = xGet(one, id);
    return r && can(one, 'view', r);
  });
  return type ? textLink(id, { a: 'flowOpen', t: type, id }) : id;
}

/** What has come of a step, with links to the records that it names. */
export const outcome = (text: string): Markup =>
  html`${text.split(ID).map((part, i) => (i % 2 ? linked(part) : part))}`;

/** A record opens beside the page, so a dialog makes room for it. */
A.flowOpen = ({ dataset: { t = '', id } }) => {
  closeModal();
  xOpen(t, id);
};
