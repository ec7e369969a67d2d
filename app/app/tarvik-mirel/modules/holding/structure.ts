/*
 * Shows who owns what in the group: the tree of businesses with their legal entities, the board
 * and the key documents. Businesses and companies come from records, while the board seats and
 * documents are listed here. Clicking a business fires `openBiz` from `card.ts`.
 */
import { type Biz, companyOf, PEOPLE, workingCompanies } from '#data';
import { av, bizTileOf, count, dateStr, html, ibtn, item, type Markup, panel, says, tile } from '#kit';
import { xBusinesses } from '#records';
import { holdingTile } from '#shell';

/** The seats of the board, and who has them. */
const BOARD = [['Председатель', 'u1'], ['Финансы и аудит', 'u2'], ['Технологии', 'u3'], ['Независимый директор']];

/**
 * A seat without a holder id matches nobody and is shown as vacant, with the role in place of the
 * name. An id missing from `PEOPLE` ends the same way.
 */
function seat([role, holder]: string[]): Markup {
  const director = PEOPLE.find(({ id }) => id === holder);
  const [face, name, about] = director
    ? [av(director.name, 32), director.name, role]
    : [tile('user', 'mute'), role, 'Вакансия'];
  return item(html`${face}<div><b>${name}</b><small>${about}</small></div>`);
}

/** The documents that hold the group together, and how many days ago each was last changed. */
const PAPERS: [name: string, days: number][] = [
  ['Уставы ООО группы в России', 84],
  ['Корпоративный договор участников', 61],
  ['Политика управления рисками', 33],
  ['Регламент согласования платежей', 12],
];

/** A business by its own legal entity, where it has one. */
function owned(biz: Biz): Markup {
  // Not each business has an entity; one without it appears under its own name, with a line saying
  // so. A closed entity stays in the tree, marked as closed.
  const entity = companyOf(biz.id);
  const [name, about] = entity
    ? [entity.n, `ИНН ${entity.inn} · ${entity.st === 'closed' ? 'закрыто' : 'владение 100%'}`]
    : [biz.name, 'Направление холдинга, своего юрлица нет'];
  return item(html`${bizTileOf(biz, 32)}<div><b>${name}</b><small>${about}</small></div>`, {
    a: 'openBiz',
    id: biz.id,
  });
}

const tree = (): Markup =>
  panel(
    'Юридическая структура',
    html`<div class="owner">${holdingTile()}<div><b>Tarvik Group в России</b><small>Москва · ${count(workingCompanies().length, 'юрлицо', 'юрлица', 'юрлиц')} и ИП</small></div></div>
      <div class="owned">${xBusinesses().map(owned)}</div>`,
    { sub: 'Владение и юрисдикции. Нажмите на компанию, чтобы открыть карточку' },
  );

const directors = (): Markup => panel('Совет директоров', BOARD.map(seat), { cls: 'c6', flush: true });

/**
 * The ages count back from today: 12 gives the date twelve days ago, so the dates shown move on
 * with the calendar.
 */
const papers = (): Markup =>
  panel(
    'Ключевые документы',
    PAPERS.map(([name, days]) =>
      item(html`${tile('file', 'mute')}<div><b>${name}</b><small>Обновлён ${dateStr(-days)}</small></div>
        ${ibtn('eye', says('Документ открыт для просмотра', 'info'), 'Открыть', { about: name })}`),
    ),
    { cls: 'c6', flush: true },
  );

export const structure = (): Markup => html`<div class="grid">${tree()}${directors()}${papers()}</div>`;
