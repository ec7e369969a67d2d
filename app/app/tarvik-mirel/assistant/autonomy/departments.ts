/*
 * Draws the table of departments with the level, agent, limits and approver of each. A row carries
 * the department's name as data-id, and a click on a level step climbs to it to learn whose level
 * to change. The limits button carries the same name itself. Its handler is set by limits.ts,
 * which is imported for that effect alone.
 */
import { AI_AUTO, type Autonomy } from '#data';
import { av, html, ibtn, ic, type Markup, note, panel, tableHTML } from '#kit';
import { mayChange } from '#records';
import { agentOf, agN } from '../agents/table.ts';
import { levelHTML } from './level.ts';
import './limits.ts';

/** A name that may take two lines, and what goes with it where there is room. */
const beside = (lead: Markup, name: string): Markup =>
  html`<div class="named"><span class="extra">${lead}</span><span>${name}</span></div>`;

/**
 * Those who may not change 'ai' get no column with the limits button, while the level steps stay
 * visible but disabled. The handlers ask guardChange again.
 */
export const departments = (): Markup => html`<div class="stack">
  ${note('shield', 'Уровень определяет, что Mirel делает сам. Платежи, подписи и увольнения всегда подтверждает человек, какой бы уровень ни стоял.')}
  ${panel(
    'Автономия Mirel по подразделениям',
    tableHTML(
      [
        { l: 'Подразделение', r: ({ d, ag }) => html`<b>${d}</b><small class="folded">${agN(ag)}</small>` },
        { l: 'Агент', cls: 'extra', r: ({ ag }) => beside(ic(agentOf(ag)?.icon ?? 'bot'), agN(ag)) },
        { l: 'Уровень', r: levelHTML },
        { l: 'Лимиты', k: 'lim' },
        { l: 'Подтверждает', r: ({ head }) => beside(av(head, 24), head) },
        ...(mayChange('ai')
          ? [
              {
                l: '',
                r: ({ d }: Autonomy) =>
                  ibtn('sliders', 'aaLim', 'Изменить лимиты', { cls: 'ghost sm', s: 16, about: d, data: { id: d } }),
              },
            ]
          : []),
      ],
      AI_AUTO,
      { row: ({ d }) => html`data-id="${d}"` },
    ),
    {
      flush: true,
      sub: '0 — выключен, 1 — подсказывает, 2 — готовит черновики, 3 — действует в лимитах, 4 — полная автономия',
    },
  )}
</div>`;
