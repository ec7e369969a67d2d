/*
 * Checks how an assistant's answer in plain text with light marks becomes markup, both whole
 * through `lmMd` and letter by letter through `lmGrowing`. Output goes through `brief`, which cuts
 * a link down to its action, argument and id so that expectations stay readable. Links depend on
 * shared state, namely the filled job list, the CRM levels, the screen's permission and the role
 * being tried, so hooks set these up and put them back around each test.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { lmGrowing, lmMd } from '#assistant/model/written.ts';
import { PERMS } from '#data';
import { html, type Markup } from '#kit';
import { XS } from '#records';
import { MODS } from '#shell';
import { fill, job } from '../records/list-screen.ts';

/**
 * A copy taken before any test runs; the array itself is changed by a test and needs the old
 * values back.
 */
const levels = [...PERMS.CRM];
beforeEach(() => fill([{ id: 'Р:7:1', name: 'Ремонт', st: 'new' }]));
afterEach(() => {
  XS.asRole = null;
  // Replaces the entries inside the same array, because other modules hold a reference to it and
  // would not see a new one.
  PERMS.CRM.splice(0, levels.length, ...levels);
  MODS.jobs!.perm = null;
});

/** Markup in which a link shows only what it does. */
const brief = (elements: readonly Markup[]) =>
  String(html`${elements}`)
    .replace(/<span.*?data-a="(\w+)" data-\w+="(.*?)"(?: data-id="(.*?)")?>/g, '<$1 $2 $3>')
    .replaceAll('</span>', '</>');
const read = (text: string) => brief(lmMd(text).html);

test.each<[about: string, text: string, shown: string]>([
  ['paragraphs', 'Выручка\r\nвыросла\n\n\nна 12 %', '<p>Выручка<br>выросла</p><p>на 12\u00a0%</p>'],
  [
    'lists end a paragraph',
    'Долги:\n- Арт\n  • Бриз\nИтого',
    '<p>Долги:</p><ul><li>Арт</li><li>Бриз</li></ul><p>Итого</p>',
  ],
  [
    'a loose list keeps counting',
    '1. Счёт\n\n2) Акт',
    '<ol start="1"><li>Счёт</li></ol><ol start="2"><li>Акт</li></ol>',
  ],
  [
    'what only looks like a list',
    '-5 % к маю\n2.4 млн ₽\nи всё',
    '<p>-5\u00a0% к маю</p><p>2.4\u00a0млн\u00a0₽</p><p>и всё</p>',
  ],
  [
    'a table without heads',
    '| A | **B** |\n|:--|---|\n| 1 |  |',
    '<div class="tw"><table class="tbl dense"><tr><td>A</td><td><b>B</b></td></tr><tr><td>1</td><td></td></tr></table></div>',
  ],
  [
    'code, as it stands',
    'Так:\n```sql\nselect 5 % 2\n\n  - **x**\n```\n- Арт ```x```',
    '<p>Так:</p><pre>select 5 % 2\n\n  - **x**</pre><ul><li>Арт <code>x</code></li></ul>',
  ],
  ['headings', '### Итоги\n#1', '<p><b>Итоги</b></p><p>#1</p>'],
  [
    'markup is text',
    '<img src=x onerror=alert(1)> `<b>` **"&**',
    '<p>&lt;img src=x onerror=alert(1)&gt; <code>&lt;b&gt;</code> <b>&quot;&amp;</b></p>',
  ],
  [
    'links in bold text, bold links',
    '**см. [Р](rec:job:Р:7:1)** [**все**](go:jobs)',
    '<p><b>см. <lmRec job Р:7:1>Р</></b> <aiAct go:jobs ><b>все</b></></p>',
  ],
  ['an attribute of its own', '[x](ask:"onclick="a)', '<p><aiAct ask:&quot;onclick=&quot;a >x</></p>'],
  [
    'links that lead nowhere',
    '[А](rec:job:Р-9) [Б](go:jobs.map) [В](rec:constructor:1) [Г](https://a.ru/?b)',
    '<p>А Б В Г</p>',
  ],
  [
    'what is no link',
    `[два слова](ask:Кто должен) [${'я'.repeat(81)}](go:jobs)`,
    `<p>[два слова](ask:Кто должен) [${'я'.repeat(81)}](go:jobs)</p>`,
  ],
  ['half-written marks', '**жир `код [ссылка](go:jo', '<p>**жир `код [ссылка](go:jo</p>'],
])('%s', (_about, text, shown) => expect(read(text)).toBe(shown));

test('a link to what the role may not see is only text', () => {
  job.perm = MODS.jobs!.perm = 'CRM';
  PERMS.CRM[3] = 'none';
  // Without this check the next one could pass simply because these links never worked.
  expect(read('[Р](rec:job:Р:7:1) [все](go:jobs)')).toContain('</>');
  XS.asRole = 3;
  expect(read('[Р](rec:job:Р:7:1) [все](go:jobs)')).toBe('<p>Р все</p>');
});

test('questions that may follow become buttons, wherever they stand', () => {
  const { html, acts, plain } = lmMd('>> Кто? | | Где?|Когда?|Почему?\nДолг\n  >> Что дальше?\n');
  // The empty part between two bars gives no button and neither does `Почему?`, the fifth part,
  // yet the later line still adds its own.
  expect(acts.map(([, does]) => does)).toEqual(['ask:Кто?', 'ask:Где?', 'ask:Когда?', 'ask:Что дальше?']);
  expect([brief(html), plain]).toEqual(['<p>Долг</p>', 'Долг']);
  expect(read('>> Кто?')).toBe('<p></p>');
});

test('an answer that grows letter by letter ends as the whole one, and shows no mark that is only begun', () => {
  const text =
    'Итог:\n- **Арт**\n- Бриз\n\n\n1. Счёт\n\n2. Акт\n\n| a | b |\n|---|---|\n\n```\nx\n\ny\n```\n\n## Всё\n>> Кто?';
  const grow = lmGrowing();
  // One `grow` receives every prefix in order, as it would while an answer arrives.
  const steps = Array.from(text, (_, i) => brief(grow(text.slice(0, i + 1))));
  expect(steps.at(-1)).toBe(read(text));
  // A paragraph that opens with a list, table, heading or question mark, or with a digit, would be
  // a mark shown too early; no real paragraph in the text starts so.
  expect(steps.filter((step) => /<p>(?:[-|#>]|\d)/.test(step))).toEqual([]);
});

test('the time to read an answer grows with its length and no faster, whatever it repeats', () => {
  for (const mark of ['[', '**', '`', '*', '[a](http:', '[a](go:', '- ', '1. ', ' ']) {
    // Each text is about 200 000 characters long, so work that grew with the square of the length
    // would run far past the limit.
    const text = mark.repeat(200_000 / mark.length);
    const start = performance.now();
    lmMd(`${text}x`);
    lmGrowing()(text);
    expect(performance.now() - start, mark).toBeLessThan(2000);
  }
});
