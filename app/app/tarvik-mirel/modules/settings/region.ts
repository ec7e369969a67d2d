/*
 * Draws the settings for language, currency, date and time. Language and currency read from S and
 * have actions that write to S and the store. The three date choices have no action of their own
 * and stand in aboutItem under the key 'calendar'.
 */
import {
  A,
  aboutItem,
  CUR,
  html,
  type Markup,
  mobileOn,
  type Option,
  panel,
  S,
  seg,
  sel,
  setting,
  store,
  toast,
} from '#kit';
import { refresh } from '#shell';

/**
 * No chosen value is passed, unlike for the language, which gives S.lang. The label serves twice:
 * as visible text and as the name for screen readers.
 */
const choice = (id: string, label: string, options: readonly Option[]): Markup =>
  setting(label, '', sel(id, options, undefined, html`aria-label="${label}"`));

export const region = (): Markup => html`<div class="grid">
  ${panel(
    'Язык и валюта',
    [
      setting(
        'Язык интерфейса',
        '',
        sel(
          'lang',
          [
            ['ru', 'Русский'],
            ['en', 'English'],
          ],
          S.lang,
          html`aria-label="Язык интерфейса" data-ch="langSel"`,
        ),
      ),
      setting(
        'Валюта',
        'Для сумм на экранах. Формы и документы остаются в рублях',
        seg(
          Object.entries(CUR).map(([code, { s }]) => [code, `${s} ${code}`]),
          S.cur,
          'setCur',
          {},
          'Валюта',
        ),
      ),
    ],
    { cls: 'c6' },
  )}
  ${panel(
    'Дата и время',
    aboutItem(
      'calendar',
      [
        choice('zone', 'Часовой пояс', ['Москва, UTC+3', 'Калининград, UTC+2', 'Екатеринбург, UTC+5']),
        choice('weekStart', 'Начало недели', ['Понедельник', 'Воскресенье']),
        choice('fiscalYear', 'Финансовый год', ['Январь — декабрь', 'Апрель — март', 'Июль — июнь']),
      ],
      html`kept`,
    ),
    { cls: 'c6' },
  )}
</div>`;

// The choice is noted in S and the store without a refresh; the toast answers in the language
// chosen.
A.langSel = ({ value }: HTMLSelectElement) => {
  S.lang = value;
  store.set('lang', value);
  toast(
    value === 'ru' ? 'Язык: русский' : 'Language: English. Interface translation comes in the next prototype version',
    'info',
  );
};

// S.cur is set before the refresh, which draws with it. The code must be a key of CUR, as the
// toast reads its name there; the buttons are made from those keys.
A.setCur = ({ dataset: { v = '' } }) => {
  S.cur = v;
  store.set('cur', v);
  refresh();
  toast(`${mobileOn() ? 'Валюта' : 'Суммы показаны в валюте'}: ${CUR[v].n}`);
};
