// All record types and, at the end, what their records are. Sections that change a type import it by its own name.
import type { Activity, Approval, Biz, Campaign, Company, Contact, Deal, Decision, Doc } from '#data';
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

declare module '#records/descriptor/field.ts' {
  interface Rows {
    activity: Activity;
    approval: Approval;
    apprlog: Decision;
    biz: Biz;
    campaign: Campaign;
    company: Company;
    contact: Contact;
    deal: Deal;
    doc: Doc;
  }
}
