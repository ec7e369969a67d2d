import { A, btn, confirmBox, dropSecondClick, focusBack, type Markup, note, run, S, toast, wayBack } from '#kit';
import { changeButton, guardChange, modDenial, xModDenied } from '#records';
import { refresh } from '#shell';
import { setStop } from './desk.ts';

/** Why the user can't stop the bots: everybody may who sees the module. */
const barred = (): string | false => xModDenied('trading') && modDenial('trading');

function mayStop(): boolean {
  const why = barred();
  if (why) toast(why, 'warn');
  return !why;
}

const STOPPED = 'Все боты остановлены';

/** Pulls the emergency stop. */
export function stopButton({ label = 'Стоп-кран', cls = 'danger' } = {}): Markup {
  const why = barred() || (S.kill && STOPPED);
  return btn(label, { cls, icon: 'octagon', a: 'killAll', disabled: !!why, title: why || undefined });
}

/** Tells whoever trades by hand that the bots don't. */
export const stopNote = (): Markup | false =>
  S.kill && note('octagon', 'Торговля ботов остановлена стоп-краном. Ручные ордера доступны.', 'warn');

/** Releases it. By its id it is another button than the one whose place it takes, and doesn't get its focus. */
export const releaseButton = (cls = ''): Markup =>
  changeButton('trading', 'Снять стоп-кран', { cls, a: 'killOff', data: { id: 'stop' } });

/** The button that was pressed is gone or disabled; Tab goes on from its place. */
function show(): void {
  const way = wayBack();
  refresh();
  focusBack(way);
}

A.killAll = () => {
  if (!mayStop()) return;
  if (S.kill) {
    toast(STOPPED, 'info');
    return;
  }
  confirmBox({
    title: 'Остановить всех торговых ботов?',
    text: 'Боты закроют открытые ордера и перестанут торговать. Открытые позиции останутся, их можно закрыть вручную.',
    ok: 'Остановить ботов',
    danger: true,
    onOk() {
      if (!mayStop()) return;
      setStop(true);
      toast(STOPPED, 'warn');
      show();
    },
  });
};

/** Releases the stop for those who aren't looking at the bots. */
A.askRelease = () => {
  if (guardChange('trading'))
    confirmBox({
      title: 'Снять стоп-кран?',
      text: 'Боты останутся выключенными, пока их не запустят по одному.',
      ok: 'Снять стоп-кран',
      onOk: () => run('killOff'),
    });
};

A.killOff = () => {
  if (!guardChange('trading')) return;
  setStop(false);
  toast('Стоп-кран снят, ботов можно запускать');
  show();
  // The button that pulls the stop has come beneath the pointer.
  dropSecondClick();
};
