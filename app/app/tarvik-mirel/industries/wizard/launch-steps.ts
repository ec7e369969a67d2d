/*
 * Builds the checklist that a new business is launched with, out of what WZ holds at that moment.
 * launchSteps puts two finished steps first and then takes one of two ways: a new company gets its
 * first data, team, bank and tax notice, a further legal entity gets its registrations. The texts
 * are fixed when the list is made, so it has to be built after the last change to WZ. The launch
 * stores the result with the business.
 */
import { TAX } from '#data';
import type { LaunchStep } from '../launch/launch.ts';
import { modN } from '../sets/module-choice.ts';
import { industryMods, invited, NO_BANK, WZ, wzRegOn } from './state.ts';

/**
 * Here r and tab name the place that openLink leads to from the step.
 */
const step = (t: string, s: string, r: string, tab?: string): LaunchStep => ({ t, s, r, tab });

/** What the tax office wants of a new company first. */
function wzRegTodo(): [what: string, about: string] {
  const N = TAX.ru();
  // Each regime asks for another first act: 'osno' for electronic documents, 'ausn' for a notice
  // of its own. Whatever is left falls through to the УСН.
  if (WZ.reg === 'osno')
    return [
      'Подключить оператора ЭДО',
      `ОСНО: НДС ${N.vat}%, УПД клиентам и декларация по НДС — только в электронном виде`,
    ];
  if (WZ.reg === 'ausn')
    return [
      'Перейти на АУСН',
      'Уведомление в ФНС через личный кабинет или уполномоченный банк в течение 30 дней после регистрации',
    ];
  // Any regime but 'usn15' that gets this far is worded as the tax on income, so a regime added to
  // the choices needs a branch above.
  const tax = WZ.reg === 'usn15' ? `«доходы минус расходы» ${N.usn15}%` : `«доходы» ${N.usn6}%`;
  return [
    'Подать уведомление о переходе на УСН',
    `Форма 26.2-1 в ФНС в течение 30 дней после постановки на учёт: ${tax}`,
  ];
}

/** A further legal entity of the holding has to be known to the state and to the books. */
const ofEntity = (): LaunchStep[] => [
  step('Встать на учёт обособленного подразделения', 'Сообщение в ИФНС по месту головной организации', 'gov', 'msk'),
  step('Выпустить КЭП и МЧД сотрудникам', 'Подписи для ЭДО, Честного знака и отчётности', 'gov', 'edo'),
  step('Подать уведомление о торговом сборе', 'Форма ТС-1 в течение 5 дней после начала торговли', 'gov', 'msk'),
  step('Зарегистрировать онлайн-кассы и подключить СБП', 'ОФД, ФФД 1.2 для маркированных товаров', 'gov', 'mark'),
  step('Подключить 1С:Бухгалтерию предприятия', 'Тот же план обмена, сопоставление по ИНН и КПП', 'onec', 'sync'),
];

/** What the business can't begin to work without. */
function firstData(): LaunchStep {
  // The first industry module in the order of WZ.mods wins, even if 'erp' stands before it. With
  // none chosen, the step falls back to stock when 'erp' is there and to staff otherwise.
  const [industry] = industryMods();
  if (industry) return step(`Заполнить «${industry.n}»`, 'Справочники и первые записи', industry.id, 'list');
  return WZ.mods.includes('erp')
    ? step('Загрузить товары и остатки', 'Из 1С, Excel или маркетплейсов', 'erp', 'inventory')
    : step('Добавить сотрудников', 'Карточки, должности и доступы', 'hr', 'people');
}

function ofBusiness(): LaunchStep[] {
  const people = invited().length;
  // NO_BANK is a choice in words, not the name of a bank, and mustn't get into the sentence about
  // confirming access.
  const bank = WZ.bank === NO_BANK ? 'Выписки и платежи по API' : `${WZ.bank}: подтвердите доступ`;
  return [
    firstData(),
    step('Пригласить команду', people ? `Приглашения отправлены: ${people}` : 'Роли уже настроены', 'admin', 'users'),
    step('Подключить банк', bank, 'integrations', 'catalog'),
    step(...wzRegTodo(), 'ru', 'tax'),
  ];
}

/** The way of the new business to its first day of work. */
export function launchSteps(): LaunchStep[] {
  // The steps marked d: true are done by the launch itself. They stay in the list as a record, and
  // the success page leaves them out.
  const { inn, kpp, ogrn, mods, tpl } = WZ;
  const checked = wzRegOn() ? ' сверены с ЕГРЮЛ' : '';
  return [
    { ...step('Проверить реквизиты', `ИНН ${inn}, КПП ${kpp}, ОГРН ${ogrn}${checked}`, ''), d: true },
    { ...step('Подключить модули', `${modN(mods.length)} по шаблону «${tpl.n}»`, 'catalog', 'usage'), d: true },
    ...(wzRegOn() ? ofBusiness() : ofEntity()),
  ];
}
