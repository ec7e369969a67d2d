/*
 * Describes the stock count as a record type: its fields, columns, statuses and actions. A count
 * goes from plan to count to check, and from there either back to counting or on to done. Its item
 * list is filled from the warehouse's goods while it is planned and once more as it begins; after
 * that the sheet fills in what was found. Reaching done drafts the write-off and surplus papers,
 * which are then listed as related records.
 */
import { COUNT_ST, INVS, ME, SKUS, type StockCount, WH } from '#data';
import { dateStr, fmx, named, toast } from '#kit';
import { ent, lic } from '#records';
import { differing, uncounted } from './differences.ts';
import { isSettled, resultsOf, writeResults } from './results.ts';
import { countSheet } from './sheet.ts';

declare module '#records/descriptor/field.ts' {
  interface Rows {
    invent: StockCount;
  }
}

const isPlanned = ({ st }: StockCount): boolean => st === 'plan';
const isDone = ({ st }: StockCount): boolean => st === 'done';

const lead = lic<StockCount>(({ st }) => (st === 'done' ? 'ok' : st === 'check' ? 'warn' : 'acc'), 'listtodo');

/** What follows when a count reaches a status. */
function reached(r: StockCount, to: string, from: string, quiet?: boolean): unknown {
  // Comes before the test for quiet, because the papers must be drafted even when nothing is to be
  // said. The function that takes them back is returned to the caller.
  if (to === 'done') return writeResults(r, quiet);
  if (quiet) return;
  if (to === 'check') toast(countedMsg(r), 'info');
  else if (from === 'plan') toast('Задания на пересчёт отправлены на ТСД кладовщиков');
}

/** What to say once the counting is over. */
function countedMsg(r: StockCount): string {
  // Differences and uncounted items are told separately, since an uncounted item makes no
  // difference. With 2 differences and 3 items left, the message names both numbers; with none and
  // 3, it says that nothing differs but 3 weren't counted.
  const k = differing(r).length;
  const left = uncounted(r);
  const result = k ? `Найдено расхождений: ${k}. Проверьте и оформите результаты` : 'Расхождений нет';
  return left ? `${result}. Не посчитано позиций: ${fmx(left)}` : result;
}

ent<StockCount>({
  type: 'invent',
  one: 'Инвентаризация',
  many: 'Инвентаризации',
  acc: 'инвентаризацию',
  forms: ['инвентаризация', 'инвентаризации', 'инвентаризаций'],
  icon: 'listtodo',
  route: 'whdocs',
  tab: 'inv',

  rows: () => INVS,
  newId: 'ИН-',
  title: (r) => `Инвентаризация ${r.id}, ${r.wh}`,
  sub: (r) => `${r.zone} · ${r.items.length} позиций · расхождений ${differing(r).length}`,
  lead,
  // The person responsible for the count is its owner.
  owner: (r) => r.who,

  fields: [
    { k: 'date', l: 'Дата', t: 'date', def: () => dateStr(0), fixed: isDone },
    { k: 'wh', l: 'Склад', t: 'select', opts: WH, def: 'Москва', fixed: (r) => !isPlanned(r) },
    { k: 'zone', l: 'Зона', max: 60, def: 'Весь склад', fixed: isDone },
    { k: 'who', l: 'Ответственный', t: 'user', def: () => ME.name, fixed: isDone },
    {
      k: 'items',
      l: 'Пересчёт',
      ref: 'sku',
      items: true,
      ro: true,
      w: 2,
      form: false,
      col: false,
      csv: false,
      nolog: true,
      // The sheet element gets just the id and looks the count up itself, so the value passed here
      // isn't needed.
      fmt: (_, r) => countSheet(r),
    },
    {
      k: 'st',
      l: 'Статус',
      t: 'select',
      opts: COUNT_ST,
      ro: true,
      // False as long as the count isn't done or its papers are all drafts. Once one of them has
      // left the draft status, this is the text that gives the reason.
      fixed: (r) => isSettled(r) && 'Документы по результатам уже утверждены',
    },
  ],

  cols: [
    {
      k: 'id',
      l: 'Инвентаризация',
      w: 300,
      r: (r) => named(lead(r, 30), `${r.wh}: ${r.zone}`, r.id),
    },
    'date',
    'who',
    { k: 'diff', l: 'Расхождений', num: true, r: (r) => differing(r).length, sv: (r) => differing(r).length },
    'st',
  ],
  sort: { k: 'id', dir: 'desc' },

  status: {
    k: 'st',
    hideField: true,
    next: { plan: ['count'], count: ['check'], check: ['count', 'done'] },
    after: reached,
  },
  acts: [
    { l: 'Начать пересчёт', icon: 'scan', cls: 'pri', primary: true, when: isPlanned, to: 'count' },
    { l: 'Завершить пересчёт', icon: 'check2', cls: 'pri', primary: true, to: 'check' },
    { l: 'Оформить результаты', icon: 'file', cls: 'pri', primary: true, to: 'done' },
    { l: 'Вернуться к пересчёту', icon: 'undo', primary: true, when: (r) => r.st === 'check', to: 'count' },
  ],

  prep(r, _, changes) {
    // When counting begins, the new status may already be in r, so isPlanned alone would miss it;
    // the change from 'plan' still shows it. The list is then rebuilt with bare articles, without
    // any fact. Later saves keep the items, or everything counted would be lost, and the warehouse
    // is fixed from then on so that the list still fits it.
    const begins = changes.some(({ k, from }) => k === 'st' && from === 'plan');
    // What is in the warehouse is known when the counting begins.
    if (!r.items || isPlanned(r) || begins) r.items = SKUS.filter(({ wh }) => wh === r.wh).map(({ sku }) => ({ sku }));
  },

  // Found by their basis, which holds the id of this count.
  related: (r) => [{ t: 'woff', rows: resultsOf(r) }],

  began: 'date',
  ev: 'ops',
  anew: ['date', 'who'],
  file: 'инвентаризации',
});
