/** An employee's request to be away. */
export interface Leave {
  id: string;
  who: string;
  type: 'vac' | 'sick' | 'trip';
  /** The first and the last day. */
  from: string;
  to: string;
  days: number;
  /** Who stands in. */
  sub?: string;
  st: 'pend' | 'ok' | 'no';
  note?: string;
}

export const LEAVE_REQ: Leave[] = [];
