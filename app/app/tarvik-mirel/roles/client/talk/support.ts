/*
 * Lets the client open a ticket, read the conversation about it in a drawer and answer. clTicket
 * asks for the details and creates the record. clTkOpen shows the conversation and leaves the
 * ticket's id with the drawer, where clTkSend finds it again when an answer is sent. Opening and
 * sending both go through ticketOf, so a ticket of another customer is treated as absent.
 */
import { B2B, CL, forCustomer, type Ticket, TKT_ST } from '#data';
import {
  $,
  A,
  composer,
  conversation,
  DRAWER,
  fmtD,
  html,
  labelOf,
  type Markup,
  message,
  openDrawer,
  patch,
  takeMessage,
  toast,
} from '#kit';
import { addMessage } from '#record-types/support/talk.ts';
import { guardChange, xAsk, xCreate, xNotify, xSeen } from '#records';

const FAULT = 'Брак или недовложение';
/**
 * The order matters: the form preselects the second topic, 'Доставка'. The first word of a topic
 * also becomes the ticket's tag.
 */
const TOPICS = [FAULT, 'Доставка', 'Документы', 'Оплата', 'Другое'];

A.clTicket = () => {
  if (!guardChange('client')) return;
  xAsk({
    title: 'Новое обращение',
    sub: 'Ответим в течение часа в рабочее время',
    ok: 'Отправить',
    fields: [
      { k: 'subj', l: 'Тема', req: true, max: 120, w: 2, ph: 'Коротко, что случилось' },
      {
        k: 'order',
        l: 'Заказ',
        t: 'select',
        ph: 'Не относится к заказу',
        opts: B2B.map(({ id, date }) => [id, `${id}, ${fmtD(date)}`] as const),
      },
      { k: 'topic', l: 'Тип', t: 'select', opts: TOPICS, def: TOPICS[1] },
      {
        k: 'text',
        l: 'Подробности',
        t: 'textarea',
        rows: 4,
        req: true,
        max: 2000,
        w: 2,
        ph: 'Опишите ситуацию, приложите фото в чате после отправки',
      },
    ],
    onOk({ subj, order, topic, text }) {
      // A fault gets high priority, all other topics middle. The tag is the topic's first word in
      // lower case, so 'Брак или недовложение' gives 'брак'. A chosen order is written into the
      // text in brackets, as the ticket gets no field for it here.
      const ticket: Partial<Ticket> = {
        subj,
        cust: CL.co,
        ch: 'Кабинет клиента',
        pri: topic === FAULT ? 'high' : 'mid',
        who: CL.mgr,
        tags: [topic.toLowerCase().split(' ', 1)[0]],
        text: order ? `${text} (заказ ${order})` : text,
      };
      // The record comes first because its id is needed by the notification, which leads to the
      // ticket, and by the message to the client.
      const { id } = xCreate('ticket', ticket);
      const there = { route: 'support', rec: ['ticket', id] } as const;
      xNotify({ ic: 'lifebuoy', sev: 'warn', t: `Обращение ${id} от ${CL.co}`, d: subj, ...there });
      toast(`Обращение ${id} отправлено. Менеджер ответит в течение часа`);
    },
  });
};

/** All that was said about a ticket but the support team's notes, as the client sees it. */
function messages(r: Ticket): Markup {
  const said = forCustomer(r).map(([from, text]) => ({ me: from === 'c', text }));
  // A message follows when the one before it came from the same side: client, client, support
  // gives false, true, false. The first has none before it, so it never follows.
  return html`${said.map(({ me, text }, i) => message({ me, who: r.who, text, follows: said[i - 1]?.me === me }))}`;
}

/** A ticket of the client that is there for the user. */
function ticketOf(id: string | undefined): Ticket | undefined {
  const r = xSeen('ticket', id);
  // The company is compared as well, since an id in the page's data could name any ticket.
  return r?.cust === CL.co ? r : undefined;
}

const foot = (r: Ticket): Markup =>
  r.st === 'closed'
    ? html`<p class="muted grow">Обращение закрыто. Если вопрос остался — создайте новое</p>`
    : composer('clReply', r.id, { send: 'clTkSend', placeholder: 'Ответ менеджеру', label: 'Ответ' });

A.clTkOpen = ({ dataset: { id } }) => {
  const r = ticketOf(id);
  if (r)
    openDrawer({
      title: r.subj,
      sub: `${r.id} · ${labelOf(TKT_ST, r.st)}`,
      data: r.id,
      body: conversation('clTalk', messages(r)),
      foot: foot(r),
    });
};

A.clTkSend = (button) => {
  const r = ticketOf(DRAWER?.data as string);
  if (!r || !guardChange('client')) return;
  // Support may have closed it while the client was writing.
  if (r.st === 'closed') {
    // Only the foot is replaced: the notice takes the place of the composer, and the answer isn't
    // added.
    patch($(':scope > footer', DRAWER)!, foot(r));
    return;
  }
  // The message is taken only after the checks on ticket, right and state have passed. An empty
  // one ends here with nothing added.
  const { text } = takeMessage(button);
  if (!text) return;
  addMessage(r, 'c', text);
  // The whole conversation is drawn again from the ticket, so the message has to be added before
  // this.
  patch($('#clTalk', DRAWER)!, messages(r));
  toast('Сообщение отправлено менеджеру');
};
