/*
 * Registers the quality module with the shell: a head with a button for a new check, and three
 * tabs. The checks use the general record view for audit. The rating and the standards are
 * imported late, and the rating goes through forViewers with the same record type.
 */
import { late, pageHead } from '#kit';
import { createButton, forViewers, xView } from '#records';
import { mod } from '#shell';

const { scores } = late(() => import('./scores.ts'));
const { standards } = late(() => import('./standards.ts'));

mod({
  id: 'quality',
  name: 'Качество',
  icon: 'sqcheck',
  perm: 'АХО и качество',
  catalog: ['Склад, закупки и логистика', 'Проверки по чек-листам с телефона и рейтинг объектов'],
  kw: 'качество проверки аудиты чек-листы стандарты нарушения',
  help: 'Проверки кофеен, складов и офисов по чек-листам с телефона, оценки объектов и задачи по нарушениям с контролем сроков.',
  head: () =>
    pageHead(
      'Качество',
      'Проверки по чек-листам, рейтинг объектов и устранение нарушений',
      createButton('audit', 'Новая проверка', { cls: 'pri' }),
    ),
  tabs: [
    ['audits', 'Проверки', () => xView('audit')],
    ['scores', 'Рейтинг объектов', forViewers('audit', scores)],
    ['standards', 'Стандарты', standards],
  ],
});
