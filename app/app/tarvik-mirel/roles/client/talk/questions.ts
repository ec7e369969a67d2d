/*
 * Draws two panels side by side: the tickets of the client's own company, and a fixed list of
 * common questions. The tickets are picked by company name on every call, and each opens through
 * clTkOpen. The common answers fold out with the browser's own details element, so they need no
 * action.
 */
import { CL, type Ticket, TKT_ST } from '#data';
import { empty, html, item, labelOf, type Markup, named, panel, tile } from '#kit';
import { changeButton, xRows } from '#records';

/**
 * Pairs of question and answer. The answers quote labels of the interface, such as the order
 * action «Написать менеджеру», so a renamed label has to be changed here too.
 */
const ANSWERS = [
  [
    'Как изменить адрес доставки?',
    'Откройте заказ и нажмите «Написать менеджеру» или выберите другой адрес при оформлении. После отгрузки адрес не меняется.',
  ],
  [
    'Когда приходят закрывающие документы?',
    'УПД приходит по ЭДО через Контур.Диадок или СБИС в день отгрузки, акт — в день доставки. Всё хранится в разделе «Документы».',
  ],
  [
    'Как вернуть брак?',
    'Создайте обращение и приложите фото. Привезём замену со следующей доставкой или вернём деньги за 3 рабочих дня.',
  ],
  ['Можно ли увеличить кредитный лимит?', 'Да, напишите менеджеру. Решение примем за 1 день по истории ваших оплат.'],
] as const;

/**
 * Only a closed ticket gets the 'ok' tone; every other state looks alike and is told apart by its
 * label.
 */
const line = ({ id, subj, st }: Ticket): Markup =>
  item(named(tile('lifebuoy', st === 'closed' ? 'ok' : 'acc'), subj, `${id} · ${labelOf(TKT_ST, st)}`), {
    a: 'clTkOpen',
    id,
  });

/** What the client has asked. */
export const ownQuestions = (): Ticket[] => xRows('ticket').filter(({ cust }) => cust === CL.co);

/** That, and what all clients ask. */
export function questions(): Markup {
  // Read once, so that the test for emptiness and the list go by the same tickets.
  const own = ownQuestions();
  return html`<div class="grid">
    ${panel(
      'Ваши обращения',
      own.length
        ? own.map(line)
        : empty('lifebuoy', 'Обращений нет', 'Если что-то пошло не так — напишите нам, ответим в течение часа'),
      {
        cls: 'c6',
        flush: true,
        acts: changeButton('client', 'Новое обращение', { icon: 'plus', cls: 'sm', a: 'clTicket' }),
      },
    )}
    ${panel(
      'Частые вопросы',
      ANSWERS.map(
        ([question, answer]) => html`<details class="faq"><summary>${question}</summary><p>${answer}</p></details>`,
      ),
      { cls: 'c6', flush: true },
    )}
  </div>`;
}
