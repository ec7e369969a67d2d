import { A, html, ic, type Markup, type MenuItem, menuHTML, note, openPop, store, toast } from '#kit';
import { answerMode, LIVE, live, updateLive } from '#shell';
import { LM, type Mode } from './lm.ts';

/** How the assistant answers now, or would in that mode, and the look of its dot. */
export function lmModeInfo(mode = LM.mode): readonly [look: string, label: string] {
  if (LM.state === 'wait') return ['mute live', 'Подключаю Claude…'];
  if (LM.state === 'denied') return ['mute', 'Claude не разрешён · демо'];
  if (LM.state === 'off' || mode === 'demo') return ['mute', 'Демо-ответы'];
  return ['ok', mode === 'default' ? 'Claude · подробно' : 'Claude · быстро'];
}

LIVE.lmMode = () => {
  const [look, label] = lmModeInfo();
  return html`<button type="button" class="pill ${look}" data-a="lmMode" aria-haspopup="menu" aria-label="Режим Mirel: ${label}" title="Как отвечает Mirel">${label}${ic('chevd', 12)}</button>`;
};

answerMode.now = () => live('lmMode');

const way = (v: Mode, label: string, sub: string): MenuItem => ({
  label,
  sub,
  a: 'lmModeSet',
  data: { v },
  check: LM.mode === v,
});

const ways = (): MenuItem[] =>
  LM.state === 'on'
    ? [
        way('quick', 'Быстро', 'Claude отвечает за пару секунд'),
        way('default', 'Подробно', 'Claude думает дольше: анализ, сравнения, документы'),
        way('demo', 'Демо-ответы', 'Готовые ответы без обращения к Claude'),
      ]
    : [way('demo', 'Демо-ответы', 'Готовые ответы по данным прототипа')];

const REMARKS = {
  denied:
    'Доступ к Claude не разрешён. Проверьте ключ ANTHROPIC_API_KEY в переменных среды Windows и откройте программу заново.',
  wait: 'Подключаемся к Claude…',
  off: 'Mirel отвечает через Claude, когда в переменных среды Windows задан ключ ANTHROPIC_API_KEY. Без него работают демо-ответы.',
};

function remark(): Markup {
  if (LM.state !== 'on') return note('info', REMARKS[LM.state]);
  const lack = LM.tools ? '' : ' Инструменты в этом окне недоступны: ответы по сводке данных.';
  return note(
    'shield',
    `Mirel видит только разделы вашей роли. Действия — через черновики: создаёте вы, а не Claude.${lack}`,
  );
}

A.lmMode = (button) =>
  openPop(button, html`${menuHTML([{ head: 'Как отвечает Mirel' }, ...ways()])}${remark()}`, { w: 300 });

const CHOSEN: Record<Mode, string> = {
  demo: 'Mirel отвечает демо-ответами',
  default: 'Mirel отвечает подробно через Claude',
  quick: 'Mirel отвечает быстро через Claude',
};

A.lmModeSet = ({ dataset }) => {
  const mode = dataset.v as Mode;
  if (mode !== 'demo' && LM.state !== 'on') return toast('Claude сейчас недоступен — работают демо-ответы', 'info');
  LM.mode = mode;
  store.set('lmMode', mode);
  updateLive();
  toast(CHOSEN[mode]);
};
