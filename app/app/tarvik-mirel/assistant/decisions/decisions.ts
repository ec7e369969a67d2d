/*
 * Draws the tab of decisions from one list of proposals, split by state into those that wait,
 * deeds of the agents and decisions of people. The list holds just what the user may see, so the
 * figures above it depend on the user as well. Buttons carry the proposal's id and the name of a
 * handler; importing actions.ts is what registers those handlers. Nothing is changed here: a
 * handler closes a proposal and asks for a redraw, and the row then turns up in another group.
 */
import type { Proposal } from '#data';
import { btn, empty, html, item, kpi, type Markup, measure, money, panel, type Tone, tile, verb } from '#kit';
import { mayChange } from '#records';
import { agentOf, agN } from '../agents/table.ts';
import { recordLink } from '../wording/parts.ts';
import './actions.ts';
import { mayDecide, proposals } from './queue.ts';

/** How sure the agents are, in the colour that says whether to look closer. */
const sureness = (percent: number): Tone => (percent >= 90 ? 'ok' : percent >= 80 ? 'mute' : 'warn');

/**
 * One waiting proposal as a card. The buttons to approve and reject depend on mayDecide for this
 * very row, while the reasons are open to whoever sees the card.
 */
function proposal(row: Proposal): Markup {
  const { id, ag, d, who, t, why, sum, conf } = row;
  // Shared by the three buttons. The handlers read the id from data, and what a button sets after
  // the spread, such as cls, replaces the value from here.
  const use = { cls: 'sm', data: { id }, about: t };
  // The sum is compared with 0 rather than tested by itself, so that a proposal without money
  // yields false and not a printed 0.
  return html`<article class="appr" data-id="${id}">
    ${tile(agentOf(ag)?.icon ?? 'spark')}
    <div class="stack" style="gap:8px">
      <div>
        <small>${agN(ag)}\u00a0· ${d}\u00a0· решает ${who}</small>
        <div class="ends"><b>${t}</b>${sum > 0 && html`<b class="num">${money(sum)}</b>`}</div>
        <p>${why}</p>
      </div>
      ${measure('Уверенность', `${conf}%`, conf, sureness(conf))}
    </div>
    <div class="row">
      ${mayDecide(row) && html`${btn('Одобрить', { ...use, cls: 'pri sm', icon: 'check', a: 'aidOk' })}${btn('Отклонить', { ...use, a: 'aidNo' })}`}
      ${btn('Почему?', { ...use, cls: 'ghost sm', a: 'aidWhy' })}
    </div>
  </article>`;
}

/** What agents have done within their limits, and what people have undone of it. */
function deed({ id, ag, t, at, st, undo, bot }: Proposal): Markup {
  const isUndone = st === 'undone';
  // Called without a proposal, mayDecide knows neither request nor head, so what counts is the
  // right to change the agents or full access to approvals. A deed that concerns a bot also needs
  // the right to change trading, since taking it back switches the bot on.
  const mayUndo = mayDecide() && (!bot || mayChange('trading'));
  return item(html`${isUndone ? tile('undo', 'mute') : tile('bot', 'ok')}
    <div><p>${isUndone ? html`<s class="muted">${t}</s>` : html`<b>${t}</b>`}</p><small>${agN(ag)}\u00a0· ${at}${isUndone && '\u00a0· отменено'}</small></div>
    ${!isUndone && undo && mayUndo && btn('Отменить', { cls: 'sm', a: 'aidUndo', data: { id }, title: undo, about: t })}`);
}

/**
 * Expects a proposal in the state "ok" or "rej": whatever isn't "ok" is shown as rejected. The
 * result links to the record that was made, if there is one, and is plain text otherwise.
 */
const decided = ({ t, st, by = '', res = '', made }: Proposal): Markup =>
  item(html`${st === 'ok' ? tile('check', 'ok') : tile('x', 'err')}
    <div><p><b>${t}</b></p><small>${st === 'ok' ? verb(by, 'Одобрил', 'Одобрила') : verb(by, 'Отклонил', 'Отклонила')} ${by}${res && html`\u00a0· ${made ? recordLink(...made, res) : res}`}</small></div>`);

/** How much the agents have done alone within a day: before the deeds that are listed, and these. */
export const doneAlone = (): number => 38 + proposals().filter(({ st }) => st === 'auto' || st === 'undone').length;

/** The tab "Решения": what agents propose, what they have done alone, and what people have decided. */
export function decisions(): Markup {
  const all = proposals();
  // Picks by state and keeps the order of the list, in which decisions from other days come last.
  const of = (...states: Proposal['st'][]) => all.filter(({ st }) => states.includes(st));
  const [waiting, done, past] = [of('wait'), of('auto', 'undone'), of('ok', 'rej')];
  // An undone deed counts among those done alone as well. Undoing one therefore leaves that figure
  // as it is and raises the number of undone ones, from 2 to 3 for the first.
  return html`<div class="stack">
    <div class="kpis">
      ${kpi({ label: 'Ждут решения человека', value: waiting.length, icon: 'clock' })}
      ${kpi({ label: 'Сделано автономно за сутки', value: doneAlone(), dl: 'в пределах лимитов', icon: 'bot' })}
      ${kpi({ label: 'Одобрено предложений', value: '91%', dl: 'за 30 дней', icon: 'check2' })}
      ${kpi({ label: 'Отменено людьми', value: of('undone').length + 2, dl: 'за 30 дней', icon: 'undo' })}
    </div>
    <div class="grid">
      ${panel(
        'Предложения Mirel',
        waiting.length
          ? waiting.map(proposal)
          : empty('check2', 'Все решения приняты', 'Новые предложения Mirel появятся здесь и в push'),
        {
          cls: waiting.length ? 'c7' : 'c7 short',
          sub: 'Mirel предлагает, человек решает. Решение и его причины сохраняются в журнале',
          flush: true,
        },
      )}
      <div class="stack c5">
        ${panel('Сделано автономно', done.map(deed), { sub: 'В пределах лимитов из вкладки «По подразделениям»', flush: true })}
        ${past.length > 0 && panel('Решения людей', past.map(decided), { flush: true })}
      </div>
    </div>
  </div>`;
}
