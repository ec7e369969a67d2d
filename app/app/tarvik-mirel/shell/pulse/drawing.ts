import { COL } from '#kit';
import { mayHear } from '../live/feed.ts';
import { PULSE, type PulseFlag, SAMPLES, STEP } from './pulse.ts';

type Pen = CanvasRenderingContext2D;

/** The margins of the large pulse. Over the left one the names of the channels stand. */
const [LEFT, RIGHT, TOP, BOTTOM] = [176, 24, 6, 10];
const ROWS = PULSE.channels.length;

/** How many samples the small pulse glides on by itself before it is drawn again: a second. */
export const GLIDE = 21;

/** The width and height of each canvas, and its pixels to one of the page. */
const sizes = new WeakMap<HTMLCanvasElement, [width: number, height: number, density: number]>();
/** What each canvas shows: it is drawn again only when that changes. */
const shown = new WeakMap<HTMLCanvasElement, string>();
/** How each small one moves. */
const motions = new WeakMap<HTMLCanvasElement, Animation>();

/** Fits a canvas to its place, sharp on dense screens. Only this measures it, which would make the page work. */
export function fitPulse(canvas: HTMLCanvasElement): void {
  if (!canvas.isConnected) {
    // One that has left the page may come back. Until then the browser would keep whatever moves, and all around it.
    motions.get(canvas)?.cancel();
    motions.delete(canvas);
    return;
  }
  const { clientWidth, clientHeight, currentCSSZoom } = canvas;
  const density = Math.min(devicePixelRatio * currentCSSZoom, 2);
  const [width, height] = [Math.round(clientWidth * density), Math.round(clientHeight * density)];
  // The browser makes a canvas anew whenever it is given a size, be it the same.
  if (canvas.width !== width || canvas.height !== height) Object.assign(canvas, { width, height });
  sizes.set(canvas, [clientWidth, clientHeight, density]);
  shown.delete(canvas);
  drawPulse(canvas);
}

/** Draws a canvas in the manner that it asks for. */
export function drawPulse(canvas: HTMLCanvasElement): void {
  const [width, height, density] = sizes.get(canvas) ?? [0, 0, 0];
  if (!width || !height) return;
  const { count, pace } = PULSE;
  const small = canvas.dataset.pulse === 'mini';
  const moment = small ? [Math.floor(count / GLIDE), pace] : [count];
  const picture = [...moment, ...Object.values(COL)].join();
  if (shown.get(canvas) === picture) return;
  shown.set(canvas, picture);
  if (small) glide(canvas);
  const pen = canvas.getContext('2d')!;
  pen.setTransform(density, 0, 0, density, 0, 0);
  pen.clearRect(0, 0, width, height);
  pen.lineJoin = 'round';
  // Moving letters would jump from pixel to pixel otherwise.
  pen.textRendering = 'geometricPrecision';
  const draw = { main: drawMain, login: drawLogin }[canvas.dataset.pulse ?? ''] ?? drawMini;
  draw(pen, width, height);
}

/** All channels in one line, which ends a glide before the newest sample, so that it can go on by itself. */
function drawMini(pen: Pen, width: number, height: number): void {
  pen.translate(width, height / 2);
  pen.strokeStyle = COL['--accent'];
  pen.lineWidth = 1.5;
  drawTrace(pen, PULSE.sum, width, height * 0.32, PULSE.count - (PULSE.count % GLIDE) - 1);
}

/** Lets the small pulse move on its own, from where it is between two drawings. That keeps the page free. */
function glide(canvas: HTMLCanvasElement): void {
  const way = GLIDE * STEP;
  const motion =
    motions.get(canvas) ?? canvas.animate({ translate: ['0', `${-way}px`] }, { duration: way, fill: 'forwards' });
  motions.set(canvas, motion);
  motion.playbackRate = PULSE.pace;
  motion.currentTime = ((PULSE.count % GLIDE) + PULSE.passed) * STEP;
}

/** The channels alone, on the dark ground that the sign-in has in both themes. */
function drawLogin(pen: Pen, width: number, height: number): void {
  const row = (height - 120) / ROWS;
  const ink = 'rgb(201 209 224 / 34%)';
  drawChannels(pen, { right: width, length: width, top: 60, row, scale: row * 0.42, ink, accent: '#8e9bff' });
}

/** The channels, each beside its name, and what has struck them. */
function drawMain(pen: Pen, width: number, height: number): void {
  const row = (height - TOP - BOTTOM) / ROWS;
  const right = width - RIGHT;

  pen.fillStyle = COL['--grid'];
  for (let x = right - ((PULSE.count * STEP) % 48); x > LEFT; x -= 48) pen.fillRect(x, TOP, 1, ROWS * row);
  const [ink, accent] = [COL['--ink-2'], COL['--accent']];
  drawChannels(pen, { right, length: right - LEFT, top: TOP, row, scale: row * 0.34, ink, opacity: 0.62, accent });

  // The traces fade out towards the names.
  const fade = pen.createLinearGradient(LEFT, 0, LEFT + 80, 0);
  fade.addColorStop(0, 'black');
  fade.addColorStop(1, 'transparent');
  pen.fillStyle = fade;
  pen.globalCompositeOperation = 'destination-out';
  pen.fillRect(LEFT - 1, 0, 81, height);
  pen.globalCompositeOperation = 'source-over';

  pen.fillStyle = COL['--line'];
  for (let i = 1; i < ROWS; i++) pen.fillRect(0, Math.round(TOP + i * row), width, 1);
  for (const flag of PULSE.flags) drawFlag(pen, flag, right, row);
}

interface Traces {
  /** Where the newest sample stands, and how much is shown before it. */
  right: number;
  length: number;
  top: number;
  row: number;
  scale: number;
  ink: string;
  opacity?: number;
  accent: string;
}

/** A row a channel. The newest part of each trace glows. */
function drawChannels(pen: Pen, { right, length, top, row, scale, ink, opacity = 1, accent }: Traces): void {
  pen.save();
  pen.translate(right, top + row / 2);
  const fresh = 28 * STEP;
  const glow = pen.createLinearGradient(-fresh, 0, 0, 0);
  glow.addColorStop(0, `rgb(from ${accent} r g b / 0)`);
  glow.addColorStop(0.5, accent);
  for (const { trace } of PULSE.channels) {
    pen.strokeStyle = ink;
    pen.globalAlpha = opacity;
    pen.lineWidth = 1.25;
    drawTrace(pen, trace, length, scale);
    pen.strokeStyle = glow;
    pen.globalAlpha = 1;
    pen.lineWidth = 1.8;
    drawTrace(pen, trace, fresh, scale);
    pen.fillStyle = accent;
    dot(pen, 0, -trace[(PULSE.count - 1) % SAMPLES] * scale, 3);
    pen.translate(0, row);
  }
  pen.restore();
}

/** Draws the part of a trace before a sample, which stands where the pen's coordinates begin. */
function drawTrace(pen: Pen, trace: Float32Array, length: number, scale: number, end = PULSE.count - 1): void {
  const first = Math.max(end - Math.floor(length / STEP), PULSE.count - SAMPLES);
  pen.beginPath();
  for (let i = first; i <= end; i++) pen.lineTo((i - end) * STEP, -trace[i % SAMPLES] * scale);
  pen.stroke();
}

function dot(pen: Pen, x: number, y: number, radius: number): void {
  pen.beginPath();
  pen.arc(x, y, radius, 0, 2 * Math.PI);
  pen.fill();
}

/** A dot where an event has struck. The newest of each channel says what it was, to those who may hear of it. */
function drawFlag(pen: Pen, flag: PulseFlag, right: number, row: number): void {
  const { channel, at, label, rec } = flag;
  const x = right - (PULSE.count - 1 - at) * STEP;
  const y = TOP + (PULSE.channels.indexOf(channel) + 0.14) * row;
  flag.bubble = undefined;
  if (x < LEFT || x > right) return;
  pen.fillStyle = COL['--accent'];
  dot(pen, x, y, 2.5);
  if (flag !== PULSE.flags.findLast((later) => later.channel === channel) || !mayHear({ route: channel.route, rec }))
    return;
  pen.font = `11.5px ${COL['--font-ui']}`;
  const width = pen.measureText(label).width + 16;
  const left = x - 8 - width;
  if (left < LEFT + 4) return;
  pen.fillStyle = COL['--surface'];
  pen.strokeStyle = COL['--line-2'];
  pen.lineWidth = 1;
  pen.beginPath();
  pen.roundRect(left, y - 10, width, 20, 10);
  pen.fill();
  pen.stroke();
  pen.fillStyle = COL['--ink'];
  pen.fillText(label, left + 8, y + 4);
  flag.bubble = { left, right: left + width, y };
}

/** The event whose label stands at that point of the large pulse. */
export const flagAt = (x: number, y: number): PulseFlag | undefined =>
  PULSE.flags.find(({ bubble }) => bubble && x >= bubble.left && x <= bubble.right && Math.abs(y - bubble.y) <= 10);
