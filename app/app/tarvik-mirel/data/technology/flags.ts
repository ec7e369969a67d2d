/** A switch by which the apps get a new feature. */
export interface Flag {
  /** The same as the key. */
  id: string;
  k: string;
  d: string;
  /** Whether it is on in each environment. */
  prod: boolean;
  stage: boolean;
  dev: boolean;
  /** The percentage of users who get it. */
  roll: number;
}

export const FLAGS: Flag[] = [];
