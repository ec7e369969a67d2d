import { A, type Data, open } from '#kit';

/** Shows a record. The record panel fills this, and the phone puts its own card in front. */
export const xOpen = open((_type: string, _id: unknown, _options?: { tab?: string }): void => {});

A.xOpenRef = ({ dataset: { t = '', id } }) => xOpen(t, id);

/** What makes a line, a mark or a button show a record: `item(name, opens('employee', id))`. */
export const opens = (type: string, id: string): Data => ({ a: 'xOpenRef', t: type, id });
