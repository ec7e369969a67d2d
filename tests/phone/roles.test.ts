import { beforeAll, expect, test } from 'vitest';
import '../page/whole.ts';
import '../records/anew.ts';
import { $$, run } from '#kit';
import { openScreen } from '#phone/shell/navigation.ts';
import { PERSONAS } from '#roles/personas/personas.ts';
import { personaSet } from '#roles/switching/switch.ts';
import { text, words } from '../page/read.ts';
import { start } from '../page/start.ts';

beforeAll(() => start('dashboard', { device: 'mobile' }));

/** What leads on from a screen. */
const WAYS = '#phone :is([data-a=mGo], [data-a=mTab], [data-a=go], [data-a=mNotif])';

test.each(PERSONAS.map(({ id }) => id))('whatever the role "%s" is led to is there and open', (role) => {
  personaSet(role, { silent: true });
  for (const from of ['home', 'more', 'notifs']) {
    openScreen(from);
    const ways = $$(WAYS).length;
    expect(ways).toBeGreaterThan(0);
    for (let i = 0; i < ways; i++) {
      openScreen(from);
      const way = $$(WAYS)[i];
      const name = `${from}: ${words(way)}`;
      run(way.dataset.a!, way);
      expect(text('.m-body .empty') ?? '', name).not.toMatch(/Нет доступа|не загрузился|не найден/);
    }
  }
});
