import { BOTS, HOST, PARTY } from '#data';
import { $, A, data, element, html, logoSVG, money, pick } from '#kit';
import { can, xSeen } from '#records';
import { notices } from '#shell';
import { screenOf } from '../../shell/modules.ts';
import { mgo } from '../../shell/navigation.ts';
import { isOpen } from '../../shell/screens.ts';

/** Where everything is told that has no screen of its own. */
const NOTIFS = ['notifs'] as const;

type Push = readonly [title: string, text: string, screen: string, about?: string];

/** What may happen while somebody is on the way, as long as it is so and concerns the user. */
function news(): Push[] {
  const all: Push[] = [];
  const payment = xSeen('approval', 'ap1');
  if (payment && can('approval', 'edit', payment))
    all.push(['Согласование платежа', `${PARTY.gadgets}, ${money(payment.sum)}. Нажмите, чтобы решить`, 'approvals']);
  if (xSeen('server', HOST.backup)?.st === 'err')
    all.push(['Инцидент INC-482', `${HOST.backup} не отвечает 47 минут`, 'server', HOST.backup]);
  if (BOTS.some(({ id, on }) => on && id === 'b1'))
    all.push(['Риск-лимит трейдинга', 'Сетка BTC: 70% дневного лимита', 'bots']);
  return all.filter(([, , screen]) => isOpen(screen));
}

/** For whom there is nothing of that: what they have been told last. */
const told = (): Push[] => notices().map(({ t, d, route, tab }) => [t, d, ...(screenOf(route, tab) ?? NOTIFS)]);

/** So long a banner stays, and so long it takes to leave. */
const [STAYS, LEAVES] = [6000, 320];

/** Shows a notification as it comes in while the phone is in use. */
A.mPushDemo = () => {
  const screen = $('#phone [data-id=phone]');
  const now = news();
  const push = pick(now.length ? now : told());
  if (!screen || !push) return;
  $('.m-push', screen)?.remove();
  const [title, text, v, p] = push;
  const banner = element(html`<div class="m-push" role="alert" data-guest>
    <button type="button"${data({ a: 'mPush', v, p })}>
      <i>${logoSVG(20)}</i><span><b>${title}</b><time>сейчас</time><small>${text}</small></span>
    </button>
  </div>`);
  screen.append(banner);
  setTimeout(() => {
    banner.classList.add('gone');
    setTimeout(() => banner.remove(), LEAVES);
  }, STAYS);
};

A.mPush = (el) => {
  const { v = '', p } = el.dataset;
  el.closest('.m-push')!.remove();
  mgo(v, p);
};
