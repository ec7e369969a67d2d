/*
 * Checks where things stand while a chat of more than five thousand messages is read: jumps,
 * arrivals, selection, focus and search. Before each test the chat is filled and opened in a
 * window of fixed size, with the styles on, so positions can be measured. The page holds just the
 * messages near the visible part, so a message that exists in the chat may have no element. Tests
 * therefore find messages by id through said and place, and wait with rest until scrolling has
 * settled.
 */
import { beforeEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import '../page/whole.ts';
import { $, $$, inFull, S } from '#kit';
import { addMessage, changeMessage, chatById, deleteMessage } from '#messenger/chat/chats.ts';
import { cxTotal } from '#messenger/chat/mine.ts';
import { openChat } from '#messenger/chat/open.ts';
import { xDelete, xGet } from '#records';
import { personaSet } from '#roles/switching/switch.ts';
import { go, refresh } from '#shell';
import { drawn } from '../page/drawn.ts';
import { resize } from '../page/resize.ts';
import '../records/anew.ts';

// Here it matters where things are.
for (const sheet of document.styleSheets) sheet.disabled = false;

const chat = () => chatById('grp-mgmt')!;
/**
 * Gives null for a message that is in the chat but not drawn at the moment.
 */
const said = (id: string) => $(`.msg[data-id="${id}"]`);

/** Thousands of messages of all lengths behind those that are there from the start. */
function fill(): void {
  // The ids run from m1000 to m5999, one minute apart, with two messages in a row from each
  // author. Each text ends with its own i, which is what the searches look for. For i = 777 the id
  // is m1777 and the sentence is repeated 1 + 5439 % 9 = 4 times, so heights differ from one
  // message to the next.
  const { id, msgs, members = [] } = chat();
  for (let i = 0; i < 5000; i++)
    msgs.push({
      id: `m${1000 + i}`,
      chat: id,
      a: members[(i >> 1) % members.length],
      at: Date.now() - (5000 - i) * 60_000,
      t: `${'Документы уже в бухгалтерии. '.repeat(1 + ((i * 7) % 9))}${i}`,
      ...(i === 4990 && { re: 'm2500' }),
      ...(i === 3000 && { att: { kind: 'file', n: 'Смета.pdf', size: '1 МБ' } as const }),
    });
}

/** Where a message stands in what is seen of the chat: 0 at its upper edge, 1 at its lower one. */
function place(id: string): number | undefined {
  const view = $('message-scroll')!.getBoundingClientRect();
  const at = said(id)?.getBoundingClientRect();
  // The middle of the message counts. In a view from 100 to 600, a message from 300 to 400 gives
  // (350 − 100) / 500 = 0.5. One that isn't drawn gives undefined.
  return at && ((at.top + at.bottom) / 2 - view.top) / view.height;
}

function press(...buttons: string[]): void {
  // Each selector is looked up after the click before it, so a button that the first click brings
  // up can be the second one.
  for (const button of buttons) $(button)!.click();
}

function search(text: string): Promise<void> {
  press('[data-a=cxFindT]');
  // Typing goes to whatever has the focus, so this relies on the button having moved it to the
  // search field.
  return userEvent.keyboard(text);
}

const rest = () => new Promise((done) => setTimeout(done, 200));

beforeEach(async () => {
  await resize(1024, 640);
  S.logged = true;
  personaSet(null, { silent: true });
  // The messages are pushed straight into the array, past addMessage, so this has to come before
  // the chat is opened and drawn.
  fill();
  openChat(chat());
  await drawn();
});

test.each([
  ['the pinned message', 'm13', () => press('#chat .pinned')],
  ['a quoted one', 'm2500', () => press('.quote[data-id=m2500]')],
  ['a file', 'm4000', () => press('[data-a=cxInfo]', '#chatFiles [data-id=m4000]')],
  ['what is searched for', 'm1777', () => search('бухгалтерии. 777')],
  [
    'what the list is searched for',
    'm1777',
    () => {
      // The search is set in the list, then another chat is opened. The click on the list entry
      // must lead to the message found, not to the end of the chat.
      S.cx.q = 'бухгалтерии. 777';
      openChat(chatById('dm-cfo')!);
      press('[data-a=cxOpen][data-id=grp-mgmt]');
    },
  ],
])('a jump leads at once to %s among thousands, and nothing that arrives moves its reader', async (_, id, jump) => {
  await jump();
  // Measured without waiting after the jump, so the message must already be there and lie in the
  // middle part of the view.
  const at = place(id)!;
  expect(at).toBeGreaterThan(0.2);
  expect(at).toBeLessThan(0.8);
  await rest();
  // A long message arrives and another gets a reaction, both near the end and far from most of the
  // targets. The place may change by less than 0.005 of the height of the view.
  addMessage(chat(), { a: 'u2', t: 'Платёж согласован. '.repeat(20) });
  changeMessage(chat().msgs.at(-3)!, { react: { heart: ['u3'] } });
  await rest();
  expect(place(id)).toBeCloseTo(at, 2);
  // Only what is in sight is on the page, with both ends.
  expect($$('#chat .msg').length).toBeLessThan(160);
});

test('nothing of a chat moves while more about it slides into sight', async () => {
  const height = () => $('#chat message-scroll')!.offsetHeight;
  const before = height();
  press('[data-a=cxInfo]');
  // The height is compared in each of thirty frames, since a shift during the slide would be gone
  // by its end.
  for (let frame = 0; frame < 30; frame++) {
    await new Promise(requestAnimationFrame);
    expect(height()).toBe(before);
  }
});

test('whoever reads the latest messages sees the next, and whoever writes is led to what they have written', async () => {
  // True when the middle of the last message is above the lower edge. If it isn't drawn, the
  // comparison with undefined is false, which suits a reader who is far up.
  const isLast = () => place(chat().msgs.at(-1)!.id)! < 1;
  addMessage(chat(), { a: 'u2', t: 'Готово. '.repeat(30) });
  await rest();
  expect(isLast()).toBe(true);
  // Leads the reader away from the end. The next message from somebody else must leave them there,
  // while their own message takes them down again.
  $('#chat .pinned')!.click();
  await rest();
  addMessage(chat(), { a: 'u2', t: 'И ещё одно' });
  await rest();
  expect(isLast()).toBe(false);
  $('#cxText')!.focus();
  await userEvent.keyboard('Спасибо{Enter}');
  await rest();
  expect([isLast(), said(chat().msgs.at(-1)!.id)!.textContent]).toEqual([true, expect.stringContaining('Спасибо')]);
});

test('marked text can be copied whole, however far its reader has scrolled since', async () => {
  const [first, until] = [said('m5980')!, said('m5999')!];
  getSelection()!.setBaseAndExtent($('.lines', first)!, 0, $('.lines', until)!, 1);
  const text = String(getSelection());
  await drawn();
  // The position is 0 at the newest message and goes negative upwards, so this scrolls up by 9000
  // pixels. The marked messages must remain in the page, or the selection would lose its text.
  $('message-scroll')!.scrollTop = -9000;
  await rest();
  addMessage(chat(), { a: 'u2', t: 'Ещё одно' });
  await rest();
  // The length is checked as well, because two empty selections would also be equal.
  expect([String(getSelection()), text.length > 1000]).toEqual([text, true]);
});

test('one Tab passes all messages; the arrows lead through them and into their buttons, Escape back to the list', async () => {
  $('#chat .pinned')!.focus();
  const at = () => {
    // Names the focus by action and message id on a button, by the message id alone on a message,
    // and by the element's own id elsewhere.
    const { id, a } = (document.activeElement as HTMLElement).dataset;
    return [a, id ?? document.activeElement!.id].filter(Boolean).join(' ');
  };
  const way = [];
  for (const key of [
    'Tab',
    'ArrowUp',
    'ArrowUp',
    'ArrowRight',
    'ArrowLeft',
    'ArrowLeft',
    'Home',
    'End',
    'Tab',
    'Escape',
  ]) {
    await userEvent.keyboard(`{${key}}`);
    way.push(at());
  }
  // From a message, ArrowRight enters its first button and ArrowLeft returns; a second ArrowLeft
  // goes round to the last button. Home and End reach messages that weren't drawn before, m13 and
  // m5999.
  expect(way).toEqual([
    'talk-grp-mgmt',
    'm5999',
    'm5998',
    'cxReply m5998',
    'm5998',
    'cxMore m5998',
    'm13',
    'm5999',
    'cxText',
    'cxOpen grp-mgmt',
  ]);
});

test('the search leads from one to the next and around, and ends with Escape', async () => {
  $('#cxText')!.focus();
  // The text fits i = 499 and i from 4990 to 4999, eleven messages in all. Enter goes from 1 to 2,
  // Shift+Enter twice goes back to 1 and around to 11, and Escape returns the focus to the text
  // field.
  await userEvent.keyboard('{Alt>}f{/Alt}бухгалтерии. 499');
  const at = () => [$('.searching > small')?.textContent, document.activeElement!.id];
  const seen = [at()];
  for (const key of ['{Enter}', '{Shift>}{Enter}{Enter}{/Shift}', '{Escape}']) {
    await userEvent.keyboard(key);
    seen.push(at());
  }
  expect(seen).toEqual([
    ['1 из 11', ''],
    ['2 из 11', ''],
    ['11 из 11', ''],
    [undefined, 'cxText'],
  ]);
});

test('one key leads from unread chat to unread chat', async () => {
  await userEvent.click($('[data-a=cxF][data-v=unread]')!);
  const unread = $$('#chat .choice').length;
  // One press more than there are unread chats, to show that the key does no harm when none is
  // left. The check on more than two keeps the test from passing with hardly anything to go
  // through.
  await userEvent.keyboard('j'.repeat(unread + 1));
  expect([unread > 2, cxTotal(), $$('#chat .choice')]).toEqual([true, 0, []]);
});

test('when the message with the focus is deleted, its neighbour has it', async () => {
  said('m5998')!.focus();
  deleteMessage(chat().msgs.at(-2)!);
  await drawn();
  expect((document.activeElement as HTMLElement).dataset.id).toMatch(/^m599/);
});

// Columns are the filter, the search text and the chats expected. Capitals and outer spaces don't
// matter, a lone bracket is plain text and not a pattern, and in the last row the filter still
// holds while searching.
test.each([
  ['all', '', ['dm-cfo', 'grp-mgmt', 'ext-altyn']],
  ['client', '', ['ext-altyn']],
  ['supplier', '', ['ext-coffee', 'ext-shenzhen']],
  ['channel', '', ['ch-news']],
  ['all', ' ОВЕРДРАФТ ', ['dm-cfo']],
  ['all', 'бухгалтерии. 4321', ['grp-mgmt']],
  ['all', 'счет за прошлую', ['ext-altyn']],
  // A photo, a paper, and a translation.
  ['all', 'Пресня', ['grp-mgmt']],
  ['all', 'СЧ-2026-0912', ['ext-altyn']],
  ['all', 'часы', ['ext-shenzhen']],
  ['all', '(', []],
  ['client', 'овердрафт', []],
] as const)('the list under "%s", searched for "%s"', (f, q, ids) => {
  Object.assign(S.cx, { f, q });
  refresh();
  const listed = $$('#chat .choice').map(({ dataset }) => dataset.id);
  // Without filter and search just the first three are compared, as a set, since their order isn't
  // what is tested. In the other rows the whole list must match, order included.
  expect(f === 'all' && !q ? listed.slice(0, 3).sort() : listed).toEqual(f === 'all' && !q ? [...ids].sort() : ids);
  expect(!listed.length).toBe(!!$('#chat [role=group] .empty'));
});

test('a client pays an invoice from its card, finds the holding as the other side, and nothing else', async () => {
  personaSet('client', { silent: true });
  go('chat');
  await drawn();
  expect($$('#chat .choice b').map((el) => el.textContent)).toEqual(['Tarvik Group']);
  expect($$('#chat .doc .btn').map(({ dataset }) => dataset.a)).toEqual(['cxOpenDoc', 'clPay']);
});

test('a supplier reads on the card of an order what will be paid for it', async () => {
  personaSet('supplier', { silent: true });
  go('chat');
  await drawn();
  // The expected sum is read from the order itself, so the card has to agree with the record.
  expect($('#chat .doc small')!.textContent).toBe(`Заказ поставщику · ${inFull(xGet('po', 'ЗП-2209')!.total)}`);
});

test('a chat keeps its name when the other company is deleted', async () => {
  xDelete('supplier', 'sp301');
  openChat(chatById('ext-shenzhen')!);
  await drawn();
  expect($$('#chat [aria-current] b, #chat .who b').map((el) => el.textContent)).toEqual(
    expect.arrayContaining(['Shenzhen Vorael', 'Ли Вэньцзюнь']),
  );
});
