import { BOTS } from '#data';
import { A, btn, confirmBox, dropSecondClick, type Markup, S, toast } from '#kit';
import { changeButton, DB, denial, guardChange, MOD_PERM, xModDenied } from '#records';
import { refresh } from '#shell';

DB.reset.wrap((inner) => () => {
  inner();
  S.kill = false;
});

/** Why the user can't stop the bots: everybody may who sees the module. */
const barred = (): string | false => xModDenied('trading') && denial(MOD_PERM.trading, 'none');

function mayStop(): boolean {
  const why = barred();
  if (why) toast(why, 'warn');
  return !why;
}

/** Pulls the emergency stop or, while the bots are stopped, releases it. */
export function stopButton({ label = 'Стоп-кран', cls = 'danger', size = '' } = {}): Markup {
  // By its id it is another button, which doesn't take the focus over: Enter pressed twice doesn't release the stop.
  if (S.kill) return changeButton('trading', 'Снять стоп-кран', { cls: size, a: 'killOff', data: { id: 'stop' } });
  const why = barred();
  return btn(label, { cls: `${cls} ${size}`, icon: 'octagon', a: 'killAll', disabled: !!why, title: why || undefined });
}

A.killAll = () => {
  if (!mayStop()) return;
  if (S.kill) {
    toast('Все боты остановлены', 'info');
    return;
  }
  confirmBox({
    title: 'Остановить всех торговых ботов?',
    text: 'Боты закроют открытые ордера и перестанут торговать. Открытые позиции останутся, их можно закрыть вручную.',
    ok: 'Остановить ботов',
    danger: true,
    onOk() {
      if (!mayStop()) return;
      for (const bot of BOTS) bot.on = false;
      S.kill = true;
      toast('Все боты остановлены', 'warn');
      refresh();
    },
  });
};

A.killOff = () => {
  if (!guardChange('trading')) return;
  S.kill = false;
  toast('Стоп-кран снят, ботов можно запускать');
  refresh();
  // The button that pulls the stop has come beneath the pointer.
  dropSecondClick();
};
