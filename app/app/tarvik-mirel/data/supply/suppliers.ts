/** Who sells goods to the holding. Stock items and purchase orders refer to a supplier by the name. */
export interface Supplier {
  id: string;
  n: string;
  /** Country and city: "Россия, Москва". */
  c: string;
  cat?: string;
  /** The rating, 0 to 5. */
  r?: number;
  /** Deliveries on time, percent. */
  ot?: number;
  /** How long a delivery takes: "21 день". */
  lead?: string;
  /** What was bought within a year, roubles. */
  vol?: number;
  /** The currency of the settlements. */
  cur: string;
  terms?: string;
  contact?: string;
  em?: string;
  note?: string;
}

export const SUPPLIERS: Supplier[] = [];
