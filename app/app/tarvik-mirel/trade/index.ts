// Trade: what clients buy and owe, the papers of the warehouses, the outside bookkeeping and the state.
import './receipts/receipt.ts';
import './supplier-returns/supplier-return.ts';
import './transfers/transfer.ts';
import { late } from '#kit';
import './payment-calendar/payment-calendar.ts';
import './trade.ts';
import './agreements/agreement.ts';
import './agreements/exception.ts';
import './exchange/exchange.ts';
import './prices/price-setting.ts';
import './prices/price-type.ts';
import './promotions/promotion.ts';
import './sales/sale.ts';
import './returns/return.ts';
import './trade.ts';
import './answers.ts';
import './state/state.ts';
import './warehouse/whdocs.ts';
import './warehouse/counts/stock-count.ts';
import './warehouse/write-offs/write-off.ts';
import './warehouse/kits/kit.ts';

late(() => import('./settlements/answers.ts'));
