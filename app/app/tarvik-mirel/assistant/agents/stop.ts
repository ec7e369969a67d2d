/*
 * Registers the action that switches off all working agents after a confirmation. The right to do
 * so is checked before the box opens and again on confirming, since things may change while it is
 * open.
 */
import { AGENTS } from '#data';
import { A, confirmBox, count, toast } from '#kit';
import { modDenial, xAudit, xModDenied } from '#records';
import { setAgent } from './table.ts';

const STOPPED = 'Все агенты остановлены';

/** Whoever sees the agents may stop them. */
function mayStop(): boolean {
  const barred = xModDenied('ai');
  if (barred) toast(modDenial('ai'), 'warn');
  return !barred;
}

const working = () => AGENTS.filter(({ on }) => on);

A.agentsKill = () => {
  if (!mayStop()) return;
  if (!working().length) {
    toast(STOPPED, 'info');
    return;
  }
  confirmBox({
    title: 'Остановить всех AI-агентов?',
    text: 'Агенты прекратят текущие задачи и не будут запускаться до ручного включения. Mirel-чат продолжит работать.',
    ok: 'Остановить всех',
    danger: true,
    onOk() {
      if (!mayStop()) return;
      // The list is taken anew on confirming, and before the loop, as working() would find none
      // afterwards and the audit would count zero.
      const stopped = working();
      for (const { id } of stopped) setAgent(id, { on: false, at: Date.now() });
      xAudit('Остановил всех AI-агентов', count(stopped.length, 'агент', 'агента', 'агентов'), 'warn');
      toast(STOPPED, 'warn');
    },
  });
};
