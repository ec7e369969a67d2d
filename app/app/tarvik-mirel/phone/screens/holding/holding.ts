import type { Biz } from '#data';
import { bizTileOf, html, type Markup, money, named, note, panel, pct, signed } from '#kit';
import { health } from '#record-types/business-health.ts';
import { forViewers, xBusinesses } from '#records';
import { mNav } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

const card = (biz: Biz): Markup => {
  const { name, type, rev, growth, risk } = biz;
  return panel(
    null,
    html`<div class="stack">
      <div class="row">${named(bizTileOf(biz, 40), name, type)}${health(biz)}</div>
      <div class="row"><span class="grow">${rev ? `${money(rev)} в месяц` : 'Выручки ещё нет'}</span>${rev > 0 && signed(growth, `${pct(growth)} за год`)}</div>
      ${risk && note('alert', risk, 'warn')}
    </div>`,
  );
};

MS.holding = {
  title: 'Холдинг',
  desc: 'Бизнесы холдинга с индексом здоровья и рисками.',
  hints: ['Индекс здоровья', 'Риски'],
  mod: 'holding',
  render: () => html`${mNav('Холдинг')}${forViewers('biz', () => xBusinesses().map(card))()}`,
};
