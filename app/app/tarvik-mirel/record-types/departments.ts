// The record types of the departments and, at the end, what their records are.
import type {
  AdvanceReport,
  Audit,
  Booking,
  CashDesk,
  CashOrder,
  ClientOrder,
  Contract,
  Courier,
  Course,
  Delivery,
  DeskRequest,
  FixedAsset,
  GuardIncident,
  GuardPost,
  GuardShift,
  ItAsset,
  JournalEntry,
  LegalCase,
  License,
  Patrol,
  PowerOfAttorney,
  PurchaseRequest,
  StaffOrder,
  StaffShift,
  StaffWorker,
  TaxReport,
  Tender,
  Vehicle,
  VehicleExpense,
  Visitor,
  WarehouseTask,
} from '#data';
import './accounting/advance-report.ts';
import './accounting/cash-order.ts';
import './accounting/fixed-asset.ts';
import './accounting/journal-entry.ts';
import './accounting/tax-report.ts';
import './delivery/courier.ts';
import './delivery/delivery.ts';
import './desk/request.ts';
import './fleet/expense.ts';
import './fleet/vehicle.ts';
import './guard/incident.ts';
import './guard/patrol.ts';
import './guard/post.ts';
import './guard/shift.ts';
import './guard/visitor.ts';
import './it/equipment.ts';
import './it/subscription.ts';
import './legal/case.ts';
import './legal/contract.ts';
import './legal/power-of-attorney.ts';
import './office/audit.ts';
import './office/booking.ts';
import './outstaffing/order.ts';
import './outstaffing/shift.ts';
import './outstaffing/worker.ts';
import './procurement/purchase-request.ts';
import './procurement/tender.ts';
import './staff/course.ts';
import './warehouse/task.ts';

/**
 * Adds to an interface that another module declares, instead of making a new one. This works
 * because the imports above make this file a module itself, and the path has to lead to the module
 * that owns `Rows`. It exists for the type checker alone: nothing of it runs, and the records are
 * registered by the plain imports above.
 */
declare module '#records/descriptor/field.ts' {
  // Each key is the `type` under which a record is registered and looked up, with the shape of its
  // rows beside it. A new record type needs its import above and its line here.
  interface Rows {
    advrep: AdvanceReport;
    audit: Audit;
    b2b: ClientOrder;
    booking: Booking;
    cashdesk: CashDesk;
    /**
     * The key that `xCreate` and `xGet` are given for cash orders, for instance when a courier
     * hands cash in.
     */
    cashop: CashOrder;
    contract: Contract;
    courier: Courier;
    course: Course;
    delivery: Delivery;
    fasset: FixedAsset;
    gpost: GuardPost;
    gshift: GuardShift;
    itasset: ItAsset;
    jentry: JournalEntry;
    lcase: LegalCase;
    license: License;
    osorder: StaffOrder;
    osshift: StaffShift;
    osworker: StaffWorker;
    patrol: Patrol;
    poa: PowerOfAttorney;
    prq: PurchaseRequest;
    /**
     * Short for requests to a department; the actions of the desk pass this key along with the id.
     */
    req: DeskRequest;
    rfq: Tender;
    sinc: GuardIncident;
    taxrep: TaxReport;
    vehicle: Vehicle;
    vexp: VehicleExpense;
    visitor: Visitor;
    wtask: WarehouseTask;
  }
}
