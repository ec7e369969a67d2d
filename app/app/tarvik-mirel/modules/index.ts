// All modules.
import './crm/crm.ts';
import './dashboard/dashboard.ts';
import './finance/finance.ts';
import './marketing/marketing.ts';
