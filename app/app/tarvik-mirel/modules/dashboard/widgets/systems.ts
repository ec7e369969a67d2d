/*
 * Draws the state of the systems: a mark for each server, then a row with a status pill for each
 * system. The marks are registered in LIVE under 'servers' and placed by live('servers'), while
 * the rows are computed when the panel is drawn. Parts the user has no right to are left out, and
 * if none remain, noModule fills the panel.
 */
import { AGENTS, APPS, SERVERS, serversFine } from '#data';
import { A, count, data, html, ic, inStatus, item, type Markup, panel, pill, type Tone } from '#kit';
import { can, noModule, xModDenied } from '#records';
import { LIVE, link, live } from '#shell';
import { connected, failing } from '../../integrations/service.ts';
import { isSuspicious } from '../../security/sessions.ts';

LIVE.servers = () =>
  SERVERS.map(({ id, role, st, cpu }) => {
    // Any state other than 'ok' and 'warn' takes the look of 'err', so the lookup of the color
    // below finds an entry for it.
    const tone = st === 'ok' || st === 'warn' ? st : 'err';
    const load = st === 'err' ? 'нет связи' : `CPU ${Math.round(cpu)}%`;
    const mark = { ok: 'var(--good-mark)', warn: 'var(--warn-mark)', err: 'var(--bad-mark)' }[tone];
    const tip = { tt: id, ttv: load, ttn: role, ttc: mark };
    // The mark is a button only if an openServer action is registered; otherwise it is an image
    // that can't be pressed, with the load in its label.
    return A.openServer
      ? html`<button type="button" class="${tone}" aria-label="${id}, ${role}"${data({ a: 'openServer', id, ...tip })}></button>`
      : html`<i class="${tone}" role="img" aria-label="${id}, ${role}, ${load}"${data(tip)}></i>`;
  });

export function systems(): Markup {
  const failed = failing().length;
  const agents = AGENTS.filter(({ on }) => on).length;
  const released = APPS.filter(({ st }) => st !== 'dev').length;
  const review = inStatus(APPS, 'review');
  // Each row has six parts, and the spread pairs supply state and tone together. Two failing
  // integrations, for example, give '2 с ошибками' with 'warn'. The const assertions keep these
  // pairs at a fixed length, which the tuple type needs.
  const rows: [icon: string, title: string, text: string, state: string, tone: Tone, route: string][] = [
    [
      'plug',
      'Интеграции',
      `${connected().length} подключено`,
      ...(failed ? ([`${failed} с ошибками`, 'warn'] as const) : (['Ошибок нет', 'ok'] as const)),
      'integrations',
    ],
    [
      'bot',
      'AI-агенты',
      count(agents, 'работает', 'работают', 'работают'),
      count(AGENTS.length - agents, 'выключен', 'выключены', 'выключено'),
      'mute',
      'ai',
    ],
    ['phone', 'Приложения', `${released} в сторах`, `${review} на ревью`, 'info', 'apps'],
    [
      'shield',
      'Безопасность',
      'Оценка 86 из 100',
      ...(isSuspicious() ? (['1 подозрительный вход', 'warn'] as const) : (['Угроз нет', 'ok'] as const)),
      'security',
    ],
  ];
  // The route both decides whether the row is shown and says where it leads.
  const open = rows.filter(([, , , , , route]) => !xModDenied(route));
  // Servers have a right of their own, so their marks can show while all rows are denied, and the
  // other way round.
  const seesServers = can('server', 'view');
  return panel(
    'Системы',
    !open.length && !seesServers
      ? noModule('infra')
      : html`${seesServers && html`<div class="servers"><p class="ends"><b>Серверы</b><span>${serversFine()}/${SERVERS.length}</span></p>${live('servers')}</div>`}
      ${open.map(([icon, title, text, state, tone, route]) =>
        item(
          html`${ic(icon, 18)}<div><p class="ends"><b>${title}</b><small>${text}</small></p>${pill(state, tone)}</div>`,
          link(route),
        ),
      )}`,
    { cls: 'c3', sub: 'Состояние в реальном времени', flush: true },
  );
}
