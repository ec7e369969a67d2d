/*
 * Gives a persona its own hero by wrapping `personaHero`, which happens as soon as this module is
 * loaded. Whoever has a field day gets the phone app, the figures and the lists of work; the
 * others get tiles from `personaTiles`. Without a persona the wrapped function answers as before.
 */
import { ME } from '#data';
import { btn, EMPTY, html, kpi, type Markup, panel, qrSVG, says, tile } from '#kit';
import { personaHero } from '#modules/portal/first-steps.ts';
import { PER } from '#records';
import { link, MODS } from '#shell';
import { titleOf } from '../personas/person.ts';
import { PAPPS, type Persona } from '../personas/persona.ts';
import { homeOf } from '../switching/home.ts';
import { FIELD_DAYS, type FieldDay, fieldWork } from './field-day.ts';
import { ownApp } from './phone-app.ts';
import { personaTiles, type Tile } from './tile.ts';

/** The ways to the phone app. */
const toPhone = (app: string): Markup => html`<div class="row">
  ${btn('Открыть приложение', { cls: 'pri', icon: 'phone', a: 'personaApp' })}
  ${btn('Ссылка на телефон', { icon: 'send', data: says(`SMS со ссылкой на ${app} отправлено на ${ME.ph || 'ваш номер'}`) })}
</div>`;

const picture = ({ id }: Persona): Markup =>
  html`<figure>${qrSVG(`app-${id}`, 132, 'QR-код приложения')}<figcaption class="muted">Наведите камеру телефона</figcaption></figure>`;

/** For who works with a phone app: what it is for, the figures of the day, and the day's work. */
function fieldHero(active: Persona, day: FieldDay): Markup {
  // The caller has found a field day under `active.app`, so the app is set here. `PAPPS` must also
  // have an entry for each key of `FIELD_DAYS`, or taking it apart throws.
  const [name, icon, about] = PAPPS[active.app!]!;
  return html`${panel(
    null,
    html`<div class="field-day">
      ${tile(icon, 'acc', 48)}
      <div><small class="muted">Ваше рабочее место</small><h3>${name}</h3><p class="muted">${about}. На ПК — документы, зарплата, заявки и обучение.</p>${ownApp() && toPhone(name)}</div>
      ${ownApp() && picture(active)}
    </div>
    <div class="kpis">${day.figures().map(([label, value]) => kpi({ label, value }))}</div>`,
    { cls: 'workspace', flush: true },
  )}${fieldWork(day)}`;
}

/** A tile leads to its screen, unless that is the one on which it stands. */
const figure = ([label, value, dl, icon, route, tab]: Tile): Markup =>
  kpi({ label, value, dl, icon, data: route === 'portal' && tab === 'today' ? undefined : link(route, tab) });

function tilesHero(active: Persona): Markup {
  const tiles = personaTiles(active);
  // Tiles whose screens are closed have been dropped, which may leave none. Then there is no panel
  // at all, rather than a heading above nothing.
  if (!tiles.length) return EMPTY;
  const [home, tab] = homeOf(active);
  // Someone whose home is the portal gets no button, as it would lead to the module they are
  // already in.
  const there = home !== 'portal' && link(home, tab);
  return panel(
    home === 'portal' ? 'Сегодня' : 'Ваше направление сегодня',
    html`<div class="kpis">${tiles.map(figure)}</div>`,
    {
      cls: 'workspace',
      sub: titleOf(active),
      acts: there && btn(`Открыть «${MODS[home]!.name}»`, { cls: 'sm', after: 'arrowr', data: there }),
      flush: true,
    },
  );
}

personaHero.wrap((inner) => () => {
  const active = PER();
  if (!active) return inner();
  // A persona without an app, or with one that has no field day, finds nothing here and falls
  // through to the tiles.
  const day = FIELD_DAYS[active.app ?? ''];
  return day ? fieldHero(active, day) : tilesHero(active);
});
