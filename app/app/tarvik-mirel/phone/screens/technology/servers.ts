/*
 * Registers the screen of all servers: a summary of their health above a row for each, which opens
 * that server's own screen. The summary counts the whole of `SERVERS`, while the rows come from
 * `xShown`, so the two numbers may differ.
 */
import { SERVERS, type Server, serversFine } from '#data';
import { count, html, inStatus, type Markup, named, ring, tile } from '#kit';
import { xShown } from '#records';
import { liveMetric } from '#shell';
import { mCard, mNav, mRow, mSec, mxLinks } from '../../shell/parts.ts';
import { MS, toScreen } from '../../shell/screens.ts';

const row = (r: Server): Markup =>
  mRow({
    lead: tile('server', r.st, 36),
    title: html`<code>${r.id}</code>`,
    sub: r.role,
    right: liveMetric(r, 'cpu'),
    use: toScreen('server', r.id),
  });

/** How many of the servers are well, and what the others lack. */
function health(): Markup {
  const fine = serversFine();
  const down = inStatus(SERVERS, 'err');
  // Whatever is neither fine nor down counts as busy: of 8 servers with 6 fine and 1 down, 1 is
  // left. A server must not be in both counts.
  const busy = SERVERS.length - fine - down;
  // A count of 0 stays a bare 0, which the filter below drops, so no "0" gets into the text.
  const troubles = [
    down && count(down, 'сбой', 'сбоя', 'сбоев'),
    busy && count(busy, 'перегружен', 'перегружены', 'перегружены'),
  ];
  // With 6 of 8 fine the ring stands at 75.
  return named(
    ring((fine / SERVERS.length) * 100, 56, 6),
    `${fine} из ${SERVERS.length} в норме`,
    troubles.filter(Boolean).join(', '),
  );
}

MS.servers = {
  title: 'Серверы',
  desc: 'Состояние серверов с живой загрузкой. Нажмите на сервер, чтобы открыть метрики и действия.',
  hints: ['Живая загрузка CPU', 'Карточка сервера'],
  mod: 'infra',
  render: () => html`
    ${mNav('Серверы')}
    ${mCard(null, health())}
    ${mSec(null, xShown('server').map(row))}
    ${mxLinks(['incident', 'deploy', 'server'])}`,
};
