/*
 * Offers what an administrator can do with one account and carries it out. The menu hands over
 * just the id, and each action looks the account up again when it is clicked. Actions that work on
 * the account are registered through a wrapper that closes the menu, finds the user and asks for
 * permission first. For 2FA and blocking, `person` decides whether a shared function for the
 * holding's people does the work or the steps are done here.
 */
import { A, closePop, confirmBox, type MenuItem, menuHTML, openPop, S, toast } from '#kit';
import { askForTfa, blockEntry, OWNER, setBlocked, tellBlocked } from '#record-types/access/user.ts';
import { guardChange, xAudit, xRedraw } from '#records';
import { go } from '#shell';
import { PER_BY } from '../personas/personas.ts';
import { personaImpersonate } from '../switching/impersonate.ts';
import { admU, setExtUser, type User } from './users.ts';

/** What an administrator does with an account: the action gets the user whom its button names. */
function deed(name: string, work: (user: User) => void): void {
  // The menu closes even if the action is then refused. `work` can rely on an existing user and a
  // granted permission, so it checks neither.
  A[name] = ({ dataset }) => {
    closePop();
    const user = admU(dataset.id);
    if (user && guardChange('admin')) work(user);
  };
}

A.admMore = (button) => {
  const user = admU(button.dataset.id);
  if (!user) return;
  const { id, st, tfa } = user;
  const line = (label: string, icon: string, a: string, danger?: boolean): MenuItem => ({
    label,
    icon,
    a,
    danger,
    data: { id },
  });
  // Blocking and unblocking share one action, which decides by the user's state at the click and
  // not by the label in the menu.
  openPop(
    button,
    menuHTML([
      line('Войти от имени', 'login', 'admAs'),
      line('Сбросить пароль', 'key', 'admReset'),
      ...(tfa ? [] : [line('Потребовать 2FA', 'shield', 'admTfa')]),
      ...(st === 'invited' ? [line('Отправить приглашение снова', 'mail', 'admAgain')] : []),
      line('Действия пользователя', 'history', 'admHist'),
      'sep',
      st === 'blocked' ? line('Разблокировать', 'unlock', 'admBlock') : line('Заблокировать', 'ban', 'admBlock', true),
    ]),
    { w: 260, align: 'right' },
  );
};

/** Why nobody can act in this user's name. */
function obstacle({ id, org, persona }: User): string | undefined {
  // The administrator would get the rights to everything.
  if (id === OWNER) return 'Войти от имени владельца холдинга нельзя';
  // Only external personas are compared: if the client persona stands for organisation A, a user
  // of organisation B is refused. No return value means that nothing is in the way.
  const role = PER_BY()[persona];
  // The portals show the data of one client and one supplier, which are nobody else's business.
  if (role?.ext && role.org !== org) return `У организации «${org}» ещё нет своего кабинета`;
}

deed('admAs', (user) => {
  const why = obstacle(user);
  if (why) toast(why, 'warn');
  else personaImpersonate(user);
});

deed('admReset', ({ name, email }) =>
  confirmBox({
    title: 'Сбросить пароль?',
    text: `${name} получит ссылку для создания нового пароля на ${email}. Текущие сеансы завершатся.`,
    ok: 'Сбросить',
    // The audit entry is written on confirmation, so a cancelled dialog leaves no trace.
    onOk() {
      xAudit('Сбросил пароль', name, 'warn');
      toast('Ссылка отправлена, сеансы завершены');
    },
  }),
);

deed('admTfa', (user) => {
  const what = 'Потребовал 2FA';
  // For one of the holding's people the audit text is handed over with the request; for a
  // partner's user it is logged here.
  if (user.person) askForTfa(user, what);
  else xAudit(what, user.name);
  toast(`${user.name} настроит 2FA при следующем входе`, 'info');
});

deed('admAgain', ({ id, email }) => {
  // A new `at` starts the seven days of the link again, so an invitation that showed as expired is
  // waiting once more after the redraw.
  setExtUser(id, { at: Date.now() });
  xRedraw();
  toast(`Приглашение отправлено повторно на ${email}`);
});

A.admHist = ({ dataset }) => {
  // The audit log is searched by the user's name, not by the id, and the search is set before the
  // move.
  S.audQ = admU(dataset.id)?.name ?? '';
  go('admin', 'audit');
};

function setState({ id, name, person }: User, blocked: boolean): void {
  // `setBlocked` takes over completely for the holding's people. For a partner's user the change,
  // the audit entry, the notice and the redraw follow here.
  if (person) return void setBlocked({ id, name }, blocked);
  setExtUser(id, { st: blocked ? 'blocked' : 'active' });
  xAudit(...blockEntry(name, blocked));
  tellBlocked(name, blocked);
  xRedraw();
}

deed('admBlock', (user) => {
  // The owner is ruled out before the state is looked at. Unblocking then happens at once, while
  // blocking waits for a confirmation.
  if (user.id === OWNER) toast('Владельца холдинга заблокировать нельзя', 'warn');
  else if (user.st === 'blocked') setState(user, false);
  else
    confirmBox({
      title: `Заблокировать ${user.name}?`,
      text: 'Все сеансы на ПК, в приложениях и на ТСД завершатся. Данные и история сохранятся.',
      ok: 'Заблокировать',
      danger: true,
      onOk: () => setState(user, true),
    });
});
