declare module '#data/businesses.ts' {
  interface Biz {
    launch?: Launch;
  }
}

/** Something to be done before a new business works. */
export interface LaunchStep {
  t: string;
  s: string;
  /** The module to do it in, and its tab; empty where there is nothing to open. */
  r: string;
  tab?: string;
  d?: boolean;
}

/** How a business of a template begins. The command center shows this in place of figures that it doesn't have yet. */
export interface Launch {
  at: number;
  /** The id of its template. */
  tpl: string;
  todo: LaunchStep[];
  /** Outside services, and whether they were to be connected at once. */
  integ: { n: string; on: boolean }[];
  /** The ordinary command center shows instead. */
  off?: boolean;
}
