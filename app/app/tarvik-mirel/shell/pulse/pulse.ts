import { type FeedEvent, store } from '#kit';

/** How many samples a trace keeps, and the pixels between two of them. */
export const SAMPLES = 1800;
export const STEP = 2;

/** The speed that the pulse has unless somebody changes it, and that of a stopped one, in pixels a second. */
export const USUAL = 42;
export const STOPPED = 0.0001;

const channel = (id: string, label: string, route: string, events: number, noise: number, waves: [number, number]) => ({
  id,
  label,
  /** The module that it belongs to. */
  route,
  /** Events in the last hour. */
  events,
  /** The strength of the noise, and the pace of the two waves that it rides on. */
  noise,
  waves,
  /** The newest samples; number `i` stands at `i % SAMPLES`. */
  trace: new Float32Array(SAMPLES),
  /** What events will add to the coming samples. */
  coming: [] as number[],
});

type Channel = ReturnType<typeof channel>;

/** A label that an event has left on the trace of its channel. */
export interface PulseFlag {
  channel: Channel;
  /** The number of its sample. */
  at: number;
  label: string;
  route?: string;
  tab?: string;
  rec?: FeedEvent['rec'];
  /** Where the label stands, while it is shown. */
  bubble?: { left: number; right: number; y: number };
}

/** The pulse of the holding: what its channels do, as one sample after another. */
export const PULSE = {
  channels: [
    channel('sales', 'Продажи', 'crm', 34, 0.55, [1.7, 3.1]),
    channel('fin', 'Финансы', 'finance', 21, 0.42, [1.1, 2.3]),
    channel('ops', 'Склад и логистика', 'erp', 27, 0.5, [1.4, 2.7]),
    channel('infra', 'Серверы', 'infra', 9, 0.36, [2.2, 4.1]),
    channel('ai', 'AI-агенты', 'ai', 58, 0.6, [2.6, 5.3]),
    channel('trade', 'Трейдинг', 'trading', 112, 0.72, [3.2, 6.2]),
  ],
  /** All channels as one trace. */
  sum: new Float32Array(SAMPLES),
  /** The labels on the traces, newest last. */
  flags: [] as PulseFlag[],
  /** Pixels a second. */
  speed: store.get('pulseSpeed', USUAL),
  /** Samples so far, and the seconds that they stand for. */
  count: 0,
  time: 0,
  /** How much of the next sample's time has passed. */
  passed: 0,
  /** Pixels in a millisecond at present. */
  pace: 0,
};

/** Gives the pulse another speed, from now on. */
export function setPulseSpeed(speed: number): void {
  PULSE.speed = speed;
  store.set('pulseSpeed', speed);
}

const SPIKE = [0.12, -0.3, 0.18, 1.25, -0.95, 0.5, -0.22, 0.1, -0.04];

/** Lets an event strike through its channel. With a label it leaves a flag there that opens the route. */
export function pulseSpike(
  id: string,
  strength = 1,
  label?: string,
  route?: string,
  tab?: string,
  rec?: FeedEvent['rec'],
): void {
  const channel = PULSE.channels.find((one) => one.id === id);
  if (!channel) return;
  const { coming } = channel;
  SPIKE.forEach((value, i) => {
    coming[i] = (coming[i] ?? 0) + value * strength;
  });
  channel.events++;
  if (!label) return;
  const { flags, count } = PULSE;
  flags.push({ channel, at: count + 3, label, route, tab, rec });
  while (flags[0].at < count - SAMPLES) flags.shift();
}

/** Moves every channel on by one sample. */
export function pulseStep(): void {
  // A pulse that begins stopped shows the same first minutes.
  PULSE.time += STEP / (PULSE.speed > STOPPED ? PULSE.speed : USUAL);
  const { channels, sum, time, count } = PULSE;
  const at = count % SAMPLES;
  sum[at] = 0;
  channels.forEach(({ noise, waves, trace, coming }, phase) => {
    trace[at] =
      0.16 * Math.sin(time * waves[0] + phase) +
      0.09 * Math.sin(time * waves[1] + 1.7 * phase) +
      0.2 * noise * (Math.random() - 0.5) +
      (coming.shift() ?? 0);
    sum[at] += trace[at];
  });
  PULSE.count++;
}
