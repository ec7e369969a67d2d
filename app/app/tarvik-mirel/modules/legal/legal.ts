/*
 * Registers the legal module with its badge, head and tabs. Contracts and templates are drawn by
 * functions from files of their own, loaded through late; cases and powers of attorney go straight
 * to the general record view.
 */
import { html, late, pageHead } from '#kit';
import { createButton, forViewers, xRows, xView } from '#records';
import { mod } from '#shell';

const { contracts } = late(() => import('./contracts.ts'));
const { templates } = late(() => import('./templates.ts'));

mod({
  id: 'legal',
  name: 'Юристы',
  icon: 'scale',
  perm: 'Юристы',
  catalog: ['Безопасность и офис', 'Договоры, претензии, суды и доверенности'],
  source: 'Документы и почта',
  kw: 'юристы договоры претензии суды доверенности шаблоны',
  help: 'Договоры всех бизнесов со сроками и автопролонгацией, претензии и судебные дела, доверенности с контролем сроков, шаблоны документов.',
  // Counts the contracts waiting for somebody to act: two under review and one expiring make 3. A
  // contract has one status, so none counts twice.
  badge: () => xRows('contract').filter(({ st }) => st === 'review' || st === 'expiring').length,
  head: () =>
    pageHead(
      'Юристы',
      'Договоры, претензии, суды и доверенности всех бизнесов',
      html`${createButton('lcase', 'Претензия')}${createButton('contract', 'Договор', { cls: 'pri' })}`,
    ),
  tabs: [
    ['contracts', 'Договоры', forViewers('contract', contracts)],
    ['cases', 'Претензии и суды', () => xView('lcase')],
    ['poa', 'Доверенности', () => xView('poa')],
    ['templates', 'Шаблоны', templates],
  ],
});
