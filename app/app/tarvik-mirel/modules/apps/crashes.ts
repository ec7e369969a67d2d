import { chart, fnum, html, lastNDays, type Markup, panel, walk } from '#kit';
import { xGet, xView } from '#records';

const DAYS = 21;

/** The share of sessions without a crash by app. The latest version of the first one has made it worse. */
const SESSIONS: [app: string, values: number[]][] = [
  ['retail', walk(DAYS, 99.75, 0.0012, -0.00002, 3).map((v, i) => (i < DAYS - 3 ? v : v - 0.12))],
  ['cafe', walk(DAYS, 99.8, 0.0008, 0, 4)],
  ['mirel-m', walk(DAYS, 99.9, 0.0005, 0, 5)],
];

function sessions(): Markup | false {
  const series = SESSIONS.flatMap(([id, values]) => {
    const app = xGet('app', id);
    return app ? [{ name: app.n, values }] : [];
  });
  const options = { zero: false, yfmt: (v: number) => `${fnum(v, 1)}%`, fmt: (v: number) => `${fnum(v, 2)}%` };
  return (
    series.length > 0 &&
    panel('Сессии без падений', chart('line', { labels: lastNDays(DAYS), series }, options), {
      sub: 'По данным Firebase Crashlytics и Sentry',
    })
  );
}

export const crashes = (): Markup => html`${sessions()}${xView('crash', { title: 'Группы ошибок' })}`;
