/*
 * Adds the ЕГАИС tab to the `gov` screen. The tab's content is imported dynamically.
 */
import { late, pageHead } from '#kit';
import { addTab } from '#shell';

const { egaisHTML } = late(() => import('./screen.ts'));

addTab('gov', ['egais', 'ЕГАИС', () => egaisHTML()], {
  after: 'merc',
  head: () => pageHead('ЕГАИС', 'Алкоголь и пиво в кофейнях Москвы: накладные, остатки, вскрытие тары и журнал продаж'),
});
