import type { CashShift } from '#data';
import { $, A, hashStr, S, toast } from '#kit';
import { guard, undoToast, xAsk } from '#records';
import { ofAge } from './age.ts';
import { drawCart } from './cart.ts';
import { canSell } from './goods.ts';
import { register } from './register.ts';
import type { ClubCard, Good, Sale } from './sale.ts';
import { keepSale, saleAt, withMore } from './state.ts';

/** Changes the sale. Only that is drawn: there may be thousands of goods beside it. */
function change(sale: Partial<Sale>): void {
  keepSale({ ...saleAt(), ...sale });
  drawCart();
}

/** Puts so many more of something into the sale, which never has more than there is. */
function changeBy(good: Good, more: number): void {
  const lines = withMore(saleAt().lines, good, more);
  if (more < 0 || canSell(lines.filter((line) => line.good.id === good.id))) change({ lines });
}

/** Puts something into the sale, if the buyer may have it. */
export function putIn(shift: CashShift, good: Good): void {
  if (good.out || !guard('kshift', 'edit', shift)) return;
  ofAge([good], () => {
    const { lines } = saleAt();
    changeBy(good, 1);
    $(`.sale [data-id="${CSS.escape(good.id)}"]`)?.scrollIntoView({ block: 'nearest' });
    if (good.mark && saleAt().lines.length > lines.length) toast(register.checked(good.n), 'info');
  });
}

A.posQty = ({ dataset: { id, v } }) => {
  const line = saleAt().lines.find(({ good }) => good.id === id);
  if (line) changeBy(line.good, Number(v));
};

A.posClear = () => {
  const { shift } = S.pos;
  const cleared = saleAt().lines;
  change({ lines: [] });
  undoToast(
    'Чек очищен',
    () => {
      if (S.pos.shift !== shift) return;
      // Something else may be there by now.
      change({ lines: saleAt().lines.reduce((lines, { good, q }) => withMore(lines, good, q), cleared) });
    },
    'info',
  );
};

/** Whose cards the demo knows. */
const CARDS: ClubCard[] = [
  { n: 'Инга Воскобойник', disc: 5 },
  { n: 'Платон Гречанинов', disc: 3 },
  { n: 'Майя Тростянская', disc: 7 },
];

A.posCard = () => {
  xAsk({
    title: 'Карта Tarvik Club',
    sub: 'Отсканируйте карту или введите телефон покупателя',
    ok: 'Применить',
    fields: [{ k: 'code', l: 'Телефон или номер карты', req: true, def: '+7 900 555-01-27' }],
    onOk({ code }) {
      const card = CARDS[hashStr(code) % CARDS.length];
      change({ card });
      toast(`Карта Tarvik Club применена: скидка ${card.disc}%`);
    },
  });
};

A.posCardX = () => change({ card: undefined });
