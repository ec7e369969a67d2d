/*
 * Offers document templates as cards and opens a new record from the one chosen. The card carries
 * title and kind in its data, and the handler picks the record type by the kind.
 */
import type { Contract } from '#data';
import { A, cardBtn, html, type Markup, pill, tile } from '#kit';
import { xNew } from '#records';

/**
 * Shared by the list and the handler, because this very text decides between a case and a
 * contract.
 */
const CLAIM = 'Претензия';

const TEMPLATES = [
  ['Договор поставки', 'Поставка'],
  ['Договор оказания услуг', 'Услуги'],
  ['Договор аренды', 'Аренда'],
  ['Договор аутстаффинга', 'Аутстаффинг'],
  ['Договор на охрану объекта', 'Охрана'],
  ['Соглашение о неразглашении', 'NDA'],
  ['Трудовой договор', 'Трудовой'],
  ['Претензия о недопоставке', CLAIM],
] as const;

export const templates = (): Markup =>
  html`<div class="cards" style="--min:240px">${TEMPLATES.map(([t, kind]) =>
    cardBtn(
      html`<div class="row">${tile('file')}<span class="grow"></span>${pill(kind, 'info', 'nd')}</div>
          <div><b class="clamp">${t}</b><small class="muted">Mirel заполнит реквизиты из карточки контрагента</small></div>`,
      { a: 'lgTpl', t, kind, once: 1 },
    ),
  )}</div>`;

// A case takes over just the title. The cast isn't checked at run time, so the other kinds in
// TEMPLATES have to be valid kinds of contract.
A.lgTpl = ({ dataset: { t, kind } }) =>
  kind === CLAIM ? xNew('lcase', { t }) : xNew('contract', { t, kind: kind as Contract['kind'] });
