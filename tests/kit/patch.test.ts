/*
 * Draws markup into one live element, changes what a person could change there (values, focus, an
 * open state) and draws again, to see what a patch keeps and what it overwrites. Nearly everything
 * goes through `root`, which is renewed before each test, so no nodes carry over. Within a test
 * the order of the draws is the scenario: each patch starts from what the last one left.
 */
import { beforeEach, expect, test } from 'vitest';
import { $, aboutItem, btn, element, html, inp, type Markup, patch, patchItems, place, rnd, sel, txa } from '#kit';

let root: HTMLElement;

// The root has to be in the document, because a detached element cannot take the focus.
beforeEach(() => {
  root = element(html`<main></main>`);
  document.body.replaceChildren(root);
});

type Control = HTMLInputElement & HTMLSelectElement;
/**
 * Looked up afresh on each call, so comparing two results tells whether a patch kept the very
 * node.
 */
const control = () => $<Control>('#a', root)!;
const tick = (on: string) => html`<input type="checkbox" id="a"${on === 'yes' && html` checked`}>`;

test.each<[string, (value: string) => Markup, (el: Control) => unknown]>([
  ['a text field', (value) => inp('a', '', value), (el) => el.value],
  ['a text area', (value) => txa('a', '', value), (el) => el.value],
  ['a select', (value) => sel('a', ['yes', 'no'], value), (el) => el.value],
  ['a tick box', tick, (el) => (el.checked ? 'yes' : 'no')],
])('%s that has been used follows a change of its markup, and only that', (_, field, shown) => {
  const show = (value: string, label: string) => patch(root, html`<p>${label} ${field(value)}</p>`);
  // Sets the property and not the attribute, as typing does, so the markup's own value and the
  // live one now differ.
  const use = (value: string) => {
    if (control().matches('[type=checkbox]')) control().checked = value === 'yes';
    else control().value = value;
  };
  show('yes', 'Было');
  use('no');
  const used = control();
  // Only the label differs from the last draw. The field's markup is still "yes", so the "no" put
  // in by hand must survive.
  show('yes', 'Стало');
  expect(control()).toBe(used);
  expect(shown(used)).toBe('no');
  use('yes');
  show('no', 'Стало');
  show('yes', 'Стало');
  // Now the value set by hand and the next markup agree on "no". The step back to "yes" must still
  // show, although a used control no longer follows its attribute by itself.
  use('no');
  show('no', 'Стало');
  show('yes', 'Стало');
  expect(shown(used)).toBe('yes');
});

test('what was typed into one field does not turn up in another', () => {
  place(root, inp('a'));
  control().value = 'Анна';
  // Both fields are inputs in the same place, so reusing the node by position alone would carry
  // the typed name over.
  patch(root, inp('b'));
  expect($<HTMLInputElement>('#b', root)!.value).toBe('');
});

test('what was chosen about an item comes back with it, whatever day is proposed by then, but no option that is gone', () => {
  const show = (id: string, day: string, ...sites: string[]) => {
    patch(root, aboutItem(id, html`${inp('day', '', day, 'date')}${inp('name', '', 'Имя')}${sel('site', sites)}`));
    return ['day', 'name', 'site'].map((name) => $<HTMLInputElement>(`#${name}`, root)!);
  };
  const values = (fields: HTMLInputElement[]) => fields.map(({ value }) => value);
  const [day, name, site] = show('1', '2030-01-01', 'a', 'b');
  // The name is emptied on purpose: an empty field is a choice too and must not fall back to the
  // proposed "Имя".
  [day.value, name.value, site.value] = ['2030-05-05', '', 'b'];
  expect(values(show('2', '2030-01-01', 'a', 'b'))).toEqual(['2030-01-01', 'Имя', 'a']);
  // Item 1 is now offered 2030-01-02, yet the day chosen earlier, 2030-05-05, wins.
  expect(values(show('1', '2030-01-02', 'a', 'b'))).toEqual(['2030-05-05', '', 'b']);
  // From here "b" is no longer an option, so the remembered site cannot return and the select
  // shows "a".
  show('2', '2030-01-02', 'a');
  expect(values(show('1', '2030-01-02', 'a'))).toEqual(['2030-05-05', '', 'a']);
});

test('the focus outlives what had it', () => {
  const focused = () => document.activeElement?.textContent;
  // Lets the root take the focus by script, as the last resort when nothing inside can.
  root.tabIndex = -1;
  place(root, html`<p>${btn('Принять', { a: 'accept' })}</p>`);
  $('button', root)!.focus();
  // The text and the parent are new; the action "accept" is what the two buttons share.
  patch(root, html`<footer>${btn('Принять снова', { a: 'accept' })}</footer>`);
  expect(document.activeElement).toBe($('button', root));
  patch(root, html`<footer>Принято</footer>`);
  expect(document.activeElement).toBe($('footer', root));

  const inItem = (id: string, inside: Markup) => patch(root, aboutItem(id, inside));
  inItem('1', html`<p>${btn('Принять', { a: 'accept' })}</p>`);
  $('button', root)!.focus();
  inItem('1', html`<footer>${btn('Принять снова', { a: 'accept' })}</footer>`);
  expect(document.activeElement).toBe($('button', root));
  // The same action, but for another item: the focus goes to the root and not to a button that
  // would accept something else.
  inItem('2', btn('Принять другое', { a: 'accept' }));
  expect(document.activeElement).toBe(root);

  patch(root, btn('Дальше', { a: 'next' }));
  $('button', root)!.focus();
  // A disabled button cannot be focused, so the root takes over here as well.
  patch(root, btn('Дальше', { a: 'next', disabled: true }));
  expect(document.activeElement).toBe(root);

  const rows = (...ids: string[]) =>
    patchItems(
      root,
      ids.map((id) => html`<div tabindex="0" data-id="${id}">${id}</div>`),
    );
  rows('1', '2', '3');
  $('[data-id="2"]', root)!.focus();
  // Row 2 goes and the row after it, 3, gets the focus. When 3 goes as the last row, the one
  // before it does.
  rows('1', '3');
  expect(focused()).toBe('3');
  rows('1');
  expect(focused()).toBe('1');
});

test.each([
  html`
    <p>Найдено: 1</p>
    <input>`,
  html`<p>1</p><input>`,
])('text that comes or goes before elements leaves them as they are', (first) => {
  place(root, first);
  // `children` skips text nodes, so the input is the second entry with or without white space
  // around it.
  const [, input] = root.children;
  patch(root, html`<p>2</p> <input>`);
  patch(root, html`Найдено <p>3</p><input>`);
  expect(root.lastChild).toBe(input);
});

test('in a list of things to decide, the next one takes the focus over, but not its button', () => {
  const draw = (...ids: string[]) =>
    patch(
      root,
      html`<div>${ids.map((id) => html`<article data-id="${id}">${id}${btn('Принять', { a: 'accept', data: { id } })}</article>`)}</div>`,
    );
  draw('1', '2', '3');
  $('[data-id="2"] button', root)!.focus();
  // The repeated list checks that drawing the same again leaves the focus on 3. Then 3 goes with
  // nothing after it, and 1 inherits. The match is on the article, so the focus must not sit on a
  // button.
  for (const [left, heir] of [
    [['1', '3'], '3'],
    [['1', '3'], '3'],
    [['1'], '1'],
  ] as const) {
    draw(...left);
    expect((document.activeElement as HTMLElement).matches(`article[data-id="${heir}"]`)).toBe(true);
  }
});

test('whatever stood there before, a patched element holds what the markup says', () => {
  // A fixed seed, so a failing round comes up again in the next run.
  const next = rnd(5);
  const any = (n: number) => Math.floor(next() * n);
  // `list` and `piece` call each other with the depth falling by one. `list(2)` therefore nests at
  // most three elements deep, the innermost holding a single letter.
  const list = (depth: number): Markup[] => Array.from({ length: any(6) }, () => piece(depth));
  const piece = (depth: number): Markup => {
    const inside = depth ? list(depth - 1) : 'абв'[any(3)];
    // Two pieces in three get an id, out of only four, so siblings often share one and duplicates
    // are tested as well.
    const id = any(3) > 0 && html` data-id="${any(4)}"`;
    return any(2) ? html`<div${id}>${inside}</div>` : html`<b${id} class="${any(3)}">${inside}</b>`;
  };
  const items = element(html`<div></div>`);
  // Neither element is cleared between rounds: each round patches the leftovers of the one before.
  for (let i = 0; i < 1000; i++) {
    const now = list(2);
    patch(root, html`${now}`);
    patchItems(items, now);
    // The yardstick is the same markup parsed into a new element, with no earlier content to
    // influence it.
    const { innerHTML } = element(html`<div>${now}</div>`);
    expect([root.innerHTML, items.innerHTML]).toEqual([innerHTML, innerHTML]);
  }
});

test.each([0, 1, 3])('%i items take the place of whatever was drawn there in another way', (count) => {
  const items = Array.from({ length: count }, (_, i) => html`<p>${i}</p>`);
  place(root, html`<b>а</b><b>б</b>`);
  patchItems(root, items);
  expect(root.innerHTML).toBe(String(html`${items}`));
});

test('what somebody has unfolded stays so', () => {
  const show = (text: string) => patch(root, html`<details><summary>Ещё</summary>${text}</details>`);
  show('Было');
  $<HTMLDetailsElement>('details', root)!.open = true;
  // The markup never mentions `open`, so the patch may change the text but not fold the element.
  show('Стало');
  expect($('details[open]', root)!.textContent).toBe('ЕщёСтало');
});

test.each<[string, (el: HTMLElement) => void]>([
  ['another text', (p) => (p.firstChild!.textContent = 'Другое')],
  ['another attribute', (p) => p.setAttribute('class', 'on')],
  ['something more', (p) => p.after('ещё')],
  ['something less', (p) => p.remove()],
])('markup that comes again and again puts right what has %s since', (_, use) => {
  const show = () => patch(root, html`<p>Итого: 5&nbsp;₽</p><input value="1">`);
  show();
  const { innerHTML } = root;
  // The markup is identical each time, so skipping the work because nothing changed in it would
  // leave the damage. Repeating shows that a repaired tree can be repaired again.
  for (let i = 0; i < 3; i++) {
    use($('p', root)!);
    show();
    expect(root.innerHTML).toBe(innerHTML);
  }
});
