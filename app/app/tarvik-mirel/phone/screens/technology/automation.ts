import type { Workflow } from '#data';
import { fmx, html, type Markup, pill, sw } from '#kit';
import { can, xShown } from '#records';
import { mNav, mRow, mSec, mxLinks } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

const row = (r: Workflow): Markup =>
  mRow({
    icon: 'flow',
    title: r.n,
    sub: `${fmx(r.runs)} запусков, ${r.last}`,
    right: can('workflow', 'edit', r)
      ? sw(r.on, 'sw', { fn: 'wfToggle', id: r.id }, `Сценарий: ${r.n}`)
      : pill(r.on ? 'Включён' : 'Выключен', r.on ? 'ok' : 'mute'),
  });

MS.automation = {
  title: 'Сценарии',
  desc: 'Автоматизации с включением и статистикой запусков.',
  hints: ['Вкл. и выкл.'],
  mod: 'automation',
  render: () => html`${mNav('Сценарии')}${mSec(null, xShown('workflow').map(row))}${mxLinks(['workflow'])}`,
};
