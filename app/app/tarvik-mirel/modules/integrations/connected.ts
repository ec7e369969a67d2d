/*
 * Draws the tab of connected services: key figures above a table with one row for each service
 * from `connected`. The switch in a row names `igPause` and carries the service id; that handler
 * stores the setting first and redraws afterwards, so the new rows already show it.
 */
import { INTEG, type Integ } from '#data';
import { btn, FN, fcomp, html, kpi, type Markup, named, panel, stp, sw, tableHTML, toast } from '#kit';
import { can, xRedraw } from '#records';
import { categoryOf, connected, failing, freshness, integTile, isPaused, service, setService } from './service.ts';

/**
 * The first two figures are counted at each draw, the last two are fixed. With no failing service
 * the joined names are empty text.
 */
const figures = (): Markup => html`<div class="kpis">
  ${kpi({ label: 'Подключено', value: connected().length, dl: `из ${INTEG.length} в каталоге`, icon: 'plug' })}
  ${kpi({
    label: 'С ошибками',
    value: failing().length,
    dl: failing()
      .map(({ n }) => n)
      .join(', '),
    icon: 'alert',
  })}
  ${kpi({ label: 'Запросов за сутки', value: '1,8 млн', d: 6.4, dl: 'к вчера', icon: 'activity' })}
  ${kpi({ label: 'Средняя задержка', value: '182 мс', d: -4.1, good: false, dl: 'быстрее', icon: 'timer' })}
</div>`;

/**
 * The switch shows whether synchronisation runs, the opposite of paused. `FN.igPause` receives its
 * position in the same sense, as `sync`.
 */
const pause = (x: Integ): Markup => sw(!isPaused(x), 'sw', { fn: 'igPause', id: x.id }, `Синхронизация: ${x.n}`);

const synced = (x: Integ): Markup => html`<span class="${x.st === 'ok' ? 'muted' : 'px-down'}">${freshness(x)}</span>`;

export function connectedTab(): Markup {
  // Without the right to edit, the whole column with the switches is left out, not just disabled.
  const mayPause = can('apikey', 'edit');
  return html`${figures()}${panel(
    null,
    tableHTML(
      [
        { l: 'Сервис', cls: 'cut', r: (x) => named(integTile(x, 30), x.n, x.d) },
        { l: 'Категория', cls: 'extra', r: categoryOf, sort: true },
        { l: 'Статус', r: (x) => html`${stp(x.st ?? 'ok')}<small class="folded">${synced(x)}</small>` },
        { l: 'Синхронизация', cls: 'extra', r: synced },
        { l: 'Записей', r: ({ rec }) => (rec ? fcomp(rec) : '—'), num: true, sort: true },
        ...(mayPause ? [{ l: 'Вкл.', r: pause }] : []),
        { l: '', r: ({ id, n }) => btn('Настроить', { cls: 'xs', a: 'openInteg', data: { id }, about: n }) },
      ],
      connected(),
      { cls: 'services', row: ({ id }) => html`data-id="${id}"` },
    ),
    { flush: true },
  )}`;
}

FN.igPause = (sync: boolean, { dataset: { id = '' } }) => {
  const { n, set } = service(id)!;
  // The old settings are spread first, so only `sync` is replaced; passing `sync` alone would drop
  // the others from the stored `set`.
  setService(id, { set: { ...set, sync } });
  xRedraw();
  toast(`${n}: синхронизация ${sync ? 'включена' : 'на паузе'}`, sync ? 'ok' : 'info');
};
