/*
 * Draws two panels side by side: search queries with their positions and clicks, and a list of
 * problems on the sites. Both come from the fixed lists here, and the site names in them from
 * SITE. Nothing is kept or changed, so each call of seo builds the same content.
 */
import { SITE } from '#data';
import { btn, fmx, html, type Markup, note, panel, says, signed, type Tone, table, tableHTML } from '#kit';

interface Query {
  text: string;
  /**
   * The present position, where a smaller number is better: place 3 with a rise of 2 was place 5
   * before, and place 5 with a rise of -1 was place 4.
   */
  place: number;
  /** By how many places it has risen. */
  rise: number;
  clicks: number;
  page: string;
}

/** What people search for when they come from there. */
const QUERIES = table<Query>()(
  ['text', 'place', 'rise', 'clicks', 'page'],
  [
    ['купить наушники москва', 3, 2, 4820, '/catalog/audio'],
    ['робот пылесос купить', 5, -1, 2310, '/catalog/home/robots'],
    ['кофейня тверская', 2, 1, 1840, SITE.cafe],
    ['доставка за 2 часа москва', 7, 4, 960, '/blog/dostavka'],
    ['система управления бизнесом', 12, 3, 410, SITE.mirel],
  ],
);

/**
 * The tone sets the icon too: "ok" gets the tick icon okc, and the others get alert.
 */
const PROBLEMS: [tone: Tone, text: string, where: string][] = [
  ['err', '14 страниц без описания', SITE.shop],
  ['warn', 'Медленная загрузка каталога на мобильных', `${SITE.shop}, 3,8 с`],
  ['warn', '6 битых ссылок', SITE.holding],
  ['ok', 'Карта сайта обновлена', 'все сайты'],
];

/**
 * A gain gets its plus here, so 2 becomes "+2"; zero is neither good nor bad and stays a muted 0.
 */
const change = (rise: number): Markup =>
  rise ? signed(rise, `${rise > 0 ? '+' : ''}${fmx(rise)}`) : html`<span class="muted">0</span>`;

const positions = (): Markup =>
  panel(
    'Позиции и трафик',
    tableHTML(
      [
        { l: 'Запрос', k: 'text' },
        { l: 'Позиция', num: true, sort: true, r: ({ place, rise }) => html`<b>${place}</b> ${change(rise)}` },
        { l: 'Переходы', num: true, sort: true, r: ({ clicks }) => fmx(clicks) },
        { l: 'Страница', r: ({ page }) => html`<span class="muted">${page}</span>` },
      ],
      QUERIES,
    ),
    { cls: 'c8', flush: true },
  );

const problems = (): Markup =>
  panel(
    'Проблемы на сайтах',
    html`<div class="stack">
      ${PROBLEMS.map(([tone, text, where]) =>
        note(tone === 'ok' ? 'okc' : 'alert', html`<b>${text}</b><br><small class="muted">${where}</small>`, tone),
      )}
      <div>${btn('Исправить с Mirel', {
        cls: 'pri',
        icon: 'wand',
        data: says('Контент-редактор написал 14 описаний, они ждут проверки'),
      })}</div>
    </div>`,
    { cls: 'c4' },
  );

export const seo = (): Markup => html`<div class="grid">${positions()}${problems()}</div>`;
