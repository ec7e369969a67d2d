import { afterAll, beforeAll, beforeEach, vi } from 'vitest';
import { $ } from '#kit';
import { DB } from '#records';
import { personaSet } from '#roles/switching/switch.ts';
import { start } from '../page/start.ts';

/** It is that time of the 14th, or of another day of October 2026. */
export const at = (time: string, day = 14) => vi.setSystemTime(new Date(`2026-10-${day}T${time}`));

/** Each test of the file begins at that time of the 14th, on the phone of somebody in that role. */
export function beginAt(time: string, role: string): void {
  beforeAll(() => {
    vi.useFakeTimers({ toFake: ['Date'] });
    start('dashboard', { device: 'mobile' });
  });
  beforeEach(() => {
    at(time);
    DB.newDay();
    DB.reset();
    $('.toasts')?.replaceChildren();
    personaSet('owner', { silent: true });
    personaSet(role, { silent: true });
  });
  afterAll(() => {
    personaSet('owner', { silent: true });
    vi.useRealTimers();
  });
}
