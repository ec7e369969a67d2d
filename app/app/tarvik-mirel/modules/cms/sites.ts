/*
 * Draws a card for each site record, with its state, figures and a chart of visits. The record
 * gives most of it; the speed is joined on by the site's domain, through its position in MEASURED.
 */
import { SITE, type Site } from '#data';
import {
  btn,
  chart,
  data,
  fcomp,
  fmx,
  html,
  type Markup,
  nameHTML,
  panel,
  pill,
  pillOf,
  says,
  stats,
  tag,
  tile,
  walk,
} from '#kit';
import { DOMAIN_ST } from '#record-types/content/site.ts';
import { opens, xRows } from '#records';

/** The sites whose pages have been measured, and how quickly those load, out of 100. */
const MEASURED = Object.values(SITE);
/**
 * In the order of the values of SITE, so a site added or moved there needs the same change here.
 */
const SPEEDS = [94, 88, 97, 99];

function card({ id, d, n, st, ssl, pages, visits }: Site): Markup {
  // This is -1 for a site that is not in SITE: its speed is then undefined and shows as a dash,
  // and its language tag is "RU".
  const i = MEASURED.indexOf(d);
  const name = html`<button type="button" class="link"${data(opens('site', id))}>${d}</button>`;
  // A month's visits spread over 30 days: 90 000 give a level of 3 000 a day.
  const run = walk(30, visits / 30, 0.15, 0.004, i + 70);
  return panel(
    null,
    html`<div class="stack">
      <div class="row">
        <div class="named">${tile('globe', 'acc', 36)}${nameHTML(name, n)}</div>
        ${st === 'ok' ? pill('Работает', 'ok') : pillOf(DOMAIN_ST, st)}
      </div>
      ${stats([
        ['Страниц', fmx(pages)],
        ['Визитов за месяц', fcomp(visits)],
        ['Скорость', SPEEDS[i] ? `${SPEEDS[i]} из 100` : '—'],
      ])}
      ${chart('spark', run, { h: 44, label: `Визиты по дням: ${d}` })}
    </div>`,
    {
      foot: html`<div class="row grow">
          ${ssl && tag(`SSL до ${new Date().getFullYear() + 1}`)}${tag('CDN Cloudflare')}${tag(i % 2 === 1 ? 'RU, EN' : 'RU')}
        </div>
        ${btn('Конструктор', { cls: 'sm', icon: 'layout', data: says('Визуальный конструктор страниц открыт', 'info'), about: d })}`,
    },
  );
}

export const sites = (): Markup => html`<div class="cards" style="--min:380px">${xRows('site').map(card)}</div>`;
