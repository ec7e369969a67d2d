/*
 * Runs the exchange with 1С on a faked clock and checks its progress, its errors, the mapping, the
 * log and the XML of a package. The clock and the first day are set before the demo data are made,
 * since package numbers and times depend on them. `exchange` lets the timers run to the end, while
 * `openAt` goes to another moment and restarts with what was saved. Role, clock and records are
 * put back after a test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { AUDIT, OC_LOG, RUL } from '#data';
import { $, $$, closeModal, S, store } from '#kit';
import { DB, XS, xUpdate } from '#records';
import { cmdItems, does, go, refresh } from '#shell';
import { text, words } from '../page/read.ts';
import { saved } from '../page/saved.ts';
import '../page/whole.ts';
import { restart } from '../records/restart.ts';

/**
 * Without an offset this is local time, so the expected '12:00' holds in any time zone.
 */
const NOON = '2027-03-10T12:00';

beforeEach(() => {
  S.logged = true;
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'], now: new Date(NOON) });
  // The demo packages have other numbers each day from the first one on.
  store.set('firstDay', '2027-03-10');
  DB.newDay();
  DB.reset();
  go('onec', 'sync');
});
afterEach(() => {
  closeModal(true);
  XS.asRole = null;
  // The real clock has to be back before the reset, or the records would be made for the faked
  // day.
  vi.useRealTimers();
  DB.reset();
  DB.newDay();
});

const press = (label: string, root = '#view') => {
  // Where rows repeat a label, the last button counts; a label that is missing makes the click
  // throw.
  const button = $$<HTMLButtonElement>(`${root} button`).findLast((el) => words(el) === label)!;
  button.click();
};
const exchange = () => {
  press('Обменяться сейчас');
  // An exchange takes about two seconds, as the package time 01:30:02 further down shows, so 3000
  // ms is enough to end it.
  vi.advanceTimersByTime(3000);
};
const line = () => text('[data-live=exchange]');
const errors = () => $$('#view [data-a=ocFix]').map(words);

const choose = (selector: string, value: string) => {
  const select = $<HTMLSelectElement>(selector)!;
  select.value = value;
  // Setting `value` from code fires no event, so both are sent by hand.
  for (const type of ['input', 'change']) select.dispatchEvent(new Event(type, { bubbles: true }));
};
const cells = () => $$('#view tbody tr').map((row) => $$('td', row).map(words));

/** The page is opened at another time. The demo data are only made anew on another day. */
async function openAt(...moments: string[]): Promise<void> {
  // Timers become real first, because whatever waits for a faked `setTimeout` would stand still.
  // After that `Date` alone is faked, so the restart can wait.
  vi.useRealTimers();
  await DB.flush();
  for (const moment of moments) {
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(moment) });
    DB.newDay();
  }
  await restart();
  refresh();
}

test('an exchange runs once however often it is asked for, also while nobody looks', () => {
  press('Обменяться сейчас');
  expect(line()).toBe('Подключаюсь к 1С по веб-сервису20%');
  press('Обменяться сейчас');
  go('crm', 'deals');
  vi.advanceTimersByTime(1100);
  go('onec', 'sync');
  expect(line()).toBe('Выгружаю документы: 4660%');
  vi.advanceTimersByTime(2000);
  // The 46 documents of this run come on top of the day's 1284: 1284 + 46 = 1330.
  expect(line()).toBe('Последний обмен только что, следующий через 15 мин сегодня выгружено 1 330 документов');
  expect(OC_LOG.filter(({ out }) => out === 46)).toHaveLength(1);
  expect(AUDIT.filter(({ what }) => what === 'Запустил обмен с 1С')).toHaveLength(1);
});

test('each error is settled as people have chosen, and the mapping says so the next day, too', async () => {
  press('Сопоставить');
  $('.modal [type=radio][value*=дубль]')!.click();
  press('Сопоставить', '.modal');
  press('Указать счёт');
  choose('.modal select', '91.02 Прочие расходы');
  press('Сохранить и выгрузить', '.modal');
  expect(errors()).toEqual(['Создать в 1С']);
  press('Создать в 1С');
  press('Создать', '.modal');
  await openAt('2027-03-11T09:00');
  expect(errors()).toEqual([]);
  go('onec', 'map');
  expect(cells().map((row) => row.slice(1, 4))).toEqual(
    expect.arrayContaining([
      ['Orbifit', 'ООО «Orbifit» (дубль)', 'Вручную'],
      ['Подарочный набор «Кофейное утро»', 'Подарочный набор «Кофейное утро»', 'Автоматически'],
      ['Списания со склада Москва', '91.02 Прочие расходы', 'Вручную'],
    ]),
  );
});

test('who maps an object by hand settles its error as well', () => {
  go('onec', 'map');
  $('[data-a=ocMapEdit][data-id=m5]')!.click();
  const there = $<HTMLInputElement>('.modal input')!;
  expect(there.value).toBe('');
  press('Сохранить', '.modal');
  // An empty name is refused, which leaves the form open.
  expect($('.modal')).not.toBeNull();
  there.value = 'Набор «Утро»';
  there.dispatchEvent(new Event('input', { bubbles: true }));
  press('Сохранить', '.modal');
  go('onec', 'sync');
  expect(errors()).toEqual(['Сопоставить', 'Указать счёт']);
});

test('what is mapped has the names of today', () => {
  xUpdate('sku', 'EL-1042', { n: 'Наушники' });
  xUpdate('company', 'co205', { n: 'Орбифит' });
  go('onec', 'map');
  expect(cells().map(([, here]) => here)).toEqual(expect.arrayContaining(['EL-1042 Наушники', 'Орбифит']));
  go('onec', 'sync');
  expect(text('#view')).toContain('Контрагент «Орбифит»: в 1С два контрагента');
});

test('packages keep their numbers and times, and new ones go on from there', async () => {
  const log = () => {
    go('onec', 'log');
    return cells().map(([id, when, , , , result]) => `${id} ${when} ${result}`);
  };
  exchange();
  expect(log().slice(0, 2)).toEqual(['П-18453 только что С ошибками', 'П-18452 2 мин назад Загружен']);

  // Later on the same day, nothing has come between.
  await openAt('2027-03-12T09:00', '2027-03-10T17:00');
  // Passing through the 12th makes the demo data anew, yet the package made at 12:00 and its
  // neighbour of 11:58 keep their numbers.
  expect(log().slice(0, 2)).toEqual(['П-18453 сегодня, 12:00 С ошибками', 'П-18452 сегодня, 11:58 Загружен']);

  await openAt('2027-03-11T09:00');
  const next = log();
  // Fourteen rows now stand above yesterday's package, and no number may occur twice in the log.
  expect([next[0], next[14]]).toEqual([expect.stringContaining('2 мин назад'), 'П-18453 вчера, 12:00 С ошибками']);
  expect(new Set(next.map((row) => row.split(' ')[0])).size).toBe(next.length);
  go('onec', 'sync');
  expect(line()).toContain('сегодня выгружено 1 284 документа');
});

test('the base keeps the books of all companies that work', () => {
  Object.assign(RUL[0], { n: 'ООО «Двор»' });
  Object.assign(RUL[2], { st: 'closed' });
  // The data were changed directly, not through the records, so the page has to be drawn again by
  // hand.
  refresh();
  expect(text('#view')).toContain(
    'ООО «Двор», «Тарвик Кофе Москва», «Тарвик Стафф Рус», «ЧОО Тарвик Секьюрити» и ИП Ладынин Р. И.',
  );
});

test('what is set for the exchange stays', async () => {
  choose('#ocEvery', '60');
  $('[data-fn=ocPlan][data-id=op3]')!.click();
  await openAt('2027-03-11T09:00');
  // The last exchange was 2 minutes ago, and 60 − 2 = 58.
  expect(line()).toContain('следующий через 58 мин');
  // The checked switches give an empty list, which `flatMap` drops, so the indexes of those
  // switched off remain.
  expect($$('[data-fn=ocPlan]').flatMap((el, i) => (el.ariaChecked === 'true' ? [] : i))).toEqual([3]);
});

test('a package is well-formed XML with its own number and time, whatever the company is called', async () => {
  // `<` and `&` have to be escaped in XML; unescaped they would break the file.
  RUL[0].inn = '77<&"04';
  vi.setSystemTime(new Date('2027-03-10T01:30'));
  exchange();
  go('onec', 'log');
  const file = new DOMParser().parseFromString(
    await saved(() => press('Скачать XML', '#view tbody tr:first-child')),
    'text/xml',
  );
  const all = (name: string) => [...file.getElementsByTagName(name)].map((el) => el.textContent);
  // The package has its time in UTC, without milliseconds and 'Z'. Three hours east of it,
  // 01:30:02 becomes 2027-03-09T22:30:02, on the day before.
  const made = new Date('2027-03-10T01:30:02').toISOString().slice(0, 19);
  expect([...all('msg:MessageNo'), ...all('msg:CreationDate')]).toEqual(['18453', made]);
  expect([...all('Номер'), ...all('ИНН'), ...all('Наименование'), ...all('Артикул'), ...all('Количество')]).toEqual([
    'РТ-3303',
    '77<&"04',
    '7731327685',
    'Velmora Home',
    'EL-1042',
    '60',
  ]);
});

test('whoever may only look at the books changes nothing of the exchange', () => {
  XS.asRole = 4;
  refresh();
  expect($$('#view button:enabled[data-a^=oc]').map(({ dataset }) => dataset.a)).toEqual(['ocBase', 'ocBase']);
  expect([$('#view [role=switch]'), $<HTMLSelectElement>('#ocEvery')!.disabled]).toEqual([null, true]);
  // The action has to be gone both from what a button can run and from the list of commands.
  expect([does('do:ocRun'), cmdItems().some(({ label }) => label.startsWith('Запустить обмен'))]).toEqual([
    undefined,
    false,
  ]);
});
