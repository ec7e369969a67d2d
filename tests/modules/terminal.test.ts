/*
 * Tests the terminal of the `infra` section, both by calling `termExec` and by typing into its
 * command line. A command is echoed as a line and answered below it; `deploy` and `restart` go on
 * printing over time, so most tests of them fake the timers and move the clock. Each test begins
 * with reset records on the same server. The role, the assistant's answer function and the timers
 * live outside the records and are put back after each test.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { DEPLOYS, HOST, SERVERS } from '#data';
import { $, $$, A, element, html, S } from '#kit';
import '#kit/styles.css';
import '#modules/infra/infra.ts';
import { answerAtOnce } from '#modules/infra/terminal/assistant.ts';
import { termExec } from '#modules/infra/terminal/commands.ts';
import '#modules/styles.css';
import '#record-types/technology/deploy.ts';
import '#record-types/technology/server.ts';
import { DB, XS, xDelete, xUpdate } from '#records';
import '#records/styles.css';
import { refresh } from '#shell';
import '#shell/styles.css';
import { drawn } from '../page/drawn.ts';
import { start } from '../page/start.ts';
import { restart } from '../records/restart.ts';

beforeAll(() => DB.init());

beforeEach(() => {
  DB.reset();
  start('infra', { tab: 'terminal', termSrv: HOST.api1 });
});

afterEach(() => {
  XS.asRole = null;
  answerAtOnce.now = undefined;
  vi.useRealTimers();
});

const lines = () => $$('.terminal [role=log] > div').map((el) => el.textContent);
const input = () => $<HTMLInputElement>('.terminal input')!;

/** The lines that a command is answered with. */
function reply(command: string): string[] {
  // One more than the present count, to skip the line that echoes the command.
  const before = lines().length + 1;
  termExec(command);
  // One element may hold several lines of output, so they are joined and split again. Lines that a
  // timer adds later are not included.
  return lines().slice(before).join('\n').split('\n');
}

test.each(['docker ps', 'KUBECTL get pods', 'df -h', 'free -m'])(
  'every column of "%s" begins below its head, on each server',
  (command) => {
    for (const { id } of SERVERS) {
      S.termSrv = id;
      const [head, ...rows] = reply(command);
      // A single blank belongs to a head, as in `CONTAINER ID`; two or more separate columns. The
      // result is the position at which each column begins.
      const columns = [...head.matchAll(/\S+( \S+)*/g)].map(({ index }) => index);
      expect(columns.length).toBeGreaterThan(2);
      // The added blank shifts the row by one, so the slice begins with the character before the
      // column. It must be a blank, followed by a value; this holds for the column at 0 too.
      for (const row of rows) for (const at of columns) expect(` ${row}`.slice(at)).toMatch(/^ \S/);
    }
  },
);

// The mark agrees with the rounded number that is shown: 80.4 appears as 80% and is fine, while
// 80.6 appears as 81% and warns.
test.each([
  [80.4, 'ok', '80%'],
  [80.6, 'warn', '81%'],
])('a load of %s is marked as %s', (cpu, tone, shown) => {
  SERVERS[0].cpu = cpu;
  expect(reply('status')[3]).toBe(`● нагрузка CPU     ${shown}`);
  expect($$('.terminal [role=log] .toned').at(-1)!.className).toBe(`toned ${tone}`);
});

test('the terminal of a server that is gone belongs to the first', async () => {
  xDelete('server', HOST.api1);
  await drawn();
  // An unmistakable value, to tell that `df` is answered by the server that is now first.
  SERVERS[0].disk = 37;
  expect(reply('df')[1]).toContain(' 37% ');
  // The log has begun anew: a greeting from the other server, then the first command.
  expect([lines()[0], lines()[1]]).toEqual([
    expect.stringContaining(`Подключено к ${HOST.api2}.`),
    `r.ladynin@${HOST.api2}:~$ df`,
  ]);
  expect($<HTMLSelectElement>('#termServer')!.value).toBe(HOST.api2);
});

test('Enter after a quick command runs what is typed, and not that command again', async () => {
  // If the button kept the focus after the click, Enter would press it again.
  await userEvent.click($('[data-cmd=status]')!);
  const before = lines().length;
  await userEvent.keyboard('whoami{Enter}');
  expect(lines().slice(before)).toEqual(['r.ladynin@api-prod-01:~$ whoami', 'r.ladynin (Владелец, Tarvik Group)']);
});

test('a day at the keys: a deploy goes on while the next command is typed, and is there after a restart', async () => {
  expect(document.activeElement).toBe(input());
  // The command is echoed just as typed, but capitals, double blanks and the extra word `now` do
  // not disturb it. `who` stays unfinished in the command line.
  await userEvent.keyboard('Deploy  Web_shop-2.x now{Enter}who');
  expect(lines().slice(-2)).toEqual([
    'r.ladynin@api-prod-01:~$ Deploy  Web_shop-2.x now',
    '→ Сборка образа tarvik/Web_shop-2.x:2.41.1…',
  ]);
  await expect.poll(() => lines().at(-1)).toBe('✓ Web_shop-2.x 2.41.1 выкачен за 2 мин 04 с');
  await drawn();
  // Completes `who`, which has to have survived the deploy's output and the redraw with its
  // cursor.
  await userEvent.keyboard('ami{Enter}');
  expect(lines().slice(-4)).toEqual([
    '→ Ошибок нет, переключаю 100% трафика',
    '✓ Web_shop-2.x 2.41.1 выкачен за 2 мин 04 с',
    'r.ladynin@api-prod-01:~$ whoami',
    'r.ladynin (Владелец, Tarvik Group)',
  ]);
  await restart();
  expect(DEPLOYS[0]).toMatchObject({ svc: 'Web_shop-2.x', env: 'prod', st: 'ok', dur: '2 мин 04 с' });
  // The blank line is not remembered as a command: going up twice still ends at `clear`.
  await userEvent.keyboard('  {Enter}clear{Enter}{ArrowUp}{ArrowUp}');
  expect([lines(), input().value]).toEqual([[], 'clear']);
});

// A semicolon, markup and a name of 41 characters are refused.
test.each(['api;', 'Web<i>x</i>', 'a'.repeat(41)])('no service can be called %s, so none is changed', (name) => {
  vi.useFakeTimers();
  const before = DEPLOYS.length;
  for (const command of ['deploy', 'restart'])
    expect(reply(`${command} ${name}`)).toEqual([expect.stringContaining('Так сервис называться не может')]);
  const { length } = lines();
  // Gives a deploy that was wrongly begun the time to print a line or add a record.
  vi.advanceTimersByTime(3000);
  expect([DEPLOYS.length, lines().length]).toEqual([before, length]);
  // The markup is found in the text content, so it was shown as characters and not turned into
  // elements.
  expect(lines().at(-2)).toContain(`restart ${name}`);
});

test('another server begins anew, and hears nothing of what was begun on the one before', () => {
  vi.useFakeTimers();
  termExec('restart');
  // Calls the action with a stand-alone element, because it takes the server from `data-id`. The
  // lines still due from `restart` must not appear under the new greeting.
  A.srvSsh!(element(html`<i data-id="${HOST.db}"></i>`));
  vi.advanceTimersByTime(1000);
  expect(lines()).toEqual([expect.stringContaining(`Подключено к ${HOST.db}.`)]);
});

test('who may only look at servers changes nothing', () => {
  vi.useFakeTimers();
  const before = DEPLOYS.length;
  XS.asRole = 2;
  refresh();
  // The other quick commands only read, so they stay enabled.
  expect($$('.terminal-bar button:disabled').map((el) => el.textContent)).toEqual(['deploy api']);
  // Typing a command goes round the disabled button, so the command has to check the right as
  // well.
  for (const command of ['deploy api', 'restart api'])
    expect(reply(command)[0]).toContain('может только просматривать');
  vi.advanceTimersByTime(3000);
  expect(DEPLOYS.length).toBe(before);
});

test('a selection outlives its click and a redraw; who types on is at the command line', async () => {
  termExec('help');
  await userEvent.keyboard('st');
  const word = $$('.terminal [role=log] > div').at(-1)!;
  await userEvent.dblClick(word);
  const selected = getSelection()!.toString();
  expect(selected).not.toBe('');
  // A change to some server makes the page redraw, which would drop the selection if the lines
  // were replaced.
  xUpdate('server', HOST.db, { role: 'База' });
  await drawn();
  expect(getSelection()!.toString()).toBe(selected);
  // The first letter moves the focus to the command line and is not lost: `st` becomes `status`.
  await userEvent.keyboard('atus');
  expect(input().value).toBe('status');
  input().blur();
  await userEvent.click(word);
  // A plain click selects nothing, so it leads to the command line.
  expect(document.activeElement).toBe(input());
});

// Each key acts as if pressed in the command line holding `status`: ArrowUp recalls the last
// command, Backspace takes the last letter, and the blank is typed instead of scrolling.
test.each([
  ['{ArrowUp}', 'help'],
  ['{Backspace}', 'statu'],
  [' x', 'status x'],
  ['{Control>}v{/Control}', expect.stringContaining('status')],
])('with something selected in the output, %s means the command line', async (keys, typed) => {
  termExec('help');
  await userEvent.keyboard('status');
  await userEvent.dblClick($$('.terminal [role=log] > div').at(-1)!);
  const selected = getSelection()!.toString();
  // Copying and a bare modifier are no typing, so they must leave selection and focus alone.
  await userEvent.keyboard('{Control>}c{/Control}{Shift>}{/Shift}');
  expect([getSelection()!.toString(), document.activeElement]).toEqual([selected, $('.terminal')]);
  await userEvent.keyboard(keys);
  expect([input().value, document.activeElement]).toEqual([typed, input()]);
});

test('new lines are followed by who reads the end, and leave alone who reads further up', () => {
  vi.useFakeTimers();
  const view = $('.terminal')!;
  // The place of one fixed line on the screen shows whether the view has moved.
  const top = () => Math.round($('.terminal [role=log] > div:nth-child(9)')!.getBoundingClientRect().top);
  for (let i = 0; i < 9; i++) termExec('help');
  termExec('deploy');
  vi.advanceTimersByTime(800);
  expect(input().getBoundingClientRect().bottom).toBeLessThan(view.getBoundingClientRect().bottom);
  // Negative, because this view scrolls from its end: 0 is the newest line, and -400 lies above
  // it.
  view.scrollTop = -400;
  const before = top();
  vi.advanceTimersByTime(3000);
  expect(top()).toBe(before);
  // Even an empty command brings the view back to the end.
  termExec('');
  expect(input().getBoundingClientRect().bottom).toBeLessThan(view.getBoundingClientRect().bottom);
});

test('whoever types sees the end, and goes on seeing it', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const view = $('.terminal')!;
  for (let i = 0; i < 9; i++) termExec('help');
  termExec('deploy');
  view.scrollTop = -400;
  // One typed letter is enough to return to the end, and the deploy's later lines must not push
  // the command line out of sight.
  await userEvent.keyboard('w');
  vi.advanceTimersByTime(3000);
  expect(input().getBoundingClientRect().bottom).toBeLessThan(view.getBoundingClientRect().bottom);
});

test('without an assistant nobody is offered to ask it; its answer comes as plain text', () => {
  expect([reply('help').join(), $('.terminal-bar')!.textContent].join()).not.toMatch(/mirel/i);
  expect(reply('mirel')[0]).toMatch(/^команда не найдена/);
  // With an answer function in place, the redraw offers the quick command that asks it.
  answerAtOnce.now = (question) => ({ html: html`<p>О&nbsp;чём: ${question}</p><ul><li>a &lt; b</li><li>c</li></ul>` });
  refresh();
  $('[data-cmd^=mirel]')!.click();
  // Paragraphs and list items become line breaks and bullets, and `&lt;` is shown as the character
  // it means.
  expect(lines().at(-1)).toBe('Mirel: О чём: почему растёт нагрузка\n\n  • a < b\n  • c');
  // The name works in any case, and without a question a standard one is asked.
  expect(reply('Mirel')[0]).toBe('Mirel: О чём: состояние серверов');
});
