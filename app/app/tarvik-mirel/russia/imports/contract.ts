import { type CurrencyContract, RUFX } from '#data';
import { ent, lic } from '#records';

declare module '#records/descriptor/field.ts' {
  interface Rows {
    rufx: CurrencyContract;
  }
}

ent<CurrencyContract>({
  type: 'rufx',
  one: 'Валютный контракт',
  acc: 'контракт',
  many: 'Валютные контракты',
  forms: ['контракт', 'контракта', 'контрактов'],
  g: 'm',
  nw: 'Новый контракт',
  icon: 'bank',
  route: 'ru',
  tab: 'eaeu',

  rows: () => RUFX,
  newId: 'ВК-00',
  tk: 'cp',
  lead: lic(() => 'acc', 'bank'),

  fields: [{ k: 'cp', l: 'Контрагент-нерезидент', req: true, max: 80 }],
  cols: ['cp'],
});
