// All modules.
import './apps/apps.ts';
import './automation/automation.ts';
import './bi/bi.ts';
import './cms/cms.ts';
import './crm/crm.ts';
import './dashboard/dashboard.ts';
import './erp/erp.ts';
import './finance/finance.ts';
import './holding/holding.ts';
import './hr/hr.ts';
import './infra/infra.ts';
import './integrations/integrations.ts';
import './marketing/marketing.ts';
import './projects/projects.ts';
import './support/support.ts';
import './trading/trading.ts';
