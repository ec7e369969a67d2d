import { ME } from '#data';
import {
  A,
  APP,
  btn,
  confirmBox,
  type Data,
  data,
  eachUser,
  firstName,
  html,
  ic,
  isNarrow,
  logoSVG,
  type Markup,
  mobileOn,
  type Piece,
  S,
  says,
  store,
  toast,
} from '#kit';
import { showFrame } from '#shell';
import { locked } from '#shell/idle-lock/lock.ts';
import { homeScreen } from '../shell/apps.ts';
import { openScreen, stays } from '../shell/navigation.ts';
import { mRender } from '../shell/render.ts';
import { isLocked, MS } from '../shell/screens.ts';

declare module '#kit/state/state.ts' {
  interface State {
    /** The digits of the PIN that have been typed so far. */
    mPin: string;
    /** The phone looks for its owner's face. */
    mFace: boolean;
  }
}

eachUser(() => Object.assign(S, { mPin: '', mFace: false }));

const DIGITS = 4;

const dots = (): Markup =>
  html`<div class="dots" role="img" aria-label="Введено цифр: ${S.mPin.length} из ${DIGITS}">${Array.from(
    { length: DIGITS },
    (_, i) => html`<i class="${i < S.mPin.length && 'on'}"></i>`,
  )}</div>`;

const key = (use: Data, label: Piece, name: string): Markup =>
  html`<button type="button"${data(use)} aria-label="${name}">${label}</button>`;

const digit = (v: number): Markup => key({ a: 'mPin', v }, v, String(v));

const face = (): Markup =>
  store.get('faceId', true)
    ? key({ a: 'mFaceId' }, S.mFace ? html`<i class="spin"></i>` : ic('faceid', 28), 'Face ID')
    : html`<i></i>`;

/** Keeps whether the phone is locked, also for the next start. */
function keepLocked(on: boolean): void {
  S.phoneHeld = on && (S.phoneHeld || isNarrow());
  store.set('phoneLocked', on);
  store.set('phoneHeld', S.phoneHeld);
}

MS.login = {
  title: 'Вход',
  desc: 'Вход по PIN-коду или Face ID. Введите любые 4 цифры.',
  hints: ['Цифровая клавиатура', 'Face ID', 'Восстановление доступа'],
  render: () => html`<div class="m-login">
    <span class="mark">${logoSVG(32)}</span>
    <h1>${APP.name}</h1>
    <p>${ME.name}</p>
    ${dots()}
    <div class="keys">
      ${[1, 2, 3, 4, 5, 6, 7, 8, 9].map(digit)}
      ${face()}${digit(0)}${key({ a: 'mPinDel' }, ic('erase', 28), 'Стереть')}
    </div>
    ${btn('Забыли PIN-код?', { cls: 'ghost', data: says('Ссылка для восстановления отправлена на почту') })}
    <small>Демо: подойдут любые ${DIGITS} цифры</small>
  </div>`,
  enter() {
    keepLocked(true);
    Object.assign(S, { mPin: '', mFace: false });
    mRender();
  },
};

/** Opens the phone to who has shown to be its owner. */
function open(message: string): void {
  if (!isLocked()) return;
  keepLocked(false);
  Object.assign(S.m, { screen: homeScreen(), stack: [] });
  // Turned meanwhile, it has room for the desktop.
  showFrame();
  toast(message);
}

function setPin(pin: string): void {
  if (pin.length > DIGITS) return;
  S.mPin = pin;
  mRender();
  if (pin.length === DIGITS)
    setTimeout(() => S.mPin.length === DIGITS && open(`С возвращением, ${firstName(ME.name)}`), 250);
}

// Digits count as soon as they are touched: of two thumbs, the second one comes before the first has left.
document.addEventListener('pointerdown', ({ target, button }) => {
  const pressed = button === 0 && (target as Element).closest<HTMLElement>('[data-a=mPin]');
  if (pressed) setPin(S.mPin + pressed.dataset.v);
});

// What remains are presses by keys and by what reads the screen.
A.mPin = ({ dataset: { v } }, event) => {
  if (!(event as MouseEvent | undefined)?.detail) setPin(S.mPin + v);
};
A.mPinDel = () => setPin(S.mPin.slice(0, -1));

// The keys of the page must not hear what is typed here.
addEventListener(
  'keydown',
  (event) => {
    if (!isLocked() || !mobileOn() || locked()) return;
    event.stopPropagation();
    if (event.ctrlKey || event.metaKey || event.altKey) return;
    if (/^\d$/.test(event.key) && !event.repeat) setPin(S.mPin + event.key);
    if (event.key === 'Backspace') setPin(S.mPin.slice(0, -1));
  },
  true,
);

A.mFaceId = () => {
  S.mFace = true;
  mRender();
  setTimeout(() => S.mFace && open('Вход по Face ID выполнен'), 900);
};

A.mLock = () => openScreen('login');

const setDevice = A.setDevice!;
A.setDevice = (button) => {
  if (!S.phoneHeld || !stays()) setDevice(button);
};

A.mLogout = () =>
  confirmBox({
    title: 'Выйти из Tarvik Mirel?',
    text: 'Для входа понадобится PIN-код или Face ID.',
    ok: 'Выйти',
    danger: true,
    onOk: () => openScreen('login'),
  });
