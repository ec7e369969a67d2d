/*
 * Describes the record type `rusme`, a self-employed contractor, to the shared record code: its
 * fields, list columns and actions. Risks are not stored but worked out by `smeRisk` from the
 * record, and the icon, the cell and its value all draw on that one list. An action writes through
 * `xEnter`, after which the same rules give a new result.
 */
import { type Contractor, RUSME, RUSME_ST } from '#data';
import { av, dateStr, digits, fmtD, named, RUB, toast } from '#kit';
import { ent, innOk, lic, whole, xEnter } from '#records';
import { findingsHTML, urgency, worst } from '../findings.ts';
import { smeRisk } from './findings.ts';

/**
 * Merges `rusme` into the shared `Rows` interface, which gives the type's name its row type. The
 * key has to match `type` below.
 */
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
  perm: 'HR',

  rows: () => RUSME,
  newId: 'НПД-',
  tk: 'n',
  // Without `mo` the line says 0 months rather than "undefined".
  sub: ({ inn, mo, sum }) => `ИНН ${inn} · ${mo || 0} мес. · ${RUB(sum)} в месяц`,
  lead: lic((r) => worst(smeRisk(r)), 'user'),
  blank: { miss: 0 },

  fields: [
    { k: 'n', l: 'ФИО', req: true, max: 80 },
    {
      k: 'inn',
      l: 'ИНН',
      req: true,
      max: 12,
      // The length is checked apart from the checksum because a company's INN has ten digits and a
      // person's twelve. `undefined` means that the value is accepted; a string is the message.
      check: (inn) =>
        digits(inn).length === 12 && innOk(inn) ? undefined : 'ИНН физлица: 12 цифр с верной контрольной суммой',
    },
    { k: 'mo', l: 'Месяцев работает с нами', t: 'number', min: 0, def: 0, check: whole },
    { k: 'former', l: 'Был нашим сотрудником за последние 2 года', t: 'bool', def: false },
    { k: 'reg', l: 'Работает по графику', t: 'bool', def: false },
    { k: 'sum', l: 'Выплаты в месяц, ₽', t: 'number', min: 0, def: 0, fmt: RUB },
    { k: 'checks', l: 'Чеков «Мой налог»', t: 'number', min: 0, def: 0, check: whole },
    { k: 'st', l: 'Статус НПД', t: 'select', opts: RUSME_ST, def: 'ok' },
  ],

  searchPh: 'ФИО или ИНН',
  cols: [
    { k: 'n', l: 'Исполнитель', w: 240, r: ({ n, inn }) => named(av(n, 28), n, `ИНН ${inn}`) },
    { k: 'mo', l: 'Месяцев', num: true },
    { k: 'sum', l: 'В месяц', num: true, r: ({ sum }) => RUB(sum) },
    {
      k: 'risks',
      l: 'Риски',
      w: 320,
      state: true,
      r: (r) => findingsHTML(smeRisk(r), 'Без рисков'),
      // A number from the same findings as the cell's text, so that the two cannot disagree.
      sv: (r) => urgency(smeRisk(r)),
    },
    'st',
  ],

  status: { k: 'st' },
  acts: [
    {
      l: 'Проверить статус в ФНС',
      icon: 'search',
      primary: true,
      run: ({ n, st }) =>
        toast(
          st === 'lost'
            ? `${n}: не является плательщиком НПД с ${fmtD(dateStr(-9))}`
            : `${n}: плательщик налога на профессиональный доход, статус подтверждён`,
          'info',
        ),
    },
    {
      l: 'Запросить чек',
      icon: 'receipt',
      // Offered only while `miss` is set, which is also when `smeRisk` warns of a missing receipt.
      when: ({ miss }) => !!miss,
      // Both fields go in one entry, so the count and the flag stay in step: `miss` 1 with
      // `checks` 5 becomes 0 with 6. The warning and this action then disappear together.
      run: ({ id, checks }) =>
        xEnter('rusme', id, { miss: 0, checks: checks + 1 }, () => 'Чек «Мой налог» получен и приложен к выплате'),
    },
  ],

  anew: ['inn', 'mo', 'checks'],
  file: 'самозанятые',
});
