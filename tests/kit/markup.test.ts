/*
 * Checks the functions that build pieces of markup: fields, tables, bars, rings, charts and
 * labels. Most tests turn the result into real elements with `element` and read what a browser
 * makes of it, while a few compare the raw `text`. The recurring concerns are escaping, the limits
 * of scales, values of zero or none, and what is read aloud. Colours depend on the theme of the
 * page, which is therefore set to light before each test.
 */
import { beforeEach, expect, test } from 'vitest';
import {
  $$,
  av,
  avs,
  btn,
  delta,
  element,
  field,
  funnelHTML,
  hbars,
  heatHTML,
  html,
  ic,
  inkOn,
  inp,
  inSentence,
  type Markup,
  named,
  pill,
  prog,
  ring,
  seg,
  sel,
  seqColor,
  sparkSVG,
  stp,
  tableHTML,
  tabsHTML,
  txa,
} from '#kit';

/**
 * Holds what could break out of each context: a tag, both kinds of quotes and an ampersand. The
 * last one also reveals escaping that is done twice.
 */
const EVIL = `<img src=x onerror="alert(1)">'&`;

beforeEach(() => {
  document.documentElement.dataset.theme = 'light';
});

test('texts of people stay texts in every place that takes them', () => {
  const places: Markup[] = [
    btn(EVIL, { title: EVIL, data: { id: EVIL } }),
    pill(EVIL),
    field(EVIL, inp('a', EVIL, EVIL), EVIL),
    txa('b', EVIL, EVIL),
    sel('c', [EVIL, [EVIL, EVIL]], EVIL),
    seg([[EVIL, EVIL]], EVIL, 'segv'),
    tableHTML([{ l: EVIL, k: 'name' }], [{ name: EVIL }]),
    hbars([{ l: EVIL, v: 1 }]),
    heatHTML([EVIL], [EVIL], [[1]], { fmt: () => EVIL, showV: true }),
  ];
  // The browser's parser is the judge: one place without escaping would create an `img`. The exact
  // comparisons below catch texts that were changed instead of kept.
  const page = element(html`<div>${places}</div>`);
  expect(page.querySelector('img')).toBeNull();
  expect(page.querySelector('button')?.title).toBe(EVIL);
  expect(page.querySelector('input')?.value).toBe(EVIL);
  expect(page.querySelector('textarea')?.value).toBe(EVIL);
  expect(page.querySelector('td')?.textContent).toBe(EVIL);
});

test('a text field keeps a first empty line', () => {
  // The HTML parser drops a line break that directly follows the opening `textarea` tag, so the
  // markup has to allow for it or the first empty line is lost.
  expect(element<HTMLTextAreaElement>(txa('a', '', '\nвторая')).value).toBe('\nвторая');
});

test('a choice is found by its text, whatever the type of its value', () => {
  // The choices are the numbers 1 and 2, the chosen value is the string "2", as it would come from
  // an attribute.
  const chosen = element(
    seg(
      [
        [1, 'Один'],
        [2, 'Два'],
      ],
      '2',
      'segv',
    ),
  ).querySelectorAll('.on');
  expect([...chosen].map((el) => el.textContent)).toEqual(['Два']);
  expect(element<HTMLSelectElement>(sel('a', [1, 2, 3], '3')).value).toBe('3');
});

test('a tab shows a count of zero and none when there is no count', () => {
  const tabs = element(
    tabsHTML(
      [
        ['a', 'Все', 0],
        ['b', 'Мои'],
      ],
      'a',
      'crm',
    ),
  );
  // Zero is falsy, so a plain truth check on the count would wrongly drop the "0".
  expect([...tabs.children].map((tab) => tab.querySelector('.cnt')?.textContent)).toEqual(['0', undefined]);
});

test('an unknown icon is a circle', () => {
  expect(ic('no such icon').text).toBe(ic('circle').text);
});

test('a change is good news when it goes the wanted way', () => {
  // The second argument says whether a rise is wanted. No change counts as good by default, and
  // `false` turns the judgement round.
  const isGood = (value: number, good?: boolean) => element(delta(value, good)).classList.contains('ok');
  expect([isGood(5), isGood(0), isGood(-5), isGood(5, false), isGood(-5, false)]).toEqual([
    true,
    true,
    false,
    false,
    true,
  ]);
});

test('a change is told in percent, or in its own unit', () => {
  const texts = [delta(-6), delta(2.1, true, 'п.п.')].map((change) => element(change).textContent);
  expect(texts).toEqual(['−6,0%', '+2,1 п.п.']);
});

// The limits 70 and 85 belong to the better colour, and values just below them to the worse one.
test.each([
  [69.9, '--bad-mark'],
  [70, '--warn-mark'],
  [84.9, '--warn-mark'],
  [85, '--good-mark'],
])('a ring of %d has the colour %s', (value, color) => {
  expect(ring(value).text).toContain(`var(${color})`);
});

test('a ring beyond 100 is full and says its number', () => {
  const full = element(ring(120));
  expect(full.textContent?.trim()).toBe('120');
  // An offset of zero draws the whole circle. The arc is limited at 100, the number beside it is
  // not.
  expect(full.querySelector('[stroke-dashoffset]')?.getAttribute('stroke-dashoffset')).toBe('0.0');
});

test('the scale runs from its first colour to its last, the other way in the dark', () => {
  // Values outside 0 to 1 take the colour at the nearer end. In the dark theme the scale starts
  // dark, so that low values stay close to the background.
  expect([seqColor(-1), seqColor(0.5), seqColor(2)]).toEqual(['#cde2fb', '#3987e5', '#0d366b']);
  document.documentElement.dataset.theme = 'dark';
  expect([seqColor(0), seqColor(1)]).toEqual(['#142847', '#9ec5f4']);
});

test('text on a colour is dark or light, whichever can be read', () => {
  expect([inkOn('#86b6ef'), inkOn('#2a78d6')]).toEqual(['#0E1220', '#FFFFFF']);
});

/**
 * Bars are `i` elements with an inline width in percent; `parseFloat` drops the sign.
 */
const widths = (markup: Markup) =>
  [...element(markup).querySelectorAll('i')].map((bar) => Number.parseFloat(bar.style.width));

test('bars and steps of nothing show nothing', () => {
  expect(
    widths(
      hbars([
        { l: 'а', v: 0 },
        { l: 'б', v: 0 },
      ]),
    ),
  ).toEqual([0, 0]);
  const funnel = element(
    funnelHTML([
      { l: 'а', v: 0 },
      { l: 'б', v: 0 },
    ]),
  );
  // Dividing by a first step of 0 must give 0%, not NaN. The first step has nothing before it and
  // shows no share.
  expect([...funnel.children].map((step) => step.textContent)).toEqual(['а0', 'б00%']);
});

test('bars are measured against the largest value or a given maximum', () => {
  const items = [
    { l: 'а', v: 50 },
    { l: 'б', v: 20 },
  ];
  expect(widths(hbars(items))).toEqual([100, 40]);
  expect(widths(hbars(items, { max: 200 }))).toEqual([25, 10]);
  // A maximum of 0 counts as none given, so the largest value, 50, is the measure again: 20 of 50
  // is 40%.
  expect(widths(hbars(items, { max: 0 }))).toEqual([100, 40]);
});

test('a step of a funnel tells what it keeps of the one before and stays visible', () => {
  const steps = [
    { l: 'а', v: 1000 },
    { l: 'б', v: 500 },
    { l: 'в', v: 10 },
  ];
  // The third bar would be 1% of the first, 10 of 1000, and is raised to 8 to stay visible. Its
  // text still tells the true share of the step before: 10 of 500 is 2%.
  expect(widths(funnelHTML(steps))).toEqual([100, 50, 8]);
  expect(element(funnelHTML(steps)).lastElementChild?.lastElementChild?.textContent).toBe('2%');
});

test('equal values of a heat map take the first colour, missing ones none', () => {
  // With equal values the span between least and largest is 0, which must not end in a division by
  // zero. The missing value has no `data-tt`, so two cells are found for three columns.
  const cells = element(heatHTML(['а'], ['1', '2', '3'], [[7, 7, null]])).querySelectorAll<HTMLElement>('[data-tt]');
  expect([...cells].map((cell) => cell.dataset.ttc)).toEqual(['#cde2fb', '#cde2fb']);
  // The least value of 0 is used as given, while a largest value of 0 gives way to the data, here
  // 10. So 5 lies at 0.5.
  const fixed = element(heatHTML(['а'], ['1', '2'], [[5, 10]], { min: 0, max: 0 })).querySelector<HTMLElement>(
    '[data-tt]',
  );
  expect(fixed?.dataset.ttc).toBe(seqColor(0.5));
});

test('a flat small line lies at the bottom, and one value makes none', () => {
  // At a height of 28 the line runs at 25, which leaves 3 at the bottom, and from 3 to 93 across
  // the width of 96.
  expect(sparkSVG([4, 4], 96, 28, 'red', false).text).toContain('M3.0,25.0L93.0,25.0');
  expect(sparkSVG([4]).text).toBe('');
});

test('the state of a running system', () => {
  expect([stp('ok'), stp('err')].map((state) => element(state).textContent)).toEqual(['В норме', 'Сбой']);
});

test('a job title or a note inside a sentence keeps abbreviations and names', () => {
  const titles = ['CEO холдинга', 'IT-директор', 'Mirel строит маршрут', 'Менеджер по продажам', undefined];
  // The first letter is lowered only in the fourth title. Capitals within the first word or a name
  // in Latin letters keep a title as it is, and a missing one becomes an empty text.
  expect(titles.map(inSentence)).toEqual([...titles.slice(0, 3), 'менеджер по продажам', '']);
});

test('a person’s monogram is read out as the name, unless that stands beside it', () => {
  // Imitates what a screen reader would say: nothing for hidden elements, else the label, else the
  // text.
  const heard = (markup: Markup) =>
    $$('.av, b', element(markup)).map((el) => (el.ariaHidden ? '' : (el.ariaLabel ?? el.textContent)));
  const [anna, ilya] = ['Анна Соколова', 'Илья Морозов'];
  expect(heard(named(av(anna), anna))).toEqual(['', anna]);
  expect(heard(avs([anna, ilya]))).toEqual([anna, ilya]);
});

test('a bar says what it measures, and nothing beside its number', () => {
  const bar = element(prog(41.6, 'ok', false, 'Собрано'));
  // The value read aloud is a whole number, so 41.6 becomes 42. Without a label the bar has no
  // role and is hidden, as the number beside it says the same.
  expect([bar.role, bar.ariaLabel, bar.ariaValueNow]).toEqual(['progressbar', 'Собрано', '42']);
  const mute = element(prog(41.6));
  expect([mute.role, mute.ariaHidden]).toEqual([null, 'true']);
});
