import { open } from '#kit';

/** Shows a record. The record panel fills this, and the phone puts its own card in front. */
export const xOpen = open((_type: string, _id: unknown, _options?: { tab?: string }): void => {});
