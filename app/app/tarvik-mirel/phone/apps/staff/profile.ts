import type { StaffWorker } from '#data';
import { av, fmtD, fmx, fnum, html, inStatus, type Markup, named, says, stats } from '#kit';
import { isDue } from '#record-types/term.ts';
import { cxRowM } from '../../messenger/entry.ts';
import { aMe } from '../../shell/apps.ts';
import { mCard, mHead, mRow, mSec } from '../../shell/parts.ts';
import { mRoleRows } from '../../shell/role.ts';
import { MS } from '../../shell/screens.ts';
import { OWN_CARD, sMine, sWorker } from './worker.ts';

const paper = (title: string, sub: string, isNear = false): Markup =>
  mRow({ icon: isNear ? 'alert' : 'check', tone: isNear ? 'warn' : 'ok', title, sub });

const papers = ({ med }: StaffWorker): Markup =>
  mSec('Документы', [
    paper('Паспорт', 'Проверен'),
    paper('Статус самозанятого', 'Плательщик налога на профессиональный доход, проверено в ФНС'),
    paper('Медицинская книжка', `До ${fmtD(med)}`, isDue(med, 30)),
    mRow({
      icon: 'card',
      title: 'Карта для выплат',
      sub: OWN_CARD,
      use: says('Изменить карту можно через поддержку Tarvik Staff', 'info'),
    }),
  ]);

function profile(): Markup {
  const worker = sWorker();
  const { name } = aMe('staff');
  const chats = cxRowM();
  return html`${mHead('Профиль')}
    ${mCard(
      null,
      html`<div class="stack m-three">
        ${named(av(name, 48), name, worker && `${worker.pos} · ${worker.city}`)}
        ${
          worker &&
          stats([
            ['Рейтинг', fnum(worker.r, 1)],
            ['Часов', fmx(worker.hrs)],
            ['Невыходов', inStatus(sMine(), 'noshow')],
          ])
        }
      </div>`,
    )}
    ${chats && mSec(null, chats)}
    ${worker && papers(worker)}
    ${mSec(null, mRoleRows())}`;
}

MS.s_me = {
  title: 'Профиль исполнителя',
  app: 'staff',
  tab: 's_me',
  desc: 'Профиль исполнителя: рейтинг, документы, статус самозанятого, карта для выплат, обучение.',
  hints: ['Рейтинг', 'Документы', 'Самозанятый', 'Карта'],
  render: profile,
};
