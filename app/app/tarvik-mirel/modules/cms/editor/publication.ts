/*
 * Draws the panel with the publishing settings of the article in the editor and handles its
 * publish button. The panel takes its first values from the post on show, with fallbacks for the
 * article that belongs to none. When the button is pressed, the site and the languages are read
 * back from the page, so the question names what is chosen at that moment and not what the post
 * holds.
 */
import { POST_ST, SITES } from '#data';
import {
  $,
  $$,
  A,
  addDays,
  anyOf,
  btn,
  confirmBox,
  field,
  html,
  ibtn,
  inp,
  isoDay,
  labelOf,
  type Markup,
  panel,
  parseRu,
  says,
  sel,
  toast,
  today0,
} from '#kit';
import { changeButton, guardChange, xSetStatus } from '#records';
import { postOnShow } from './on-show.ts';

/** The languages of an article, and what stands behind "на" in a question about it. */
const LANGUAGES: Record<string, string> = { RU: 'русском', EN: 'английском', ZH: 'китайском' };

/**
 * These are labels, not codes, so a post's state has to go through labelOf to match one of them.
 * The map has made a new array, so reverse leaves POST_ST in its order.
 */
const STATES = POST_ST.map(([, label]) => label).reverse();

export function publication(): Markup {
  const post = postOnShow();
  return panel(
    'Публикация',
    html`<div class="stack">
      ${field('Статус', sel('edState', STATES, post && labelOf(POST_ST, post.st)))}
      ${field(
        'Сайт',
        sel(
          'edSite',
          SITES.map(({ d }) => d),
          post?.site,
        ),
      )}
      <div class="cards" style="--min:120px">
        ${field('Дата', inp('edDate', '', isoDay(parseRu(post?.date) ?? addDays(today0(), 1)), 'date'))}
        ${field('Время', inp('edTime', '', '10:00', 'time'))}
      </div>
      <div class="field"><span class="fl">Языки</span>${anyOf(
        'Языки',
        Object.keys(LANGUAGES).map((code) => [code, code]),
        post?.lang ?? 2,
      )}</div>
      <div class="row fill">
        ${btn('Сохранить', { data: says('Черновик сохранён') })}
        ${btn('На проверку', { data: says('Отправлено редактору на проверку', 'info') })}
        ${changeButton('cms', 'Опубликовать', { cls: 'pri', a: 'edPublish' })}
      </div>
    </div>`,
    {
      sub: post?.t ?? 'Статья вне списка публикаций',
      acts: post && ibtn('x', 'edOpen', 'Перейти к статье вне списка публикаций'),
    },
  );
}

A.edPublish = () => {
  if (!guardChange('cms')) return;
  // With RU and EN ticked the text ends in "на русском и английском"; with nothing ticked the list
  // is an empty string and the whole "на" part drops out.
  const chosen = $$<HTMLInputElement>('[name=Языки]:checked').map(({ value }) => LANGUAGES[value]);
  const languages = new Intl.ListFormat('ru').format(chosen);
  confirmBox({
    title: 'Опубликовать статью?',
    text: `Статья появится на ${$<HTMLSelectElement>('#edSite')!.value}${languages && ` на ${languages}`}. Подписчики получат рассылку.`,
    ok: 'Опубликовать',
    onOk() {
      // Looked up only on confirmation, so a post that has gone meanwhile is not changed. Without
      // a post, or with one already published, there is no status to set and only the message
      // appears.
      const post = postOnShow();
      if (post && post.st !== 'pub') xSetStatus('post', post.id, 'pub');
      else toast('Статья опубликована');
    },
  });
};
