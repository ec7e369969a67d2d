/*
 * Checks the rules by which the window decides on keys and addresses: which key press is a
 * command, which address goes to the browser and which one is the app's own page. They are plain
 * functions, so tables of input and expected answer are enough, and `press` turns a short text
 * into the key object they take.
 */
import { describe, expect, test } from 'vitest';
import { isSamePage, isWeb, type Key, keyCommand } from '../../app/window-rules.ts';

/**
 * On a Russian layout the R key types «к», and only `code` still names the key itself. Other keys
 * get an empty code here.
 */
const RUSSIAN: Record<string, string> = { к: 'KeyR', ш: 'KeyI' };

/** A key as the window sees it, from a text such as "Ctrl Shift i". */
function press(text: string): Key {
  // The last word is the key, those before it are held down: "Ctrl Shift Ш" gives key «Ш», code
  // KeyI, control and shift.
  const held = text.split(' ');
  const key = held.pop() ?? '';
  return {
    type: 'keyDown',
    key,
    code: RUSSIAN[key.toLowerCase()] ?? '',
    control: held.includes('Ctrl'),
    meta: held.includes('Cmd'),
    shift: held.includes('Shift'),
    alt: held.includes('Alt'),
  };
}

describe('keys', () => {
  test.each([
    ['F5', 'reload'],
    ['Ctrl r', 'reload'],
    ['Cmd r', 'reload'],
    ['Ctrl Shift R', 'reload'],
    ['Ctrl к', 'reload'],
    ['F11', 'fullScreen'],
    ['Ctrl =', 'zoomIn'],
    ['Ctrl Shift +', 'zoomIn'],
    ['Ctrl -', 'zoomOut'],
    ['Ctrl 0', 'zoomReset'],
    ['Ctrl Shift I', 'devTools'],
    ['Ctrl Shift Ш', 'devTools'],
    ['Ctrl i', undefined],
    ['Ctrl k', undefined],
    ['Ctrl Alt r', undefined],
    ['r', undefined],
    ['0', undefined],
  ])('%s: %s', (text, command) => {
    expect(keyCommand(press(text))).toBe(command);
  });

  test('letting a key go does nothing', () => {
    expect(keyCommand({ ...press('F5'), type: 'keyUp' })).toBeUndefined();
  });
});

// The scheme decides, in either case of letters. The last row has a web address inside, which must
// not count.
test.each([
  ['https://example.com/', true],
  ['HTTP://example.com/', true],
  ['file:///C:/Windows/System32/calc.exe', false],
  ['mailto:office@example.com', false],
  ['javascript:alert("https://example.com")', false],
])('%s may open in the browser: %s', (address, web) => {
  expect(isWeb(address)).toBe(web);
});

// Only the part after # may differ from the page's own address.
test.each([
  ['file:///app/index.html', true],
  ['file:///app/index.html#crm', true],
  ['file:///home/user/invoice.html', false],
])('%s is the page: %s', (address, same) => {
  expect(isSamePage(address, 'file:///app/index.html#dashboard')).toBe(same);
});
