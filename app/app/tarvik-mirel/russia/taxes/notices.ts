/*
 * Sends the notices of computed tax, once for each deadline. `noticed` keeps only the last
 * deadline served; the button, the handler and the calendar's `isSent` compare days with it as
 * `isoDay` strings.
 */
import { workingCompanies } from '#data';
import { nextOf, notices } from '#data/taxes/calendar/deadlines.ts';
import { A, btn, confirmBox, count, isoDay, type Markup, spokenDay, toast, today0 } from '#kit';
import { changeButton, guardChange, xAudit } from '#records';
import { refresh } from '#shell';
import type { Term } from './calendar.ts';
import { noticed } from './noticed.ts';

/** Whether the notices that a line of the calendar asks for have gone out. */
export const isSent = ({ kind, d }: Term): boolean => kind === 'ЕНС' && isoDay(d) === noticed.get();

/** The deadline of the notices that can be sent now. */
function next(): Date | undefined {
  // Nothing has to be reset: when `nextOf` moves on to a later deadline, the stored day no longer
  // matches and sending opens again.
  const { due } = nextOf(notices, today0());
  return isoDay(due) === noticed.get() ? undefined : due;
}

/**
 * Companies without staff are left out; with none remaining the button is disabled.
 */
const employers = (): number => workingCompanies().filter(({ staff }) => staff > 0).length;

export const noticeButton = (): Markup =>
  next()
    ? changeButton('ru', 'Уведомление об исчисленных суммах', { icon: 'send', a: 'ruNotice', disabled: !employers() })
    : btn('Уведомления отправлены', { icon: 'check', disabled: true });

A.ruNotice = () => {
  // Checked before asking, so that nobody confirms what cannot be done.
  if (!next() || !guardChange('ru')) return;
  const whom = count(employers(), 'юрлицу', 'юрлицам', 'юрлицам');
  confirmBox({
    title: 'Отправить уведомления об исчисленных суммах?',
    text: `По всем ${whom}: НДФЛ и страховые взносы за текущий период. Уведомления уйдут в ФНС через оператора ЭДО с подписью руководителей.`,
    ok: 'Отправить',
    onOk() {
      // Meanwhile somebody may have sent them in another window.
      const due = next();
      if (!due || !guardChange('ru')) return;
      // Stored before `refresh`, which would otherwise draw the button as still to be pressed.
      noticed.set(isoDay(due));
      xAudit('Отправил уведомления об исчисленных суммах', `По ${whom}, срок ${spokenDay(due)}`);
      toast('Уведомления отправлены, ФНС распределит единый налоговый платёж по налогам');
      refresh();
    },
  });
};
