import { type Advert, RUAD } from '#data';
import { ent, lic } from '#records';

declare module '#records/descriptor/field.ts' {
  interface Rows {
    ruad: Advert;
  }
}

ent<Advert>({
  type: 'ruad',
  one: 'Рекламный креатив',
  acc: 'креатив',
  many: 'Реклама в интернете',
  forms: ['креатив', 'креатива', 'креативов'],
  g: 'm',
  nw: 'Новый креатив',
  icon: 'megaphone',
  route: 'ru',
  tab: 'ads',

  rows: () => RUAD,
  newId: 'КР-',
  tk: 'n',
  lead: lic(() => 'acc', 'megaphone'),

  fields: [{ k: 'n', l: 'Креатив', req: true, max: 80 }],
  cols: ['n'],
});
