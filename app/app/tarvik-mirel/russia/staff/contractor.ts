import { type Contractor, RUSME } from '#data';
import { ent, lic } from '#records';

declare module '#records/descriptor/field.ts' {
  interface Rows {
    rusme: Contractor;
  }
}

ent<Contractor>({
  type: 'rusme',
  one: 'Самозанятый исполнитель',
  acc: 'исполнителя',
  many: 'Самозанятые исполнители',
  forms: ['исполнитель', 'исполнителя', 'исполнителей'],
  g: 'm',
  nw: 'Новый самозанятый',
  icon: 'user',
  route: 'ru',
  tab: 'hr',

  rows: () => RUSME,
  newId: 'НПД-',
  tk: 'n',
  lead: lic(() => 'acc', 'user'),

  fields: [{ k: 'n', l: 'ФИО', req: true, max: 80 }],
  cols: ['n'],
});
