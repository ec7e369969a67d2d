import { daily, dateStr, everyDay, type Status, table } from '#kit';

/** A field of the farms. */
export interface FarmField {
  id: string;
  n: string;
  crop: string;
  /** Hectares. */
  area: number;
  stage: string;
  /** Centners a hectare; 0 while nothing is known. */
  yld: number;
}

export const FIELDS: FarmField[] = table<FarmField>()(
  ['id',     'n',                 'crop',         'area', 'stage',   'yld'], [
  ['ПЛ-401', 'Поле №4, Дмитров',  'Пшеница',      420,    'Уборка',  38],
  ['ПЛ-402', 'Поле №7, Дмитров',  'Подсолнечник', 260,    'Уборка',  24],
  ['ПЛ-403', 'Поле №2, Коломна',  'Ячмень',       180,    'Вспашка', 0],
  ['ПЛ-404', 'Поле №9, Луховицы', 'Кукуруза',     310,    'Уход',    0],
]);

/** A machine of the farms. */
export interface Machine {
  id: string;
  n: string;
  type: 'Комбайн' | 'Трактор' | 'Сеялка' | 'Грузовик';
  st: 'field' | 'road' | 'repair' | 'idle';
  /** The id of the field on which it works, and what it does there. */
  field: string;
  op: string;
  /** Its driver, if it has one. */
  who: string;
  /** How full its tank is, in percent. A seeder has none. */
  fuel: number;
  /** How many hours its engine has run, and how many are left until the next service; 0 when none is due. */
  mh: number;
  svc: number;
  /** What is broken. */
  fault?: string;
}

export const MACH_ST: Status<Machine['st']>[] = [
  ['field',  'В поле',  'ok'],
  ['road',   'В пути',  'info'],
  ['repair', 'Ремонт',  'err'],
  ['idle',   'Простой', 'mute'],
];

export const MACH: Machine[] = daily(() => table<Machine>()(
  ['id',    'n',                          'type',     'st',     'field',  'op',                      'who',                'fuel', 'mh', 'svc', 'fault'], [
  ['ТХ-01', 'Комбайн John Deere S780',    'Комбайн',  'field',  'ПЛ-401', 'Уборка',                  'Пётр Залесов',       62,     1840, 150,   undefined],
  ['ТХ-02', 'Комбайн Claas Lexion 760',   'Комбайн',  'field',  'ПЛ-402', 'Уборка',                  'Игнат Курдюмов',     38,     2210, 40,    undefined],
  ['ТХ-03', 'Трактор Кировец К-744',      'Трактор',  'repair', '',       '',                        'Семён Мещеряк',      0,      5120, 0,     'КПП'],
  ['ТХ-04', 'Трактор Беларус 1221',       'Трактор',  'idle',   '',       '',                        'Назар Терновцев',    91,     3380, 320,   undefined],
  ['ТХ-05', 'Сеялка Amazone Condor',      'Сеялка',   'idle',   '',       '',                        '',                   0,      640,  60,    undefined],
  ['ТХ-06', 'КамАЗ 45143, зерновоз',      'Грузовик', 'road',   'ПЛ-401', 'Вывоз зерна на элеватор', 'Анвар Подгорбунский', 71,    8800, 500,   undefined],
]));

/** Work that is planned on a field. */
export interface FieldWork {
  id: string;
  date: string;
  /** The id of the field. */
  field: string;
  op: string;
  /** How many hectares are planned, and what part of them is done, in percent. */
  area: number;
  done: number;
}

export const AGRO_OPS: FieldWork[] = daily(() => everyDay(table<FieldWork>()(
  ['id',    'date',     'field',  'op',                            'area', 'done'], [
  ['ОП-71', dateStr(0), 'ПЛ-401', 'Уборка пшеницы',                120,    86],
  ['ОП-72', dateStr(0), 'ПЛ-402', 'Уборка ячменя',                 90,     40],
  ['ОП-73', dateStr(1), 'ПЛ-403', 'Дискование после уборки',       210,    0],
  ['ОП-74', dateStr(3), 'ПЛ-404', 'Внесение удобрений под озимые', 160,    0],
])));
