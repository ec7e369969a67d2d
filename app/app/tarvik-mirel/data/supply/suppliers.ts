import { table } from '#kit';
import { PARTY } from '../parties.ts';

/** Who sells goods to the holding. Stock items and purchase orders refer to a supplier by the name. */
export interface Supplier {
  id: string;
  n: string;
  /** Country and city: "Россия, Москва". */
  c: string;
  cat?: string;
  /** The rating, 0 to 5. */
  r?: number;
  /** Deliveries on time, percent. */
  ot?: number;
  /** How long a delivery takes: "21 день". */
  lead?: string;
  /** What was bought within a year, roubles. */
  vol?: number;
  /** The currency of the settlements. */
  cur: string;
  terms?: string;
  contact?: string;
  em?: string;
  note?: string;
}

export const SUPPLIERS: Supplier[] = table<Supplier>()(
  ['id',    'n',             'c',                       'cat',             'r', 'ot', 'lead',     'vol',       'cur', 'terms',            'contact',          'em'], [
  ['sp301', PARTY.gadgets,   'Китай, Шэньчжэнь',        'Электроника',     4.6, 91,   '21 день',  412_000_000, 'USD', 'Отсрочка 30 дней', 'Ли Вэньцзюнь',     'sales@shenzhenvora.com'],
  ['sp302', 'CleanTech Ltd', 'Китай, Гуанчжоу',         'Бытовая техника', 4.3, 82,   '28 дней',  186_000_000, 'USD', '50% предоплата',   'Чэнь Юйлань',      'sales@cleantechltd.com'],
  ['sp303', PARTY.coffee,    'Россия, Москва',          'Кофе',            4.9, 99,   '5 дней',   94_000_000,  'RUB', '100% предоплата',  'Вера Ильменская',  'sales@arvelocoffee.com'],
  ['sp304', 'PackPro',       'Россия, Санкт-Петербург', 'Упаковка',        4.5, 95,   '7 дней',   38_000_000,  'RUB', 'Отсрочка 14 дней', 'Глеб Ставицкий',   'sales@packpro.com'],
  ['sp305', 'BeautyLab',     'Корея, Сеул',             'Косметика',       4.7, 93,   '18 дней',  71_000_000,  'USD', 'Отсрочка 30 дней', 'Хан Соён',         'sales@beautylab.com'],
  ['sp306', 'FitGear',       'Турция, Стамбул',         'Спорт',           3.9, 78,   '16 дней',  29_000_000,  'USD', '50% предоплата',   'Эмре Йылдырым',    'sales@fitgear.com'],
  ['sp307', PARTY.toys,      'Казахстан, Алматы',       'Детские товары',  4.2, 87,   '12 дней',  9_600_000,   'KZT', 'Отсрочка 30 дней', 'Айнур Сейтказина', 'sales@ertegitoyskz.com'],
  ['sp308', 'Kitchen Pro',   'Россия, Тула',            'Бытовая техника', 4.4, 90,   '9 дней',   24_000_000,  'RUB', 'Отсрочка 14 дней', 'Лев Самоваров',    'sales@kitchenpro.com'],
]);

/** Marks of Kazakh companies, as words of their own. */
const KAZAKH = /(?:^|[\s«"(])(?:KZ|ТОО|LLP)(?=$|[\s»"),.])|казахстан/iu;

/** The country that a supplier sells from, also when the name is written a little differently; empty when nobody knows. */
export function supCountry(name = ''): string {
  const wanted = name.trim();
  if (!wanted) return '';
  const known =
    SUPPLIERS.find(({ n }) => n === wanted) ??
    SUPPLIERS.find(({ n }) => n && (wanted.includes(n) || n.includes(wanted)));
  if (known) return known.c.split(',', 1)[0].trim();
  return KAZAKH.test(wanted) ? 'Казахстан' : '';
}

/** Whether a supplier charges Russian VAT. One that nobody knows counts as Russian. */
export const supKZ = (name?: string): boolean => ['', 'Россия'].includes(supCountry(name));
