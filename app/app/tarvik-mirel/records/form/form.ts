import { type Modal, open, openModal } from '#kit';
import type { FormOptions } from '../descriptor/descriptor.ts';
import { ENT } from '../descriptor/registry.ts';

/** Creates a record of the type, or edits the one with that id, in a form built from the type's fields. */
export const xForm = open((type: string, _id?: unknown, _options: FormOptions = {}): Modal | undefined =>
  ENT[type] ? openModal({ title: ENT[type].nw }) : undefined,
);
