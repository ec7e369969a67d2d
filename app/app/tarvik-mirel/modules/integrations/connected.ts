import { INTEG, type Integ } from '#data';
import { btn, fcomp, html, kpi, type Markup, named, panel, stp, sw, tableHTML } from '#kit';
import { can } from '#records';
import { categoryOf, connected, failing, integTile } from './service.ts';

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

/** The switch only shows how pausing feels: nothing is paused. */
const pause = (n: string): Markup =>
  sw(true, 'sw', { t1: `${n}: синхронизация включена`, t0: `${n}: синхронизация на паузе` }, `Синхронизация: ${n}`);

const synced = ({ st, sync }: Integ): Markup => html`<span class="${st === 'ok' ? 'muted' : 'px-down'}">${sync}</span>`;

export function connectedTab(): Markup {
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
        ...(mayPause ? [{ l: 'Вкл.', r: ({ n }: { n: string }) => pause(n) }] : []),
        { l: '', r: ({ id, n }) => btn('Настроить', { cls: 'xs', a: 'openInteg', data: { id }, about: n }) },
      ],
      connected(),
      { cls: 'services', row: ({ id }) => html`data-id="${id}"` },
    ),
    { flush: true },
  )}`;
}
