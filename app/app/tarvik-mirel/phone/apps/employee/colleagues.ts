import { isSought, PEOPLE } from '#data';
import { A, count, eachUser, empty, findHTML, html, S } from '#kit';
import { drawRuns, longList } from '#records';
import { mHead, mSec } from '../../shell/parts.ts';
import { personRow } from '../../shell/person-row.ts';
import { mRender } from '../../shell/render.ts';
import { MS } from '../../shell/screens.ts';
import './person.ts';

declare module '#kit/state/state.ts' {
  interface State {
    /** Whom the user looks for among the colleagues, as typed. */
    eTeamQ: string;
  }
}
eachUser(() => Object.assign(S, { eTeamQ: '' }));

const found = () =>
  longList(PEOPLE.filter(isSought(S.eTeamQ)), (r) => personRow(r, `${r.role} · ${r.dept}`, { a: 'ePerson', id: r.id }));

MS.e_team = {
  title: 'Коллеги',
  app: 'employee head',
  tab: 'e_team',
  desc: 'Справочник коллег: поиск по имени и отделу, звонок и сообщение.',
  hints: ['Поиск', 'Звонок и сообщение'],
  render() {
    const { items, frame } = found();
    return html`
      ${mHead('Коллеги', count(PEOPLE.length, 'сотрудник', 'сотрудника', 'сотрудников'))}
      ${findHTML(S.eTeamQ, 'Имя, должность или отдел', { in: 'eTeamQ' }, 'Поиск коллег', S.eTeamQ ? items.length : undefined)}
      ${mSec(null, items.length ? frame : empty('search', 'Никого не нашли', 'Измените запрос'))}`;
  },
  mount: (body) => drawRuns(body, found()),
};

A.eTeamQ = ({ value }: HTMLInputElement) => {
  S.eTeamQ = value;
  mRender();
};
