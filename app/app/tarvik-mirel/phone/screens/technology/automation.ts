/*
 * Registers the screen of the workflows, a row for each with its number of runs and the last one.
 */
import type { Workflow } from '#data';
import { count, html, type Markup, pill, sw } from '#kit';
import { can, xShown } from '#records';
import { mNav, mNone, mRow, mSec, mxLinks } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

/**
 * The right to edit is asked for each record, so one list can mix switches with plain pills that
 * only tell the state.
 */
const row = (r: Workflow): Markup =>
  mRow({
    icon: 'flow',
    title: r.n,
    sub: `${count(r.runs, 'запуск', 'запуска', 'запусков')}, ${r.last}`,
    right: can('workflow', 'edit', r)
      ? sw(r.on, 'sw', { fn: 'wfToggle', id: r.id }, `Сценарий: ${r.n}`)
      : pill(r.on ? 'Включён' : 'Выключен', r.on ? 'ok' : 'mute'),
  });

MS.automation = {
  title: 'Сценарии',
  desc: 'Автоматизации с включением и статистикой запусков.',
  hints: ['Вкл. и выкл.'],
  mod: 'automation',
  render() {
    const workflows = xShown('workflow');
    return html`${mNav('Сценарии')}${mSec(null, workflows.length ? workflows.map(row) : mNone('workflow'))}${mxLinks(['workflow'])}`;
  },
};
