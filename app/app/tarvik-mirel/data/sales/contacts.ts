import { dateStr, type Status, table } from '#kit';
import { deal } from './deals.ts';

/** A person at a client company. */
export interface Contact {
  id: string;
  n: string;
  /** The company's name. */
  co?: string;
  role?: string;
  ph?: string;
  em?: string;
  seg: 'Клиент' | 'Лид' | 'Партнёр' | 'VIP';
  /** The day of the last contact. */
  last: string;
  owner: string;
  city?: string;
  /** The name in Telegram. */
  tg?: string;
  bday?: string;
  note?: string;
}

export const SEG_T: Status<Contact['seg']>[] = [
  ['Клиент',  'Клиент',  'ok'],
  ['Лид',     'Лид',     'info'],
  ['Партнёр', 'Партнёр', 'mute'],
  ['VIP',     'VIP',     'acc'],
];

export const CONTACTS: Contact[] = table<Contact>()(
  ['id',    'n',                    'co',              'owner',              'seg',     'last',       'city', 'role', 'ph', 'em'], [
  ['ct101', deal('D-1042').contact, deal('D-1042').co, deal('D-1042').owner, 'Клиент',  dateStr(0),   'Москва',
    'Директор по закупкам', '+7 (910) 100-10-20', 'kirill@velmorahome.ru'],
  ['ct102', deal('D-1043').contact, deal('D-1043').co, deal('D-1043').owner, 'Лид',     dateStr(0),   'Санкт-Петербург',
    'Генеральный директор', '+7 (920) 137-17-33', 'nadezhda@lugovinafoods.ru'],
  ['ct103', deal('D-1044').contact, deal('D-1044').co, deal('D-1044').owner, 'Партнёр', dateStr(0),   'Казань',
    'Финансовый директор', '+7 (930) 174-24-46', 'eduard@hvostoteka.ru'],
  ['ct104', deal('D-1045').contact, deal('D-1045').co, deal('D-1045').owner, 'VIP',     dateStr(0),   'Екатеринбург',
    'Руководитель отдела', '+7 (940) 211-31-59', 'lidia@severinpark.ru'],
  ['ct105', deal('D-1046').contact, deal('D-1046').co, deal('D-1046').owner, 'Клиент',  dateStr(-1),  'Новосибирск',
    'Собственник', '+7 (950) 248-38-72', 'renat@orbifit.ru'],
  ['ct106', deal('D-1047').contact, deal('D-1047').co, deal('D-1047').owner, 'Лид',     dateStr(-1),  'Самара',
    'Директор по закупкам', '+7 (960) 285-45-85', 'yana@morozhka.ru'],
  ['ct107', deal('D-1048').contact, deal('D-1048').co, deal('D-1048').owner, 'Партнёр', dateStr(-1),  'Нижний Новгород',
    'Генеральный директор', '+7 (970) 322-52-98', 'grigoriy@motoriva.ru'],
  ['ct108', deal('D-1049').contact, deal('D-1049').co, deal('D-1049').owner, 'VIP',     dateStr(-1),  'Тула',
    'Финансовый директор', '+7 (980) 359-59-32', 'bulat@voltbazar.ru'],
  ['ct109', deal('D-1050').contact, deal('D-1050').co, deal('D-1050').owner, 'Клиент',  dateStr(-1),  'Москва',
    'Руководитель отдела', '+7 (990) 396-66-45', 'veronika@polisfera.ru'],
  ['ct110', deal('D-1051').contact, deal('D-1051').co, deal('D-1051').owner, 'Лид',     dateStr(-9),  'Санкт-Петербург',
    'Собственник', '+7 (910) 433-73-58', 'anton@stroyvega.ru'],
  ['ct111', deal('D-1052').contact, deal('D-1052').co, deal('D-1052').owner, 'Партнёр', dateStr(-10), 'Казань',
    'Директор по закупкам', '+7 (920) 470-80-71', 'margarita@knigolet.ru'],
  ['ct112', deal('D-1053').contact, deal('D-1053').co, deal('D-1053').owner, 'VIP',     dateStr(-11), 'Екатеринбург',
    'Генеральный директор', '+7 (930) 507-87-84', 'fedor@elmobil.ru'],
  ['ct113', deal('D-1054').contact, deal('D-1054').co, deal('D-1054').owner, 'Клиент',  dateStr(-12), 'Новосибирск',
    'Финансовый директор', '+7 (940) 544-94-97', 'konstantin@uralgastro.ru'],
  ['ct114', deal('D-1055').contact, deal('D-1055').co, deal('D-1055').owner, 'Лид',     dateStr(-13), 'Самара',
    'Руководитель отдела', '+7 (950) 581-12-31', 'valentina@agrolira.ru'],
  ['ct115', deal('D-1056').contact, deal('D-1056').co, deal('D-1056').owner, 'Партнёр', dateStr(-14), 'Нижний Новгород',
    'Собственник', '+7 (960) 618-19-44', 'sabina@belvika.ru'],
  ['ct116', deal('D-1057').contact, deal('D-1057').co, deal('D-1057').owner, 'VIP',     dateStr(-15), 'Тула',
    'Директор по закупкам', '+7 (970) 655-26-57', 'dina@lenorra.ru'],
]);
