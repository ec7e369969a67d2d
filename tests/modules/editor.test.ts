import { beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import { cdp, page, userEvent } from 'vitest/browser';
import { $, $$, closeDrawer, closeModal, S } from '#kit';
import '#kit/styles.css';
import '#modules/cms/cms.ts';
import { linkTo } from '#modules/cms/editor/link.ts';
import '#modules/styles.css';
import { DB, xUpdate } from '#records';
import '#records/styles.css';
import { go, renderApp } from '#shell';
import '#shell/styles.css';

const article = () => $('.article')!;
const keys = (text: string) => userEvent.keyboard(text);
const undo = () => keys('{Control>}z{/Control}');
const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
const pressed = () => $$('.tools [aria-pressed=true]').map(({ title }) => title);
const field = (id: string) => $<HTMLInputElement>(`#${id}`)!;
/** What the article holds, without what the editor adds for the cursor. */
const written = () => article().innerHTML.replace(/<br class[^>]*>| class=""/g, '');
const isReady = () => vi.waitFor(() => expect(article().isContentEditable).toBe(true), 9000);
const places = () => [...article().children].map((block) => Math.round(block.getBoundingClientRect().top));

function paste(html: string, plain = ''): void {
  const clipboardData = new DataTransfer();
  clipboardData.setData('text/plain', plain);
  if (html) clipboardData.setData('text/html', html);
  article().dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
}

/** Begins with an empty article and pastes something there. */
async function begin(html: string, plain?: string): Promise<void> {
  article().focus();
  await keys('{Control>}a{/Control}{Backspace}');
  paste(html, plain);
}

/** Selects words of the article. The editor hears of it a moment later. */
async function select(words: string): Promise<void> {
  article().focus();
  const texts = document.createTreeWalker(article(), NodeFilter.SHOW_TEXT);
  while (texts.nextNode() && !texts.currentNode.textContent!.includes(words));
  const at = texts.currentNode.textContent!.indexOf(words);
  getSelection()!.setBaseAndExtent(texts.currentNode, at, texts.currentNode, at + words.length);
  await new Promise((heard) => setTimeout(heard, 30));
}

beforeAll(() => DB.init());

beforeEach(async () => {
  closeDrawer();
  while ($('.modal')) closeModal(true);
  document.body.innerHTML = '<div id="app"></div>';
  Object.assign(S, { route: 'cms', tab: 'editor', biz: 'all', logged: true, mini: false });
  renderApp();
  await isReady();
});

test('once one can write in the article, it stands as it stood before', async () => {
  go('cms', 'seo');
  go('cms', 'editor');
  const before = places();
  expect(article().isContentEditable).toBe(false);
  await isReady();
  expect(places()).toEqual(before);
});

test('each button gives the selected words its look and takes it back, and Ctrl+Z does so step by step', async () => {
  await begin('<p>раз два</p>');
  await select('два');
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
    expect([written(), pressed(), String(getSelection())]).toEqual([look, [name], 'два']);
    await press(name);
    expect([written(), pressed(), document.activeElement]).toEqual(['<p>раз два</p>', [], article()]);
  }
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

test('the keys work in the Russian layout, and mean nothing else then', async () => {
  const type = async (key: string, code: string) => {
    const event = { key, code: `Key${code}`, windowsVirtualKeyCode: code.charCodeAt(0), modifiers: 2 };
    for (const type of ['rawKeyDown', 'keyUp'] as const) await cdp().send('Input.dispatchKeyEvent', { type, ...event });
  };
  await begin('<p>раз два</p>');
  await select('два');
  for (const [key, code] of ['иB', 'шI', 'гU']) await type(key, code);
  expect([written(), S.mini]).toEqual(['<p>раз <strong><em><u>два</u></em></strong></p>', false]);
  await type('я', 'Z');
  expect(written()).toBe('<p>раз <strong><em>два</em></strong></p>');
  await type('л', 'K');
  expect($$('[role=dialog]').map((el) => el.ariaLabel)).toEqual(['Ссылка']);
});

test('without a mouse: from the words to a button and on writing', async () => {
  await begin('<p>раз два</p>');
  await select('два');
  $('.tools [title=Жирный]')!.focus();
  await keys('{Enter}{ArrowRight}!');
  expect(written()).toBe('<p>раз <strong>два!</strong></p>');
});

test('lists: lines go in and out by Tab, and everything that is selected becomes one list', async () => {
  const mixed = '<p>а</p><ul><li><p>б</p></li><li><p>в</p></li></ul><p>г</p>';
  await begin(mixed);
  await select('в');
  await keys('{Tab}{Tab}{End}{Enter}д{Shift>}{Tab}{/Shift}');
  expect(written()).toBe('<p>а</p><ul><li><p>б</p><ul><li><p>в</p></li></ul></li><li><p>д</p></li></ul><p>г</p>');
  await keys('{Control>}a{/Control}');
  await press('Нумерованный список');
  expect(written()).toBe(`<ol>${[...'абвдг'].map((line) => `<li><p>${line}</p></li>`).join('')}</ol>`);
  await press('Нумерованный список');
  expect(written()).toBe('<p>а</p><p>б</p><p>в</p><p>д</p><p>г</p>');
});

/** A line of a list as an office program copies it. */
const line = (list: string, sign: string, text: string) =>
  `<p class=MsoListParagraphCxSpMiddle style='text-indent:-18.0pt;mso-list:${list} lfo1'><![if !supportLists]><span style='font-family:Symbol'><span style='mso-list:Ignore'>${sign}<span style='font:7.0pt "Times New Roman"'>&nbsp;&nbsp;&nbsp; </span></span></span><![endif]>${text}<o:p></o:p></p>`;

describe('what is pasted', () => {
  test.each([
    [
      'from an office program',
      `<html xmlns:o="urn:schemas-microsoft-com:office:office"><head><meta name=Generator content="Office"><style><!-- p.MsoNormal {color:red} --></style></head><body lang=RU><!--StartFragment-->
      <p class=MsoTitle><span style='font-size:28.0pt;color:#C00000'>План<o:p></o:p></span></p>
      <h2 style='margin-top:12.0pt'><span style='mso-list:Ignore'>2.<span>&nbsp;&nbsp; </span></span><span style='font-family:"Times New Roman",serif'>Склад
и люди<o:p></o:p></span></h2>
      <p class=MsoNormal><o:p>&nbsp;</o:p></p>
      <p class=MsoNormal style='line-height:150%'><span style='color:red'>Пишите <b>сразу</b> на <a href="https://tarvik.ru/a"><span style='text-decoration:underline'>сайт</span></a><o:p></o:p></span></p>
      ${line('l0 level1', '·', 'Сборка')}
      ${line('l0 level2', 'o', 'Полки')}
      ${line('l0 level1', '·', 'Выдача')}
      ${line('l1 level1', '3.', 'Курьер')}
      <table class=MsoTableGrid><tr><td><p class=MsoNormal>Зона<o:p></o:p></p></td> <td>Центр</td></tr></table><!--EndFragment--></body></html>`,
      '<h1>План</h1><h2>2. Склад и люди</h2><p>Пишите <strong>сразу</strong> на <a href="https://tarvik.ru/a">сайт</a></p>' +
        '<ul><li><p>Сборка</p><ul><li><p>Полки</p></li></ul></li><li><p>Выдача</p></li></ul>' +
        '<ol start="3"><li><p>Курьер</p></li></ol><p>Зона</p><p>Центр</p>',
    ],
    [
      'from an office program on the web',
      `<meta charset="utf-8"><b style="font-weight:normal" id="docs-guid"><h2 dir="ltr"><span style="font-weight:400">Итоги</span></h2><p><span style="font-weight:700">Важно</span></p><br><ul><li aria-level="1"><p role="presentation">один</p></li><ul><li aria-level="2"><p>два</p></li></ul></ul></b>`,
      '<h2>Итоги</h2><p><strong>Важно</strong></p><ul><li><p>один</p><ul><li><p>два</p></li></ul></li></ul>',
    ],
    [
      'from a page with code in it',
      `<div onclick="alert(1)"><img src="x:" onerror="window.ran = true"><blockquote><p>Раз</p><p>Два</p></blockquote><p style="color:red" onclick="alert(1)">Текст <a href="java&#10;script:alert(12345678901)">код</a> <a href="tel:+74951234567">звонок</a></p><script>window.ran = true</script></div>`,
      '<blockquote>Раз</blockquote><blockquote>Два</blockquote><p>Текст код <a href="tel:+74951234567">звонок</a></p>',
    ],
  ])('%s keeps its headings, lists and links, and nothing else', async (_, html, expected) => {
    await begin(html);
    expect(written()).toBe(expected);
    expect('ran' in window).toBe(false);
  });

  test('as plain text stays text', async () => {
    await begin('', 'Первая\r\nстрока\r\n\r\n<b>Вторая</b>');
    expect(written()).toBe('<p>Первая</p><p>строка</p><p>&lt;b&gt;Вторая&lt;/b&gt;</p>');
  });
});

test('links lead to sites, people and paths of the site, and nowhere else', () => {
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
  const enter = async (address: string) => {
    await press('Ссылка');
    const before = $<HTMLInputElement>('.modal input')!.value;
    await userEvent.fill($('.modal input')!, address);
    await keys('{Enter}');
    return before;
  };
  await begin('<p>раз два три</p>');
  await select('два');
  expect(await enter('javascript:alert(1)')).toBe('https://shop.tarvik.ru/catalog');
  expect($('.modal .err')!.textContent).toContain('Подойдёт адрес сайта');
  await userEvent.fill($('.modal input')!, '/blog');
  await keys('{Enter}');
  expect([written(), String(getSelection())]).toEqual(['<p>раз <a href="/blog">два</a> три</p>', 'два']);
  // With the cursor somewhere in it, the link is the whole one.
  await keys('{ArrowRight}{ArrowLeft}');
  expect([await enter('tarvik.ru'), written()]).toEqual([
    '/blog',
    '<p>раз <a href="https://tarvik.ru">два</a> три</p>',
  ]);
  expect([await enter(''), written()]).toEqual(['https://tarvik.ru', '<p>раз два три</p>']);
  await keys('{End} ');
  await enter('info@tarvik.ru');
  await keys(' четыре');
  expect(written()).toBe('<p>раз два три <a href="mailto:info@tarvik.ru">info@tarvik.ru</a> четыре</p>');
});

test('a picture comes to the end, takes its caption, lets one write on below it and goes by Backspace', async () => {
  await begin('<p>раз</p>');
  await press('Изображение');
  const picture = (caption: string) => `<figure><figcaption>${caption}</figcaption></figure>`;
  expect(written()).toBe(`<p>раз</p>${picture('Изображение из медиатеки')}`);
  await select('Изображение из медиатеки');
  await keys('Склад{Enter}два');
  expect(written()).toBe(`<p>раз</p>${picture('Склад')}<p>два</p>`);
  // No button makes a heading or a quote of it.
  await keys('{Control>}a{/Control}');
  await press('Цитата');
  expect(written()).toBe(`<blockquote>раз</blockquote>${picture('Склад')}<blockquote>два</blockquote>`);
  await userEvent.click($('figure')!, { position: { x: 20, y: 20 } });
  await keys('{Backspace}');
  expect(written()).toBe('<blockquote>раз</blockquote><blockquote>два</blockquote>');
});

test('Mirel rewrites the first paragraph once, and Ctrl+Z brings it back at once', async () => {
  const before = written();
  await press('Улучшить текст');
  const better = written();
  const first = $('p', article())!;
  expect(first.textContent).toMatch(/^Покупатели выбирают магазин/);
  expect(first.getAnimations().map(({ effect }) => effect!.getTiming().duration)).toEqual([1200]);
  await press('Улучшить текст');
  expect(written()).toBe(better);
  await undo();
  expect(written()).toBe(before);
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
  await press('ZH');
  const before = written();
  await select('Склад подсказывает');
  await press('Курсив');
  const after = written();
  xUpdate('post', 'p4', { t: 'Новый релиз' });
  await new Promise((drawn) => setTimeout(drawn, 50));
  expect([written(), pressed(), String(getSelection())]).toEqual([
    after,
    ['Курсив', 'Заголовок 2'],
    'Склад подсказывает',
  ]);
  expect([field('seoTitle').value, $('#seoSnippet b')!.textContent]).toEqual(['Заголовок', 'Заголовок']);
  await undo();
  expect(written()).toBe(before);
  await press('Опубликовать');
  expect($('.modal')!.textContent).toContain('появится на cafe.tarvik.ru на русском, английском и китайском');
});

test('another tab and back: the article is as it was at first', async () => {
  const first = written();
  await begin('', 'Черновик');
  go('cms', 'seo');
  go('cms', 'editor');
  await isReady();
  expect(written()).toBe(first);
});

test('the preview shows what is typed as plain text and counts it', async () => {
  const title = '<img src=x onerror=alert(1)>'.padEnd(80, 'я');
  await userEvent.fill(field('seoTitle'), '');
  await userEvent.type(field('seoTitle'), `${title}!`);
  await userEvent.fill(field('seoText'), 'о'.repeat(170));
  await userEvent.fill(field('seoAddress'), '<b>sklad');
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
