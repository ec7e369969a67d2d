/*
 * Loads the trade answer modules for their side effects and sets the questions suggested in that
 * section.
 */
import { COP_SUGG } from '#shell';
import './needs/answers.ts';
import './promotions/answers.ts';
import './reports/answers.ts';
import './returns/answers.ts';
import './sales/answers.ts';
import './settlements/answers.ts';

COP_SUGG.trade = [
  'Кто из клиентов превысил кредитный лимит?',
  'Что нужно дозаказать на неделю?',
  'Какая валовая прибыль по клиентам?',
];
