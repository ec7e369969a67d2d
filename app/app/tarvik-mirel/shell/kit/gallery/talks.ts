/*
 * Holds sample conversations as plain data, with small helpers that keep the messages short to
 * write. `from` and `mine` build the messages of the two sides, `talk` puts them under a heading,
 * and `TALKS` gathers the results: one long conversation, one with a single message, one with none
 * and a generated rest. Everything is built once at load, and times and waiting periods are fixed
 * texts that don't follow the clock.
 */
import type { Message } from '../conversation/message.ts';
import { quote } from '../conversation/message.ts';
import { tile } from '../markup/badges.ts';
import { html } from '../markup/html.ts';
import { item } from '../markup/panels.ts';

/**
 * In `lines` a string is a divider, such as a date or a notice of a handover, and an object is a
 * message. The list may be empty. `left` is text ready to show, not a number.
 */
export interface Talk {
  id: string;
  who: string;
  about: string;
  channel: string;
  left: string;
  urgent?: boolean;
  /** Messages, and what stands between them. */
  lines: (Message | string)[];
}

const CLIENT = 'Александра Константинопольская-Преображенская';
const COMPANY = 'ООО «Северо-Западная теплоэнергетическая компания»';
const COURIER = { who: 'Руслан Ахметов', org: 'Tarvik Logistics' };

/**
 * A sender is either a bare name or an object that also brings an organisation, whose fields are
 * spread into the message. `more` comes last, so it can replace whatever was set before it.
 */
const from = (who: string | typeof COURIER, at: string, text: string, more: Message = {}): Message =>
  typeof who === 'string' ? { who, at, text, ...more } : { ...who, at, text, ...more };
/**
 * Messages count as read unless `more` says otherwise, which works because it is spread last: the
 * internal note sets `read` to undefined, and the newest message sets it to false.
 */
const mine = (at: string, text: string, more: Message = {}): Message => ({ me: true, at, text, read: true, ...more });
/**
 * Shared by several messages. Where one needs another field, it spreads this into a new object and
 * leaves the shared one as it is.
 */
const agent: Message = { tone: 'acc', caption: 'Ответил агент поддержки' };

const act = html`${tile('file')}<div><b>Акт о расхождении № 418.pdf</b><small>480 КБ</small></div>`;
const likes = html`<div class="reactions">
  <button type="button" class="chip on">👍 2</button><button type="button" class="chip">🔥 1</button>
</div>`;

/** Twenty messages over three days. */
const DELIVERY: Talk['lines'] = [
  '14 октября',
  from(CLIENT, '16:40', 'Здравствуйте! Заказ ЗК-48201 приехал не весь.'),
  from(CLIENT, '16:41', 'Нет двух увлажнителей и коробки с фильтрами.', { follows: true }),
  mine('16:41', 'Здравствуйте, Александра! Проверяю накладную и вес посылки.', agent),
  mine('16:43', 'Посылка ушла неполной. Передаю коллегам, они ответят сегодня.', { ...agent, follows: true }),
  'Обращение передано: Марина Кузнецова',
  mine('17:05', 'Добрый день. Пришлите, пожалуйста, акт о расхождении.'),
  from(CLIENT, '17:20', 'Вот он, фотографии внутри.', { more: item(act, { a: 'noop' }) }),
  'Вчера',
  mine('09:12', 'Склад подтвердил: не доложили мы. Компенсация до 5 000 ₽ согласована.', {
    tone: 'warn',
    caption: 'Внутренняя заметка',
    read: undefined,
  }),
  mine('09:20', 'Всё нашли. Когда удобно принять курьера?\n\n— сегодня с 18:00 до 21:00\n— завтра с 9:00 до 12:00', {
    edited: true,
  }),
  from(CLIENT, '10:02', 'Завтра утром.', { re: quote('Вы', 'Всё нашли. Когда удобно принять курьера?'), below: likes }),
  from(CLIENT, '10:03', 'Въезд со стороны Электромашиностроительного проезда, 14, через контрольно-пропускной пункт.', {
    follows: true,
  }),
  mine('10:05', 'Записала.'),
  'Сегодня',
  from(COURIER, '09:31', 'Буду через 20 минут.'),
  from(CLIENT, '09:33', 'Охрана предупреждена.'),
  from(COURIER, '09:58', 'Передал, спасибо!'),
  mine('10:10', 'Александра, всё ли на месте?'),
  from(
    CLIENT,
    '10:24',
    'Да, теперь всё. А можно получать УПД через ЭДО? Бухгалтерия просит за каждый заказ с начала года.',
  ),
  from(CLIENT, '10:25', 'https://example.ru/dokumenty/obmen?zakaz=ZK-48201&period=2026-01-01,2026-10-16', {
    follows: true,
  }),
  mine('10:26', 'Можно. Отправлю приглашение сегодня.', { read: false }),
];

/**
 * Leaves out `urgent`; the one talk that needs it adds it by spreading the result.
 */
const talk = (id: string, who: string, about: string, channel: string, left: string, lines: Talk['lines']): Talk => ({
  id,
  who,
  about,
  channel,
  left,
  lines,
});

/**
 * The index makes the id, the waiting time and the hour: the first name gets T-9917, 3 hours and
 * 10:00, the sixth T-9912, 8 hours and 15:00. With more than eight names the number in the id
 * would drop below 10 and lose a digit.
 */
const LATER = ['Анна Соколова', 'Олег Ким', 'Кофейня на Покровке', 'Мария Котова', 'Павел Орлов', 'ИП Гусев'];

export const TALKS: Talk[] = [
  { ...talk('T-9921', CLIENT, 'Привезли не весь заказ', 'WhatsApp', '12 мин', DELIVERY), urgent: true },
  talk('T-9920', COMPANY, 'Перенести поставку электрооборудования', 'Почта', '1 ч 20 мин', [
    from(COMPANY, '08:15', 'Просим перенести поставку электрооборудования на следующую неделю.'),
  ]),
  talk('T-9918', 'Илья Морозов', 'Не проходит оплата по СБП', 'Telegram', '2 ч', []),
  ...LATER.map((who, i) =>
    talk(`T-99${17 - i}`, who, 'Когда приедет заказ?', 'Чат на сайте', `${i + 3} ч`, [
      from(who, `1${i}:00`, 'Добрый день! Когда приедет заказ?'),
    ]),
  ),
];
