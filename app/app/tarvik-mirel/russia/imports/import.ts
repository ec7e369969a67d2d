import { type Import, RUIMP } from '#data';
import { ent, lic } from '#records';

declare module '#records/descriptor/field.ts' {
  interface Rows {
    ruimp: Import;
  }
}

ent<Import>({
  type: 'ruimp',
  one: 'Импорт из ЕАЭС',
  acc: 'импорт',
  many: 'Импорт из ЕАЭС',
  forms: ['поставка', 'поставки', 'поставок'],
  g: 'm',
  nw: 'Новый импорт из ЕАЭС',
  icon: 'truck',
  route: 'ru',
  tab: 'eaeu',

  rows: () => RUIMP,
  newId: 'ИМ-',
  tk: 'sup',
  lead: lic(() => 'acc', 'truck'),

  fields: [{ k: 'sup', l: 'Поставщик из ЕАЭС', req: true, max: 80 }],
  cols: ['sup'],
});
