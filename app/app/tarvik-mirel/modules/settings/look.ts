/*
 * Draws the appearance settings and applies each change at once. The controls read their state
 * from S, the body's classes and PULSE; the actions for accent and density write to S and to the
 * store, then refresh so that the controls are drawn from the new values. The switches for the
 * sidebar and the pulse hand over to functions of the shell.
 */
import {
  A,
  ACCENTS,
  applyTheme,
  FN,
  html,
  type Markup,
  panel,
  pill,
  S,
  type State,
  seg,
  setting,
  store,
  sw,
  toast,
} from '#kit';
import { curMod, foldSide, PULSE, refresh, STOPPED, setPulseSpeed, USUAL } from '#shell';

/**
 * The checked button follows S.accent at each drawing. A change calls setAccent with the id from
 * data-v.
 */
export const accents = (): Markup =>
  html`<div class="colors" role="radiogroup" aria-label="Акцентный цвет">${ACCENTS.map(
    ({ id, n }) =>
      html`<input type="radio" class="color" name="accent" style="--color:var(--accent)" data-accent="${id}" title="${n}" aria-label="${n}" data-ch="setAccent" data-v="${id}"${id === S.accent && html` checked`}>`,
  )}</div>`;

/** Where all motion is unwanted the pulse rests as well, whatever its own switch says. */
const pulse = (): Markup =>
  document.body.classList.contains('rm')
    ? setting('Анимация «Пульса»', 'Остановлена, пока включено «Меньше движения»', pill('Выключена'))
    : setting('Анимация «Пульса»', '', sw(PULSE.speed > STOPPED, 'sw', { fn: 'pulseSw' }, 'Анимация «Пульса»'));

export const look = (): Markup =>
  panel('Оформление', [
    setting(
      'Тема',
      '',
      seg(
        [
          ['light', 'Светлая', 'sun'],
          ['dark', 'Тёмная', 'moon'],
          ['system', 'Как в системе', 'monitor'],
        ],
        S.theme,
        'setTheme',
        {},
        'Тема',
      ),
    ),
    setting('Акцентный цвет', 'Кнопки, ссылки и выделение', accents()),
    setting(
      'Плотность',
      'Компактная вмещает больше строк',
      seg(
        [
          ['comfort', 'Обычная'],
          ['compact', 'Компактная'],
        ],
        S.density,
        'setDensity',
        {},
        'Плотность',
      ),
    ),
    setting('Свёрнутое меню', 'Слева остаются только значки', sw(S.mini, 'sw', { fn: 'miniSw' }, 'Свёрнутое меню')),
    pulse(),
  ]);

// S.accent has to be set before the page is refreshed, since accents() reads the checked colour
// from it. The store keeps the choice for later.
A.setAccent = ({ dataset: { v = '' } }) => {
  S.accent = v;
  store.set('accent', v);
  applyTheme();
  refresh();
  toast(`Акцентный цвет: ${ACCENTS.find(({ id }) => id === v)?.n}`);
};

// Density works through one class on the body: 'compact' is there or not, and any other value
// counts as the usual density.
A.setDensity = ({ dataset }) => {
  S.density = dataset.v as State['density'];
  store.set('density', S.density);
  const isCompact = S.density === 'compact';
  document.body.classList.toggle('compact', isCompact);
  refresh();
  toast(isCompact ? 'Компактный режим' : 'Обычный режим');
};

FN.miniSw = foldSide;

// The sidebar can be folded from anywhere, also while its switch is in sight.
foldSide.wrap((inner) => (mini) => {
  // The fold comes first, so that the redrawn switch shows the new state. With no current module
  // the comparison simply fails and nothing is redrawn.
  inner(mini);
  if (curMod()?.id === 'settings') refresh();
});

// A switch knows only on and off, so turning it on gives the USUAL speed, whatever the speed was
// before. look() shows it as on for any speed above STOPPED.
FN.pulseSw = (on: boolean) => {
  setPulseSpeed(on ? USUAL : STOPPED);
  toast(on ? 'Пульс анимируется' : 'Анимация пульса остановлена', 'info');
};
