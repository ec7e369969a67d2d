/*
 * Shows a card for each business the user gets from xBusinesses, and pressing one opens it.
 * Entered with an id, the screen scrolls that card to the middle.
 */
import type { Biz } from '#data';
import { $, bizTileOf, cardBtn, html, type Markup, money, named, note, pct, signed } from '#kit';
import { health } from '#record-types/business-health.ts';
import { xBusinesses } from '#records';
import { mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

const card = (biz: Biz): Markup => {
  const { id, name, type, rev, growth, risk } = biz;
  // Growth appears only beside a positive revenue, and the note only if there is a risk.
  return cardBtn(
    html`
      <div class="row">${named(bizTileOf(biz, 40), name, type)}${health(biz)}</div>
      <div class="row"><span class="grow">${rev ? `${money(rev)} в месяц` : 'Выручки ещё нет'}</span>${rev > 0 && signed(growth, `${pct(growth)} за год`)}</div>
      ${risk && note('alert', risk, 'warn')}`,
    { a: 'openBiz', id },
  );
};

MS.holding = {
  title: 'Холдинг',
  desc: 'Бизнесы холдинга с индексом здоровья и рисками.',
  hints: ['Индекс здоровья', 'Риски'],
  mod: 'holding',
  type: 'biz',
  // The cards must stay direct children of the screen's body: the selector in enter looks no
  // deeper, and a miss just skips the scroll.
  render: () => html`${mNav('Холдинг')}${xBusinesses().map(card)}`,
  // Who has pressed one of the businesses finds it at once.
  enter: (id) => $(`#phone .m-body > [data-id="${id}"]`)?.scrollIntoView({ block: 'center' }),
};
