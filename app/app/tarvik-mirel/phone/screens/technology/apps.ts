import type { App } from '#data';
import { html, type Markup, named } from '#kit';
import { inStores } from '#modules/apps/list.ts';
import { rollout } from '#modules/apps/share.ts';
import { xLead, xShown } from '#records';
import { mCard, mNav, mNone, mxLinks } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

/**
 * The controls of a staged release join the card only while the status is `rollout`; in any other
 * the card ends with its head row.
 */
const card = (app: App): Markup =>
  mCard(
    null,
    html`<div class="stack">
      <div class="row"><div class="grow">${named(xLead('app', app, 44), `${app.n} ${app.ver}`, app.plat.join(', '))}</div>${inStores(app)}</div>
      ${app.st === 'rollout' && rollout(app)}
    </div>`,
  );

MS.apps = {
  title: 'Приложения',
  desc: 'Версии приложений и поэтапный выпуск с телефона.',
  hints: ['Доля выпуска', 'Статус в сторах'],
  mod: 'apps',
  render() {
    const apps = xShown('app');
    return html`${mNav('Приложения')}${apps.length ? apps.map(card) : mNone('app')}${mxLinks(['app', 'flag', 'crash'])}`;
  },
};
