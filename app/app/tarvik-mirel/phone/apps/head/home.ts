/*
 * Builds the home screen of a head from the persona that aHead gives: figures, proposals of the
 * assistant, requests, things to create and notices. Each section is a function of its own that
 * reads its data when the screen renders, so nothing is kept between renders. Lists are cut to
 * three or four entries, except the proposals, which are all shown. Buttons only name an action or
 * a screen; the decisions themselves are carried out elsewhere.
 */
import { agN } from '#assistant/agents/table.ts';
import { mayDecide, proposals } from '#assistant/decisions/queue.ts';
import type { Proposal } from '#data';
import { btn, data, html, ibtn, kpi, type Markup, type Piece, panel } from '#kit';
import { ENT, PER } from '#records';
import { pCreatable } from '#roles/frame/create-menu.ts';
import { titleOf } from '#roles/personas/person.ts';
import { personaTiles } from '#roles/workspace/tile.ts';
import { mayCreate, notices } from '#shell';
import { fresh } from '../../screens/home/notifications.ts';
import { requestRow, toDecide } from '../../screens/home/requests.ts';
import { aMe } from '../../shell/apps.ts';
import { screenOf } from '../../shell/modules.ts';
import { mDo, mRow, mSec, mTopHead } from '../../shell/parts.ts';
import { MS, toScreen } from '../../shell/screens.ts';
import { aHead } from './own.ts';

/** The figures of the department. What has no screen of its own is found in the department. */
function figures(): Piece {
  // A persona without tiles gets no block at all. For a tile without a screen the fallback holds
  // only a screen name, so p stays undefined.
  const tiles = personaTiles(aHead()).slice(0, 4);
  return (
    tiles.length > 0 &&
    html`<div class="kpis m-day">${tiles.map(([label, value, dl, icon, route, tab]) => {
      const [screen, p] = screenOf(route, tab) ?? ['h_dept'];
      return kpi({ label, value, dl, icon, data: toScreen(screen, p) });
    })}</div>`
  );
}

/** From so much on, a proposal is also a matter for the head of finance. */
const LARGE = 2_000_000;

/**
 * A proposal belongs to the person it names. The persona "cfo" also gets those from 2 000 000 up:
 * exactly 2 000 000 counts, 1 999 999 does not. This asks PER, not aHead, so the second way needs
 * an actual user persona.
 */
const isForMe = ({ who, sum }: Proposal): boolean => who === aMe('head').name || (PER()?.id === 'cfo' && sum >= LARGE);

const proposal = ({ id, ag, conf, t, why }: Proposal): Markup => html`<article class="appr"${data({ id })}>
  <div><small>${agN(ag)} · уверенность ${conf}%</small><p><b>${t}</b></p><p>${why}</p></div>
  <div class="row">
    ${btn('Отклонить', { a: 'aidNo', data: { id }, about: t })}${btn('Одобрить', { cls: 'pri', icon: 'check', a: 'aidOk', data: { id }, about: t })}
  </div>
</article>`;

/** What the assistant proposes, and the user decides. What is decided stays for a moment, also the last of it. */
function decisions(): Markup {
  // All three tests must hold: still waiting, meant for this person, and permitted to be decided
  // by them. The panel is drawn even when none is left.
  const waiting = proposals().filter((row) => row.st === 'wait' && isForMe(row) && mayDecide(row));
  const queue = html`<div class="m-queue">${waiting.map(proposal)}</div>`;
  return panel('Предложения Mirel', queue, { flush: true, cls: 'm-proposals' });
}

function requests(): Markup {
  // toDecide is asked only for a persona with appr; others get an empty section.
  const waiting = aHead().appr ? toDecide() : [];
  return mSec('Согласования', waiting.slice(0, 3).map(requestRow));
}

/** What a head creates most. */
function creating(): Piece {
  // Every type listed here needs an entry in ENT, because its name and icon are read without a
  // check.
  const types = pCreatable(aHead()).slice(0, 4);
  return mDo(
    types.map((t) => [ENT[t]!.one, ENT[t]!.icon, { a: 'xCreateT', t }]),
    'Создать',
  );
}

function news(): Markup {
  const all = notices();
  return mSec(
    'Уведомления',
    all.length ? all.slice(0, 4).map(fresh) : mRow({ icon: 'bell', tone: 'mute', title: 'Новых уведомлений нет' }),
    btn('Все', { cls: 'ghost sm', data: toScreen('notifs') }),
  );
}

MS.h_home = {
  title: 'Главная руководителя',
  app: 'head',
  tab: 'h_home',
  desc: 'Главная руководителя направления: показатели подразделения, решения Mirel, уведомления и быстрые действия роли.',
  hints: ['Показатели подразделения', 'Решения Mirel', 'Быстрые действия'],
  render: () => html`
    ${mTopHead(titleOf(aHead()), mayCreate() && ibtn('plus', 'mxCreate', 'Создать'))}
    ${figures()}${decisions()}${requests()}${creating()}${news()}`,
};
