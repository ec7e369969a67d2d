/*
 * Registers the `ru` section on Russian companies: its catalogue entry, search words, permission,
 * headings, tabs and suggested questions. Views are wrapped in `late` around a dynamic import, so
 * this module names them without importing their code statically. A tab's id ties it to the
 * heading under the same key in `heads`, and records elsewhere point back here by `route: 'ru'`
 * and a `tab` such as 'hr'. `forViewers` couples a tab to the record type it shows, while the
 * creation buttons in the headings come from `create`.
 */
import { late } from '#kit';
import { createButton, ENT, forViewers } from '#records';
import { COP_SUGG, mod } from '#shell';
import { heads } from '#trade/heads.ts';

/**
 * The name taken out of `late` has to be one that the imported module exports, as `staff` is in
 * staff.ts.
 */
const { companies } = late(() => import('./companies/companies.ts'));
const { taxes } = late(() => import('./taxes/taxes.ts'));
const { imports } = late(() => import('./imports/imports.ts'));
const { certificates } = late(() => import('./permits/certificates.ts'));
const { permits } = late(() => import('./permits/permits.ts'));
const { staff } = late(() => import('./staff/staff.ts'));
const { personalData } = late(() => import('./privacy/privacy.ts'));
const { adverts } = late(() => import('./adverts/adverts.ts'));
const { buyers } = late(() => import('./buyers/buyers.ts'));

// Nothing is taken out of this one, since no tab below shows it.
late(() => import('./answers/answers.ts'));

/**
 * Returns a function, so `ENT[type]` is read when a heading asks for its button and not while this
 * module loads. By then the type has to be registered: the `!` only quiets the compiler, and
 * reading `nw` of an absent entry would throw. For 'ruemp' the label is the `nw` of worker.ts,
 * 'Принять сотрудника в РФ'.
 */
const create = (type: string) => () => createButton(type, ENT[type]!.nw, { cls: 'pri' });

// Keys in `head` and ids in `tabs` have to stay the same nine. Other code relies on the ids too:
// both staff record types name 'ru' and 'hr', and the tax notices ask for the right to change
// 'ru'. The `tax` tab goes by 'rulegal', having no record type of its own here, and `pd` and
// `consumer` are not wrapped in `forViewers`.
mod({
  id: 'ru',
  name: 'Россия: ООО и ИП',
  icon: 'flag',
  perm: 'Бухгалтерия',
  catalog: [
    'Деньги',
    'ООО и ИП в России: режимы и пороги, налоги и ЕНС, импорт из ЕАЭС, лицензии, кадры, персональные данные, реклама',
  ],
  source: 'Финансы и банки',
  kw: 'россия москва ооо ип усн осно патент псн аусн ндс 22 5 7 енс енп налоги взносы ндфл импорт еаэс рнпт прослеживаемость валютный контракт унк тцо сертификат декларация лицензия разрешение чаз чоо роструд росгвардия мвд иностранцы патент самозанятые нпд персональные данные 152-фз роскомнадзор реклама erid орд возврат зозпп ценники',
  help: 'Всё, что нужно нашим ООО и ИП в Москве: режим налогообложения и пороги, налоги и единый налоговый счёт, импорт из Казахстана с НДС, сертификаты, лицензии, кадры и иностранцы, самозанятые, персональные данные, маркировка рекламы и права покупателей.',
  head: heads({
    legal: [
      'Россия: ООО и ИП',
      'Режимы налогообложения, пороги НДС и лимиты, подписи и единый налоговый счёт каждого юрлица',
      create('rulegal'),
    ],
    tax: [
      'Налоги и единый налоговый счёт',
      'Оценка НДС, налогов по режиму, взносов и НДФЛ, календарь платежей и отчётов',
    ],
    eaeu: [
      'Импорт из ЕАЭС и валютный контроль',
      'НДС при ввозе, заявления, статформы, прослеживаемость, контракты и сделки внутри группы',
      create('ruimp'),
    ],
    certs: [
      'Сертификаты и декларации ЕАЭС',
      'Документы о соответствии товаров: сроки, проверка в реестре, блокировка продаж',
      create('rucert'),
    ],
    permits: [
      'Лицензии и разрешения',
      'Аккредитация агентства занятости, охрана, алкоголь, Роспотребнадзор, вывески, пропуска, СОУТ',
      create('rupermit'),
    ],
    hr: [
      'Кадры и иностранцы',
      'Иностранные сотрудники, уведомления МВД, ЕФС-1, воинский учёт, самозанятые',
      create('ruemp'),
    ],
    pd: ['Персональные данные', '152-ФЗ: где хранятся данные, согласия, инциденты и уведомления Роскомнадзора'],
    ads: ['Реклама в интернете', 'Маркировка: ОРД, токен ERID, пометка «Реклама» и отчёты', create('ruad')],
    consumer: ['Покупатели', 'Возвраты по закону о защите прав потребителей и ценники'],
  }),
  tabs: [
    ['legal', 'Юрлица', forViewers('rulegal', companies)],
    ['tax', 'Налоги и ЕНС', forViewers('rulegal', taxes)],
    ['eaeu', 'Импорт ЕАЭС', forViewers('ruimp', imports)],
    ['certs', 'Сертификаты', forViewers('rucert', certificates)],
    ['permits', 'Лицензии', forViewers('rupermit', permits)],
    ['hr', 'Кадры', forViewers('ruemp', staff)],
    ['pd', 'Персональные данные', personalData],
    ['ads', 'Реклама', forViewers('ruad', adverts)],
    ['consumer', 'Покупатели', buyers],
  ],
});

// The key is the section's `id`.
COP_SUGG.ru = [
  'Какие пороги по НДС на УСН мы превысим?',
  'Что нужно сделать по иностранным сотрудникам?',
  'Какие лицензии истекают?',
];
