/** An entry of the vault. The secret itself isn't kept. */
export interface Secret {
  id: string;
  n: string;
  /** Where it is used. */
  scope: string;
  /** How often it should be changed. */
  rotate?: string;
  /** When it was changed last. */
  rot: string;
  sev: 'ok' | 'warn';
}

export const SECRETS: Secret[] = [];
