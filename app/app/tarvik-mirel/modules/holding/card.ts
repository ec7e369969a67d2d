/*
 * Shows one business in a drawer with four panes and lets the user switch the app to it. Other
 * modules reach it through the `openBiz` action, which passes the id from the clicked element to
 * the function of the same name. The panes are built from the business record, `PEOPLE` and the
 * list of connected integrations. The button in the foot carries the id on to `setBizGo`.
 */
import { BIZ_BY, type Biz, PEOPLE } from '#data';
import {
  A,
  av,
  bizTileOf,
  btn,
  chart,
  closeDrawer,
  html,
  ic,
  item,
  type Markup,
  money,
  note,
  openDrawer,
  panes,
  pill,
  ring,
  says,
  stp,
} from '#kit';
import { hasResults } from '#record-types/business-health.ts';
import { can, ENT, guard, opens } from '#records';
import { go, setBiz } from '#shell';
import { LBL12 } from '../dashboard/series.ts';
import { connected, freshness, integTile } from '../integrations/service.ts';
import { figures } from './figures.ts';
import { BIZ_REV12 } from './revenue.ts';

const SYSTEMS = ['CRM', 'ERP', 'Финансы', 'HR', 'Маркетинг', 'Поддержка', 'BI'];

/** The health as a whole and in its parts. */
function healthOf(biz: Biz): Markup {
  // Without results there is no index to show, so a line says when it will appear.
  if (!hasResults(biz))
    return item(html`<div><b>Индекс здоровья —</b><small>Появится вместе с сотрудниками и выручкой</small></div>`);
  const { health } = biz;
  // The parts are offsets from the one index, not measures of their own. The upward ones are
  // capped at 99: a health of 97 gives 99, 94, 99 and 96.
  const parts = `Финансы ${Math.min(99, health + 4)}, операции ${health - 3}, команда ${Math.min(99, health + 6)}, клиенты ${health - 1}`;
  return item(html`${ring(health, 56)}<div><b>Индекс здоровья ${health} из 100</b><small>${parts}</small></div>`);
}

/**
 * A business without revenue gets no chart, only the health line.
 */
const overview = (biz: Biz): Markup => html`
  ${
    biz.rev > 0 &&
    chart('bar', { labels: LBL12, series: [{ name: 'Выручка', values: BIZ_REV12(biz) }] }, { h: 200, yfmt: money })
  }
  ${healthOf(biz)}`;

/** Who works for the business, and who heads it. */
const team = ({ id, lead }: Biz): Markup[] =>
  PEOPLE.filter(({ biz, name }) => biz === id || name === lead).map((p) =>
    item(
      html`${av(p.name, 32)}<div><b>${p.name}</b><small>${p.role}</small></div>${p.name === lead && pill('Руководитель', 'acc')}`,
      ENT.employee && can('employee', 'view', p) ? opens('employee', p.id) : undefined,
    ),
  );

/**
 * Lists at most eight connected integrations; one without a state is shown as `ok`.
 */
const systems = (): Markup => html`
  <div class="row">${SYSTEMS.map((name) => pill(html`${ic('check', 12)}${name}`, 'ok', 'nd'))}</div>
  <div>${connected()
    .slice(0, 8)
    .map((x) =>
      item(html`${integTile(x, 32)}<div><b>${x.n}</b><small>${freshness(x)}</small></div>${stp(x.st ?? 'ok')}`),
    )}</div>`;

const risks = ({ risk }: Biz): Markup => html`
  ${risk ? note('alert', risk, 'warn') : note('check', 'Критичных рисков не найдено')}
  ${note('mirel', 'Mirel проверяет риски каждый час: кассовые разрывы, просрочки, остатки, SLA и текучесть.', 'acc')}`;

/** Shows all about one business, and leads into its context. */
export function openBiz(id: string): void {
  // An unknown id ends here without a drawer. The permission check comes next, before any of the
  // business's data is drawn.
  const biz = BIZ_BY[id];
  if (!biz || !guard('biz', 'view', biz)) return;
  openDrawer({
    title: biz.name,
    sub: `${biz.type}, ${biz.city}`,
    head: bizTileOf(biz, 44),
    wide: true,
    body: html`<div class="stack">
      ${figures(biz)}
      ${panes([
        ['Обзор', overview(biz)],
        ['Команда', html`<div>${team(biz)}</div>`],
        ['Системы', systems()],
        ['Риски', risks(biz)],
      ])}
    </div>`,
    foot: html`
      ${btn('Отчёт для совета директоров', { icon: 'file', data: says('Mirel готовит отчёт, он появится в разделе «Документы»', 'info') })}
      ${btn('Перейти в контекст бизнеса', { cls: 'pri', icon: 'arrowr', a: 'setBizGo', data: { id } })}`,
  });
}

A.openBiz = ({ dataset: { id = '' } }) => openBiz(id);

A.setBizGo = ({ dataset: { id = '' } }) => {
  // The business is set before the move, so that the dashboard opens in its context.
  closeDrawer();
  setBiz(id);
  go('dashboard');
};
