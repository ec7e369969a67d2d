/*
 * Lists the deals on the phone, with stage chips above and totals at the top. S.mCrm holds the
 * chosen stage: pressing a chip writes it and draws the screen again, and deals() filters by it.
 * The list is made in two steps: render places the frame that longList returns, and mount then
 * calls deals() again so that drawRuns can fill it. Both calls must therefore see the same filter
 * and records.
 */
import { DEAL_ST, type Deal, isOpenDeal } from '#data';
import {
  A,
  chips,
  counter,
  eachUser,
  empty,
  fmx,
  groupBy,
  html,
  ibtn,
  labelOf,
  type Markup,
  money,
  S,
  stats,
  sum,
} from '#kit';
import { dealFigures } from '#modules/crm/pipeline.ts';
import { can, drawRuns, longList, xLead, xShown } from '#records';
import { mCard, mHead, mNav, mRow, mSec, mxLinks } from '../../shell/parts.ts';
import { mRender } from '../../shell/render.ts';
import { MS, toScreen } from '../../shell/screens.ts';

declare module '#kit/state/state.ts' {
  interface State {
    /** The stage whose deals the phone lists, or "all" for those that aren't lost. */
    mCrm: string;
  }
}
// 'all' isn't a stage of a deal but a mark that deals() treats apart, and it equals the id of the
// first chip, so that chip starts as the chosen one.
eachUser(() => Object.assign(S, { mCrm: 'all' }));

const line = (r: Deal): Markup =>
  mRow({
    lead: xLead('deal', r, 36),
    title: r.name,
    sub: `${r.co}, ${labelOf(DEAL_ST, r.stage)}`,
    right: money(r.amt || 0),
    status: html`<small>${r.prob || 0}%</small>`,
    use: toScreen('deal', r.id),
  });

/** The deals of the chosen stage. */
const deals = () =>
  longList(
    xShown('deal').filter(({ stage }) => (S.mCrm === 'all' ? stage !== 'lost' : stage === S.mCrm)),
    line,
  );

function stages(all: readonly Deal[]): Markup {
  // Grouping once gives the counts for all the chips. A stage without deals has no group, hence
  // the fallback to 0.
  const by = groupBy(all, ({ stage }) => stage);
  const number = (stage: Deal['stage']) => by.get(stage)?.length ?? 0;
  // The id becomes the value that A.mCrm receives. Lost deals are left out of the "all" count, as
  // they are from its list: of 10 deals with 2 lost, that chip shows 8, and the lost stage's own
  // chip shows 2.
  const chip = (id: string, label: string, n: number) => [id, html`${label} ${counter(n)}`] as const;
  return chips(
    [chip('all', 'Все', all.length - number('lost')), ...DEAL_ST.map(([id, label]) => chip(id, label, number(id)))],
    S.mCrm,
    'mCrm',
  );
}

function crm(): Markup {
  const all = xShown('deal');
  // Taken from all the shown deals and not from the chosen stage, so the heading stays the same
  // while the user moves between chips. A deal without an amount adds 0.
  const open = all.filter(isOpenDeal);
  const list = toScreen('xl', 'deal');
  const { items, frame } = deals();
  // The first figure is skipped by its position, so this line depends on the order in which
  // dealFigures returns them.
  const [, forecast, won] = dealFigures();
  return html`${mNav('CRM', list && ibtn('search', list, 'Список сделок'))}
    ${mHead('Сделки', `${fmx(open.length)} в работе на ${money(sum(open.map(({ amt }) => amt || 0)))}`)}
    ${mCard(null, stats([forecast, won].map(({ label, value }) => [label, value])))}
    ${stages(all)}
    ${mSec(
      null,
      items.length
        ? frame
        : S.mCrm === 'all'
          ? empty('contact', 'Сделок нет', can('deal', 'create') && 'Создайте первую сделку кнопкой «+»')
          : empty('contact', 'На этом этапе пока пусто'),
    )}
    ${mxLinks(['contact', 'company', 'activity', 'campaign', 'ticket'], 'Ещё в CRM')}`;
}

MS.crm = {
  title: 'CRM',
  desc: 'Сделки по этапам, сумма воронки и прогноз. Нажмите на сделку, чтобы открыть карточку.',
  hints: ['Фильтр по этапу', 'Карточка сделки'],
  mod: 'crm',
  render: crm,
  fab: () => can('deal', 'create') && ibtn('plus', 'newDeal', 'Новая сделка', { cls: 'pri', s: 24 }),
  mount: (body) => drawRuns(body, deals()),
};

// A chip without a value counts as "all". The state has to be set before mRender, because the
// drawing reads it.
A.mCrm = ({ dataset: { v = 'all' } }) => {
  S.mCrm = v;
  mRender();
};
