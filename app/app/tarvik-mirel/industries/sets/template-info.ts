/*
 * Shows what a template consists of, in a dialog that replaces whatever is open. The number in the
 * modules' heading and the tags below both go through `modsOf`, so they agree even if some ids
 * have no module yet. Whoever may create businesses also gets a button that hands the template's
 * id to `bizWizard`.
 */
import { A, btn, html, openModal, tag } from '#kit';
import { can } from '#records';
import { closeAll } from '#shell';
import { moduleTags } from './module-choice.ts';
import { modsOf } from './module-sets.ts';
import { tagged } from './tagged.ts';
import { TPL_BY } from './templates.ts';

/** Shows what a template consists of. */
A.tplInfo = ({ dataset: { id = '' } }) => {
  const template = TPL_BY[id];
  if (!template) return;
  const { n, ex, mods, roles, agents, integ } = template;
  closeAll();
  openModal({
    title: n,
    sub: `Состав шаблона отрасли${ex ? ` · в холдинге: ${ex}` : ''}`,
    body: html`<div class="stack">
      ${tagged(`Модули · ${modsOf(mods).length}`, moduleTags(mods))}
      ${tagged('Роли', roles.map(tag))}
      ${tagged('AI-агенты', agents.map(tag))}
      ${tagged('Подключения', integ.map(tag))}
    </div>`,
    foot: html`${btn('Закрыть', { a: 'closeModal' })}${can('biz', 'create') && btn('Создать бизнес', { cls: 'pri', icon: 'wand', a: 'bizWizard', data: { t: id } })}`,
  });
};
