/*
 * Works the article editor as a person would, with real keys, clicks and pasted content, and
 * compares the resulting markup with what is expected. Most tests first empty the article and
 * paste a small text, then select words, press a tool and read the article back without what the
 * editor adds for itself. The article is drawn before it can be written in, so after each opening
 * the tests wait until it is editable. Later tests cover what is kept: drafts, undo steps and
 * publication settings for each post, across tabs, redraws and a reset of the demo data.
 */
import { beforeAll, beforeEach, describe, expect, test } from 'vitest';
import { cdp, page, userEvent } from 'vitest/browser';
import { $, $$, S } from '#kit';
import '#kit/styles.css';
import '#modules/cms/cms.ts';
import { linkTo } from '#modules/cms/editor/link.ts';
import '#modules/styles.css';
import '#record-types/content/post.ts';
import { DB, demoValue, xGet, xOpen, xUpdate } from '#records';
import '#records/styles.css';
import { go, refresh } from '#shell';
import '#shell/styles.css';
import { start } from '../page/start.ts';

/**
 * Asks the page anew each time, because opening another tab and coming back draws the article
 * again and a kept element would be out of date.
 */
const article = () => $('.article')!;
const keys = (text: string) => userEvent.keyboard(text);
const undo = () => keys('{Control>}z{/Control}');
const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
const pressed = () => $$('.tools [aria-pressed=true]').map(({ title }) => title);
const field = (id: string) => $<HTMLInputElement>(`#${id}`)!;
/** What the article holds, without what the editor adds for the cursor. */
const written = () => article().innerHTML.replace(/<br class[^>]*>| class=""/g, '');
const isReady = () => expect.poll(() => article().isContentEditable).toBe(true);
/**
 * Rounded to whole pixels, so that fractions of one do not count as a jump.
 */
const places = () => [...article().children].map((block) => Math.round(block.getBoundingClientRect().top));

/**
 * Sends the article a paste event made by hand, so no real clipboard is needed. The HTML part is
 * left out when empty, which makes it a paste of plain text alone. The event has to be cancelable
 * for the editor to be able to stop the browser's own handling.
 */
function paste(html: string, plain = ''): void {
  const clipboardData = new DataTransfer();
  clipboardData.setData('text/plain', plain);
  if (html) clipboardData.setData('text/html', html);
  article().dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
}

/** Begins with an empty article and pastes something there. */
async function begin(html: string, plain?: string): Promise<void> {
  article().focus();
  // The emptying and the paste go through the editor like any other input, so undo can lead back
  // past them.
  await keys('{Control>}a{/Control}{Backspace}');
  paste(html, plain);
}

/** Selects words of the article. The editor hears of it a moment later. */
async function select(words: string): Promise<void> {
  article().focus();
  const texts = document.createTreeWalker(article(), NodeFilter.SHOW_TEXT);
  // The loop has no body: it stops at the first text node that holds the words. They must
  // therefore lie within one node, not partly in bold for example. Words found nowhere give an
  // offset of -1, which setBaseAndExtent refuses with an error.
  while (texts.nextNode() && !texts.currentNode.textContent!.includes(words));
  const at = texts.currentNode.textContent!.indexOf(words);
  getSelection()!.setBaseAndExtent(texts.currentNode, at, texts.currentNode, at + words.length);
  // The browser reports a changed selection in an event of its own, after this code has run. A
  // button pressed before that would still act on the old selection.
  await new Promise((heard) => setTimeout(heard, 30));
}

beforeAll(async () => {
  await DB.init();
  // Lines break elsewhere once the letters are those of the page.
  await Promise.all([...document.fonts].map((font) => font.load()));
});

beforeEach(async () => {
  DB.reset();
  start('cms', { tab: 'editor', mini: false, post: '' });
  // Keys sent before this would find an article that does not take them yet.
  await isReady();
});

test('once one can write in the article, it stands as it stood before', async () => {
  go('cms', 'seo');
  go('cms', 'editor');
  const before = places();
  // Shows that the places above were really measured before the editor took over; otherwise the
  // comparison would be of the editor with itself.
  expect(article().isContentEditable).toBe(false);
  await isReady();
  expect(places()).toEqual(before);
});

test('each button gives the selected words its look and takes it back, and Ctrl+Z does so step by step', async () => {
  await begin('<p>раз два</p>');
  await select('два');
  // The first three looks belong to the selected word alone, the others to the whole paragraph
  // around it, although only one word is selected.
  const looks = [
    ['Жирный', '<p>раз <strong>два</strong></p>'],
    ['Курсив', '<p>раз <em>два</em></p>'],
    ['Подчёркнутый', '<p>раз <u>два</u></p>'],
    ['Заголовок 1', '<h1>раз два</h1>'],
    ['Заголовок 2', '<h2>раз два</h2>'],
    ['Цитата', '<blockquote>раз два</blockquote>'],
    ['Список', '<ul><li><p>раз два</p></li></ul>'],
    ['Нумерованный список', '<ol><li><p>раз два</p></li></ol>'],
  ];
  for (const [name, look] of looks) {
    await press(name);
    // The selection must outlast the button, since the second press relies on it to take the look
    // back from the same word.
    expect([written(), pressed(), String(getSelection())]).toEqual([look, [name], 'два']);
    await press(name);
    expect([written(), pressed(), document.activeElement]).toEqual(['<p>раз два</p>', [], article()]);
  }
  // Eight looks put on and taken off are sixteen steps, undone from the last. The first undo of
  // each pair brings a look back, the second removes it, which is why the list is walked in
  // reverse.
  for (const [, look] of looks.reverse()) {
    await undo();
    expect(written()).toBe(look);
    await undo();
    expect(written()).toBe('<p>раз два</p>');
  }
});

test('a command is a step of its own between what is typed before and after it', async () => {
  await begin('<p>раз</p>');
  await keys(' два');
  // With a bare cursor this changes no text, only the look of what is typed next, and so makes no
  // undo step. The three undos take back the last words, then the heading, then the bold word
  // typed before it.
  await press('Жирный');
  await keys(' три');
  await press('Заголовок 2');
  await keys(' четыре');
  const steps = [];
  for (let i = 0; i < 3; i++) {
    await undo();
    steps.push(written());
  }
  expect(steps).toEqual([
    '<h2>раз два<strong> три</strong></h2>',
    '<p>раз два<strong> три</strong></p>',
    '<p>раз два</p>',
  ]);
});

test('Ctrl+Z takes back a paragraph, a paste and a deletion each by itself, and of a long sentence its last words', async () => {
  const sentence = 'Курьер видит следующий адрес, а не весь список заказов';
  await begin('<p>раз</p>');
  await keys(`{Enter}два{Enter}`);
  paste('', 'три');
  // Marks the last three of the four letters in the line and deletes them, which leaves one.
  await keys('4{Shift>}{ArrowLeft}{ArrowLeft}{ArrowLeft}{/Shift}{Delete}');
  const steps = [];
  for (let i = 0; i < 6; i++) {
    // The state is noted before each undo, so the list begins with the finished text and goes back
    // step by step: deletion, typed digit, paste, new paragraph, word.
    steps.push([...article().children].map((block) => block.textContent).join('/'));
    await undo();
  }
  expect(steps).toEqual(['раз/два/т', 'раз/два/три4', 'раз/два/три', 'раз/два/', 'раз/два', 'раз/']);
  await begin('', '-');
  await keys(sentence);
  await undo();
  // What is left, followed by a space, must stand at the very start of what was typed. So undo
  // stopped at the end of a word, and it did take something away, since no space follows the full
  // sentence.
  expect(`-${sentence}`.indexOf(`${article().textContent} `)).toBe(0);
  expect(article().textContent.length).toBeGreaterThan(20);
});

test('the keys work in the Russian layout, and mean nothing else then', async () => {
  const type = async (key: string, code: string) => {
    // The key carries the Russian letter while the codes name the place on the keyboard: for B the
    // code is 66, whatever letter the layout puts there. The events go through the browser's
    // debugging protocol, where modifier 2 is Ctrl.
    const event = { key, code: `Key${code}`, windowsVirtualKeyCode: code.charCodeAt(0), modifiers: 2 };
    for (const type of ['rawKeyDown', 'keyUp'] as const) await cdp().send('Input.dispatchKeyEvent', { type, ...event });
  };
  await begin('<p>раз два</p>');
  await select('два');
  for (const [key, code] of ['иB', 'шI', 'гU']) await type(key, code);
  // The side menu must not have folded along with it: S.mini is still the false that was set at
  // the start.
  expect([written(), S.mini]).toEqual(['<p>раз <strong><em><u>два</u></em></strong></p>', false]);
  await type('я', 'Z');
  expect(written()).toBe('<p>раз <strong><em>два</em></strong></p>');
  await type('л', 'K');
  // Exactly one dialog is open, the one for links, so the same keys set off nothing else that
  // opens a dialog.
  expect($$('[role=dialog]').map((el) => el.ariaLabel)).toEqual(['Ссылка']);
});

test('without a mouse: from the words to a button and on writing', async () => {
  await begin('<p>раз два</p>');
  await select('два');
  $('.tools [title=Жирный]')!.focus();
  // Enter presses the focused button and the focus goes back to the words. The arrow then leaves
  // the selection at its right end, where typing goes on in bold.
  await keys('{Enter}{ArrowRight}!');
  expect(written()).toBe('<p>раз <strong>два!</strong></p>');
});

test('lists: lines go in and out by Tab, and everything that is selected becomes one list', async () => {
  const mixed = '<p>а</p><ul><li><p>б</p></li><li><p>в</p></li></ul><p>г</p>';
  await begin(mixed);
  await select('в');
  // The first Tab puts the item under the one above. The second finds no item beside it to go
  // under and changes nothing. The new line begins on the inner level, and Shift+Tab brings it one
  // level out.
  await keys('{Tab}{Tab}{End}{Enter}д{Shift>}{Tab}{/Shift}');
  expect(written()).toBe('<p>а</p><ul><li><p>б</p><ul><li><p>в</p></li></ul></li><li><p>д</p></li></ul><p>г</p>');
  await keys('{Control>}a{/Control}');
  // Inner levels are given up here: paragraphs, items and inner items become five lines of one
  // numbered list, and a second press turns them all into paragraphs.
  await press('Нумерованный список');
  expect(written()).toBe(`<ol>${[...'абвдг'].map((line) => `<li><p>${line}</p></li>`).join('')}</ol>`);
  await press('Нумерованный список');
  expect(written()).toBe('<p>а</p><p>б</p><p>в</p><p>д</p><p>г</p>');
});

// Each row holds a name, the pasted list, the words whose line is meant, the keys, and the result
// in the short form made at the end of the test. Home and End turn the selection into a cursor at
// either end of the line, because joining depends on where exactly it stands.
test.each([
  ['an empty item ends its list', '<ul><li>а</li><li>б</li></ul>', 'б', '{End}{Enter}{Backspace}в', '<ul>а б</ul>в'],
  [
    'an empty inner item goes a level out',
    '<ul><li>а<ul><li>б</li></ul></li></ul>',
    'б',
    '{End}{Enter}{Backspace}в',
    '<ul>а <ul>б</ul> в</ul>',
  ],
  ['the first item leaves its list', '<ul><li>а</li><li>б</li></ul>', 'а', '{Home}{Backspace}', 'а <ul>б</ul>'],
  ['an item joins the one above', '<ul><li>а</li><li>б</li><li>в</li></ul>', 'б', '{Home}{Backspace}', '<ul>аб в</ul>'],
  [
    'an item joins an inner one above',
    '<ul><li>а<ul><li>б</li></ul></li><li>в</li></ul>',
    'в',
    '{Home}{Backspace}',
    '<ul>а <ul>бв</ul></ul>',
  ],
  ['a paragraph joins the item above', '<ul><li>а</li></ul><p>б</p>', 'б', '{Home}{Backspace}', '<ul>аб</ul>'],
  [
    'lists with nothing between them are one',
    '<ol><li>а</li></ol><p>б</p><ol><li>в</li></ol>',
    'б',
    '{Home}{Backspace}',
    '<ol>аб в</ol>',
  ],
  ['Delete joins the next item', '<ul><li>а</li><li>б</li><li>в</li></ul>', 'а', '{End}{Delete}', '<ul>аб в</ul>'],
  [
    'Delete joins the first item below a paragraph',
    '<p>а</p><ul><li>б</li><li>в</li></ul>',
    'а',
    '{End}{Delete}',
    'аб <ul>в</ul>',
  ],
  ['a heading below an empty paragraph stays one', '<p>а</p><h2>б</h2>', 'а', '{End}{Enter}{Delete}', 'а<h2>б</h2>'],
])('Backspace and Delete around lists: %s', async (_, html, words, pressed, expected) => {
  await begin(html);
  await select(words);
  await keys(pressed);
  // Shortens the markup so that the rows can be read: a space stands between two items and before
  // an inner list, and item and paragraph tags are dropped. Two items а and б followed by a
  // paragraph в become a list tag around "а б" with в behind it.
  const short = written()
    .replace(/<\/li><li>/g, ' ')
    .replace(/<\/p><(?=[uo]l)/g, ' <')
    .replace(/<\/?(p|li)>/g, '');
  expect(short).toBe(expected);
});

/** A line of a list as an office program copies it. */
const line = (list: string, sign: string, text: string) =>
  `<p class=MsoListParagraphCxSpMiddle style='text-indent:-18.0pt;mso-list:${list} lfo1'><![if !supportLists]><span style='font-family:Symbol'><span style='mso-list:Ignore'>${sign}<span style='font:7.0pt "Times New Roman"'>&nbsp;&nbsp;&nbsp; </span></span></span><![endif]>${text}<o:p></o:p></p>`;

// Every source marks the same things differently. In the web document the outer bold tag has
// normal weight and must not make anything bold, while a span of weight 700 does. In the browser
// edition each item comes in a list of its own, so the depth has to be taken from the level given
// on the item, and neighbours of one kind are put together again.
describe('what is pasted', () => {
  // In the first row, lists are plain paragraphs whose style tells the level and whose sign tells
  // the kind: a dot makes a bulleted list, "3." a numbered one that starts at 3. Signs before list
  // lines go, but the number of a heading stays as text. Comments, their marks and empty
  // paragraphs disappear. Cells of a table row are joined with a bar, unless one holds several
  // paragraphs, as in the row with tables and code: then each line stands for itself.
  test.each([
    [
      'from an office program',
      `<html xmlns:o="urn:schemas-microsoft-com:office:office"><head><meta name=Generator content="Office"><style><!-- p.MsoNormal {color:red} --></style></head><body lang=RU><!--StartFragment-->
      <p class=MsoTitle><span style='font-size:28.0pt;color:#C00000'>План<o:p></o:p></span></p>
      <h2 style='margin-top:12.0pt'><span style='mso-list:Ignore'>2.<span>&nbsp;&nbsp; </span></span><span style='font-family:"Times New Roman",serif'>Склад
и люди<o:p></o:p></span></h2>
      <p class=MsoNormal><a style='mso-comment-reference:И_1'>Срок</a><span class=MsoCommentReference><a class=msocomanchor href="#_msocom_1">[И1]</a></span> — май</p>
      <p class=MsoNormal><o:p>&nbsp;</o:p></p>
      <p class=MsoNormal style='line-height:150%'><span style='color:red'>Пишите <b>сразу</b> на <a href="https://tarvik.ru/a"><span style='text-decoration:underline'>сайт</span></a><o:p></o:p></span></p>
      ${line('l0 level1', '·', 'Сборка')}
      ${line('l0 level2', 'o', 'Полки')}
      ${line('l0 level1', '·', 'Выдача')}
      ${line('l1 level1', '3.', 'Курьер')}
      <table class=MsoTableGrid><tr><td><p class=MsoNormal>Зона<o:p></o:p></p></td> <td>Центр</td></tr></table>
      <div style='mso-element:comment-list'><hr class=msocomoff><div style='mso-element:comment'><p class=MsoCommentText>Уточнить</p></div></div><!--EndFragment--></body></html>`,
      '<h1>План</h1><h2>2. Склад и люди</h2><p>Срок — май</p><p>Пишите <strong>сразу</strong> на <a href="https://tarvik.ru/a">сайт</a></p>' +
        '<ul><li><p>Сборка</p><ul><li><p>Полки</p></li></ul></li><li><p>Выдача</p></li></ul>' +
        '<ol start="3"><li><p>Курьер</p></li></ol><p>Зона | Центр</p>',
    ],
    [
      'from an office program on the web',
      `<meta charset="utf-8"><b style="font-weight:normal" id="docs-guid"><h2 dir="ltr"><span style="font-weight:400">Итоги</span></h2><p><span style="font-weight:700">Важно</span></p><br><ul><li aria-level="1"><p role="presentation">один</p></li><ul><li aria-level="2"><p>два</p></li></ul></ul></b>`,
      '<h2>Итоги</h2><p><strong>Важно</strong></p><ul><li><p>один</p><ul><li><p>два</p></li></ul></li></ul>',
    ],
    [
      'from the browser edition of an office program',
      `<div class="OutlineElement"><p class="Paragraph" role="heading" aria-level="1"><span class="TextRun">План</span><span class="EOP">&nbsp;</span></p></div>
      ${[
        ['ul', 1, 1, 'Сборка'],
        ['ul', 2, 1, 'Полки'],
        ['ul', 1, 2, 'Выдача'],
        ['ol', 1, 1, 'Курьер'],
        ['ol', 1, 2, 'Дверь'],
      ]
        .map(
          ([list, level, place, text]) =>
            `<div class="ListContainerWrapper"><${list} role="list"><li role="listitem" data-aria-level="${level}" data-aria-posinset="${place}" class="OutlineElement"><p class="Paragraph"><span>${text}</span><span class="EOP">&nbsp;</span></p></li></${list}></div>`,
        )
        .join('')}`,
      '<h1>План</h1><ul><li><p>Сборка</p><ul><li><p>Полки</p></li></ul></li><li><p>Выдача</p></li></ul>' +
        '<ol><li><p>Курьер</p></li><li><p>Дверь</p></li></ol>',
    ],
    [
      'from tables and code',
      `<table><thead><tr><th>Зона</th><th>Срок</th></tr></thead><tbody><tr><td><p><b>Центр</b></p></td><td><p>2 ч</p></td></tr>
      <tr><td><p>раз</p><p>два</p></td><td>три</td></tr></tbody></table><pre>первая\nвторая</pre>`,
      '<p>Зона | Срок</p><p><strong>Центр</strong> | 2 ч</p><p>раз</p><p>два</p><p>три</p><p>первая<br>вторая</p>',
    ],
    [
      'from a page with code in it',
      `<div onclick="alert(1)"><img src="x:" onerror="window.ran = true"><blockquote><p>Раз</p><p>Два</p></blockquote><p style="color:red" onclick="alert(1)">Текст <a href="java&#10;script:alert(12345678901)">код</a> <a href="tel:+74951234567">звонок</a></p><script>window.ran = true</script></div>`,
      '<blockquote>Раз</blockquote><blockquote>Два</blockquote><p>Текст код <a href="tel:+74951234567">звонок</a></p>',
    ],
  ])('%s keeps its headings, lists and links, and nothing else', async (_, html, expected) => {
    // From the page with code, the link whose script address is split by a line feed keeps only
    // its text, while the telephone link stays. A quote of two paragraphs becomes two quotes.
    await begin(html);
    expect(written()).toBe(expected);
    // Neither the script nor the handler of the broken picture may have run, not even while the
    // pasted HTML was being read, and each of them would have left this mark.
    expect('ran' in window).toBe(false);
  });

  test('as plain text stays text', async () => {
    // Line ends of both kinds of character count as one, the blank line makes no empty paragraph,
    // and the tags are shown as typed.
    await begin('', 'Первая\r\nстрока\r\n\r\n<b>Вторая</b>');
    expect(written()).toBe('<p>Первая</p><p>строка</p><p>&lt;b&gt;Вторая&lt;/b&gt;</p>');
  });
});

test('lines pasted into a list become its items', async () => {
  await begin('<ul><li>раз!</li></ul>');
  await select('раз');
  // Leaves the selection at its right end, between the word and the exclamation mark. The first
  // pasted line then joins the text before the cursor and the last one takes the mark behind it.
  await keys('{ArrowRight}');
  paste('', ' два\nтри\nчетыре');
  expect(written()).toBe('<ul><li><p>раз два</p></li><li><p>три</p></li><li><p>четыре!</p></li></ul>');
});

test('a pasted picture changes nothing and says where pictures come from', async () => {
  await begin('<p>раз</p>');
  // The word is selected so that a paste which did go through would replace it and be noticed.
  await select('раз');
  const clipboardData = new DataTransfer();
  clipboardData.setData('text/html', '<img src="x:">');
  clipboardData.items.add(new File(['0'], 'Склад.png', { type: 'image/png' }));
  article().dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
  expect([written(), $$('.toast').at(-1)!.textContent]).toEqual([
    '<p>раз</p>',
    expect.stringContaining('из медиатеки'),
  ]);
});

test('links lead to sites, people and paths of the site, and nowhere else', () => {
  // Each key is what somebody types, each value the address made of it, with undefined for a
  // refusal. Blanks around it are cut off, a bare site name gets https, a mail address mailto, and
  // a telephone number loses its brackets and dashes. The digits inside the script address are a
  // full telephone number and must not turn it into one.
  const addresses = {
    'https://tarvik.ru/a?b=1#c': 'https://tarvik.ru/a?b=1#c',
    ' shop.tarvik.ru/catalog ': 'https://shop.tarvik.ru/catalog',
    '/blog/dostavka': '/blog/dostavka',
    'info@tarvik.ru': 'mailto:info@tarvik.ru',
    '+7 (901) 519-77-66': 'tel:+79015197766',
    'javascript:alert(79015197766)': undefined,
    ' JavaScript:alert(1)//https://tarvik.ru': undefined,
    'data:text/html,<script>alert(1)</script>': undefined,
    'file:///C:/Windows': undefined,
    '//tarvik.ru': undefined,
    'https://': undefined,
    каталог: undefined,
  };
  const typed = Object.keys(addresses);
  expect(Object.fromEntries(typed.map((address) => [address, linkTo(address)]))).toEqual(addresses);
});

test('a link is entered, refused when wrong, changed and taken away in the dialog', async () => {
  // Opens the dialog, enters an address and returns what the field held before, which shows what
  // the editor took to be the current link.
  const enter = async (address: string) => {
    await press('Ссылка');
    const before = $<HTMLInputElement>('.modal input')!.value;
    await userEvent.fill($('.modal input')!, address);
    await keys('{Enter}');
    return before;
  };
  await begin('<p>раз два три</p>');
  await select('два');
  // For words without a link the field offers the address of the shop. After the refusal the
  // dialog stays open, so the next address goes into the same field without pressing the button
  // again.
  expect(await enter('javascript:alert(1)')).toBe('https://shop.tarvik.ru/catalog');
  expect($('.modal .err')!.textContent).toContain('Подойдёт адрес сайта');
  await userEvent.fill($('.modal input')!, '/blog');
  await keys('{Enter}');
  expect([written(), String(getSelection())]).toEqual(['<p>раз <a href="/blog">два</a> три</p>', 'два']);
  // With the cursor somewhere in it, the link is the whole one.
  await keys('{ArrowRight}{ArrowLeft}');
  // The entries of the array are worked out in order, so the article is read only after the new
  // address is in.
  expect([await enter('tarvik.ru'), written()]).toEqual([
    '/blog',
    '<p>раз <a href="https://tarvik.ru">два</a> три</p>',
  ]);
  // An empty address takes the link away and leaves its words.
  expect([await enter(''), written()]).toEqual(['https://tarvik.ru', '<p>раз два три</p>']);
  await keys('{End} ');
  // With nothing selected there are no words to link, so the address itself is written into the
  // text. What is typed after it is no longer part of the link.
  await enter('info@tarvik.ru');
  await keys(' четыре');
  expect(written()).toBe('<p>раз два три <a href="mailto:info@tarvik.ru">info@tarvik.ru</a> четыре</p>');
  await begin('<p>раз <a href="/a">два</a></p><p><a href="/b">три</a> четыре <a href="/c">пять</a></p>');
  await keys('{Control>}a{/Control}');
  // With several links selected the field shows the first one, and clearing it removes all three,
  // over both paragraphs.
  expect([await enter(''), written()]).toEqual(['/a', '<p>раз два</p><p>три четыре пять</p>']);
});

test('a picture comes to the end, takes its caption, lets one write on below it and goes by Backspace', async () => {
  await begin('<p>раз</p>');
  await press('Изображение');
  const picture = (caption: string) => `<figure><figcaption>${caption}</figcaption></figure>`;
  expect(written()).toBe(`<p>раз</p>${picture('Изображение из медиатеки')}`);
  // The caption is selected as a whole, so typing replaces it. Enter in a caption then does not
  // split it but starts a paragraph below the picture.
  await select('Изображение из медиатеки');
  await keys('Склад{Enter}два');
  expect(written()).toBe(`<p>раз</p>${picture('Склад')}<p>два</p>`);
  // No button makes a heading or a quote of it.
  await keys('{Control>}a{/Control}');
  await press('Цитата');
  expect(written()).toBe(`<blockquote>раз</blockquote>${picture('Склад')}<blockquote>два</blockquote>`);
  // The click lands near the corner of the picture and not in its caption, so the picture is
  // chosen as a whole and one Backspace removes it.
  await userEvent.click($('figure')!, { position: { x: 20, y: 20 } });
  await keys('{Backspace}');
  expect(written()).toBe('<blockquote>раз</blockquote><blockquote>два</blockquote>');
  await press('Изображение');
  // Just above the lower edge of the article, below the picture, there is no text to click on. The
  // click must still give a place to write, as a new paragraph after the picture.
  await userEvent.click(article(), { position: { x: 300, y: article().offsetHeight - 8 } });
  await keys('три');
  expect(written()).toMatch(/<\/figure><p>три<\/p>$/);
});

test('Mirel rewrites the first paragraph once, and Ctrl+Z brings it back at once', async () => {
  const before = written();
  await press('Улучшить текст');
  const better = written();
  const first = $('p', article())!;
  expect(first.textContent).toMatch(/^Покупатели выбирают магазин/);
  expect(first.getAnimations().map(({ effect }) => effect!.getTiming().duration)).toEqual([1200]);
  // The second press must not add a step either: a single undo afterwards has to lead straight
  // back to the text from before the first.
  await press('Улучшить текст');
  expect(written()).toBe(better);
  await undo();
  expect(written()).toBe(before);
  // Without any paragraph there is nothing to rewrite, so the article stays and a message says
  // why.
  await begin('<h1>Заголовок</h1>');
  await press('Улучшить текст');
  expect([written(), $$('.toast').at(-1)!.textContent]).toEqual([
    '<h1>Заголовок</h1>',
    expect.stringContaining('нет абзаца'),
  ]);
});

test('what others change leaves the text, the selection, the steps back and all fields alone', async () => {
  await userEvent.fill(field('seoTitle'), 'Заголовок');
  await userEvent.selectOptions(field('edSite'), 'cafe.tarvik.ru');
  await page.getByRole('checkbox', { name: 'ZH' }).click();
  const before = written();
  // These words stand in a heading of the second level, which is why two buttons are shown as
  // pressed below.
  await select('Склад подсказывает');
  await press('Курсив');
  const after = written();
  // Changing another post makes the page draw itself again. The pause after it gives that drawing
  // time to happen, so that the checks look at the page afterwards.
  xUpdate('post', 'p4', { t: 'Новый релиз' });
  await new Promise((drawn) => setTimeout(drawn, 50));
  expect([written(), pressed(), String(getSelection())]).toEqual([
    after,
    ['Курсив', 'Заголовок 2'],
    'Склад подсказывает',
  ]);
  expect([field('seoTitle').value, $('#seoSnippet b')!.textContent]).toEqual(['Заголовок', 'Заголовок']);
  // The undo steps survived the redraw as well, not only the text.
  await undo();
  expect(written()).toBe(before);
  await press('Опубликовать');
  // Site and languages are those picked at the start of the test, so the choices too came through
  // the redraw and reach the dialog.
  expect($('.modal')!.textContent).toContain('появится на cafe.tarvik.ru на русском, английском и китайском');
});

test('the article is there again on another tab and after a new start, until the demo data come back', async () => {
  const first = written();
  // Leaves the tab and comes back. The places are taken before the article can be edited and must
  // hold afterwards, here with a draft that has an empty paragraph and double blanks, which plain
  // HTML would let collapse.
  const reopen = async () => {
    go('cms', 'seo');
    go('cms', 'editor');
    const before = places();
    await isReady();
    expect(places()).toEqual(before);
  };
  await begin('<h2>Черновик</h2><p>раз</p>');
  await keys('{Enter}{Enter}два  три ');
  const draft = '<h2>Черновик</h2><p>раз</p><p></p><p>два  три </p>';
  await userEvent.fill(field('seoTitle'), 'Заголовок');
  await reopen();
  expect([written(), field('seoTitle').value, $('#seoSnippet b')!.textContent]).toEqual([
    draft,
    'Заголовок',
    'Заголовок',
  ]);
  await select('раз');
  await press('Курсив');
  // Leaving the page must store the last change at once, so the italic word is expected in the
  // stored article without any wait.
  dispatchEvent(new Event('pagehide'));
  expect(demoValue('articles', {}).get()).toEqual({ 'article:': draft.replace('раз', '<em>раз</em>') });
  // From the open editor they come back just the same.
  DB.reset();
  refresh();
  await isReady();
  expect([written(), field('seoTitle').value]).toEqual([first, expect.stringMatching(/^Доставка/)]);
  // Going to another tab once more shows that the old draft is not written back by the editor that
  // was open during the reset.
  await reopen();
  expect(written()).toBe(first);
});

test('Ctrl+Z still takes back on return what was done before another tab was opened', async () => {
  const before = written();
  await begin('');
  go('cms', 'media');
  go('cms', 'editor');
  await isReady();
  expect(written()).toBe('<p></p>');
  // The editor was built anew, and keys go to whatever has the focus. Without this the undo would
  // not reach the article.
  article().focus();
  await undo();
  expect(written()).toBe(before);
});

test('each post has its own article, search preview and publication, and so has the editor without a post', async () => {
  // Gathers everything that belongs to one post in a single list: the article, the settings, the
  // description for search and the ticked languages. Comparing two such lists shows at once if
  // something slipped from one post into another.
  const chosen = () => [
    written(),
    ...['edState', 'edSite', 'edDate', 'edTime', 'seoText'].map((id) => field(id).value),
    ...$$<HTMLInputElement>('[name=Языки]:checked').map(({ value }) => value),
  ];
  const open = async (id: string) => {
    xOpen('post', id);
    await press('Открыть в редакторе');
    await isReady();
  };
  const demo = chosen();
  await open('p1');
  expect([written(), field('edState').value]).toEqual([demo[0], 'Опубликовано']);
  await begin('<p>Первая</p>');
  await userEvent.selectOptions(field('edState'), 'Запланировано');
  await userEvent.selectOptions(field('edSite'), 'cafe.tarvik.ru');
  await userEvent.fill(field('edDate'), '2031-02-03');
  await userEvent.fill(field('edTime'), '18:30');
  await userEvent.fill(field('seoText'), '');
  // This takes the tick away from RU, so only EN is left in the list below.
  await page.getByRole('checkbox', { name: 'RU' }).click();
  const first = chosen();
  expect(first).toEqual(['<p>Первая</p>', 'Запланировано', 'cafe.tarvik.ru', '2031-02-03', '18:30', '', 'EN']);

  await open('p2');
  // A post without a stored article begins with its title as a heading and an empty paragraph, and
  // takes its site from the record.
  const { t, site } = xGet('post', 'p2')!;
  expect([written(), field('edState').value, field('edSite').value]).toEqual([
    `<h1>${t}</h1><p></p>`,
    'Запланировано',
    site,
  ]);
  await begin('<p>Вторая</p>');
  // Another text was written for p2 in between; p1 must come back with its own, and so must the
  // article that belongs to no post.
  await open('p1');
  expect(chosen()).toEqual(first);
  await press('Перейти к статье вне списка публикаций');
  await isReady();
  expect(chosen()).toEqual(demo);

  await open('p4');
  await press('Опубликовать');
  $('[data-a=confirmOk]')!.click();
  // Publishing has to reach both sides: the record itself and the field in the open editor.
  await expect.poll(() => [xGet('post', 'p4')!.st, field('edState').value]).toEqual(['pub', 'Опубликовано']);
});

test('a long address breaks into lines', async () => {
  // The width is measured before the address comes in. Afterwards neither the article nor what it
  // holds may be wider, so the 300 characters without a blank were broken into lines.
  const { offsetWidth } = article();
  await begin(`<p>${'https://tarvik.ru/'.padEnd(300, 'a')}</p>`);
  expect([article().offsetWidth, article().scrollWidth]).toEqual([offsetWidth, offsetWidth]);
});

test('the preview shows what is typed as plain text and counts it', async () => {
  const title = '<img src=x onerror=alert(1)>'.padEnd(80, 'я');
  await userEvent.fill(field('seoTitle'), '');
  // The title has 80 characters, and the exclamation mark would be the 81st. It does not get in:
  // the preview and the count both show the 80 alone.
  await userEvent.type(field('seoTitle'), `${title}!`);
  await userEvent.fill(field('seoText'), 'о'.repeat(170));
  await userEvent.fill(field('seoAddress'), '<b>sklad');
  // Read as text, the tags typed into title and address must appear letter for letter; had they
  // been taken for markup, they would be missing here.
  expect([...$('#seoSnippet')!.children].map((el) => el.textContent)).toEqual([
    'tarvik.ru › blog › <b>sklad',
    title,
    'о'.repeat(170),
  ]);
  expect(['seoTitle', 'seoText'].map((id) => $(`#${id}-note`)!.textContent)).toEqual([
    '80 из 60 символов, слишком длинно',
    '170 из 160 символов',
  ]);
});
