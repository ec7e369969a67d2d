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
  inp,
  isoDay,
  type Markup,
  panel,
  says,
  sel,
  toast,
  today0,
} from '#kit';

/** The languages of an article, and what stands behind "на" in a question about it. */
const LANGUAGES = { RU: 'русском', EN: 'английском', ZH: 'китайском' };

const STATES = POST_ST.map(([, label]) => label).reverse();

export const publication = (): Markup =>
  panel(
    'Публикация',
    html`<div class="stack">
      ${field('Статус', sel('edState', STATES))}
      ${field(
        'Сайт',
        sel(
          'edSite',
          SITES.map(({ d }) => d),
        ),
      )}
      <div class="cards" style="--min:120px">
        ${field('Дата', inp('edDate', '', isoDay(addDays(today0(), 1)), 'date'))}
        ${field('Время', inp('edTime', '', '10:00', 'time'))}
      </div>
      <div class="field" id="edLanguages"><span class="fl">Языки</span>${anyOf(
        'Языки',
        Object.keys(LANGUAGES).map((code) => [code, code]),
        2,
      )}</div>
      <div class="row fill">
        ${btn('Сохранить', { data: says('Черновик сохранён') })}
        ${btn('На проверку', { data: says('Отправлено редактору на проверку', 'info') })}
        ${btn('Опубликовать', { cls: 'pri', a: 'edPublish' })}
      </div>
    </div>`,
  );

A.edPublish = () => {
  const codes = $$('#edLanguages .on').map(({ dataset }) => dataset.v as keyof typeof LANGUAGES);
  const languages = new Intl.ListFormat('ru').format(codes.map((code) => LANGUAGES[code]));
  confirmBox({
    title: 'Опубликовать статью?',
    text: `Статья появится на ${$<HTMLSelectElement>('#edSite')!.value}${languages && ` на ${languages}`}. Подписчики получат рассылку.`,
    ok: 'Опубликовать',
    onOk: () => toast('Статья опубликована'),
  });
};
