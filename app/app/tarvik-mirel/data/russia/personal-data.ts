import { daily, minutesAgo, table } from '#kit';
import { person } from '../people.ts';

/** What the holding is known by as an operator of personal data, and what it has collected. */
export const PD = {
  /** The number in the register of operators. */
  rkn: '77-26-012345',
  resp: person('u25').name,
  consents: 18_112,
  /** The people who were asked for them. */
  subj: 18_400,
};

/** A system that holds personal data. */
export interface PdSystem {
  id: string;
  n: string;
  /** How many people; nobody counts those whom cameras see. */
  subj?: number;
  what: string;
  where: string;
  /** All of it is kept in Russia, as the law wants. */
  ok: boolean;
  note: string;
}

export const PD_SYS: PdSystem[] = daily(() => table<PdSystem>()(
  ['id',    'n',                                               'subj',    'what',                             'where',                           'ok',  'note'], [
  ['crm',   'CRM и Tarvik Club: покупатели в Москве',          18_400,    'ФИО, телефон, почта, покупки',     'Москва, Selectel',                true,  'В Алматы уходят только обезличенные итоги для аналитики'],
  ['staff', 'Кадры ООО и ИП в России',                         96,        'паспорта, СНИЛС, зарплаты',        'Москва, Yandex Cloud',            true,  ''],
  ['b2b',   'B2B-кабинет клиентов в России',                   340,       'контакты представителей клиентов', 'Москва, Selectel',                true,  ''],
  ['chat',  'Tarvik Connect: переписка с клиентами из России', 1200,      'имена, телефоны, переписка',       'Москва + копия в Алматы',         false, 'Резервная копия уходит в Алматы целиком: нужна первичная запись только в России'],
  ['video', 'Видеонаблюдение в кофейнях и офисе',              undefined, 'изображения посетителей',          'Москва, локальный регистратор',   true,  'Таблички о видеосъёмке на входе'],
  ['site',  'Сайт, заявки и рассылки',                         5600,      'имя, телефон, почта',              'Москва, Selectel',                true,  'Согласие — отдельная галочка, без предзаполнения'],
]));

/** Something that has happened to personal data, of which the regulator has to hear. */
export interface PdIncident {
  id: string;
  /** When it was registered, in milliseconds. */
  at: number;
  t: string;
  /** How many people it concerns. */
  subj: number;
  /** The first notice was sent, and the results of the investigation. */
  n1: boolean;
  n2: boolean;
}

export const PD_INC: PdIncident[] = daily(() => table<PdIncident>()(
  ['id',    'at',                       't',                                                    'subj', 'n1', 'n2'], [
  ['ИН-07', minutesAgo(12 * 24 * 60),   'Сотрудник отправил выгрузку клиентов на личную почту', 420,    true, true],
]));
