// All record types and, at the end, what their records are. Sections that change a type import it by its own name.
import type {
  Activity,
  ApiKey,
  App,
  Approval,
  BankAccount,
  Biz,
  Campaign,
  Candidate,
  Company,
  Contact,
  Crash,
  Deal,
  Decision,
  Deploy,
  Doc,
  Flag,
  Incident,
  Invoice,
  Job,
  Leave,
  Order,
  Payment,
  Person,
  Post,
  Project,
  PurchaseOrder,
  Secret,
  Server,
  Site,
  Sku,
  Supplier,
  Task,
  Ticket,
  Trip,
  Vacancy,
  Webhook,
  Workflow,
} from '#data';
import './departments.ts';
import './business.ts';
import './crm/activity.ts';
import './crm/company.ts';
import './crm/contact.ts';
import './crm/deal.ts';
import './approvals/approval.ts';
import './approvals/decision.ts';
import './documents/document.ts';
import './finance/bank.ts';
import './finance/invoice.ts';
import './finance/payment.ts';
import './marketing/campaign.ts';
import './access/api-key.ts';
import './access/secret.ts';
import './access/user.ts';
import './access/webhook.ts';
import './access/workflow.ts';
import './content/post.ts';
import './content/site.ts';
import './projects/project.ts';
import './projects/task.ts';
import './technology/app.ts';
import './technology/crash.ts';
import './technology/deploy.ts';
import './technology/flag.ts';
import './technology/incident.ts';
import './technology/server.ts';
import './support/ticket.ts';
import './stock/stock-item.ts';
import './supply/order.ts';
import './supply/production-job.ts';
import './supply/purchase-order.ts';
import './supply/supplier.ts';
import './supply/trip.ts';
import './staff/candidate.ts';
import './staff/employee.ts';
import './staff/leave.ts';
import './staff/vacancy.ts';
// Whoever says "заказы" means those of the warehouse, which are known by then.
import './client/order.ts';

/**
 * Merges into the `Rows` interface of that module and so ties each type's short name to the shape
 * of its records. It exists for the compiler alone and leaves nothing at run time, so an entry
 * here doesn't register a type; the imports above do the loading. A key has to match the name that
 * the type is registered under, letter for letter.
 */
declare module '#records/descriptor/field.ts' {
  interface Rows {
    activity: Activity;
    apikey: ApiKey;
    app: App;
    approval: Approval;
    /**
     * The key differs from the name of the shape: decisions go by `apprlog`, while the approvals
     * themselves are the entry above.
     */
    apprlog: Decision;
    bank: BankAccount;
    biz: Biz;
    campaign: Campaign;
    candidate: Candidate;
    company: Company;
    contact: Contact;
    crash: Crash;
    deal: Deal;
    deploy: Deploy;
    doc: Doc;
    /**
     * Shares its shape with `user` below. A change to `Person` therefore reaches both types, and
     * only the key tells them apart.
     */
    employee: Person;
    flag: Flag;
    incident: Incident;
    invoice: Invoice;
    leave: Leave;
    order: Order;
    payment: Payment;
    po: PurchaseOrder;
    post: Post;
    project: Project;
    secret: Secret;
    server: Server;
    /**
     * The rows under `ship` are trips; what is ordered is under `order`, and purchases are under
     * `po`.
     */
    ship: Trip;
    site: Site;
    sku: Sku;
    supplier: Supplier;
    task: Task;
    ticket: Ticket;
    user: Person;
    vacancy: Vacancy;
    webhook: Webhook;
    /**
     * Jobs go by `work`, which is easily mixed up with `workflow` on the next line, a type with
     * another shape.
     */
    work: Job;
    workflow: Workflow;
  }
}
