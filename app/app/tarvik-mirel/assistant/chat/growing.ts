import { btn, type ChatMessage, html, ic, type Markup } from '#kit';
import { type Chat, resay, say } from '#shell';
import { type AnswerMode, LM } from '../model/lm.ts';
import { lmModeInfo } from '../model/mode.ts';
import { lmGrowing } from '../model/written.ts';

/** An answer is on its way. */
export const dots = html`<div class="writing"><div class="bubble" role="img" aria-label="Пишет"><i></i><i></i><i></i></div></div>`;

const thinking = html`<div class="row">${dots}<span class="muted">Думаю…</span></div>`;

const foot = (mode: AnswerMode): Markup =>
  html`<div class="row" data-id="lmStop">${btn('Остановить', { icon: 'stop', cls: 'sm', a: 'lmStop' })}<small class="muted">${lmModeInfo(mode)[1]}</small></div>`;

/** An answer while it is being written. */
interface Growing {
  /** Tells what is being done for it. */
  step(icon: string, text: string): void;
  /** Shows all that is written so far. */
  write(text: string): void;
  /** The steps stay above what it has become. */
  end(answer: ChatMessage): void;
}

/** Begins an answer in a conversation. However fast it grows, it is drawn once a frame. */
export function growingAnswer(chat: Chat): Growing {
  // Another mode, chosen meanwhile, is for the next answer.
  const { mode } = LM;
  const said: ChatMessage = { html: [thinking, foot(mode)], busy: true };
  const steps: Markup[] = [];
  const read = lmGrowing();
  let written = '';
  let frame = 0;
  const draw = () => {
    frame = 0;
    said.html = [...steps, ...(written ? read(written) : [thinking]), foot(mode)];
    resay(chat, said);
  };
  const change = () => {
    if (said.busy) frame ||= requestAnimationFrame(draw);
  };
  say(chat, said);
  return {
    step(icon, text) {
      steps.push(html`<p class="done">${ic(icon, 12)}${text}</p>`);
      change();
    },
    write(text) {
      written = text;
      change();
    },
    end(answer) {
      cancelAnimationFrame(frame);
      resay(chat, Object.assign(said, answer, { busy: false, html: [steps, answer.html].flat() }));
    },
  };
}
