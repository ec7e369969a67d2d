// The record types of the departments and, at the end, what their records are.
import type {
  AdvanceReport,
  Audit,
  Booking,
  CashOrder,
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

declare module '#records/descriptor/field.ts' {
  interface Rows {
    advrep: AdvanceReport;
    audit: Audit;
    booking: Booking;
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
