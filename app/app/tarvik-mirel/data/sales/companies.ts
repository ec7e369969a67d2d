/*
 * Holds the client companies and the lists of their segments and industries. A row of `CO` names a
 * deal, and the last step takes the company's name and owner from it, makes the mail address from
 * the site, and drops the deal's id from the result. The id is renamed while it is unpacked,
 * because a variable called `deal` would hide the function needed there. All this happens once, as
 * the module loads, so `deals.ts` has to be ready by then and must not import this module in a
 * circle.
 */
import { type Status, table } from '#kit';
import { deal } from './deals.ts';

/** A client company. Deals, contacts and invoices refer to it by its name. */
export interface Company {
  id: string;
  /**
   * Taken from the deal in `CO`, so that both have the same spelling. Since the name is the link,
   * changing it in one place cuts the company off from the records that still have the old one.
   */
  n: string;
  /** The taxpayer number (ИНН). */
  bin?: string;
  city?: string;
  /** The industry. */
  ind?: string;
  seg: 'client' | 'lead' | 'partner' | 'vendor' | 'vip';
  /**
   * In `CO` it is whoever owns the deal at the time of loading; a deal handed over later doesn't
   * change it.
   */
  owner: string;
  /**
   * Without a protocol, because `CO` puts it straight after the @ of the mail address. The rows
   * must have it, though it is optional here.
   */
  site?: string;
  ph?: string;
  /**
   * In `CO` it follows from `site` once; a later change of the site leaves it alone.
   */
  em?: string;
  /** The number of employees. */
  emp?: number;
  /** The settlement account. */
  iban?: string;
  addr?: string;
  tags?: string[];
}

/**
 * The keys have to be those of `seg`, which the type checks, though it doesn't notice a segment
 * that is left out.
 */
export const CO_SEG: Status<Company['seg']>[] = [
  ['client',  'Клиент',    'ok'],
  ['lead',    'Лид',       'info'],
  ['partner', 'Партнёр',   'acc'],
  ['vendor',  'Поставщик', 'mute'],
  ['vip',     'VIP',       'warn'],
];

/**
 * `ind` is a plain string, so a misspelt industry in a row would compile and just not match any
 * entry here.
 */
export const INDUSTRIES = [
  'Ритейл', 'Логистика', 'Фарма и медицина', 'HoReCa', 'Девелопмент', 'Энергетика',
  'Образование', 'Агро', 'Финансы', 'IT и телеком', 'Производство', 'Медиа',
];

/** Each is the client of a deal. */
export const CO: Company[] = table<Company & { deal: string; site: string }>()(
  ['id',    'deal',   'bin',        'city',            'ind',              'seg',     'emp', 'ph',                 'iban',                 'site'], [
  ['co201', 'D-1042', '7731327685', 'Самара',          'Ритейл',           'lead',    45,    '+7 (495) 545-31-17', '40702810001257340727', 'velmorahome.ru'],
  ['co202', 'D-1043', '7739668581', 'Санкт-Петербург', 'Производство',     'lead',    120,   '+7 (495) 871-79-23', '40702810001496874884', 'lugovinafoods.ru'],
  ['co203', 'D-1044', '7743757273', 'Самара',          'Ритейл',           'partner', 860,   '+7 (495) 612-41-62', '40702810001467063372', 'hvostoteka.ru'],
  ['co204', 'D-1045', '7731154390', 'Казань',          'Девелопмент',      'client',  32,    '+7 (495) 416-68-23', '40702810000352250572', 'severinpark.ru'],
  ['co205', 'D-1046', '7750903983', 'Москва',          'Фарма и медицина', 'lead',    2100,  '+7 (495) 380-45-52', '40702810000431298945', 'orbifit.ru'],
  ['co206', 'D-1047', '7716963213', 'Тула',            'Производство',     'lead',    74,    '+7 (495) 814-91-83', '40702810000586051393', 'morozhka.ru'],
  ['co207', 'D-1048', '7746045690', 'Новосибирск',     'Логистика',        'lead',    310,   '+7 (495) 590-37-25', '40702810001642264425', 'motoriva.ru'],
  ['co208', 'D-1049', '7717945111', 'Казань',          'Ритейл',           'partner', 1500,  '+7 (495) 674-85-92', '40702810001869828643', 'voltbazar.ru'],
  ['co209', 'D-1050', '7713755825', 'Москва',          'Медиа',            'lead',    58,    '+7 (495) 350-50-29', '40702810002031590147', 'polisfera.ru'],
  ['co210', 'D-1051', '7742947786', 'Москва',          'Девелопмент',      'lead',    240,   '+7 (495) 507-31-85', '40702810001796824132', 'stroyvega.ru'],
  ['co211', 'D-1052', '7738161870', 'Казань',          'Ритейл',           'vip',     45,    '+7 (495) 745-66-64', '40702810000597835237', 'knigolet.ru'],
  ['co212', 'D-1053', '7727197761', 'Санкт-Петербург', 'Энергетика',       'client',  120,   '+7 (495) 604-84-73', '40702810000535145020', 'elmobil.ru'],
  ['co213', 'D-1054', '7714248786', 'Москва',          'HoReCa',           'partner', 860,   '+7 (495) 566-29-09', '40702810001230855608', 'uralgastro.ru'],
  ['co214', 'D-1055', '7731503034', 'Самара',          'Агро',             'lead',    32,    '+7 (495) 567-69-91', '40702810001006002215', 'agrolira.ru'],
  ['co215', 'D-1056', '7732345912', 'Нижний Новгород', 'HoReCa',           'lead',    2100,  '+7 (495) 645-21-09', '40702810001628776635', 'belvika.ru'],
  ['co216', 'D-1057', '7739056187', 'Москва',          'Ритейл',           'client',  74,    '+7 (495) 835-48-13', '40702810001418135809', 'lenorra.ru'],
]).map(({ deal: id, ...company }) => ({ ...company, n: deal(id).co, owner: deal(id).owner, em: `info@${company.site}` }));
