/*
 * Draws the tab with a brief and a place for advertising variants, and registers the action that
 * fills that place. Pressing the button shows a waiting line first and, 1.3 seconds later, the
 * fixed list in VARIANTS. The action patches the element `.variants` directly instead of drawing
 * the screen again, and one timer shared by all presses keeps them from overlapping.
 */
import { $, A, anyOf, btn, empty, field, html, item, type Markup, monoTile, panel, patch, pill, sel, txa } from '#kit';
import { createButton } from '#records';

const BRIEF = 'Осенняя распродажа товаров для дома в Tarvik Retail, скидки до 30%, бесплатная доставка по Москве';

/**
 * Code and label of each choice in the brief. A variant holds the label itself as its language,
 * not the code.
 */
const LANGUAGES = [
  ['ru', 'Русский'],
  ['en', 'Английский'],
  ['zh', 'Китайский'],
] as const;

/**
 * One finished text, with what its picture needs.
 */
interface Variant {
  title: string;
  text: string;
  /** The colour of its picture, and the word on that. */
  color: string;
  word: string;
  /**
   * Shown as it stands in a pill, so it is the readable name, such as "Русский".
   */
  lang: string;
}

const VARIANTS: Variant[] = [
  {
    title: 'Дом, в который хочется возвращаться',
    text: 'Осенняя распродажа в Tarvik Retail: до −30% на товары для дома и бесплатная доставка по Москве. Успейте до 31 октября.',
    color: '#3346F0',
    word: 'Осень',
    lang: 'Русский',
  },
  {
    title: 'Тепло начинается с мелочей',
    text: 'Пледы, свечи, посуда и увлажнители со скидкой до 30%. Привезём завтра — бесплатно.',
    color: '#C2410C',
    word: 'Осень',
    lang: 'Русский',
  },
  {
    title: 'A home you want to come back to',
    text: 'Tarvik Retail autumn sale: up to 30% off home goods. Free delivery across Moscow.',
    color: '#0F766E',
    word: 'Autumn',
    lang: 'Английский',
  },
];

/**
 * The copy button takes title and text joined by a full stop and a space, so a title should not
 * end with a stop of its own. The discount on the picture is part of this template and the same
 * for all variants; just the word below it and the colour differ.
 */
const variant = ({ title, text, color, word, lang }: Variant): Markup =>
  item(html`${monoTile(html`<span>−30%<small>${word}</small></span>`, color, 112, 12, 22)}
    <div>
      <b>${title}</b>
      <p>${text}</p>
      <div class="row">${pill(lang)}${pill('Бренд-гайд соблюдён', 'ok')}</div>
      <div class="row">
        ${btn('Копировать', { cls: 'sm', a: 'copy', data: { copy: `${title}. ${text}` }, about: title })}
        ${createButton('campaign', 'В кампанию', { cls: 'pri sm', icon: undefined, a: 'newCampaign', about: title })}
      </div>
    </div>`);

/**
 * The button runs genCreative, the same action that the finished list offers again for more
 * variants.
 */
const brief = (): Markup =>
  panel(
    'Бриф для Mirel',
    html`<div class="stack">
      ${field('Что продвигаем', txa('creativeWhat', 'Опишите товар или акцию', BRIEF))}
      <div class="cards" style="--min:160px">
        ${field('Канал', sel('creativeChannel', ['ВКонтакте', 'VK Клипы', 'Яндекс Директ', 'Email', 'Push']))}
        ${field('Тон', sel('creativeTone', ['Дружелюбный', 'Деловой', 'Срочный', 'Игривый']))}
      </div>
      <div class="field"><span class="fl">Языки</span>${anyOf('Языки', LANGUAGES, 2)}</div>
      <div class="row">${btn('Сгенерировать варианты', { cls: 'pri', icon: 'wand', a: 'genCreative' })}</div>
    </div>`,
    {
      cls: 'c5',
      sub: 'Контент-редактор пишет тексты, генерирует визуалы и проверяет бренд-гайд',
    },
  );

/** What has been written stays until the person leaves the tab: `data-own` keeps it when the screen is drawn anew. */
export const creatives = (): Markup => html`<div class="grid">
  ${brief()}
  <div class="c7 variants" data-own="variants">
    ${panel('Варианты', empty('wand', 'Здесь появятся варианты', 'Заполните бриф и нажмите «Сгенерировать»'))}
  </div>
</div>`;

/**
 * Kept outside the action so that a later press can cancel the timer of an earlier one.
 */
let writing: ReturnType<typeof setTimeout>;

A.genCreative = () => {
  // The place exists only while this tab is drawn, so without it there is nothing to fill.
  const place = $('.variants');
  if (!place) return;
  patch(
    place,
    panel('Варианты', html`<div class="row" role="status"><i class="spin"></i>Контент-редактор пишет варианты…</div>`),
  );
  // On a narrow screen they stand below the brief.
  place.scrollIntoView({ block: 'nearest' });
  // Each press starts the wait afresh. With a second one after 1000 ms the variants come at 2300
  // ms, not at 1300 ms in the middle of the new wait. On the first press there is no timer yet,
  // and clearing nothing does no harm.
  clearTimeout(writing);
  writing = setTimeout(() => {
    // The new button runs this very action, so the waiting line and the list can follow each other
    // any number of times.
    const more = btn('Ещё варианты', { cls: 'sm', icon: 'refresh', a: 'genCreative' });
    patch(place, panel('Варианты', VARIANTS.map(variant), { flush: true, acts: more }));
  }, 1300);
};
