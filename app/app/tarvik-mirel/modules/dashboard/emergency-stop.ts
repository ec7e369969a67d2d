/*
 * Asks for confirmation, then switches off every bot in BOTS, sets S.kill and redraws the page.
 */
import { BOTS } from '#data';
import { A, confirmBox, S, toast } from '#kit';
import { refresh } from '#shell';

A.killAll = () =>
  confirmBox({
    title: 'Остановить всех торговых ботов?',
    text: 'Боты закроют открытые ордера и перестанут торговать. Открытые позиции останутся, их можно закрыть вручную.',
    ok: 'Остановить ботов',
    danger: true,
    // The state changes before refresh, so the page is redrawn with the bots already off.
    onOk() {
      for (const bot of BOTS) bot.on = false;
      S.kill = true;
      toast('Все боты остановлены', 'warn');
      refresh();
    },
  });
