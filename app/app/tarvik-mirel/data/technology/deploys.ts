/** A release of a service to one of the environments. */
export interface Deploy {
  id: string;
  svc: string;
  ver: string;
  /** The commit. */
  c: string;
  who: string;
  env: 'prod' | 'stage' | 'dev';
  st: 'ok' | 'fail' | 'run';
  dur: string;
  t: string;
  /** How it was rolled out. */
  str: string;
}

/** Newest first. */
export const DEPLOYS: Deploy[] = [];
