/*
 * Shows the storekeeper's profile with terminal, training and role rows, and lets a broken
 * terminal be reported to IT. The report is a request record with a fixed title, which also serves
 * to recognise one already sent.
 */
import { openReq, REQS } from '#data';
import { A, html, toast } from '#kit';
import { guard, xCreate } from '#records';
import { attempt } from '#records/engine/attempt.ts';
import { aMe } from '../../shell/apps.ts';
import { mHead, mRow, mSec } from '../../shell/parts.ts';
import { mProfile } from '../../shell/profile.ts';
import { mRoleRows } from '../../shell/role.ts';
import { MS } from '../../shell/screens.ts';
import { ownWh, wMe } from './own.ts';

MS.w_me = {
  title: 'Профиль кладовщика',
  app: 'wms',
  tab: 'w_me',
  desc: 'Профиль кладовщика: смена, точность сборки, терминал и обучение по охране труда.',
  hints: ['Терминал', 'Сообщить о поломке'],
  render() {
    const me = aMe('wms');
    return html`
      ${mHead('Профиль')}${mProfile(me, `${me.role || 'Кладовщик'} · склад ${ownWh()}`)}
      ${mSec('Терминал', [
        mRow({ icon: 'scan', title: 'Zebra TC21 №14', sub: 'Батарея 76% · Wi-Fi «Tarvik-Склад»' }),
        mRow({ icon: 'printer', title: 'Принтер этикеток ZD421', sub: 'Рампа 2, подключён' }),
        mRow({
          icon: 'alert',
          tone: 'warn',
          title: 'Сообщить о поломке ТСД',
          sub: 'Заявка уйдёт в IT',
          use: { a: 'wBroken', once: 1 },
        }),
      ])}
      ${mSec('Обучение', mRow({ icon: 'shield', tone: 'ok', title: 'Охрана труда на складе', sub: 'Пройдено, тест 92 из 100' }))}
      ${mSec(null, mRoleRows())}`;
  },
};

A.wBroken = () => {
  if (!guard('req', 'create')) return;
  const [t, who] = ['ТСД Zebra TC21 №14: не сканирует', wMe()];
  // The same title, the same person and a request still open count as the same breakdown, so a
  // second press names the existing request instead of adding another. Once that one is no longer
  // open, a new report can be made.
  const sent = REQS.find((r) => r.t === t && r.who === who && openReq(r));
  if (sent) return void toast(`Заявка ${sent.id} уже в IT`, 'info');
  const desc = `Сканер не читает штрихкоды на складе ${ownWh()}`;
  const values = { dept: 'IT', c_it: 'Поломка', cat: 'Поломка', t, desc, pri: 'high', who, st: 'new' } as const;
  // An empty result from the attempt leads to the message that tells the storekeeper to phone IT,
  // so a failed creation doesn't pass for a sent request.
  const made = attempt(() => xCreate('req', values, { silent: true, quiet: true }));
  if (made) toast(`Заявка ${made.id} в IT. Возьмите запасной ТСД у начальника смены`);
  else toast('Заявка не отправлена. Позвоните в IT', 'err');
};
