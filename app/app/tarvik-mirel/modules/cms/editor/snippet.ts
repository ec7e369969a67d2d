/*
 * Draws the search fields of an article together with empty places for the letter counts and the
 * preview, and fills those places from the fields. The drawing and the filling are separate:
 * searchPreview puts in only the field values, and seoUpd reads the fields and patches all three
 * places. Until seoUpd has run on a newly drawn panel, the counts and the preview stay blank.
 */
import { SITE } from '#data';
import { $, A, field, html, inp, type Markup, panel, patch, txa } from '#kit';
import { ownPost } from './on-show.ts';

const TITLE = 'Доставка по Москве за 2 часа: как это устроено в Tarvik Retail';
const TEXT =
  '96% заказов по Москве приезжают за 2 часа. Рассказываем, как склад, данные и маршруты работают вместе в Tarvik Mirel.';
const ADDRESS = 'dostavka-moskva-2-chasa';

/** As many letters of a title and of a description as search engines show. */
const [FOR_TITLE, FOR_TEXT] = [60, 160];

/**
 * Exactly 60 letters still count as fitting; 61 bring the warning. The field takes up to 80, so
 * the limit can be passed and seen.
 */
const titleLength = ({ length }: string): Markup =>
  html`<span class="${length > FOR_TITLE && 'toned warn'}">${length} из ${FOR_TITLE} символов${length > FOR_TITLE && ', слишком длинно'}</span>`;

const textLength = ({ length }: string): Markup => html`${length} из ${FOR_TEXT} символов`;

const snippet = (title: string, text: string, address: string): Markup =>
  html`<small>${SITE.holding} › blog › ${address}</small><b>${title}</b><p>${text}</p>`;

/** A place for what follows from the fields. */
const follows = (id: string): Markup => html`<span id="${id}" data-own="snippet"></span>`;

/**
 * The browser applies maxlength to typing only, so a longer text that comes from the post is shown
 * uncut.
 */
const heard = (length: number): Markup => html`maxlength="${length}" data-in="seoUpd"`;

export function searchPreview(): Markup {
  const post = ownPost();
  const [title, text, address] = post ? [post.t, post.seo, ''] : [TITLE, TEXT, ADDRESS];
  return panel(
    'SEO',
    html`<div class="stack">
      ${field('Заголовок для поиска', inp('seoTitle', '', title, 'text', heard(80)), follows('seoTitleLength'))}
      ${field('Описание', txa('seoText', '', text, 3, heard(200)), follows('seoTextLength'))}
      ${field('Адрес страницы', inp('seoAddress', '', address, 'text', html`data-in="seoUpd"`))}
      <div class="snippet" id="seoSnippet" data-own="snippet"></div>
    </div>`,
    { sub: 'Предпросмотр в поисковой выдаче' },
  );
}

A.seoUpd = () => {
  // Without the panel on the page the lookups below, which assume their elements exist, would
  // throw.
  if (!$('#seoSnippet')) return;
  const [title, text, address] = ['Title', 'Text', 'Address'].map((name) => $<HTMLInputElement>(`#seo${name}`)!.value);
  patch($('#seoTitleLength')!, titleLength(title));
  patch($('#seoTextLength')!, textLength(text));
  patch($('#seoSnippet')!, snippet(title, text, address));
};
