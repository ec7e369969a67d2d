/*
 * Lists colleagues and narrows the list by the text in the search field. Rendering and mounting
 * both go through found(), which filters PEOPLE by the current text on each call, so the runs
 * drawn later fit the frame put on the screen before.
 */
import { isSought, PEOPLE } from '#data';
import { count, empty, html } from '#kit';
import { drawRuns, longList } from '#records';
import { mHead, mSec } from '../../shell/parts.ts';
import { personRow } from '../../shell/person-row.ts';
import { MS } from '../../shell/screens.ts';
import { search } from '../../shell/search.ts';
import './person.ts';

const sought = search('eTeamQ', 'Поиск коллег', 'Имя, должность или отдел');

const found = () =>
  longList(PEOPLE.filter(isSought(sought.now)), (r) =>
    personRow(r, `${r.role} · ${r.dept}`, { a: 'ePerson', id: r.id }),
  );

MS.e_team = {
  title: 'Коллеги',
  app: 'employee head',
  tab: 'e_team',
  desc: 'Справочник коллег: поиск по имени и отделу, звонок и сообщение.',
  hints: ['Поиск', 'Звонок и сообщение'],
  // The heading counts the whole staff, while the search field is given the number of matches.
  render() {
    const { items, frame } = found();
    return html`
      ${mHead('Коллеги', count(PEOPLE.length, 'сотрудник', 'сотрудника', 'сотрудников'))}
      ${sought.html(items.length)}
      ${mSec(null, items.length ? frame : empty('search', 'Никого не нашли', 'Измените запрос'))}`;
  },
  mount: (body) => drawRuns(body, found()),
};
