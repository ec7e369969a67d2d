/*
 * Registers the screen of the connected services and the `mSync` action that its rows call. The
 * action stores a new time for the service, then draws the screen again.
 */
import type { Integ } from '#data';
import { A, html, type Markup, stp, toast } from '#kit';
import { connected, freshness, integTile, service, setService } from '#modules/integrations/service.ts';
import { can, guard } from '#records';
import { mNav, mRow, mSec, mxLinks } from '../../shell/parts.ts';
import { mRender } from '../../shell/render.ts';
import { MS } from '../../shell/screens.ts';

/** So many services have room here. */
const MOST = 16;

/**
 * Without the right to edit `apikey` a row gets no action; a service without a status counts as
 * `ok`.
 */
const row = (x: Integ): Markup =>
  mRow({
    lead: integTile(x, 36),
    title: x.n,
    sub: freshness(x),
    status: stp(x.st ?? 'ok'),
    use: can('apikey', 'edit') ? { a: 'mSync', id: x.id } : undefined,
  });

MS.integrations = {
  title: 'Интеграции',
  desc: 'Состояние подключённых сервисов и быстрый перезапуск синхронизации.',
  hints: ['Статус', 'Синхронизация'],
  mod: 'integrations',
  // The heading counts all that are connected, even beyond the rows: 20 services give "20" above
  // 16 rows.
  render() {
    const all = connected();
    return html`
      ${mNav('Интеграции')}
      ${mSec(`${all.length} подключено`, all.slice(0, MOST).map(row))}
      ${mxLinks(['apikey', 'webhook'])}`;
  },
};

A.mSync = ({ dataset: { id = '' } }) => {
  const x = service(id);
  // The right is checked here again, as the action can be called without the row.
  if (!x || !guard('apikey', 'edit')) return;
  setService(id, { at: Date.now() });
  mRender();
  toast(`${x.n}: синхронизация запущена`);
};
