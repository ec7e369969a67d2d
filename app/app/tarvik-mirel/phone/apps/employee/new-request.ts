import { REQ_CAT, REQ_DEPT } from '#data';
import { html } from '#kit';
import { slaText } from '#modules/desk/catalog.ts';
import { mNav, mRow, mSec } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

/** So many of what a department can be asked for are asked most. The form offers all. */
const MOST = 4;

MS.e_new = {
  title: 'Новая заявка',
  app: 'employee head',
  desc: 'Каталог услуг подразделений: выберите тип заявки, форма заполнится сама.',
  hints: ['Каталог по подразделениям'],
  type: 'req',
  act: 'create',
  render: () => html`
    ${mNav('Новая заявка')}
    ${REQ_DEPT.map(([dept, label, icon]) => {
      const sub = `Срок: ${slaText(dept, (days) => `${days} дн.`)}`;
      const line = (title: string) => mRow({ icon, title, sub, use: { a: 'deskNew', d: dept, c: title } });
      return mSec(label, REQ_CAT[dept].slice(0, MOST).map(line));
    })}`,
};
