import { store } from '#kit';

/** Puts a cart into the settings, as another window does. */
export function keepCart(cart: unknown): void {
  store.set('cart', cart);
  dispatchEvent(new StorageEvent('storage', { key: 'kolmo.cart' }));
}
