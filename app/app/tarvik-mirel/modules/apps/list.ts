/*
 * Renders the apps as cards with their state in the stores, platforms, version and key figures.
 * The import of app.ts registers the openApp action behind each card's open button. The figures
 * come from the same helpers as in the drawer, so card and drawer show the same values.
 */
import type { App } from '#data';
import { btn, chart, fcomp, html, type Markup, named, panel, pill, stats, tag } from '#kit';
import { createButton, xLead, xRows } from '#records';
import './app.ts';
import { dailyUsers, ratingOf, withoutCrashes } from './figures.ts';

/** How far the app's latest version has come. */
export function inStores({ st, rollout }: App): Markup {
  if (st === 'live') return pill('В сторе', 'ok');
  if (st === 'dev') return pill('В разработке');
  // Only a staged release shows its percentage, such as "Выпуск 20%". Any state not named here
  // reads as being in review, so a new one needs its own case above.
  return st === 'rollout' ? pill(`Выпуск ${rollout}%`, 'acc') : pill('На ревью', 'warn');
}

/** The app's colour, on a dark screen light enough to be seen. */
const lineColor = ({ color }: App): string => `light-dark(${color}, oklch(from ${color} max(l, 0.62) c h))`;

/**
 * The small chart ends at the DAU shown above it, because dailyUsers scales its series to that
 * number. The release button passes the app's id, so the form opens for this app.
 */
const card = (app: App): Markup =>
  panel(
    null,
    html`<div class="stack">
      <div class="row">${named(xLead('app', app, 40), app.n, app.sub)}${inStores(app)}</div>
      <div class="row">${app.plat.map(tag)}${tag(`v${app.ver}`)}</div>
      ${stats([['DAU', fcomp(app.dau)], withoutCrashes(app), ['Рейтинг', ratingOf(app)]])}
      ${chart('spark', dailyUsers(app), { h: 40, color: lineColor(app), label: '' })}
    </div>`,
    {
      data: { x: 'app', id: app.id },
      foot: html`
        ${btn('Открыть', { cls: 'sm', a: 'openApp', data: { id: app.id }, about: app.n })}
        ${createButton('app', 'Релиз', { cls: 'ghost sm', icon: 'rocket', a: 'newRelease', data: { id: app.id }, about: app.n })}`,
    },
  );

export const list = (): Markup => html`<div class="cards apps">${xRows('app').map(card)}</div>`;
