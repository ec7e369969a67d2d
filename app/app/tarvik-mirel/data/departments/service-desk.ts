import { addDays, daily, dateStr, dDiff, earlier, type Status, spokenDay, table, today0 } from '#kit';
import { PEOPLE, person } from '../people.ts';
import { deal } from '../sales/deals.ts';

/** Departments that take requests: the key that a request keeps, the label and the icon. */
export const REQ_DEPT: readonly (readonly [key: string, label: string, icon: string])[] = [
  ['IT',          'IT-служба',   'cpu'],
  ['HR',          'Персонал',    'users'],
  ['АХО',         'Офис и АХО',  'building'],
  ['Охрана',      'Охрана',      'shield'],
  ['Закупки',     'Закупки',     'cart'],
  ['Бухгалтерия', 'Бухгалтерия', 'receipt'],
  ['Юристы',      'Юристы',      'scale'],
  ['Логистика',   'Логистика',   'truck'],
];

/** The line of `REQ_DEPT` for a department; an unknown one stands for itself. */
export const rqDept = (dept: string): readonly [key: string, label: string, icon: string] =>
  REQ_DEPT.find(([key]) => key === dept) ?? [dept, dept, 'inbox'];

/** Short names of the departments. Each has a field for its categories in a request: `c_it`, `c_hr`. */
export const RQK = {
  IT: 'it',
  HR: 'hr',
  АХО: 'aho',
  Охрана: 'sec',
  Закупки: 'prc',
  Бухгалтерия: 'acc',
  Юристы: 'law',
  Логистика: 'log',
} as const;

type Dept = keyof typeof RQK;

/** The field of a request that holds its category while it is with that department; none for an unknown one. */
export const rqField = (dept: string): `c_${(typeof RQK)[Dept]}` | undefined =>
  dept in RQK ? `c_${RQK[dept as Dept]}` : undefined;

/** What a department can be asked for. A security category with "Пропуск" in its name brings a visitor pass. */
export const REQ_CAT: Record<string, string[]> = {
  IT: ['Доступ к системе', 'Новое оборудование', 'Поломка', 'Программа или лицензия', 'Почта и телефония'],
  HR: ['Справка с места работы', 'Командировка', 'Изменение данных', 'Обучение', 'Вопрос по зарплате'],
  АХО: ['Ремонт', 'Уборка', 'Канцтовары и хозтовары', 'Мебель', 'Переезд'],
  Охрана: ['Пропуск гостю', 'Пропуск на автомобиль', 'Доступ в помещение', 'Сообщение о нарушении'],
  Закупки: ['Купить товар или услугу', 'Новый поставщик'],
  Бухгалтерия: ['Акт сверки', 'Закрывающие документы', 'Возмещение расходов', 'Справка о доходах'],
  Юристы: ['Проверка договора', 'Доверенность', 'Претензия'],
  Логистика: ['Отправить груз', 'Курьер по городу', 'Транспорт на мероприятие'],
};

const nameOf = (id: string): string => PEOPLE.find((r) => r.id === id)?.name ?? '';

/** Who receives a department's new requests, by the name that they have now. Once they have left, it is nobody. */
export const REQ_HEAD: Record<string, string> = {
  get IT()          { return nameOf('u21'); },
  get HR()          { return nameOf('u6'); },
  get АХО()         { return nameOf('u26'); },
  get Охрана()      { return nameOf('u22'); },
  get Закупки()     { return nameOf('u23'); },
  get Бухгалтерия() { return nameOf('u37'); },
  get Юристы()      { return nameOf('u25'); },
  get Логистика()   { return nameOf('u36'); },
};

/** Hours within which a department has to be done. */
export const REQ_SLA: Record<string, number> = {
  IT: 8,
  HR: 24,
  АХО: 24,
  Охрана: 2,
  Закупки: 72,
  Бухгалтерия: 48,
  Юристы: 48,
  Логистика: 6,
};

export const RQ_ST: Status<DeskRequest['st']>[] = [
  ['new',  'Новая',       'info'],
  ['work', 'В работе',    'acc'],
  ['wait', 'Ждёт ответа', 'warn'],
  ['done', 'Выполнена',   'ok'],
  ['rej',  'Отклонена',   'err'],
];

/** A request of an employee to a department. */
export interface DeskRequest extends Partial<Record<`c_${(typeof RQK)[Dept]}`, string>> {
  id: string;
  t: string;
  desc: string;
  dept: string;
  cat: string;
  who: string;
  /** Who works on it. */
  as: string;
  st: 'new' | 'work' | 'wait' | 'done' | 'rej';
  pri: 'high' | 'mid' | 'low';
  /** "сегодня, 09:12", "вчера, 16:05" or a date. */
  at: string;
  due: string;
  /** The day when it was done. */
  done?: string;
  /** The author's rating, 1 to 5. */
  rate?: number;
  /** Hours within which it has to be done. */
  sla?: number;
  /** What was done, and why it wasn't. */
  res?: string;
  why?: string;
}

/** Whether a request still waits for somebody. */
export const openReq = ({ st }: DeskRequest): boolean => st !== 'done' && st !== 'rej';

/** Whether it should have been done by now. */
export const lateReq = (r: DeskRequest): boolean => openReq(r) && (dDiff(r.due) ?? 0) < 0;

export const REQS: DeskRequest[] = daily(() => table<DeskRequest>()(
  ['id',      'dept',        'cat',                     'who',              'as',               'st',   'pri',  'at',             'due',       'rate',    't', 'desc'], [
  ['RQ-1048', 'IT',          'Доступ к системе',        person('u16').name, person('u21').name, 'work', 'mid',  earlier('09:12'), dateStr(0),  undefined,
    'Доступ к витрине продаж', 'Нужны права на чтение схемы sales в ClickHouse: готовлю отчёт совету директоров.'],
  ['RQ-1047', 'IT',          'Новое оборудование',      person('u3').name,  person('u21').name, 'new',  'mid',  earlier('08:40'), dateStr(2),  undefined,
    'Ноутбук для нового разработчика', `Senior Go-разработчик выходит ${spokenDay(addDays(today0(), 19))}. Нужны ноутбук с 64 ГБ памяти и два монитора.`],
  ['RQ-1046', 'АХО',         'Ремонт',                  person('u9').name,  person('u26').name, 'work', 'high', 'вчера, 16:05',   dateStr(0),  undefined,
    'Капает кондиционер в переговорной «Ока»', 'Вода попадает на стол и розетки. В 18:30 здесь показ продукта клиенту.'],
  ['RQ-1045', 'HR',          'Справка с места работы',  person('u14').name, person('u6').name,  'done', 'low',  dateStr(-3),      dateStr(-1), 5,
    'Справка с места работы для визы', 'На русском и английском, с должностью, стажем и окладом. Заберу в офисе.'],
  ['RQ-1044', 'Охрана',      'Пропуск гостю',           person('u4').name,  person('u22').name, 'new',  'mid',  earlier('10:20'), dateStr(1),  undefined,
    `Пропуска для делегации ${deal('D-1042').co}`, 'Завтра с 15:00 до 17:00 придут четыре человека. Паспорта у всех с собой, встречу на ресепшене.'],
  ['RQ-1043', 'Закупки',     'Купить товар или услугу', person('u12').name, person('u23').name, 'work', 'low',  dateStr(-2),      dateStr(4),  undefined,
    'Кофемашина для офиса в Санкт-Петербурге', 'Автоматическая, на 40 человек в день, с установкой и обучением. Бюджет 850 000 ₽.'],
  ['RQ-1042', 'Бухгалтерия', 'Акт сверки',              person('u10').name, person('u37').name, 'wait', 'mid',  dateStr(-1),      dateStr(1),  undefined,
    `Акт сверки с ${deal('D-1043').co}`, 'Клиент видит расхождение на 148 000 ₽ за третий квартал и просит акт до подписания нового договора.'],
  ['RQ-1041', 'Юристы',      'Проверка договора',       person('u20').name, person('u25').name, 'work', 'mid',  dateStr(-2),      dateStr(1),  undefined,
    'Договор на обслуживание погрузчиков', 'Подрядчик просит предоплату за год и не отвечает за простой техники. Можно ли так подписывать?'],
  ['RQ-1040', 'IT',          'Поломка',                 person('u30').name, person('u21').name, 'done', 'high', dateStr(-1),      dateStr(-1), 4,
    'Терминал не читает штрихкоды', 'После падения сканер светит, но не считывает. Заказы собираю по бумажному списку.'],
  ['RQ-1039', 'Логистика',   'Отправить груз',          person('u7').name,  person('u36').name, 'done', 'mid',  dateStr(-4),      dateStr(-2), 5,
    'Стенд на выставку в Казань', 'Три места, 120 кг. Забрать из офиса на Пресне, на площадке ждут к 9 утра.'],
  ['RQ-1038', 'Бухгалтерия', 'Возмещение расходов',     person('u10').name, person('u37').name, 'new',  'low',  earlier('11:02'), dateStr(3),  undefined,
    'Такси и обед на встрече с клиентом', 'Четыре чека на 6 840 ₽, фотографии приложил.'],
  ['RQ-1037', 'HR',          'Командировка',            person('u12').name, person('u6').name,  'work', 'mid',  dateStr(-1),      dateStr(1),  undefined,
    'Командировка в Казань на три дня', 'Приёмка стеллажей на новом складе и встреча с подрядчиком WMS. Нужны билеты и гостиница рядом со складом.'],
  ['RQ-1036', 'Охрана',      'Пропуск на автомобиль',   person('u20').name, person('u34').name, 'done', 'mid',  dateStr(-1),      dateStr(-1), 5,
    'Пропуск для фуры поставщика', 'Номер А018КХ 77, приедет рано утром к воротам 1. Разгрузка займёт около трёх часов.'],
  ['RQ-1035', 'IT',          'Программа или лицензия',  person('u7').name,  person('u21').name, 'wait', 'low',  dateStr(-3),      dateStr(2),  undefined,
    'Лицензия Figma для дизайнера', 'Все восемь мест заняты, а в команду Tarvik Media пришёл новый дизайнер.'],
]).map((r) => ({
  ...r,
  [`c_${RQK[r.dept as Dept]}`]: r.cat,
  sla: REQ_SLA[r.dept],
  // So every month begins with some.
  ...(r.st === 'done' && { done: dateStr(0) }),
})));
