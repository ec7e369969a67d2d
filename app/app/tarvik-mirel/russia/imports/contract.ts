/*
 * Describes currency contracts to the record system: fields, list columns and the one action,
 * registration with the bank. Importing the module is enough to make the type known, as ent() runs
 * at load. The bank status is read-only in the form; ruFxSt derives it until register() stores a
 * number together with 'onreg', and from then on it stays.
 */
import { type CurrencyContract, RUFX, RUFX_ST, ruFxSt, ruOrg, ruOrgN, TAX } from '#data';
import { digits, html, isoDay, named, pill, RUB, RUBN, RUBS, today0 } from '#kit';
import { ent, lic, xEnter } from '#records';

declare module '#records/descriptor/field.ts' {
  interface Rows {
    rufx: CurrencyContract;
  }
}

/**
 * Only a contract that still needs registration gets the error tone; the other statuses share the
 * neutral one.
 */
const lead = lic<CurrencyContract>(({ st }) => (st === 'need' ? 'err' : 'acc'), 'bank');

/** What the bank wants to see of a contract, by its sum. */
function limits(): string {
  // The sum field takes this function itself as its hint, so the thresholds are read when the hint
  // is asked for and not once at load.
  const { fxImp, fxExp, fxDocs } = TAX.ru();
  return `Импорт от ${RUBN(fxImp)}, экспорт от ${RUBN(fxExp)} — постановка на учёт в банке с УНК; до ${RUBN(fxDocs)} включительно — только код операции`;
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
  // The filter drops an empty subject or currency, so that no separator is left dangling.
  sub: ({ kind, sum, cur }) => [kind, RUBS(sum), cur].filter(Boolean).join(' · '),
  lead,

  fields: [
    { k: 'cp', l: 'Контрагент-нерезидент', req: true, max: 80 },
    { k: 'org', l: 'Наше юрлицо', t: 'ref', ref: 'rulegal', req: true, def: () => ruOrg().id },
    { k: 'kind', l: 'Предмет', max: 80 },
    { k: 'cur', l: 'Валюта', t: 'select', opts: ['RUB', 'KZT', 'CNY', 'USD', 'EUR'], def: 'RUB' },
    { k: 'sum', l: 'Сумма контракта, ₽', t: 'number', min: 0, def: 0, fmt: RUB, hint: limits },
    { k: 'unk', l: 'Уникальный номер контракта', max: 30, uniq: true },
    { k: 'grp', l: 'Сделка внутри группы', t: 'bool', def: false },
    { k: 'st', l: 'Учёт в банке', t: 'select', opts: RUFX_ST, def: 'need', ro: true },
  ],

  searchPh: 'Контрагент, предмет или УНК',
  cols: [
    { k: 'cp', l: 'Контракт', w: 260, r: (r) => named(lead(r, 28), r.cp, [r.id, r.kind].filter(Boolean).join(' · ')) },
    { k: 'org', l: 'Юрлицо', w: 184, r: ({ org }) => html`<span class="clamp">${ruOrgN(org)}</span>` },
    {
      k: 'sum',
      l: 'Сумма',
      w: 92,
      num: true,
      // The amount is written in roubles whatever the contract's currency; the code beside it only
      // names that currency.
      r: ({ sum, cur }) => html`${RUBS(sum)} <small class="muted">${cur}</small>`,
    },
    { k: 'unk', l: 'УНК', w: 200, r: ({ unk }) => (unk ? html`<span class="num">${unk}</span>` : '—') },
    { k: 'grp', l: 'Внутри группы', w: 108, r: ({ grp }) => (grp ? pill('Да', 'warn') : '—') },
    { k: 'st', w: 192 },
  ],

  board: false,
  status: { k: 'st', next: {} },
  acts: [
    {
      l: 'Поставить на учёт в банке',
      icon: 'bank',
      cls: 'pri',
      primary: true,
      // register() moves the status on to 'onreg', which withdraws the action, so a contract can't
      // get a second number this way.
      when: ({ st }) => st === 'need',
      run: register,
    },
  ],

  // What the bank has registered stays so, whatever becomes of the sum.
  now: (r) => (r.st === 'onreg' ? {} : { st: ruFxSt(r) }),

  file: 'валютные контракты',
});

/** The number that the bank gives a contract: the month, then one that follows the contract's own. */
function newUnk({ id }: CurrencyContract): string {
  // Cuts year and month out of the ISO day: 2026-03-15 gives "26-03" and then "2603".
  const month = isoDay(today0()).slice(2, 7).replace('-', '');
  // Starts at the contract's own number plus 9 and counts up past numbers already in use: ВК-007
  // tries 0016 first, then 0017. The loop ends because each step gives a different string and the
  // list of contracts is finite.
  for (let number = Number(digits(id)) + 9; ; number++) {
    const unk = `${month}${String(number).padStart(4, '0')}/1481/0000/2/1`;
    if (!RUFX.some((r) => r.unk === unk)) return unk;
  }
}

function register(r: CurrencyContract): void {
  // Computed once and ahead of the call, so that the stored number and the one in the message are
  // the same.
  const unk = newUnk(r);
  xEnter('rufx', r.id, { unk, st: 'onreg' }, () => `Банк поставил контракт на учёт: УНК ${unk}`);
}
