import { $, A, btn, count, data, element, html, type Markup, onAir, panel } from '#kit';
import { LIVE, link, live, PULSE, pulseStart, setPulseSpeed, USUAL } from '#shell';

const SPEEDS = [
  [USUAL, '1'],
  [2 * USUAL, '2'],
  [USUAL / 2, '0,5'],
] as const;

/** The pulse can be stopped in the settings; the button then starts it again. */
const speedLabel = (): string => {
  const now = SPEEDS.find(([speed]) => speed === PULSE.speed);
  return now ? `Скорость ×${now[1]}` : 'Запустить';
};

/** The names of the channels, beside their traces. They lead to the modules. */
LIVE.channels = () =>
  PULSE.channels.map(({ label, route, events }) => {
    const about = html`<b>${label}</b><small>${count(events, 'событие', 'события', 'событий')} за час</small>`;
    const to = link(route);
    return to ? html`<button type="button"${data(to)}>${about}</button>` : html`<div>${about}</div>`;
  });

/** The traces keep their canvas from visit to visit: the browser takes long to get a new one ready. */
const TRACES = element(
  html`<canvas data-pulse="main" role="img" aria-label="Живой график активности по шести каналам: продажи, финансы, склад, серверы, AI-агенты и трейдинг"></canvas>`,
);

/** Puts the traces into their place on the screen, unless they are there. */
export function showTraces(view: HTMLElement): void {
  const place = $('.pulse > [data-own]', view);
  if (!place || place.contains(TRACES)) return;
  place.append(TRACES);
  pulseStart();
}

/** What goes on in the whole holding, as one live trace for each channel. */
export const pulse = (): Markup =>
  panel(
    'Пульс холдинга',
    html`<div class="pulse">
      <div data-own="pulse"></div>
      ${live('channels')}
    </div>`,
    {
      sub: 'Сигналы всех систем в реальном времени. Нажмите на метку или название канала, чтобы открыть источник.',
      acts: html`${onAir}${btn(speedLabel(), { cls: 'ghost sm', icon: 'timer', a: 'pulseSpeed' })}`,
      flush: true,
    },
  );

A.pulseSpeed = (button) => {
  const now = SPEEDS.findIndex(([speed]) => speed === PULSE.speed);
  setPulseSpeed(SPEEDS[(now + 1) % SPEEDS.length][0]);
  $('span', button)!.textContent = speedLabel();
};
