import { mirelText } from '#assistant/model/text.ts';
import { list } from '#assistant/wording/parts.ts';
import type { Chat } from '#data';
import { A, html, ibtn, note, type Piece, S } from '#kit';
import { refresh } from '#shell';
import { cxCur } from '../mine.ts';
import { cxShort } from '../people.ts';
import { cxPrev, cxTitle } from '../words.ts';
import { gistOf, lastWords } from './talk.ts';

/** What Mirel says that a chat comes to, once the user has asked. */
export function summary({ id }: Chat): Piece {
  const { sum } = S.cx;
  if (sum?.chat !== id) return '';
  const { points } = sum;
  return html`<div class="summary" role="status">${note(
    'spark',
    html`<div class="answer"><b>Mirel: кратко</b>${points.length ? list(points) : html`<p class="muted">Mirel читает переписку…</p>`}</div>`,
    'acc',
    ibtn('x', 'cxSumX', 'Закрыть', { cls: 'ghost xs', s: 14 }),
  )}</div>`;
}

/** What can be said of a chat without a language model. */
function known(chat: Chat): readonly string[] {
  const gist = gistOf(chat);
  if (gist) return gist.points;
  const said = chat.msgs.filter(({ sys }) => !sys).slice(-3);
  return said.length
    ? said.map((message) => `${cxShort(message.a)}: ${cxPrev(message, 90)}`)
    : ['Здесь ещё никто ничего не написал.'];
}

/** The lines of a list that the model has written. */
const pointsOf = (text = ''): string[] =>
  text
    .replaceAll('**', '')
    .split('\n')
    .map((line) => line.replace(/^\s*[-•*]\s*/, '').trim())
    .filter(Boolean)
    .slice(0, 4);

const ORDER =
  'Сделай очень короткое резюме переписки в 2–3 пунктах на русском: решения, открытые вопросы, кто что должен. Ответь списком строк, каждая начинается с «- ».';

A.cxSum = async () => {
  const chat = cxCur();
  if (!chat) return;
  const asked = { chat: chat.id, points: [] };
  S.cx.sum = asked;
  refresh();
  const points = pointsOf(await mirelText(`${ORDER}\n\nЧат: ${cxTitle(chat)}\n${lastWords(chat, 20)}`));
  // The user may have closed it, or asked about another chat since.
  if (S.cx.sum !== asked) return;
  S.cx.sum = { chat: chat.id, points: points.length ? points : known(chat) };
  refresh();
};

A.cxSumX = () => {
  S.cx.sum = null;
  refresh();
};
