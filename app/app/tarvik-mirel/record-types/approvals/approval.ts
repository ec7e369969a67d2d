import { APPR_T, APPROVALS, type Approval, BIZ_BY, isSalary, ME, newBiz, PARTY } from '#data';
import { closeDrawer, dateStr, html, type Markup, money, monthName, tile } from '#kit';
import { ent, freshId, xNotify } from '#records';
import { isOver } from '../today.ts';
import { delegate, reject } from './ask-decision.ts';
import { apprDone } from './decide.ts';

const ICONS: Partial<Record<Approval['type'], string>> = { Найм: 'userplus', Бюджет: 'megaphone', Расход: 'server' };

/** The icon of a request by what it asks for. */
export const apprIcon = (r: Approval): string => ICONS[r.type] ?? 'wallet';

/** Until when somebody has to decide, also when that day is over. */
export const decideBy = ({ due }: Approval): string => `${isOver(due) ? 'срок истёк' : 'до'} ${due}`;

/** What has to be known first: how much, who asks, and how much time is left. */
export const apprFigures = (r: Approval, due: string): Markup => html`<div>
  <span class="muted">Сумма</span>
  <div class="value">${money(r.sum, { full: true })}</div>
  <span class="muted">Инициатор ${r.who}. ${due}: ${r.due}</span>
</div>`;

/** What the assistant thinks of a request; `similar` are those that it compares with. */
export const apprAdvice = (r: Approval, similar: string): string =>
  `запрос в пределах бюджета ${BIZ_BY[r.biz]?.name ?? ''} на ${monthName()}. Похожие ${similar} вы согласовывали 4 раза за год. Риск низкий.`;

/** What is asked about another document stands in that document. Here it can only be read. */
const isAboutOther = ({ pay, camp, about }: Approval): boolean => !!(pay || camp || about);

ent<Approval>({
  type: 'approval',
  one: 'Запрос на согласование',
  many: 'Запросы',
  acc: 'запрос',
  forms: ['запрос', 'запроса', 'запросов'],
  g: 'm',
  icon: 'wallet',
  route: 'finance',
  tab: 'payments',
  noImport: true,
  // Otherwise the document would wait for nobody's decision, or for two once the request is restored.
  noDelete: isAboutOther,
  noDeleteMsg: 'Документ ждёт этого решения. Отклоните запрос или отзовите его в самом документе',

  rows: () => APPROVALS,
  newId: () => freshId('ap'),
  tk: 't',
  sub: (r) => `${money(r.sum)} · ${r.type} · ${decideBy(r)}`,
  lead: (r, size) => tile(apprIcon(r), 'warn', size),
  owner: (r) => r.who,

  fields: [
    { k: 't', l: 'Что согласовать', req: true, fixed: isAboutOther, max: 120, w: 2, ph: `Например, оплата поставщику ${PARTY.gadgets}` },
    { k: 'type', l: 'Тип', t: 'select', opts: APPR_T, def: 'Платёж', req: true, fixed: isAboutOther },
    { k: 'sum', l: 'Сумма', t: 'money', req: true, fixed: isAboutOther, min: 0, sens: isSalary },
    { k: 'biz', l: 'Бизнес', t: 'biz', noAll: true, fixed: isAboutOther, def: newBiz },
    { k: 'due', l: 'Решить до', t: 'select', opts: () => ['сегодня', 'завтра', dateStr(3), dateStr(7)], def: 'завтра' },
    { k: 'who', l: 'Инициатор', t: 'user', own: true, fixed: isAboutOther, def: () => ME.name },
    { k: 'why', l: 'Обоснование', t: 'textarea', req: true, w: 2, ph: 'Зачем это нужно и что будет, если не согласовать' },
  ],

  cols: ['t', 'type', 'sum', 'who', 'due'],

  acts: [
    {
      l: 'Согласовать',
      icon: 'check',
      cls: 'okfill',
      primary: true,
      run(r) {
        closeDrawer();
        apprDone(r.id, true);
      },
    },
    {
      l: 'Отклонить',
      icon: 'x',
      primary: true,
      run(r) {
        closeDrawer();
        reject(r);
      },
    },
    { l: 'Делегировать', icon: 'users', run: delegate },
  ],

  onCreate(r, { quiet }) {
    const t = `Новый запрос: ${r.t}`;
    if (!quiet) xNotify({ ic: 'wallet', sev: 'warn', kind: 'imp', t, d: money(r.sum), route: 'finance', rec: ['approval', r.id] });
  },

  overview: (r) => apprFigures(r, 'Решить до'),
  mirel: (r) => apprAdvice(r, 'запросы'),
});
