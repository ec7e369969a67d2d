/*
 * Shows two inboxes over the same list of talks and lets one open a talk and answer it. Which talk
 * is open stands in the record open, what was said stands in TALKS, and the panes are drawn from
 * both. The actions change one of these first and then call show, which draws both inboxes again,
 * so an answer appears in each that has the talk open.
 */
import { A } from '../actions/registry.ts';
import { $ } from '../basics/dom.ts';
import { btn, ibtn } from '../controls/buttons.ts';
import { seg } from '../controls/choices.ts';
import { sel } from '../controls/fields.ts';
import { composer, takeMessage } from '../conversation/composer.ts';
import { conversation } from '../conversation/conversation.ts';
import { between, type Message, message, quote, writing } from '../conversation/message.ts';
import { hhmm } from '../format/dates.ts';
import { choice, listDetail, type Pane } from '../list-detail/list-detail.ts';
import { av, avs, named, pill, tag } from '../markup/badges.ts';
import { html, type Markup } from '../markup/html.ts';
import { empty, facts, note } from '../markup/panels.ts';
import { patch } from '../markup/place.ts';
import { toast } from '../overlays/toast.ts';
import { TALKS, type Talk } from './talks.ts';

/** The open conversation of each inbox; the second has none yet, and no third pane. */
const open: Record<string, string | undefined> = { demoInbox: 'T-9921', demoChats: undefined };

/**
 * The inbox and the id go along with the choice, and demoTalk reads them back from the dataset of
 * the element.
 */
const line = (inbox: string, { id, who, about, channel, left, urgent }: Talk): Markup =>
  choice(
    html`${av(who, 36)}<span class="name"><b>${who}</b><small>${about}</small>${tag(channel)} ${urgent && pill('Срочно', 'err')}</span><small>${left}</small>`,
    { a: 'demoTalk', inbox, id },
    id === open[inbox],
  );

const acts = html`<div class="acts">
  ${ibtn('thumbup', 'noop', 'Нравится', { cls: 'ghost xs', s: 14 })}${ibtn('more', 'noop', 'Ещё', { cls: 'ghost xs', s: 14 })}
</div>`;

/**
 * A string among the lines is what stands between messages. A message is copied, since adding the
 * buttons to the stored one would pile them up with every redraw.
 */
const messageLine = (one: Message | string): Markup =>
  typeof one === 'string' ? between(one) : message({ ...one, below: [one.below, acts] });

/**
 * Both inboxes can show the same talk at once, so the name of the inbox is part of what the
 * conversation and the text field are called.
 */
const conversationPane = (inbox: string, { id, who, about, channel, lines }: Talk): Pane => ({
  title: 'Переписка',
  head: html`${named(av(who, 36), about, `${id}, ${who}, ${channel}`)}${sel('demoStatus', ['Открыто', 'Ждём клиента', 'Закрыто'], null, html`aria-label="Статус обращения"`)}`,
  body: conversation(
    `${inbox}-${id}`,
    lines.length
      ? [lines.map(messageLine), writing(avs([who], 32))]
      : empty('msg', 'Сообщений пока нет', 'Напишите первое'),
  ),
  foot: composer(`${inbox}Text`, id, {
    send: 'demoSend',
    placeholder: `Ответ клиенту в ${channel}`,
    above:
      id === 'T-9921' &&
      html`${quote('Ответ Александре', 'А можно получать УПД через ЭДО? Бухгалтерия просит за каждый заказ с начала года.')}${ibtn('x', 'noop', 'Отменить', { cls: 'ghost xs', s: 14 })}`,
    tools: html`${ibtn('clip', 'noop', 'Прикрепить файл')}${btn('Извиниться', { cls: 'ghost sm', a: 'noop' })}`,
    tick: 'Внутренняя заметка',
    ticked: 'Заметка для коллег, клиент её не увидит',
  }),
});

const clientPane = ({ who }: Talk): Pane => ({
  title: 'Клиент',
  body: html`<div class="stack">
    ${named(av(who, 40), who, 'Клиент с 2023 года')}
    ${facts([
      ['Заказов', 14],
      ['Сумма покупок', '486 000 ₽'],
      ['Средний чек', '34 700 ₽'],
    ])}
    ${note('spark', 'Клиент лоялен, но это вторая задержка за месяц. Предложите промокод.', 'acc')}
  </div>`,
});

const NOTHING: Pane = {
  title: 'Переписка',
  body: empty('msg', 'Выберите обращение', 'Переписка с клиентом откроется здесь'),
};

function inboxHTML(inbox: string): Markup {
  // Nothing matches undefined, so an inbox without a choice gets NOTHING and no side pane. An id
  // that no talk has ends the same way.
  const talk = TALKS.find(({ id }) => id === open[inbox]);
  return listDetail(inbox, {
    list: {
      title: 'Обращения',
      head: seg(
        [
          ['open', 'Открытые'],
          ['wait', 'Ждут'],
          ['all', 'Все'],
        ],
        'open',
        'segv',
      ),
      body: TALKS.map((one) => line(inbox, one)),
    },
    open: talk?.id,
    detail: talk ? conversationPane(inbox, talk) : NOTHING,
    side: inbox === 'demoInbox' && talk && clientPane(talk),
  });
}

/**
 * The keys of open decide which inboxes there are, and in what order.
 */
const inboxes = () => html`${Object.keys(open).map(inboxHTML)}`;

export const conversationGallery = (): Markup => html`<div id="demoConversations" class="stack">${inboxes()}</div>`;

const show = () => patch($('#demoConversations')!, inboxes());

A.demoTalk = ({ dataset: { inbox = '', id } }) => {
  open[inbox] = id;
  show();
};

A.demoSend = (button) => {
  const { text, ticked } = takeMessage(button);
  if (!text) return toast('Напишите ответ', 'warn');
  const note: Message = ticked ? { tone: 'warn', caption: 'Внутренняя заметка' } : { read: false };
  // The id of the surrounding element has to be a key of open; it is the name that inboxHTML hands
  // to listDetail.
  const inbox = button.closest('.list-detail')!.id;
  // A talk is there to be found, since the composer is drawn only for an open one. The message
  // goes into the shared list itself, so it is still there after another talk was opened.
  TALKS.find(({ id }) => id === open[inbox])!.lines.push({ me: true, text, at: hhmm(new Date()), ...note });
  show();
};
