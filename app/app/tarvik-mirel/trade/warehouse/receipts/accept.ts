import type { GoodsReceipt } from '#data';
import { receiptGoods } from '#record-types/supply/awaited.ts';
import { xSetStatus } from '#records';

/** Takes the goods of a receipt into its warehouse. Whoever asks for its papers does so before. */
export const accept = (receipt: GoodsReceipt): void =>
  xSetStatus('rcpt', receipt.id, 'done', { extra: { goods: receiptGoods(receipt) } });
