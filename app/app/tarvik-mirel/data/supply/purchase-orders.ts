import type { Status } from '#kit';
import type { LineItem } from '../items.ts';

/** An order to a supplier. */
export interface PurchaseOrder {
  id: string;
  /** The supplier's name. */
  sup: string;
  /** The warehouse that receives the goods. */
  wh: string;
  /** When they should arrive; "—" when nobody knows. */
  eta: string;
  st: 'draft' | 'appr' | 'sent' | 'transit' | 'recv';
  /** Prices are without VAT. */
  lines: LineItem[];
  /** Without and with VAT. */
  sum: number;
  total: number;
  items: number;
  note?: string;
}

export const PO_ST: Status<PurchaseOrder['st']>[] = [
  ['draft',   'Черновик',        'mute'],
  ['appr',    'На согласовании', 'warn'],
  ['sent',    'Отправлен',       'info'],
  ['transit', 'В пути',          'acc'],
  ['recv',    'Получен',         'ok'],
];

export const PO: PurchaseOrder[] = [];
