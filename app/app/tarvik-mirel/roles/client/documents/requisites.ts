import { payeeOf } from '#record-types/printing/requisites.ts';

/** Whom the client pays: the company of the holding that sells to it. This follows the settings, as printed invoices do. */
export const TARVIK_REQ = () => payeeOf('retail');
