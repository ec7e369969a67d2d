/*
 * Decides which first steps a persona sees, by wrapping `personaSteps` when the module is loaded.
 * The wrapper takes the persona's list from `STEPS`, or an employee's, and frames it with the
 * profile and a last step unless the persona is external. `toStep` then turns addresses into
 * actions and drops those that don't open for the user, so fewer steps can appear than are written
 * here. The lists are functions, so counts and names in them are read each time the steps are
 * asked for.
 */
import { CL, HR_DOCS } from '#data';
import { A, count, toast } from '#kit';
import { isNew } from '#modules/portal/documents.ts';
import { personaSteps, type Step } from '#modules/portal/first-steps.ts';
import { openLink, PER } from '#records';
import { go, readHash } from '#shell';
import { showAccounts } from '../admin/user-list.ts';
import { ownApp } from './phone-app.ts';

/** A first step with the address of its screen, such as "crm.deals", or with what it does. */
type FirstStep = readonly [title: string, hint: string, to: string | (() => void)];

const PROFILE: FirstStep = ['Заполните профиль', 'Фото и телефон, чтобы коллеги вас узнали', 'settings.profile'];
/**
 * Takes the last place where the persona has no phone app to install.
 */
const COURSE: FirstStep = ['Пройдите курс по безопасности', 'Информационная безопасность, 25 минут', 'portal.learn'];

/** The documents that wait for whoever is in the persona. */
function papers(): FirstStep {
  const n = HR_DOCS.filter(isNew).length;
  // The step stays when nothing waits and just changes its hint. With 3 papers it reads "3
  // документа ждут вас", with 5 "5 документов ждут вас".
  const hint = n ? count(n, 'документ ждёт вас', 'документа ждут вас', 'документов ждут вас') : 'Всё подписано';
  return ['Подпишите документы', hint, 'portal.docs'];
}

/** The steps of each persona, by its id. Personas that aren't here have those of an employee. */
const STEPS: Record<string, (() => FirstStep[]) | undefined> = {
  // For a persona that isn't external, two steps of its own make four at most: the profile, these
  // two and the last step.
  cfo: () => [
    ['Проверьте согласования', 'Платежи ждут решения', 'finance.payments'],
    ['Посмотрите закрытие месяца', 'Шаги бухгалтерии', 'accounting.close'],
  ],
  // The first step runs a function instead of naming a screen, because it opens the accounts
  // already narrowed down to `no2fa`. An address can hold just a route and a tab.
  admin: () => [
    ['Пользователи без 2FA', 'Политика требует её для каждого', () => showAccounts('no2fa')],
    ['Настройте роли', 'Права и рабочие места', 'admin.roles'],
    ['Включите политики', '2FA, сеансы, VPN', 'admin.policies'],
  ],
  sales: () => [
    ['Откройте воронку', 'Сделки команды по этапам', 'crm.pipeline'],
    ['Кабинет клиента', 'Так клиенты видят заказы и счета', 'client.home'],
  ],
  support: () => [
    ['Разберите обращения', 'Срочные — сверху', 'support.inbox'],
    ['Проверьте базу знаний', 'Агент отвечает по ней', 'support.kb'],
  ],
  marketing: () => [
    ['Кампании', 'Окупаемость по каналам', 'marketing.campaigns'],
    ['Контент на проверке', 'Публикации сайтов', 'cms.content'],
  ],
  hrd: () => [
    ['Согласуйте отпуска', 'Заявления сотрудников', 'hr.leave'],
    ['Проверьте табель', 'Неявки до закрытия', 'hr.timesheet'],
    ['Назначьте обучение', 'Курсы с отстающими', 'hr.learning'],
  ],
  wh: () => [
    ['Сформируйте волну сборки', 'Mirel строит маршрут', 'erp.wtasks'],
    ['Проверьте ячейки', 'Заполненность склада', 'erp.cells'],
  ],
  logist: () => [
    ['Автопарк', 'ТО, страховки и топливо', 'logistics.fleet'],
    ['Диспетчерская', 'Курьеры на карте', 'delivery.dispatch'],
  ],
  dispatch: () => [
    ['Распределите доставки', 'Mirel учтёт расстояние', 'delivery.dispatch'],
    ['Примите наличные', 'Курьеры в конце смены', 'delivery.cash'],
  ],
  buyer: () => [
    ['Тендеры', 'Сравнение предложений', 'procurement.rfq'],
    ['Кабинет поставщика', 'Так поставщики видят заказы', 'vendor.home'],
  ],
  sec: () => [
    ['Посты', 'Кто на месте', 'guard.overview'],
    ['График смен', 'Подмены на выходные', 'guard.shifts'],
    ['Камеры', 'Тревоги и записи', 'guard.video'],
  ],
  staffd: () => [
    ['Заявки клиентов', 'Подбор исполнителей', 'outstaff.orders'],
    ['Табель', 'Подтверждение клиентами', 'outstaff.timesheet'],
  ],
  cafe: () => [
    ['Касса и смены', 'Выручка точек и Z-отчёты', 'pos.list'],
    ['Меню и техкарты', 'Маржа и стоп-лист', 'menu.list'],
    ['Рейтинг кофеен', 'Оценки проверок', 'quality.scores'],
    ['Закупки продуктов', 'Заявки на неделю', 'procurement.requests'],
  ],
  trader: () => [
    ['Риски', 'Лимиты просадки', 'trading.risk'],
    ['Боты', 'Результат и стоп-кран', 'trading.bots'],
  ],
  cto: () => [
    ['Серверы', 'Нагрузка и инциденты', 'infra.overview'],
    ['Заявки в IT', 'Очередь сотрудников', 'itdesk.queue'],
  ],
  ai: () => [
    ['Решения Mirel', 'Ждут людей', 'ai.decisions'],
    ['Автономия', 'Лимиты по подразделениям', 'ai.depts'],
  ],
  acc: () => [
    ['Разнесите выписку', 'Mirel предлагает пары', 'accounting.bank'],
    ['Закрытие месяца', 'Шаги по порядку', 'accounting.close'],
  ],
  lawyer: () => [
    ['Договоры', 'На согласовании', 'legal.contracts'],
    ['Доверенности', 'Истекающие сроки', 'legal.poa'],
  ],
  aho: () => [
    ['Заявки офиса', 'Ремонт и уборка', 'facility.requests'],
    ['Переговорные', 'Расписание на сегодня', 'facility.rooms'],
  ],
  quality: () => [
    ['Проверки', 'План на неделю', 'quality.audits'],
    ['Стандарты', 'Чек-листы', 'quality.standards'],
  ],
  manager: () => [
    ['Мои сделки', 'Только ваша воронка', 'crm.deals'],
    ['Задачи на сегодня', 'Звонки и встречи', 'portal.today'],
  ],
  // Also the fallback for personas without a list, so this key must stay. `papers()` is called
  // inside the function, which keeps its count fresh.
  employee: () => [
    papers(),
    ['Забронируйте переговорную', 'Бронь в два клика', 'booking.schedule'],
    ['Отправьте первую заявку', 'Например, в IT', 'desk.catalog'],
  ],
  courier: () => [['Пройдите инструктаж', 'Безопасная езда и доставка, 35 минут', 'portal.learn'], papers()],
  guard: () => [['Пройдите инструктаж', 'Пропускной режим и тревоги', 'portal.learn'], papers()],
  // The second step has no screen: its function shows a message, and `toStep` keeps it without
  // asking about access.
  picker: () => [
    ['Охрана труда на складе', 'Обязательный курс, 45 минут', 'portal.learn'],
    [
      'Привяжите ТСД',
      'Отсканируйте QR на терминале Zebra',
      () => toast('Терминал Zebra TC21 №14 привязан к вашей учётной записи'),
    ],
  ],
  worker: () => [
    ['Охрана труда', 'Обязательный курс перед сменой', 'portal.learn'],
    [
      'Добавьте карту для выплат',
      'Карта «Мир» любого банка',
      () => toast('Карта «Мир» Сбербанка •• 4417 добавлена для выплат'),
    ],
  ],
  // The discount and the contract number come from `CL` at each call, so these hints follow the
  // data. An external persona sees this list alone, without profile or last step.
  client: () => [
    ['Посмотрите каталог', `Цены с вашей скидкой ${CL.disc}%`, 'client.catalog'],
    ['Подпишите договор', `КЭП, договор ${CL.contract}`, 'client.docs'],
    ['Оплатите счёт', 'QR по СБП или перевод', 'client.invoices'],
  ],
  // The tender and order numbers are plain text, not looked up. The steps open the whole tab, so a
  // change in the data has to be carried over here by hand.
  supplier: () => [
    ['Подайте предложение', 'Тендер ТН-033', 'vendor.rfq'],
    ['Подтвердите заказ', 'ЗП-2209 ждёт ответа', 'vendor.po'],
    ['Обновите документы', 'Декларация истекает', 'vendor.profile'],
  ],
};

/** What everybody who works for the holding ends with: the phone app, or else a course. */
function lastStep(): FirstStep {
  const app = ownApp();
  // The action is looked up on the click, not while the list is built. It is called like one from
  // a button, hence the element, though it doesn't use it.
  return app ? ['Установите приложение', `${app[0]}, вход по QR-коду`, () => A.personaApp!(document.body)] : COURSE;
}

/** The step as the portal has it; nothing while its screen isn't there or is closed to the user. */
function toStep([title, hint, to]: FirstStep): Step[] {
  // A function passes unchecked, so whoever writes one into `STEPS` has to make sure that the
  // persona may do it.
  if (typeof to !== 'string') return [[title, hint, to]];
  // "finance.payments" becomes the route `finance` and the tab `payments`. An address without a
  // tab may give null, which is turned into undefined for `openLink`.
  const { route, tab } = readHash(to);
  return openLink(route, tab ?? undefined) ? [[title, hint, () => go(route, tab)]] : [];
}

personaSteps.wrap((inner) => () => {
  const active = PER();
  // Without a persona the portal's own steps remain.
  if (!active) return inner();
  // The assertion holds as long as `employee` is in `STEPS`.
  const own = (STEPS[active.id] ?? STEPS.employee)!();
  const all = active.ext ? own : [PROFILE, ...own, lastStep()];
  // `toStep` gives a list of one or none, so flattening removes the closed steps without leaving
  // gaps.
  return all.flatMap(toStep);
});
