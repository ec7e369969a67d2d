/*
 * Takes a typed question into a conversation and has it answered by the language model or by the
 * built-in answers. The user's message is added first, because lmAsk reads the question from the
 * conversation itself.
 */
import { type ChatMessage, late, toast } from '#kit';
import { type Chat, chatSend, mayAsk, resay, say, writeOn } from '#shell';
import { LM, lmLive, lmState } from '../model/lm.ts';
import { keepTalk } from '../page/talks.ts';
import { lmAsk, lmStop } from './ask.ts';
import { dots } from './growing.ts';

const { aiAnswer } = late(() => import('../answers/answer.ts'));

mayAsk.wrap((inner) => () => {
  if (!LM.busy) return inner();
  toast('Mirel ещё отвечает — дождитесь или нажмите «Остановить»', 'info', { label: 'Остановить', fn: lmStop });
  return false;
});

async function answer(chat: Chat, question: string): Promise<void> {
  const said: ChatMessage = { html: dots, busy: true };
  say(chat, said);
  // Whoever is asked takes a moment to answer.
  const moment = new Promise((done) => setTimeout(done, 650 + 700 * Math.random()));
  // Both run side by side, so a reply appears after 650 to 1350 ms, or later if aiAnswer takes
  // longer.
  const [known] = await Promise.all([aiAnswer(question), moment]);
  resay(chat, Object.assign(said, known, { busy: false }));
}

chatSend.now = (chat, typed) => {
  const question = typed.trim();
  if (!question || !mayAsk()) return;
  say(chat, { me: true, text: question });
  writeOn(chat);
  // While the model's state is still 'wait', lmAsk takes the question: it awaits lmKnown and falls
  // back to aiAnswer.
  const isModel = lmLive() || (lmState() === 'wait' && LM.mode !== 'demo');
  void (isModel ? lmAsk : answer)(chat, question).then(keepTalk(chat));
};
