import { type Status, table } from '#kit';
import { deal } from './deals.ts';

/** A client company. Deals, contacts and invoices refer to it by its name. */
export interface Company {
  id: string;
  n: string;
  /** The taxpayer number (ИНН). */
  bin?: string;
  city?: string;
  /** The industry. */
  ind?: string;
  seg: 'client' | 'lead' | 'partner' | 'vendor' | 'vip';
  owner: string;
  site?: string;
  ph?: string;
  em?: string;
  /** The number of employees. */
  emp?: number;
  /** The settlement account. */
  iban?: string;
  addr?: string;
  tags?: string[];
}

export const CO_SEG: Status<Company['seg']>[] = [
  ['client',  'Клиент',    'ok'],
  ['lead',    'Лид',       'info'],
  ['partner', 'Партнёр',   'acc'],
  ['vendor',  'Поставщик', 'mute'],
  ['vip',     'VIP',       'warn'],
];

export const INDUSTRIES = [
  'Ритейл', 'Логистика', 'Фарма и медицина', 'HoReCa', 'Девелопмент', 'Энергетика',
  'Образование', 'Агро', 'Финансы', 'IT и телеком', 'Производство', 'Медиа',
];

export const CO: Company[] = table<Company>()(
  ['id',    'n',               'owner',              'bin',        'city',            'ind',              'seg',     'emp', 'ph', 'iban', 'site', 'em'], [
  ['co201', deal('D-1042').co, deal('D-1042').owner, '7731327685', 'Самара',          'Ритейл',           'lead',    45,
    '+7 (495) 545-31-17', '40702810001257340727', 'velmorahome.ru', 'info@velmorahome.ru'],
  ['co202', deal('D-1043').co, deal('D-1043').owner, '7739668581', 'Санкт-Петербург', 'Производство',     'lead',    120,
    '+7 (495) 871-79-23', '40702810001496874884', 'lugovinafoods.ru', 'info@lugovinafoods.ru'],
  ['co203', deal('D-1044').co, deal('D-1044').owner, '7743757273', 'Самара',          'Ритейл',           'partner', 860,
    '+7 (495) 612-41-62', '40702810001467063372', 'hvostoteka.ru', 'info@hvostoteka.ru'],
  ['co204', deal('D-1045').co, deal('D-1045').owner, '7731154390', 'Казань',          'Девелопмент',      'client',  32,
    '+7 (495) 416-68-23', '40702810000352250572', 'severinpark.ru', 'info@severinpark.ru'],
  ['co205', deal('D-1046').co, deal('D-1046').owner, '7750903983', 'Москва',          'Фарма и медицина', 'lead',    2100,
    '+7 (495) 380-45-52', '40702810000431298945', 'orbifit.ru', 'info@orbifit.ru'],
  ['co206', deal('D-1047').co, deal('D-1047').owner, '7716963213', 'Тула',            'Производство',     'lead',    74,
    '+7 (495) 814-91-83', '40702810000586051393', 'morozhka.ru', 'info@morozhka.ru'],
  ['co207', deal('D-1048').co, deal('D-1048').owner, '7746045690', 'Новосибирск',     'Логистика',        'lead',    310,
    '+7 (495) 590-37-25', '40702810001642264425', 'motoriva.ru', 'info@motoriva.ru'],
  ['co208', deal('D-1049').co, deal('D-1049').owner, '7717945111', 'Казань',          'Ритейл',           'partner', 1500,
    '+7 (495) 674-85-92', '40702810001869828643', 'voltbazar.ru', 'info@voltbazar.ru'],
  ['co209', deal('D-1050').co, deal('D-1050').owner, '7713755825', 'Москва',          'Медиа',            'lead',    58,
    '+7 (495) 350-50-29', '40702810002031590147', 'polisfera.ru', 'info@polisfera.ru'],
  ['co210', deal('D-1051').co, deal('D-1051').owner, '7742947786', 'Москва',          'Девелопмент',      'lead',    240,
    '+7 (495) 507-31-85', '40702810001796824132', 'stroyvega.ru', 'info@stroyvega.ru'],
  ['co211', deal('D-1052').co, deal('D-1052').owner, '7738161870', 'Казань',          'Ритейл',           'vip',     45,
    '+7 (495) 745-66-64', '40702810000597835237', 'knigolet.ru', 'info@knigolet.ru'],
  ['co212', deal('D-1053').co, deal('D-1053').owner, '7727197761', 'Санкт-Петербург', 'Энергетика',       'client',  120,
    '+7 (495) 604-84-73', '40702810000535145020', 'elmobil.ru', 'info@elmobil.ru'],
  ['co213', deal('D-1054').co, deal('D-1054').owner, '7714248786', 'Москва',          'HoReCa',           'partner', 860,
    '+7 (495) 566-29-09', '40702810001230855608', 'uralgastro.ru', 'info@uralgastro.ru'],
  ['co214', deal('D-1055').co, deal('D-1055').owner, '7731503034', 'Самара',          'Агро',             'lead',    32,
    '+7 (495) 567-69-91', '40702810001006002215', 'agrolira.ru', 'info@agrolira.ru'],
  ['co215', deal('D-1056').co, deal('D-1056').owner, '7732345912', 'Нижний Новгород', 'HoReCa',           'lead',    2100,
    '+7 (495) 645-21-09', '40702810001628776635', 'belvika.ru', 'info@belvika.ru'],
  ['co216', deal('D-1057').co, deal('D-1057').owner, '7739056187', 'Москва',          'Ритейл',           'client',  74,
    '+7 (495) 835-48-13', '40702810001418135809', 'lenorra.ru', 'info@lenorra.ru'],
]);
