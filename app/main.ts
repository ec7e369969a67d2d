import { join } from 'node:path';
import { app, BrowserWindow, dialog, Menu, session, shell, type WebContents } from 'electron';
import { hasModel, modelService } from './model/service.ts';
import { bringToFront, isSamePage, isWeb, type KeyCommand, keyCommand, saveDialog } from './window-rules.ts';

// The window host: one window on the page, and what a page can't do by itself. All data live in the page.

const ROOT = join(import.meta.dirname, '../..');
const PAGE = join(ROOT, 'dist/page/index.html');
const PRELOAD = join(import.meta.dirname, 'preload.cjs');
const ICON = join(ROOT, 'app/build', process.platform === 'win32' ? 'icon.ico' : 'icon.png');

// What the window draws by itself, like the fields for dates, speaks the page's language on every computer.
app.commandLine.appendSwitch('lang', 'ru');

function openWindow(): void {
  const window = new BrowserWindow({
    width: 1440,
    height: 900,
    minWidth: 1024,
    minHeight: 640,
    title: 'Tarvik Mirel RU',
    backgroundColor: '#F6F7FB',
    icon: ICON,
    show: false,
    autoHideMenuBar: true,
    webPreferences: {
      contextIsolation: true,
      sandbox: true,
      nodeIntegration: false,
      spellcheck: false,
      preload: hasModel() ? PRELOAD : undefined,
    },
  });
  window.once('ready-to-show', () => {
    window.maximize();
    window.show();
  });
  handleKeys(window);
  keepToPage(window);
  askBeforeLeaving(window);
  answerPage(window.webContents);
  void window.loadFile(PAGE);
}

function handleKeys(window: BrowserWindow): void {
  const page = window.webContents;
  const zoom = (step: number) => page.setZoomLevel(page.getZoomLevel() + step);
  const commands: Record<KeyCommand, () => void> = {
    reload: () => page.reload(),
    fullScreen: () => window.setFullScreen(!window.isFullScreen()),
    zoomIn: () => zoom(0.5),
    zoomOut: () => zoom(-0.5),
    zoomReset: () => page.setZoomLevel(0),
    devTools: () => page.toggleDevTools(),
  };
  page.on('before-input-event', (event, key) => {
    const command = keyCommand(key);
    if (!command) return;
    event.preventDefault();
    commands[command]();
  });
}

/** The window shows the page and nothing else: web links open in the system's browser, all others nowhere. */
function keepToPage(window: BrowserWindow): void {
  const page = window.webContents;
  const openOutside = (address: string) => {
    if (isWeb(address)) void shell.openExternal(address);
  };
  page.setWindowOpenHandler(({ url }) => {
    openOutside(url);
    return { action: 'deny' };
  });
  page.on('will-navigate', (event) => {
    if (isSamePage(event.url, page.getURL())) return;
    event.preventDefault();
    openOutside(event.url);
  });
}

/** A page with unsaved changes wants to be asked about them before the window closes or reloads. */
function askBeforeLeaving(window: BrowserWindow): void {
  window.webContents.on('will-prevent-unload', (event) => {
    const answer = dialog.showMessageBoxSync(window, {
      type: 'question',
      message: 'Уйти без сохранения?',
      detail: 'На странице есть несохранённые изменения. Если уйти, они пропадут.',
      buttons: ['Остаться', 'Уйти'],
      cancelId: 0,
      noLink: true,
    });
    // Preventing the event lets the page go after all.
    if (answer === 1) event.preventDefault();
  });
}

/** Asks the language model for the page, which hears of it by the preload script. */
function answerPage(page: WebContents): void {
  const hear = modelService((message) => page.send('model', message));
  page.ipc.on('model', (_event, message) => hear(message));
  page.once('destroyed', () => hear({ kind: 'stop' }));
}

if (app.requestSingleInstanceLock()) {
  app.on('second-instance', () => BrowserWindow.getAllWindows().forEach(bringToFront));
  void app.whenReady().then(() => {
    Menu.setApplicationMenu(null);
    session.defaultSession.on('will-download', (_event, file) =>
      file.setSaveDialogOptions(saveDialog(app.getPath('downloads'), file.getFilename())),
    );
    openWindow();
  });
} else {
  app.quit();
}
