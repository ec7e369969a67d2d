import { type Permit, RUPERM } from '#data';
import { ent, lic } from '#records';

declare module '#records/descriptor/field.ts' {
  interface Rows {
    rupermit: Permit;
  }
}

ent<Permit>({
  type: 'rupermit',
  one: 'Лицензия или разрешение',
  acc: 'разрешение',
  many: 'Лицензии и разрешения',
  forms: ['разрешение', 'разрешения', 'разрешений'],
  g: 'n',
  nw: 'Новая лицензия или разрешение',
  icon: 'key',
  route: 'ru',
  tab: 'permits',

  rows: () => RUPERM,
  newId: 'РЗ-00',
  tk: 'n',
  lead: lic(() => 'acc', 'key'),

  fields: [{ k: 'n', l: 'Название', req: true, max: 80 }],
  cols: ['n'],
});
