import { b2bPrice, type LineItem, products, xLinesNet } from '#data';
import { $, A, clamp, dropSecondClick, open, parseNum, S, store, sum, toast, whenStored } from '#kit';
import { repeatOrder } from '#record-types/client/order.ts';
import { guard, undoToast, xForm, xGet, xNew } from '#records';
import { refresh } from '#shell';

/** How many units of each product the client wants, by its article. */
type Cart = Record<string, number>;

declare module '#kit/state/state.ts' {
  interface State {
    cart: Cart;
  }
}

/** The field of a quantity has no room for more. */
const MOST = 999_999;

const isQuantity = (n: number): boolean => Number.isInteger(n) && n > 0 && n <= MOST;

/** The cart as the settings keep it, without what is no quantity. */
const kept = (): Cart =>
  Object.fromEntries(Object.entries(store.get<Cart | null>('cart', null) ?? {}).filter(([, n]) => isQuantity(n)));

S.cart = kept();

whenStored('cart', () => {
  S.cart = kept();
  refresh();
});

/** Gives the cart new contents, which outlast the page. */
function fill(cart: Cart): void {
  S.cart = cart;
  store.set('cart', cart);
  refresh();
}

function put(sku: string, n: number): void {
  const { [sku]: _, ...others } = S.cart;
  fill(n > 0 ? { ...others, [sku]: Math.min(n, MOST) } : others);
}

/** The cart as the lines of an order. What isn't sold any more has none. */
export const cartLines = (): LineItem[] =>
  products().flatMap((item) => {
    const q = S.cart[item.sku];
    return q ? [{ n: item.n, q, p: b2bPrice(item) }] : [];
  });

/** How many units there are in the cart, and what they cost the client. */
export const cartN = (lines = cartLines()): number => sum(lines.map(({ q }) => q));
export const cartSum = (lines = cartLines()): number => xLinesNet(lines);

/** Says that a product is in the cart now. */
export const tellAdded = open((n: number): unknown => toast(`Добавлено в корзину: ${n} шт.`));

A.clQty = (button) => {
  if (!guard('b2b', 'create')) return;
  const { id = '', v } = button.dataset;
  const step = Number(v);
  const byKey = button.matches(':focus-visible');
  put(id, (S.cart[id] ?? 0) + step);
  if (step !== 10) return;
  tellAdded(step);
  // In place of the button there are others now, which a double click would press. Whoever uses keys types how many.
  dropSecondClick();
  if (byKey) $<HTMLInputElement>(`input[data-ch=clQtySet][data-id="${CSS.escape(id)}"]`)?.select();
};

A.clQtySet = (field: HTMLInputElement) => {
  if (!guard('b2b', 'create')) return;
  const { id = '' } = field.dataset;
  put(id, clamp(Math.round(parseNum(field.value)) || 0, 0, MOST));
  // The quantity may be the same as before, only written in another way.
  field.value = String(S.cart[id] ?? '');
};

A.clCartClear = () => {
  const before = S.cart;
  fill({});
  undoToast('Корзина очищена', () => fill({ ...before, ...S.cart }), 'info');
};

/** Orders what is in the cart, which is empty after that. */
function checkout(): void {
  const lines = cartLines();
  if (lines.length) xNew('b2b', { lines }, { single: true, forItself: true, after: () => fill({}) });
}

A.clCheckout = checkout;
A.clNew = () => (cartLines().length ? checkout() : xForm('b2b'));

A.clRepeat = ({ dataset: { id } }) => {
  const order = xGet('b2b', id);
  if (order) repeatOrder(order);
};
