import { table } from '#kit';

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
