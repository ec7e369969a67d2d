/*
 * Shows the ticket list, the open conversation and the customer side by side. It works in two
 * passes: inbox() returns the markup with a frame for the list, and drawLines() fills in the lines
 * once that markup is on the page. Both read the folder from S.tktF and the open ticket from
 * S.tkt, and the actions change one of these and then refresh.
 */
import type { Ticket } from '#data';
import {
  $,
  A,
  av,
  choice,
  empty,
  html,
  interrupt,
  listDetail,
  type Markup,
  type Pane,
  pill,
  S,
  sameItems,
  seg,
  tag,
} from '#kit';
import type { Folder } from '#record-types/support/talk.ts';
import { slaHTML } from '#record-types/support/ticket.ts';
import { drawItem, drawRuns, longList, xRows } from '#records';
import { refresh } from '#shell';
import { inFolder, openTicket } from './chosen.ts';
import { conversationPane, isWriting } from './conversation.ts';
import { customerPane } from './customer.ts';

/**
 * The keys are compared with a ticket's st in inFolder, except 'all', which lets every ticket
 * through.
 */
const FOLDERS: [Folder, string][] = [
  ['open', 'Открытые'],
  ['pending', 'Ждут'],
  ['closed', 'Закрытые'],
  ['all', 'Все'],
];

const line = (r: Ticket): Markup =>
  choice(
    html`${av(r.cust, 32)}<span class="name">
      <span class="row"><b class="grow cut">${r.cust}</b><small>${r.st === 'closed' ? 'закрыт' : html`SLA ${slaHTML(r)}`}</small></span>
      <span class="cut">${r.subj}</span>
      ${tag(r.ch)} ${r.pri === 'high' && pill('Срочно', 'err')} ${r.ai && pill('AI', 'acc')}
    </span>`,
    { a: 'openTkt', id: r.id },
    r.id === S.tkt,
  );

/** The tickets of the folder. */
const lines = () => longList(xRows('ticket').filter(inFolder), line);

/** The list that was last drawn, and the ticket that was open in it. */
let seen: unknown[] = [];

/** Draws the lines in sight. Another ticket than before is brought there, however it was opened. */
export function drawLines(view: HTMLElement): void {
  const list = lines();
  drawRuns(view, list);
  // The pair changes when the list element is a new one or another ticket is open. When both are
  // the same, the return below leaves the scroll position where the user put it.
  const now = [$('#tickets', view), S.tkt];
  if (sameItems(seen, now)) return;
  seen = now;
  const r = openTicket();
  if (r) drawItem(view, list, r);
  const line = $('.choice[aria-current]', view);
  // The open ticket need not belong to the folder, so there may be no marked line to scroll to.
  if (!line) return;
  const body = line.closest('.body')!;
  const [at, room] = [line.getBoundingClientRect(), body.getBoundingClientRect()];
  // The distance by which the line sticks out, negative above and positive below. With the body
  // from 100 to 500, a line from 480 to 540 gives 40, one from 60 to 120 gives -40, and one fully
  // in sight gives 0.
  const away = Math.min(0, at.top - room.top) + Math.max(0, at.bottom - room.bottom);
  // Rectangles are measured after CSS zoom but scrollTop before it: at a zoom of 1.25, 40 becomes
  // 32.
  body.scrollTop += away / body.currentCSSZoom;
}

const NOTHING: Pane = {
  title: 'Переписка',
  body: empty('msgc', 'Нет обращений', 'Переписка с клиентом появится здесь'),
};

export function inbox(): Markup {
  // Has to be read before openTicket(), which overwrites S.tkt when the chosen ticket is gone.
  const before = S.tkt;
  const r = openTicket();
  // Its place is taken by another one, or by nothing, once this is drawn.
  if (before !== r?.id && isWriting())
    queueMicrotask(() => interrupt(`Обращения ${before} больше нет. Ваш ответ не отправлен, он сохранён вместе с ним`));
  const { items, frame } = lines();
  return listDetail('tickets', {
    list: {
      title: 'Список обращений',
      head: seg(FOLDERS, S.tktF, 'tktFilter', {}, 'Папка'),
      body: items.length ? frame : empty('inbox', 'Нет обращений', 'В этой папке пусто'),
    },
    filter: S.tktF,
    open: r?.id,
    detail: r ? conversationPane(r) : NOTHING,
    side: r && customerPane(r),
  });
}

// The open ticket stays open even if the new folder does not contain it.
A.tktFilter = ({ dataset }) => {
  S.tktF = dataset.v as Folder;
  refresh();
};

A.openTkt = ({ dataset: { id = '' } }) => {
  S.tkt = id;
  refresh();
};
