// All record types. Sections that change one of them import it by its own name.
import './business.ts';
import './crm/activity.ts';
import './crm/company.ts';
import './crm/contact.ts';
import './crm/deal.ts';
import './approvals/approval.ts';
import './approvals/decision.ts';
import './documents/document.ts';
import './finance/approved-payment.ts';
import './marketing/campaign.ts';
