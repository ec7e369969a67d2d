import { A } from '#kit';
import type { Row } from '../descriptor/field.ts';
import { xForm } from '../form/form.ts';
import { XVOPT } from './options.ts';

/** Opens the form of a new record with what its list presets. */
export function createHere(type: string, more?: Row): void {
  const preset = XVOPT[type]?.preset?.();
  xForm(type, undefined, { preset: preset || more ? { ...preset, ...more } : undefined });
}

A.xlNew = ({ dataset: { t = '' } }) => createHere(t);
