/** What is agreed with somebody who comes at a time of their own: to a doctor, or to a master of the salon. */
export interface Appointment {
  id: string;
  date: string;
  /** "09:30" */
  tm: string;
  sum: number;
  st: 'plan' | 'came' | 'done' | 'noshow';
}
