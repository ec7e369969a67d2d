import { deed } from '#assistant/deeds/deed.ts';
import { OC_BASES, OC_LOG } from '#data';
import { A, ago, count, html, ic, type Markup } from '#kit';
import { byItself, guardChange, mayChange, modDenial, xAudit } from '#records';
import { finishLater } from '#roles/portals/finish-later.ts';
import { cmdItems, command, DO, go, LIVE, refresh, updateLive } from '#shell';
import { openErrors } from './errors.ts';
import { addPackage, sentToday } from './packages.ts';
import { nextAfter } from './schedules.ts';

/** The other side is imitated, and so is how much there is to exchange. */
const SENT = 46;
const RECEIVED = 3;

const STEPS = [
  'Подключаюсь к 1С по веб-сервису',
  `Выгружаю справочники: ${RECEIVED} изменения`,
  `Выгружаю документы: ${SENT}`,
  'Получаю из 1С: проводки, ОС, дату запрета',
  'Проверяю квитанции 1С',
];

/** How long a step takes. */
const PACE = 520;

/** Exchanges all there is with the main base, at once. */
export const exchange = (): void => addPackage({ out: SENT, in: RECEIVED, dur: (STEPS.length * PACE) / 1000 });

/** The step of the exchange that runs now, or -1. */
let step = -1;

const running = (): Markup =>
  html`<span class="row" role="status"><i class="spin"></i><span class="grow">${STEPS[step]}</span><b class="num">${((step + 1) * 100) / STEPS.length}%</b></span>`;

function waiting(): Markup {
  const [{ at }] = OC_LOG;
  return html`<span class="row">
    <span class="toned ok">${ic('okc')}</span>
    <span class="grow">Последний обмен ${ago(at)}, следующий ${nextAfter(at, OC_BASES[0])}</span>
    <span class="muted">сегодня выгружено ${count(sentToday(), 'документ', 'документа', 'документов')}</span>
  </span>`;
}

/** How far the exchange is; between two, when the last one was and the next is due. */
LIVE.exchange = () => (step < 0 ? waiting() : running());

/** Whether an exchange is under way. */
export const isExchanging = (): boolean => step >= 0;

function show(next: number): void {
  step = next;
  updateLive();
  // Who hands the page over meanwhile has the exchange finished at once.
  if (next + 1 < STEPS.length) setTimeout(() => step === next && show(next + 1), PACE);
}

/** Exchanges with the main base, unless that is under way. */
function startExchange(): void {
  if (isExchanging()) return;
  show(0);
  refresh();
  finishLater(STEPS.length * PACE, finish);
}

function finish(): [text: string, kind: 'ok' | 'warn'] {
  step = -1;
  exchange();
  byItself(() => xAudit('Запустил обмен с 1С', '1С:Бухгалтерия 8, пакет выгружен'));
  refresh();
  const done = `Обмен завершён: выгружено ${SENT} документов, получено ${RECEIVED} изменения`;
  return openErrors().length ? [`${done}. Есть ошибки, которые нужно разобрать`, 'warn'] : [done, 'ok'];
}

A.ocRun = () => {
  if (guardChange('onec')) startExchange();
};

DO.ocRun = deed({
  idle: () => !mayChange('onec') && [modDenial('onec')],
  run() {
    go('onec', 'sync');
    startExchange();
  },
});

const COMMAND = command(
  'Команды',
  'refresh',
  'Запустить обмен с 1С:Бухгалтерией',
  '1С',
  DO.ocRun,
  '1с выгрузка обмен бухгалтерия',
);

cmdItems.wrap((inner) => () => [...inner(), ...(mayChange('onec') ? [COMMAND] : [])]);
