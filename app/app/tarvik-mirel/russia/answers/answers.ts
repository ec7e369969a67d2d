import { addSpecialTopics } from '#assistant/answers/topics.ts';
import { taxRates } from '../rates/answers.ts';
import { adverts } from './adverts.ts';
import { alcohol, drinkingAge } from './alcohol.ts';
import { buyersRights, priceTags } from './buyers.ts';
import { limits, regimes, whichRegime } from './companies.ts';
import { imports } from './imports.ts';
import { certificates, permits } from './permits.ts';
import { privacy } from './privacy.ts';
import { selfEmployed, selfEmployedLimit, staff } from './staff.ts';
import { accountBalance, accountTerms, taxTerms } from './taxes.ts';
import { till } from './till.ts';

/** The single tax account. */
const ACCOUNT = String.raw`енс. един\S+\sналогов\S+\sсч`;

/** Tells regimes of taxation from those of work. */
const OF_COMPANIES = 'налог юрлиц компани ооо. ип.';

/** What happens to permits. */
const ENDING = 'истек истеч просроч продл рассмотрени';

/** What else is given back and exchanged: debts, goods of suppliers, data. */
const GIVEN_BACK = 'долг кредит займ отпуск бот поставщик склад 1с. 1c. бухгалтер выгруз оформ';

// What people ask about Russian law, and what answers it. The first line that fits a question counts, so whoever adds
// one looks above for what has some of its words.
addSpecialTopics(
  { ...selfEmployedLimit, words: 'самозанят нпд.', also: 'лимит заработ доход порог' },
  { ...selfEmployed, words: 'самозанят нпд.' },
  { ...staff, words: 'иностранец иностранц мвд. мигрант миграционн ефс.' },
  { ...staff, words: 'воинск', also: 'учет' },
  { ...staff, words: 'иностранн', also: 'сотрудник работ граждан кадр персонал', unless: 'компани клиент' },
  // Foreigners need a patent as well as sole traders.
  { ...staff, words: 'патент', also: 'сотрудник работ охранник кого' },

  { ...taxTerms, words: 'усн. патент', also: String.raw`когда срок деклар сдать сдава до\sкакого`, unless: 'истек' },
  { ...taxTerms, words: 'транспортн', also: 'налог' },
  { ...accountTerms, words: ACCOUNT, also: 'когда срок уведомлен' },
  { ...accountBalance, words: ACCOUNT },

  {
    ...whichRegime,
    words: String.raw`на\s(?:усн|упрощ|патент|псн|осно|аусн)`,
    also: 'кто. мы.',
    unless: 'порог лимит',
  },
  { ...whichRegime, words: String.raw`как\S+\s(?:налогов\S+\s)?режим`, also: OF_COMPANIES, unless: 'работ' },
  { ...whichRegime, words: 'систем', also: 'налогооблож' },
  { ...whichRegime, words: String.raw`сколько\sюрлиц какие\sюрлиц нас\sюрлиц` },
  // What the simplified system costs is told with the taxes.
  { ...regimes, words: 'усн. аусн. псн. осно. упрощенк патент', unless: String.raw`ставк процент что\sтакое патентн` },
  { ...regimes, words: 'патентн', also: 'систем' },
  { ...regimes, words: 'режим', also: OF_COMPANIES, unless: 'работ' },
  { ...regimes, words: 'порог лимит', also: 'ндс доход выручк ооо. ип.', unless: 'кредитн казахстан' },
  { ...regimes, words: 'порог', also: 'превы' },
  { ...limits, words: 'ндс', also: String.raw`можно\sне\sплат` },

  { ...imports, words: 'еаэс рнпт прослеживаем унк.' },
  {
    ...imports,
    words: 'импорт ввоз ввез',
    unless: 'импортир excel эксел csv файл таблиц данн контакт клиент выписк прайс',
  },
  { ...imports, words: 'валютн', also: 'контракт контрол договор' },

  { ...permits, words: 'аккредитац вывеск соут. медкниж' },
  { ...permits, words: 'медицинск санитарн', also: 'книж' },
  // Programs have licences, too, visitors a pass, and users permissions.
  {
    ...permits,
    words: 'лицензи',
    also: `${ENDING} алкогол пиво. охран чоо. чаз. росгвард`,
    unless: 'подписк программ софт microsoft office adobe 1с. 1c.',
  },
  { ...permits, words: 'разрешени', also: `${ENDING} лицензи кофейн торговл`, unless: 'доступ экран' },
  {
    ...permits,
    words: 'пропуск',
    also: String.raw`${ENDING} грузов машин газел мкад. ттк. в\sцентр`,
    unless: 'гост закаж заказ оформ',
  },

  // Presents, goods from the farm and signatures have certificates, too.
  {
    ...certificates,
    words: 'сертификат',
    also: `${ENDING} соответств товар`,
    unless: 'подароч погас погаш непогаш гасить гашени подпис обуч',
  },
  { ...certificates, words: 'деклараци', also: 'соответств' },

  { ...drinkingAge, words: 'алкогол пиво. пива.', also: 'лет. возраст подрост несовершеннолет паспорт' },
  {
    ...alcohol,
    words: 'егаис утм. ттн. алкогол пиво. пива. пивом. кег. кега. кегу. кеги. кегах.',
    unless: String.raw`лицензи стоит стоят цена цену цены не\sработает закаж закуп`,
  },

  { ...privacy, words: String.raw`пдн. 152-фз 152\sфз роскомнадзор` },
  { ...privacy, words: 'персональн утечк утекл украли', also: 'данн баз' },
  // Servers lose memory, and businesses clients and people.
  { ...privacy, words: 'утечк', unless: 'памят сервер клиент кадр персонал сотрудник вод газ денег бюджет' },
  { ...privacy, words: 'хранятся хранит. храним согласие согласия', also: 'данн', unless: 'резерв бэкап копи сервер' },

  { ...adverts, words: 'erid ерид орд.' },
  // How adverts pay off is for the marketing.
  {
    ...adverts,
    words: 'реклам',
    also: String.raw`маркир токен закон штраф нельзя размест размещ пометк можно\sли\sзапус`,
  },

  { ...buyersRights, words: 'зозпп' },
  { ...buyersRights, words: 'прав. права. правах.', also: 'покупател потребител защит' },
  // Which returns there are, and how to enter one, is told with the orders.
  {
    ...buyersRights,
    words: 'возврат вернуть обменять обмен.',
    also: String.raw`можно обязан вправе закон брак надлежащ хочет хотят дней без\sчека`,
    unless: GIVEN_BACK,
  },
  { ...buyersRights, words: 'вернуть обменять обмен. обмена', also: 'товар покупк покупател чек.', unless: GIVEN_BACK },
  {
    ...buyersRights,
    words: String.raw`обратно деньги\sназад`,
    also: 'покупател товар принять принес сдать',
    unless: GIVEN_BACK,
  },
  { ...priceTags, words: 'ценник' },

  { ...till, words: String.raw`цифров\S+\sрубл 54-фз 54\sфз` },
  { ...till, words: 'касс', also: 'принима принять', unless: 'смен сколько кто.' },
  { ...till, words: String.raw`сбп. карт\S+\s«?мир.`, unless: 'сколько выруч комисси деньг' },
  // What the cash desks have taken is told with their shifts.
  { ...till, words: 'касса. кассе. кассы. кассу.', also: 'москв', unless: 'смен чек выруч сколько открыт денег' },

  // Norms are told where nothing else is asked of taxes.
  ...taxRates,
);
