/*
 * Asks whom to invite and sends the answer one of two ways. Clients and suppliers go to `invite`,
 * which adds the user, logs it and shows the accounts; for staff, `xNew` starts a new employee
 * record with what was entered.
 */
import { BIZ, CL, type ExtUser } from '#data';
import { A, toast } from '#kit';
import { can, guardChange, xAsk, xAudit, xNew } from '#records';
import { PER_BY } from '../personas/personas.ts';
import { showAccounts } from './user-list.ts';
import { inviteUser, isTaken } from './users.ts';

function invite(kind: ExtUser['kind'], name: string, email: string, org: string): void {
  // Who works for the portal's own company follows its name.
  const company = org !== PER_BY()[kind]?.org && { org };
  // Spreading `false` adds nothing, so `org` is left out when it equals the portal's own and
  // stored otherwise. The kind also serves as the persona.
  inviteUser({ name, email, kind, persona: kind, ...company });
  xAudit('Пригласил пользователя', `${name}, ${org}`);
  showAccounts('invited');
  toast(`Приглашение отправлено на ${email}. Ссылка действует 7 дней`);
}

A.admInvite = () => {
  if (!guardChange('admin')) return;
  // Staff can be chosen only by somebody who may create employees, since that choice leads to a
  // new employee record.
  const kinds: [string, string][] = [
    ['client', 'Клиент'],
    ['supplier', 'Поставщик'],
    ...(can('employee', 'create') ? [['staff', 'Сотрудник'] as [string, string]] : []),
  ];
  xAsk({
    title: 'Пригласить пользователя',
    sub: 'Сотрудников лучше добавлять через «Персонал» — тогда доступы выдадутся по должности',
    ok: 'Отправить приглашение',
    fields: [
      { k: 'kind', l: 'Кто это', t: 'select', opts: kinds, seg: true, req: true, def: 'client', w: 2 },
      { k: 'name', l: 'Имя и фамилия', req: true, max: 60, w: 2 },
      {
        k: 'email',
        l: 'Почта',
        t: 'email',
        req: true,
        w: 2,
        check: (email: string) => (isTaken(email) ? 'У этого адреса уже есть учётная запись' : undefined),
      },
      { k: 'org', l: 'Организация', req: true, max: 80, ph: `Например, ${CL.co}`, w: 2 },
    ],
    onOk({ kind, name, email, org }) {
      // The organization is looked up in `BIZ` by its exact name. Without a match, `biz` is
      // undefined.
      if (kind === 'staff') xNew('employee', { name, email, biz: BIZ.find((one) => one.name === org)?.id });
      else invite(kind, name, email, org);
    },
  });
};
