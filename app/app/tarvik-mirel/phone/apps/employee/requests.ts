/*
 * Lists the requests that the employee has sent, each leading to its record, with a button for a
 * new one. The list is built afresh for the render and again for the mount, which fills the frame
 * that the render left. The selection of own requests is shared with the today screen, which
 * counts the open ones.
 */
import { type DeskRequest, openReq, RQ_ST } from '#data';
import { empty, html, ibtn, pillOf } from '#kit';
import { sentTo } from '#modules/portal/work.ts';
import { drawRuns, longList, opens, xLead, xRows } from '#records';
import { mHead, mRow, mSec } from '../../shell/parts.ts';
import { MS, toScreen } from '../../shell/screens.ts';
import { eMe } from './own.ts';

/**
 * Requests are matched by the person's name, not by id, so the name in who must be spelt exactly
 * as in the person's record.
 */
export function ownRequests(): DeskRequest[] {
  const { name } = eMe();
  return xRows('req').filter(({ who }) => who === name);
}

const requests = () =>
  longList(ownRequests(), (r) =>
    mRow({
      lead: xLead('req', r, 36),
      title: r.t,
      sub: sentTo(r),
      status: pillOf(RQ_ST, r.st),
      use: opens('req', r.id),
    }),
  );

MS.e_reqs = {
  title: 'Мои заявки',
  app: 'employee head',
  tab: 'e_reqs',
  desc: 'Заявки сотрудника во все подразделения: статус, исполнитель, срок по SLA.',
  hints: ['Статусы', 'Новая заявка'],
  type: 'req',
  render() {
    const { items, frame } = requests();
    return html`
      ${mHead('Заявки', `${items.filter(openReq).length} в работе`)}
      ${mSec(null, items.length ? frame : empty('inbox', 'Заявок пока нет', 'Нажмите «+», чтобы отправить первую'))}`;
  },
  // If toScreen yields no target for the form, there is no button either.
  fab() {
    const use = toScreen('e_new');
    return use && ibtn('plus', use, 'Новая заявка', { cls: 'pri', s: 24 });
  },
  mount: (body) => drawRuns(body, requests()),
};
