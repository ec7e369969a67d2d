import { execFileSync } from 'node:child_process';
import { existsSync, readFileSync } from 'node:fs';
import { delimiter, join } from 'node:path';

const NAMES = [
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
  'microsoft-edge',
  'chrome',
  'msedge',
];

const PLACES = [
  ...[process.env.PROGRAMFILES, process.env['PROGRAMFILES(X86)'], process.env.LOCALAPPDATA].flatMap((root) =>
    root
      ? [join(root, 'Google/Chrome/Application/chrome.exe'), join(root, 'Microsoft/Edge/Application/msedge.exe')]
      : [],
  ),
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  '/Applications/Microsoft Edge.app/Contents/MacOS/Microsoft Edge',
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
];

/** A browser without windows, which starts in half the time and works only for its pages. */
const SHELL = 'chromium-headless-shell';

const onPath = (/** @type {string[]} */ ...names) =>
  (process.env.PATH ?? '').split(delimiter).flatMap((folder) => names.map((name) => join(folder, name)));

/**
 * The installed browser of the Chromium family, or nothing.
 * @returns {string | undefined}
 */
export const findBrowser = () => [...onPath(...NAMES), ...PLACES].find((file) => existsSync(file));

const isDebian = () => existsSync('/etc/os-release') && /^ID=debian$/m.test(readFileSync('/etc/os-release', 'utf8'));

/**
 * A browser for the tests: the installed one, else one that is installed now.
 * @returns {Promise<string>}
 */
export async function needBrowser() {
  const find = () => onPath(SHELL).find((file) => existsSync(file)) ?? findBrowser();
  const found = find();
  if (found) return found;
  if (process.getuid?.() === 0 && isDebian()) {
    execFileSync('apt-get', ['update'], { stdio: 'inherit' });
    execFileSync('apt-get', ['install', '-y', SHELL], { stdio: 'inherit' });
    return find() ?? '';
  }
  const { chromium } = await import('playwright');
  if (!existsSync(chromium.executablePath()))
    execFileSync(process.execPath, ['node_modules/playwright/cli.js', 'install', 'chromium'], { stdio: 'inherit' });
  return chromium.executablePath();
}

/** What Playwright switches off, since a second such list takes the place of the first. */
const UNSTEADY = [
  'AimEnabled',
  'AvoidCorsURLLoaderRestartOnRedirect',
  'AvoidUnnecessaryBeforeUnloadCheckSync',
  'DestroyProfileOnBrowserClose',
  'HttpsFirstBalancedModeAutoEnable',
  'HttpsUpgrades',
  'LensOverlay',
  'MediaRouter',
  'msEdgeUpdateLaunchServicesPreferredVersion',
  'msForceBrowserSignIn',
  'NetworkTimeServiceQuerying',
  'OptimizationHints',
  'PaintHolding',
  'PreconnectToSearch',
  'SuppressFullscreenFromUnfocusedView',
  'TcpPortRandomizationWin',
  'ThirdPartyStoragePartitioning',
];

/** What a browser gets ready beside each page: the suggestions of its address bar, and a process for the next page. */
const UNSEEN = ['SpareRendererForSitePerProcess', 'WebUIOmniboxAimPopup', 'WebUIOmniboxFullPopup', 'WebUIOmniboxPopup'];

/** How tests start a browser, which then works for the page and for nothing else. */
export const lean = async () => ({
  executablePath: await needBrowser(),
  args: ['--disable-gpu', `--disable-features=${[...UNSTEADY, ...UNSEEN]}`],
});
