/*
 * Locks the phone and checks what opens it, what does not, and what is still there afterwards.
 * Timeouts are faked before each test, so the short wait after the fourth digit passes only when a
 * test advances the clock. After each test the phone is unlocked while that clock is still in
 * place, and only then do real timers return. Tests that resize the window switch to real timers
 * themselves and have to end with the phone open.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import '../page/whole.ts';
import { $, $$, html, nextUser, openModal, S, store } from '#kit';
import { mBack, mgo } from '#phone/shell/navigation.ts';
import { guardFields, xOpen, xRows } from '#records';
import { go } from '#shell';
import { text } from '../page/read.ts';
import { resize } from '../page/resize.ts';
import { start } from '../page/start.ts';

beforeEach(() => {
  // Only timeouts are faked, and before start, so that those set while starting obey the test as
  // well.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  start('dashboard', { device: 'mobile' });
});
afterEach(() => {
  // This has to come before the real timers, since advancing the clock fails once nothing is
  // faked.
  unlock();
  vi.useRealTimers();
});

const lock = () => $('[data-a=mLock]')!.click();

/** Puts fingers on digits, one after another, before any of them leaves. */
const touch = (digits: string) => {
  for (const v of digits) {
    const key = $(`[data-a=mPin][data-v="${v}"]`)!;
    // The digit is sent with the finger going down, and no pointerup or click follows, as when
    // several fingers overlap.
    key.dispatchEvent(new PointerEvent('pointerdown', { bubbles: true, button: 0 }));
  }
};
const press = (...keys: string[]) => {
  for (const key of keys) document.body.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
};
const typed = () => $$('.m-login .on').length;

function unlock(): void {
  // An open phone is left alone, so this can be called after any test, whatever its timers.
  if (S.m.screen !== 'login') return;
  press(...'1234');
  vi.advanceTimersByTime(250);
}

test('four digits open the phone at its home, however quickly they come', () => {
  mgo('crm');
  lock();
  touch('11');
  expect(typed()).toBe(2);
  $('[data-a=mPinDel]')!.click();
  $('[data-a=mPin][data-v="7"]')!.click();
  // At most three digits are there by now: 1, 7 and 0. The fourth Backspace meets an empty entry
  // and must leave it at zero.
  press('0', 'Backspace', 'Backspace', 'Backspace', 'Backspace');
  expect(typed()).toBe(0);
  // The fifth digit comes before the phone has opened and is dropped. The four dots stay until 250
  // ms have passed, and then home is shown, not the crm screen that was locked.
  touch('22229');
  expect([typed(), S.m.screen]).toEqual([4, 'login']);
  vi.advanceTimersByTime(250);
  expect([S.m.screen, S.m.stack, text('.toast p')]).toEqual(['home', [], 'С возвращением, Роман']);
  lock();
  expect(typed()).toBe(0);
});

test('a face opens it as well, unless the user has turned that off', () => {
  lock();
  $('[data-a=mFaceId]')!.click();
  vi.advanceTimersByTime(900);
  expect([S.m.screen, text('.toast:last-child p')]).toEqual(['home', 'Вход по Face ID выполнен']);
  mgo('settings');
  $('.sw[data-fn=mFaceId]')!.click();
  // The choice made in the settings takes the button off the lock screen altogether.
  lock();
  expect($('[data-a=mFaceId]')).toBeNull();
});

test('nothing leads past the lock', () => {
  mgo('crm');
  lock();
  const [{ id }] = xRows('deal');
  const ways: Record<string, () => void> = {
    list: () => $('.m-list [data-v=finance]')!.click(),
    pictures: () => $('[data-a=mAll][data-v=all]')!.click(),
    back: mBack,
    section: () => go('finance'),
    record: () => xOpen('deal', id),
    notification() {
      $('[data-a=mPushDemo]')!.click();
      $('[data-a=mPush]')!.click();
    },
    reload: nextUser,
  };
  // The phone is not locked again between the ways, so each one has to leave it as it was. The
  // name is compared along with the rest to tell which way failed.
  for (const [name, walk] of Object.entries(ways)) {
    walk();
    expect([name, S.m.screen, S.m.all, $$('.m-login').length]).toEqual([name, 'login', false, 1]);
  }
});

test('a locked phone stays one when it is turned, and has room for the desktop once it is open', async () => {
  vi.useRealTimers();
  const { innerWidth, innerHeight } = window;
  start('dashboard', { device: 'desktop' });
  await resize(390, 844);
  mgo('settings');
  $('.m-body [data-a=mLock]')!.click();
  await resize(844, 390);
  $('.m-top [data-v=desktop]')!.click();
  // The desktop has been asked for, but it stays hidden behind the lock. It may not even be in the
  // page yet, which counts as not visible.
  expect([!!$('.m-login'), $('#shell')?.checkVisibility() ?? false]).toEqual([true, false]);
  press(...'1234');
  await expect.poll(() => $('#shell')?.checkVisibility()).toBe(true);
  // The window is shared with the tests that follow, so it gets its size back.
  await resize(innerWidth, innerHeight);
});

test('what somebody was typing waits behind the lock', () => {
  const modal = openModal({ title: 'Заметка', body: html`<input id="note" name="note">` });
  guardFields(modal);
  $<HTMLInputElement>('#note')!.value = 'Позвонить';
  lock();
  // Escape would normally close a dialog. Behind the lock it must not, or the typed note would be
  // lost.
  press('Escape');
  const now = () => [S.m.screen, $<HTMLInputElement>('#note')?.value, $$('.modal').length];
  expect(now()).toEqual(['login', 'Позвонить', 1]);
  unlock();
  expect(now()).toEqual(['home', 'Позвонить', 1]);
});

test('whoever signs out is asked first', () => {
  mgo('more');
  $('[data-a=mLogout]')!.click();
  // Refusing the question leaves the user on the same screen. Only the confirmed one locks.
  $('.modal [data-a=closeModal]')!.click();
  expect(S.m.screen).toBe('more');
  $('[data-a=mLogout]')!.click();
  $('[data-a=confirmOk]')!.click();
  expect(S.m.screen).toBe('login');
});

test('who has stopped the bots is led to where they are released', () => {
  S.kill = true;
  mgo('bots');
  // The note is there only while the bots are stopped. It leads to the trading section, where they
  // are released, and is gone when the phone is shown again.
  $('.note [data-a=mDesktop]')!.click();
  $('[data-a=killOff]')!.click();
  expect([S.kill, S.route]).toEqual([false, 'trading']);
  $('#top [data-v=mobile]')!.click();
  expect([S.m.screen, $('.note')]).toEqual(['bots', null]);
});

test('a small phone shows the desktop on demand, and the way back', async () => {
  vi.useRealTimers();
  const { innerWidth, innerHeight } = window;
  await resize(390, 844);
  mgo('more');
  $('[data-a=mDesktop]')!.click();
  // The phone is hidden rather than removed, and the choice of device is stored. Coming back finds
  // the same screen, more.
  expect([$('#phone')!.hidden, !!$('#shell'), store.get('device', '')]).toEqual([true, true, 'desktop']);
  expect($('#top [data-a=setDevice].on')!.dataset.v).toBe('desktop');
  $('#top [data-v=mobile]')!.click();
  expect([$('#phone')!.hidden, S.m.screen]).toEqual([false, 'more']);
  await resize(innerWidth, innerHeight);
});
