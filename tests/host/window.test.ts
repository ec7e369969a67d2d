/*
 * Runs the window host in plain Node, with objects in place of Electron's that record calls and
 * let a test fire events. `start` builds them, loads `main.ts` and hands them back, and a test
 * then emits an event and looks at what the host did. The last two tests add the language model:
 * one joins host and built preload to a local server, the other expects no preload at all.
 */
import { EventEmitter } from 'node:events';
import { readFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import type { BrowserWindowConstructorOptions, ExecutionScript } from 'electron';
import { afterEach, expect, test, vi } from 'vitest';
import { ModelServer } from './model-server.ts';

const PAGE = 'file:///page/index.html';

/** Starts the window host on a stand-in for Electron, which build machines can't run. */
async function start({ alone = true } = {}) {
  const app = Object.assign(new EventEmitter(), {
    commandLine: { appendSwitch: vi.fn() },
    requestSingleInstanceLock: () => alone,
    whenReady: async () => {},
    // A folder's path is just its name, so the downloads folder is 'downloads' in the test of the
    // save dialog.
    getPath: (name: string) => name,
    quit: vi.fn(),
  });
  const downloads = new EventEmitter();
  const openExternal = vi.fn();
  const showMessageBoxSync = vi.fn();
  const page = Object.assign(new EventEmitter(), {
    getURL: () => `${PAGE}#crm`,
    reload: vi.fn(),
    setWindowOpenHandler: vi.fn(),
    ipc: new EventEmitter(),
    // Messages to the page go nowhere until the model test puts its own function here.
    send: (_channel: string, _message: unknown) => {},
  });
  const windows: BrowserWindow[] = [];
  class BrowserWindow extends EventEmitter {
    static getAllWindows = () => windows;
    webContents = page;
    loadFile = vi.fn(async () => {});
    maximize = vi.fn();
    show = vi.fn();
    focus = vi.fn();
    restore = vi.fn();
    /**
     * The window counts as minimised, so a second start has to restore it and not just focus it.
     */
    isMinimized = () => true;
    readonly options: BrowserWindowConstructorOptions;
    constructor(options: BrowserWindowConstructorOptions) {
      super();
      this.options = options;
      windows.push(this);
    }
  }
  // `main.ts` does its work when it is loaded. Without clearing the module cache, a second start
  // would get the loaded module back and do nothing.
  vi.resetModules();
  // `doMock` isn't moved to the top of the file as `mock` is, so it can use the objects made
  // above. It has to come before the import.
  vi.doMock('electron', () => ({
    app,
    BrowserWindow,
    dialog: { showMessageBoxSync },
    Menu: { setApplicationMenu: vi.fn() },
    session: { defaultSession: downloads },
    shell: { openExternal },
  }));
  await import('../../app/main.ts');
  return { app, downloads, openExternal, page, showMessageBoxSync, windows };
}

afterEach(() => vi.unstubAllEnvs());

test('a second start opens nothing and brings the first window back to the front', async () => {
  const second = await start({ alone: false });
  expect(second.app.quit).toHaveBeenCalled();
  expect(second.windows).toEqual([]);

  const { app, windows } = await start();
  app.emit('second-instance');
  expect(windows).toHaveLength(1);
  expect(windows[0].restore).toHaveBeenCalled();
  expect(windows[0].focus).toHaveBeenCalled();
});

test('the window is shown, maximised, only when the page is ready', async () => {
  const [window] = (await start()).windows;
  expect(window.show).not.toHaveBeenCalled();
  window.emit('ready-to-show');
  // In the other order the window would be seen at its first size before it grows.
  expect(window.maximize).toHaveBeenCalledBefore(window.show);
});

test('a key of the window does not reach the page, any other does', async () => {
  const { page } = await start();
  const press = (key: string) => {
    const preventDefault = vi.fn();
    page.emit('before-input-event', { preventDefault }, { type: 'keyDown', key });
    // A prevented event is one the window keeps from the page, so the answer is true for F5 and
    // false for a.
    return preventDefault.mock.calls.length > 0;
  };
  expect([press('F5'), press('a')]).toEqual([true, false]);
  expect(page.reload).toHaveBeenCalledOnce();
});

// Three cases: another place in the app is followed, a web address opens in the browser, and any
// other file does neither.
test.each([
  { url: `${PAGE}#erp`, stays: false, outside: false },
  { url: 'https://example.com/', stays: true, outside: true },
  { url: 'file:///downloads/invoice.html', stays: true, outside: false },
])('following a link to $url', async ({ url, stays, outside }) => {
  const { page, openExternal } = await start();
  const preventDefault = vi.fn();
  page.emit('will-navigate', { url, preventDefault });
  expect(preventDefault).toHaveBeenCalledTimes(Number(stays));
  expect(openExternal).toHaveBeenCalledTimes(Number(outside));
});

test('a new window opens in the browser instead', async () => {
  const { page, openExternal } = await start();
  // The host registers its handler while it starts, so it is taken from the first recorded call
  // and asked directly.
  const [answer] = page.setWindowOpenHandler.mock.calls[0];
  expect(answer({ url: 'https://example.com/' })).toEqual({ action: 'deny' });
  expect(answer({ url: 'mailto:office@example.com' })).toEqual({ action: 'deny' });
  // Both requests are denied a window, but only the web address is passed on.
  expect(openExternal.mock.calls).toEqual([['https://example.com/']]);
});

test('a download asks where to save it, under its own name', async () => {
  const { downloads } = await start();
  const setSaveDialogOptions = vi.fn();
  downloads.emit('will-download', {}, { getFilename: () => 'Счёт 12.pdf', setSaveDialogOptions });
  expect(setSaveDialogOptions).toHaveBeenCalledWith({
    title: 'Сохранить файл',
    defaultPath: join('downloads', 'Счёт 12.pdf'),
  });
});

test.each([
  { answer: 'Уйти', leaves: 1 },
  { answer: 'Остаться', leaves: 0 },
])('a page with unsaved changes asks before it is left: $answer', async ({ answer, leaves }) => {
  const { page, showMessageBoxSync } = await start();
  // Electron's message box returns the index of the chosen button, so the answer is looked up by
  // its label and the order of the buttons doesn't matter.
  showMessageBoxSync.mockImplementation((_window, { buttons }) => buttons.indexOf(answer));
  const preventDefault = vi.fn();
  page.emit('will-prevent-unload', { preventDefault });
  // For this event, preventing the default overrides the page's objection and lets it go. So one
  // call means leaving, and none means staying.
  expect(preventDefault).toHaveBeenCalledTimes(leaves);
});

test('the window asks the language model for its page, and stops when it closes', async () => {
  const server = new ModelServer();
  vi.stubEnv('ANTHROPIC_API_KEY', 'key');
  // Key and address are set before `start`, so they are in place when the host loads.
  vi.stubEnv('ANTHROPIC_BASE_URL', await server.start());
  const { page, windows } = await start();

  const renderer = new EventEmitter();
  // The two `send` functions join host and preload directly. The clone copies each message as the
  // channel between processes would, and throws on anything that can't be sent.
  page.send = (channel, message) => renderer.emit(channel, {}, structuredClone(message));
  const electron = {
    // Electron hands the function over as text.
    contextBridge: {
      // Rebuilt from its text, the function loses the variables around it, so it can use only
      // `args` and globals, as in the real page.
      executeInMainWorld: ({ func, args }: ExecutionScript) => new Function(`return ${func}`)()(...args!),
    },
    ipcRenderer: {
      send: (channel: string, message: unknown) => page.ipc.emit(channel, {}, structuredClone(message)),
      on: renderer.on.bind(renderer),
    },
  };
  // The preload is read from the build output, so the host must have been built before this test
  // runs.
  const preload = readFileSync(join('dist/host', basename(windows[0].options.webPreferences!.preload!)), 'utf8');
  // The preload's `require` knows only electron. Any other module would come out undefined.
  new Function('require', preload)((name: string) => ({ electron })[name]);

  // The page's world is the test's own global object here, so what the preload offers is found on
  // `globalThis`.
  const sample = (await globalThis.claude!.use!('sample'))!;
  // The first reply is complete. The second sends some text and then goes silent, which keeps its
  // request open.
  server.say({ text: 'Добрый день!' }, { text: 'Думаю', end: 'silence' });
  expect(await sample('Привет', { modelTier: 'quick', cache: false })).toMatchObject({ text: 'Добрый день!' });
  // Resolves at the first piece of text and doesn't wait for the answer, so the page is destroyed
  // while the request is still running.
  await new Promise((heard) => sample('Что нового?', { modelTier: 'quick', cache: false, onText: heard }));
  page.emit('destroyed');
  // Passes once the server sees the second request dropped. If the host kept it open, the test
  // would run into its time limit.
  await server.asked[1].left;
  server.stop();
});

test('without a key the window offers no language model', async () => {
  vi.stubEnv('ANTHROPIC_API_KEY', '');
  const [window] = (await start()).windows;
  // The preload is what brings the model to the page, so a window without one offers none.
  expect(window.options.webPreferences!.preload).toBeUndefined();
});
