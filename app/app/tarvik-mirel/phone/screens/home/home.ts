import { launchPlan } from '#industries/launch/plan.ts';
import { bizTileOf, btn, html, ibtn, type Markup, money, named, onAir, type Piece, plainText } from '#kit';
import { health } from '#record-types/business-health.ts';
import { can, ENT, favourites, opens, RECENT, xBusinesses, xLead, xModDenied, xSeen, xTitle } from '#records';
import { bizCur, feedItem, greeting, LIVE, latest, live, mayCreate, signals } from '#shell';
import { mCard, mRow, mSec, mTopHead } from '../../shell/parts.ts';
import { MS, toScreen } from '../../shell/screens.ts';
import { quickActions } from './actions.ts';
import { figures, revenue } from './figures.ts';
import './push.ts';
import { requestRow, toDecide } from './requests.ts';

/** Says that all lists and figures are those of one business, and leads back to the whole holding. */
function oneBusiness(): Piece {
  const biz = bizCur();
  return (
    biz &&
    xBusinesses().length > 1 &&
    html`<div class="row">${named(bizTileOf(biz), biz.name, 'Показан один бизнес')}${btn('Весь холдинг', { cls: 'sm', a: 'setBiz', data: { v: 'all' } })}</div>`
  );
}

/** The requests on which the user has to decide. */
function decisions(): Piece {
  if (!can('approval', 'edit')) return;
  const requests = toDecide();
  return mSec(
    'Требуют решения',
    requests.length
      ? requests.slice(0, 2).map(requestRow)
      : mRow({ icon: 'check', tone: 'ok', title: 'Все решения приняты' }),
    requests.length > 0 && btn(`Все ${requests.length}`, { cls: 'ghost sm', data: toScreen('approvals') }),
  );
}

/** The first four of these records that the user may see. */
function records(title: string, places: readonly (readonly [type: string, id: string])[]): Piece {
  const rows: Markup[] = [];
  for (const [type, id] of places) {
    const r = ENT[type] && xSeen(type, id);
    if (!r) continue;
    const { one, sub } = ENT[type]!;
    const about = plainText(sub?.(r));
    rows.push(
      mRow({
        lead: xLead(type, r, 36),
        title: xTitle(type, r),
        sub: about ? `${one} · ${about}` : one,
        use: opens(type, id),
      }),
    );
    if (rows.length === 4) break;
  }
  return mSec(title, rows);
}

LIVE.signals = () => `${signals()} за сутки`;

const pulse = (): Markup =>
  mCard(
    'Пульс холдинга',
    html`<div class="glide m-pulse" data-own="pulse" aria-hidden="true"><canvas data-pulse="mini"></canvas></div>
    <p class="muted">${live('signals')}</p>`,
    onAir,
  );

const businesses = (): Markup =>
  mSec(
    'Бизнесы',
    xBusinesses().map((biz) =>
      mRow({
        lead: bizTileOf(biz, 38),
        title: biz.name,
        sub: biz.rev ? `${money(biz.rev)} в месяц` : 'Выручки ещё нет',
        right: health(biz, 34, 4),
        use: toScreen('holding', biz.id),
      }),
    ),
  );

const FEED = 5;

function feed(): Piece {
  const events = latest(FEED);
  return (
    events.length > 0 &&
    mSec('Лента событий', html`<div class="feed" data-feed="${FEED}">${events.map((event) => feedItem(event))}</div>`)
  );
}

MS.home = {
  title: 'Главная',
  app: 'owner',
  tab: 'home',
  desc: 'Сводка холдинга на телефоне: выручка, решения, быстрые действия, живой пульс и лента событий.',
  hints: ['Карточка выручки открывает BI', 'Согласования в один тап', '8 быстрых действий', 'Бизнесы и лента событий'],
  less: {
    desc: 'Главное на сегодня: показатели, которые важны в вашей роли, и ваша работа.',
    hints: ['Показатели дня', 'Ваша работа', 'Уведомления'],
  },
  render() {
    const seesHolding = !xModDenied('dashboard');
    return html`
      ${mTopHead(greeting(), html`${ibtn('mirel', toScreen('ai')!, 'Mirel')}${mayCreate() && ibtn('plus', 'mxCreate', 'Создать')}`)}
      ${oneBusiness()}${launchPlan()}${seesHolding && revenue()}${figures()}
      ${decisions()}${quickActions()}
      ${records('Избранное', favourites())}
      ${records(
        'Недавние',
        RECENT.map(({ t, id }) => [t, id]),
      )}
      ${seesHolding && html`${pulse()}${businesses()}`}
      ${feed()}`;
  },
};
