// All modules.
import './crm/crm.ts';
import './finance/finance.ts';
import './marketing/marketing.ts';
