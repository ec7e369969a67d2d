// All modules.
import './crm/crm.ts';
import './dashboard/dashboard.ts';
import './erp/erp.ts';
import './finance/finance.ts';
import './holding/holding.ts';
import './marketing/marketing.ts';
import './support/support.ts';
