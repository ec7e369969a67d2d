/*
 * Shows how the assistant answers and lets the user change it. A live button takes its label from
 * lmModeInfo and opens a menu built from ways and remark; a choice there goes through lmModeSet
 * into LM.mode and the store, and updateLive is called after it. The connection state and the
 * chosen mode are kept apart, so a choice outlasts a time without a model.
 */
import { A, html, ic, type Markup, type MenuItem, menuHTML, note, openPop, store, toast } from '#kit';
import { answerMode, LIVE, live, updateLive } from '#shell';
import { KEY_HINT } from './failures.ts';
import { type AnswerMode, LM, lmState } from './lm.ts';

/** How the assistant answers now, or would in that mode, and the look of its dot. */
export function lmModeInfo(mode = LM.mode): readonly [look: string, label: string] {
  // The state is asked before the mode: with 'default' chosen but the state 'off', the label is
  // 'Демо-ответы', and while connecting even demo mode reads 'Подключаю Claude…'.
  const state = lmState();
  if (state === 'offline') return ['mute', 'Офлайн · демо'];
  if (state === 'wait') return ['mute live', 'Подключаю Claude…'];
  if (state === 'denied') return ['mute', 'Claude не разрешён · демо'];
  if (state === 'off' || mode === 'demo') return ['mute', 'Демо-ответы'];
  return ['ok', mode === 'default' ? 'Claude · подробно' : 'Claude · быстро'];
}

LIVE.lmMode = () => {
  const [look, label] = lmModeInfo();
  return html`<button type="button" class="pill ${look}" data-a="lmMode" aria-haspopup="menu" aria-label="Режим Mirel: ${label}" title="Как отвечает Mirel">${label}${ic('chevd', 12)}</button>`;
};

answerMode.now = () => live('lmMode');

const way = (v: AnswerMode, label: string, sub: string): MenuItem => ({
  label,
  sub,
  a: 'lmModeSet',
  data: { v },
  check: LM.mode === v,
});

const ways = (): MenuItem[] =>
  lmState() === 'on'
    ? [
        way('quick', 'Быстро', 'Claude отвечает за пару секунд'),
        way('default', 'Подробно', 'Claude думает дольше: анализ, сравнения, документы'),
        way('demo', 'Демо-ответы', 'Готовые ответы без обращения к Claude'),
      ]
    : [way('demo', 'Демо-ответы', 'Готовые ответы по данным прототипа')];

const REMARKS = {
  offline: 'В режиме офлайн Mirel отвечает по данным на этом компьютере.',
  denied: `Доступ к Claude не разрешён. ${KEY_HINT}`,
  wait: 'Подключаемся к Claude…',
  off: 'Mirel отвечает через Claude, когда в переменных среды Windows задан ключ ANTHROPIC_API_KEY. Без него работают демо-ответы.',
};

function remark(): Markup {
  const state = lmState();
  // Deals with every state but 'on', which has no entry in REMARKS.
  if (state !== 'on') return note('info', REMARKS[state]);
  const lack = LM.tools ? '' : ' Инструменты в этом окне недоступны: ответы по сводке данных.';
  return note(
    'shield',
    `Mirel видит только разделы вашей роли. Действия — через черновики: создаёте вы, а не Claude.${lack}`,
  );
}

A.lmMode = (button) =>
  openPop(button, html`${menuHTML([{ head: 'Как отвечает Mirel' }, ...ways()])}${remark()}`, { w: 300 });

const CHOSEN: Record<AnswerMode, string> = {
  demo: 'Mirel отвечает демо-ответами',
  default: 'Mirel отвечает подробно через Claude',
  quick: 'Mirel отвечает быстро через Claude',
};

A.lmModeSet = ({ dataset }) => {
  const mode = dataset.v as AnswerMode;
  // The menu shows the ways of the moment when it was opened, so the state is checked again here;
  // demo needs no model and passes in every state.
  if (mode !== 'demo' && lmState() !== 'on') return toast('Claude сейчас недоступен — работают демо-ответы', 'info');
  LM.mode = mode;
  store.set('lmMode', mode);
  updateLive();
  toast(CHOSEN[mode]);
};
