/*
 * Lists the active sessions and ends one or all but the present one. SESSIONS itself stays
 * unchanged: ended devices are kept by name in a demo value, and each drawing works out from it
 * which rows are over. Both actions check the right to change, then go through end(), which
 * stores, logs and refreshes.
 */
import { SESSIONS, type Session } from '#data';
import { A, confirmBox, count, html, item, type Markup, panel, pill, tile, toast } from '#kit';
import { changeButton, demoValue, guardChange, xAudit } from '#records';
import { refresh } from '#shell';

/** The devices whose sessions have been ended. */
const ended = demoValue<string[]>('endedSessions', []);

/**
 * A session is known by its device name, so two sessions with the same dev would end together.
 */
const isEnded = ({ dev }: Session): boolean => ended.get().includes(dev);

/**
 * The present session is left out, so it can neither be ended by sesAll nor raise the suspicion
 * shown in the overview.
 */
const others = (): Session[] => SESSIONS.filter((session) => !session.cur && !isEnded(session));

/** Whether somebody may be signed in who shouldn't be. */
export const isSuspicious = (): boolean => others().some(({ warn }) => warn);

/**
 * The index i goes into the button and comes back to sesEnd as a place in SESSIONS. The rows must
 * therefore be drawn from the full list, not from a filtered one.
 */
function line(session: Session, i: number): Markup {
  const { dev, city, ip, t, icon, cur, warn } = session;
  const isOver = isEnded(session);
  const end = changeButton('security', isOver ? 'Завершён' : 'Завершить', {
    cls: 'sm',
    a: 'sesEnd',
    data: { i },
    disabled: isOver,
    about: dev,
  });
  // Being over outweighs a warning, so an ended suspicious session turns grey.
  const tone = isOver ? 'mute' : warn ? 'err' : 'acc';
  return item(
    html`${tile(icon, tone)}<div><b>${dev}</b><small>${city}, ${ip}, ${t}</small></div>${cur ? pill('Этот сеанс', 'ok') : end}`,
    undefined,
    isOver ? 'muted' : warn && 'suspicious',
  );
}

export const sessions = (): Markup =>
  panel('Активные сеансы', SESSIONS.map(line), {
    flush: true,
    acts: changeButton('security', 'Завершить все, кроме этого', {
      cls: 'danger sm',
      a: 'sesAll',
      disabled: !others().length,
    }),
  });

function end(sessions: Session[]): void {
  ended.set([...ended.get(), ...sessions.map(({ dev }) => dev)]);
  for (const { dev, city } of sessions) xAudit('Завершил сеанс', `${dev}, ${city}`, 'warn');
  refresh();
}

A.sesEnd = ({ dataset }) => {
  if (!guardChange('security')) return;
  end([SESSIONS[Number(dataset.i)]]);
  toast('Сеанс завершён, устройство разлогинено');
};

A.sesAll = () => {
  if (!guardChange('security')) return;
  confirmBox({
    title: 'Завершить все остальные сеансы?',
    text: 'Все устройства, кроме этого, выйдут из Tarvik Mirel. Понадобится войти заново.',
    ok: 'Завершить',
    danger: true,
    onOk() {
      if (!guardChange('security')) return;
      // Read at the confirmation and not when the box opens, so sessions ended in between are
      // neither logged twice nor counted. The list is kept because others() is empty after end().
      const open = others();
      end(open);
      toast(count(open.length, 'сеанс завершён', 'сеанса завершены', 'сеансов завершено'));
    },
  });
};
