/*
 * Provides sample runs of the automations and templates for new ones. The runs take their
 * automation's name, a customer and a host from the other data while the module loads, so those
 * have to be ready first. The templates stand alone and refer to no workflow.
 */
import { type Status, table } from '#kit';
import { deal } from '../sales/deals.ts';
import { HOST } from './servers.ts';
import { WORKFLOWS } from './workflows.ts';

/** A run of an automation. */
export interface WorkflowRun {
  /** The automation's name. */
  n: string;
  /** What it was about. */
  what: string;
  st: 'ok' | 'wait' | 'err';
  steps: number;
  /**
   * Text with a decimal comma, or a dash for a run that is waiting or has failed.
   */
  took: string;
  at: string;
}

export const RUN_ST: Status<WorkflowRun['st']>[] = [
  ['ok',   'Успешно',           'ok'],
  ['wait', 'Ждёт согласования', 'warn'],
  ['err',  'Ошибка, повтор',    'err'],
];

/**
 * Turns an id into the name at that moment, so `w3` gives "Инцидент на сервере → дежурному в
 * Telegram". An id that is not in `WORKFLOWS` throws here and stops the module from loading.
 */
const named = (id: string): string => WORKFLOWS.find((workflow) => workflow.id === id)!.n;

/**
 * Not sorted by time: the run of 47 minutes ago comes last, after those of 2 hours ago.
 */
export const WORKFLOW_RUNS: WorkflowRun[] = table<WorkflowRun>()(
  ['n',         'what',                                  'st',   'steps', 'took',  'at'], [
  [named('w1'), 'Заказ ЗК-48210, 612 000 ₽',             'ok',   6,       '1,8 с', '3 мин назад'],
  [named('w4'), `СЧ-2026-0898, ${deal('D-1052').co}`,    'ok',   4,       '2,4 с', '25 мин назад'],
  [named('w2'), 'BT-4120, 0 шт.',                        'wait', 5,       '—',     '1 ч назад'],
  [named('w7'), 'Tarvik Retail, 2 звезды',               'ok',   3,       '0,9 с', '2 ч назад'],
  [named('w1'), 'Заказ ЗК-48187, 98 000 ₽',              'ok',   4,       '0,7 с', '2 ч назад'],
  [named('w3'), `${HOST.backup} недоступен`,             'err',  2,       '—',     '47 мин назад'],
]);

/** An automation to begin with. */
export interface WorkflowTemplate {
  n: string;
  icon: string;
  color: string;
  /** The systems that it joins. */
  systems: string;
  /**
   * Written by hand, with no list of steps behind it.
   */
  steps: number;
}

export const WORKFLOW_TEMPLATES: WorkflowTemplate[] = table<WorkflowTemplate>()(
  ['n',                                     'icon',     'color',   'systems',                            'steps'], [
  ['Заказ с маркетплейса → CRM и склад',    'store',    '#C2410C', 'Яндекс Маркет, Ozon, Wildberries',   5],
  ['Счёт оплачен → УПД и благодарность',    'receipt',  '#6D28D9', 'Банки, Контур.Диадок, почта',        5],
  ['Низкий остаток → заказ поставщику',     'package',  '#A16207', 'ERP, 1С',                            4],
  ['Отзыв ниже 3 звёзд → тикет и ответ',    'star',     '#BE185D', 'App Store, Google Play',             5],
  ['Новый сотрудник → доступы и обучение',  'userplus', '#15803D', 'HR, безопасность',                   3],
  ['Просадка бота → остановка и звонок',    'candles',  '#A16207', 'Трейдинг, Telegram',                 5],
  ['Утренний брифинг в Telegram',           'sun',      '#3346F0', 'Mirel, все модули',                  6],
  ['Инцидент → дежурный и постмортем',      'server',   '#0369A1', 'Мониторинг, Slack',                  3],
]);
