/*
 * Draws the worker's profile: figures, documents and the rows for roles. The person comes from aMe
 * and the work data from sWorker, and these are separate: someone without a worker record still
 * gets a profile and the role rows, but no figures or documents.
 */
import type { StaffWorker } from '#data';
import { fmtD, fnum, html, inStatus, type Markup, says } from '#kit';
import { isDue } from '#record-types/term.ts';
import { aMe } from '../../shell/apps.ts';
import { mHead, mRow, mSec } from '../../shell/parts.ts';
import { mProfile } from '../../shell/profile.ts';
import { mRoleRows } from '../../shell/role.ts';
import { MS } from '../../shell/screens.ts';
import { OWN_CARD, sMine, sWorker } from './own.ts';

/**
 * isNear switches icon and tone together, so a document about to run out stands out. Left out, it
 * means a document in order.
 */
const paper = (title: string, sub: string, isNear = false): Markup =>
  mRow({ icon: isNear ? 'alert' : 'check', tone: isNear ? 'warn' : 'ok', title, sub });

/**
 * Only the medical book has a date to watch; its row turns into a warning once isDue holds for it.
 */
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
  // Missed shifts are counted from the worker's own shifts at each render, while rating and hours
  // are read from the record.
  const figures = worker && [
    { label: 'Рейтинг', value: fnum(worker.r, 1) },
    { label: 'Часов', value: worker.hrs },
    { label: 'Невыходов', value: inStatus(sMine(), 'noshow') },
  ];
  return html`${mHead('Профиль')}
    ${mProfile(aMe('staff'), worker && `${worker.pos} · ${worker.city}`, figures)}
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
