import { type Certificate, RUCERT } from '#data';
import { ent, lic } from '#records';

declare module '#records/descriptor/field.ts' {
  interface Rows {
    rucert: Certificate;
  }
}

ent<Certificate>({
  type: 'rucert',
  one: 'Документ о соответствии',
  acc: 'документ',
  many: 'Сертификаты и декларации',
  forms: ['документ', 'документа', 'документов'],
  g: 'm',
  nw: 'Новый сертификат или декларация',
  icon: 'award',
  route: 'ru',
  tab: 'certs',

  rows: () => RUCERT,
  newId: 'ДС-00',
  tk: 'n',
  lead: lic(() => 'acc', 'award'),

  fields: [{ k: 'n', l: 'Товар или группа', req: true, max: 80 }],
  cols: ['n'],
});
