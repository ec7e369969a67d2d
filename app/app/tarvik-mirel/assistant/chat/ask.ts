import { A, type ChatMessage, late, note } from '#kit';
import { type Chat, clearChat, messagesOf, writeOn } from '#shell';
import { KEY_HINT, LM_ERR, noteDenial } from '../model/failures.ts';
import { LM, lmKnown, lmLive } from '../model/lm.ts';
import type { SampleError } from '../model/sample.ts';
import { lmMd } from '../model/written.ts';
import { growingAnswer } from './growing.ts';

const { lmTurns } = late(() => import('./turns.ts'));
const { lmTools } = late(() => import('../tools/tools.ts'));
const { aiAnswer } = late(() => import('../answers/answer.ts'));

/** The conversation in which the model has answered last, or still does. */
let answered: Chat | undefined;

/** Ends the answer that is being written. */
export function lmStop(): void {
  const { ctl } = LM;
  // The next question may follow at once.
  LM.ctl = undefined;
  ctl?.abort({ code: 'cancelled' });
}

A.lmStop = () => {
  lmStop();
  if (answered) writeOn(answered);
};

clearChat.wrap((inner) => (chat) => {
  // The assistant's module keeps its conversations, and an answer comes to its own.
  if (chat === answered && chat !== 'aimsgs') lmStop();
  inner(chat);
});

/** After these, the same question would end in the same way. */
const FINAL = [
  'cancelled',
  'refused',
  'prompt_too_large',
  'session_expired',
  'model_not_found',
  'bad_settings',
  'no_credit',
];

/** What people read when a request has failed: the beginning of the answer, if there is one, and why it has no end. */
async function failed(question: string, error: SampleError): Promise<ChatMessage> {
  const { code = 'upstream_error', text = '' } = error;
  // The model's own failures have a code.
  if (!error.code) console.error('assistant', error);
  if (noteDenial(code)) {
    const answer = await aiAnswer(question);
    const why = note('info', `Доступ к Claude не разрешён — показываю демо-ответ. ${KEY_HINT}`);
    return { ...answer, html: [why, answer.html] };
  }
  if (code === 'tools_unavailable') LM.tools = 0;
  const { html, plain } = lmMd(code === 'refused' ? '' : text);
  return {
    html: [...(plain ? html : []), note('info', LM_ERR[code] ?? LM_ERR.upstream_error)],
    acts: FINAL.includes(code) ? [] : [['Повторить', `again:${question}`]],
    raw: plain,
  };
}

/** Answers the question with which a conversation ends, by the model. */
export async function lmAsk(chat: Chat, question: string): Promise<void> {
  const messages = [...messagesOf(chat)];
  const ctl = new AbortController();
  const { signal } = ctl;
  LM.ctl = ctl;
  answered = chat;
  const answer = growingAnswer(chat);

  const ask = async (): Promise<ChatMessage> => {
    await lmKnown();
    signal.throwIfAborted();
    if (!lmLive()) return aiAnswer(question);
    const turns = await lmTurns(messages);
    signal.throwIfAborted();
    const { text, truncated } = await LM.fn!(turns, {
      signal,
      cache: false,
      modelTier: LM.mode === 'default' ? 'default' : 'quick',
      onText: ({ text }) => answer.write(text),
      tools: LM.tools ? lmTools(answer.step, chat, signal).slice(0, LM.tools) : undefined,
    });
    const { html, acts, plain } = lmMd(text);
    if (truncated) html.push(note('info', 'Ответ обрезан по длине — спросите короче или по частям.'));
    return { html, acts, raw: plain };
  };

  answer.end(await ask().catch((error) => failed(question, error)));
  if (LM.ctl === ctl) LM.ctl = undefined;
}
