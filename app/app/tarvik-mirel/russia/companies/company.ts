import { type OwnCompany, RU_REG, RUL, RUL_ST } from '#data';
import { ent, lic } from '#records';

declare module '#records/descriptor/field.ts' {
  interface Rows {
    rulegal: OwnCompany;
  }
}

ent<OwnCompany>({
  type: 'rulegal',
  one: 'Юрлицо в России',
  acc: 'юрлицо',
  many: 'Юрлица и ИП в России',
  forms: ['юрлицо', 'юрлица', 'юрлиц'],
  g: 'n',
  nw: 'Новое ООО или ИП',
  icon: 'building',
  route: 'ru',
  tab: 'legal',

  rows: () => RUL,
  newId: 'ЮЛ-00',
  append: true,
  tk: 'n',
  lead: lic(() => 'ok', 'building'),
  owner: ({ dir }) => dir,

  fields: [
    { k: 'n', l: 'Наименование', req: true, max: 90 },
    { k: 'inn', l: 'ИНН', req: true, max: 12 },
    {
      k: 'reg',
      l: 'Налоговый режим',
      t: 'select',
      opts: () => Object.entries(RU_REG()).map(([id, l]) => [id, l!]),
      def: 'usn15',
    },
    { k: 'vat', l: 'Ставка НДС в документах', def: '0' },
    { k: 'st', l: 'Статус', t: 'select', opts: RUL_ST, def: 'reg' },
  ],
  cols: ['n', 'inn', 'reg', 'st'],
  status: { k: 'st' },
});
