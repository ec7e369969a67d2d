import { RUEMP, type Worker } from '#data';
import { ent, lic } from '#records';

declare module '#records/descriptor/field.ts' {
  interface Rows {
    ruemp: Worker;
  }
}

ent<Worker>({
  type: 'ruemp',
  one: 'Сотрудник в России',
  acc: 'сотрудника',
  many: 'Сотрудники в России',
  forms: ['сотрудник', 'сотрудника', 'сотрудников'],
  g: 'm',
  nw: 'Принять сотрудника в РФ',
  icon: 'idcard',
  route: 'ru',
  tab: 'hr',

  rows: () => RUEMP,
  newId: 'РС-000',
  tk: 'n',
  lead: lic(() => 'acc', 'idcard'),

  fields: [{ k: 'n', l: 'ФИО', req: true, max: 80 }],
  cols: ['n'],
});
