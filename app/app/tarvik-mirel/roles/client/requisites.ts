import { payeeOf } from '#record-types/printing/requisites.ts';

const own = () => payeeOf('retail');

/** Whom the client pays: the company of the holding that sells to it. This follows the settings, as printed invoices do. */
export const TARVIK_REQ = {
  get n() {
    return own().n;
  },
  get bin() {
    return own().bin;
  },
  get kpp() {
    return own().kpp;
  },
  get bank() {
    return own().bank;
  },
  get bik() {
    return own().bik;
  },
  /** The account, and the one that the bank has with the central bank. */
  get iban() {
    return own().iban;
  },
  get ks() {
    return own().ks;
  },
};
