/*
 * Keeps the register of fixed assets, each with a monthly depreciation and a remaining value. The
 * prep hook works out the monthly amount and, on creation, sets the remaining value to the full
 * cost. From there depreciate lowers that value by one monthly amount per run, while writeOff sets
 * it to zero and the state to off. Both actions are offered only while isUsed holds, so a
 * written-off asset gets neither.
 */
import { FA_ST, FASSETS, type FixedAsset, ME } from '#data';
import { dateStr, inFull } from '#kit';
import { ent, lic, xAsk, xEnter, xGet, xLog } from '#records';

const GROUPS = ['Транспорт', 'IT-оборудование', 'Оборудование кафе', 'Склад', 'Охрана', 'Мебель', 'Здания'];

const OFF_WHY = ['Физический износ', 'Поломка без ремонта', 'Продажа', 'Утрата'];

const isUsed = ({ st }: FixedAsset): boolean => st !== 'off';

ent<FixedAsset>({
  type: 'fasset',
  one: 'Основное средство',
  many: 'Основные средства',
  forms: ['объект', 'объекта', 'объектов'],
  g: 'n',
  icon: 'box',
  route: 'accounting',
  tab: 'assets',

  rows: () => FASSETS,
  newId: 'ОС-0000',
  blank: { life: 60, st: 'use' },
  tk: 'n',
  sub: (r) => `${r.id} · ${r.cat} · ${r.loc}`,
  lead: lic('mute', 'box'),
  owner: (r) => r.who,

  fields: [
    { k: 'n', l: 'Наименование', req: true, max: 120, w: 2 },
    { k: 'cat', l: 'Группа', t: 'select', opts: GROUPS, def: 'IT-оборудование' },
    { k: 'loc', l: 'Где находится', req: true },
    { k: 'who', l: 'Материально ответственный', t: 'user', def: () => ME.name },
    { k: 'cost', l: 'Первоначальная стоимость', t: 'money', req: true, min: 1, fmt: inFull },
    { k: 'date', l: 'Ввод в эксплуатацию', t: 'date', def: () => dateStr(0) },
    { k: 'life', l: 'Срок службы, мес.', t: 'number', req: true, min: 1, max: 600, def: 60 },
    { k: 'dep', l: 'Амортизация в месяц', t: 'money', calc: true, fmt: inFull },
    { k: 'res', l: 'Остаточная стоимость', t: 'money', calc: true, fmt: inFull },
    { k: 'st', l: 'Состояние', t: 'select', opts: FA_ST, def: 'use' },
  ],

  cols: [{ k: 'n', w: 200 }, 'cat', { k: 'loc', w: 136 }, 'cost', { k: 'dep', l: 'Амортизация' }, 'res', 'st'],
  sort: { k: 'cost', dir: 'desc' },

  acts: [
    { l: 'Начислить амортизацию', icon: 'percent', primary: true, when: (r) => isUsed(r) && r.res > 0, run: depreciate },
    { l: 'Списать', icon: 'archive', danger: true, when: isUsed, run: writeOff },
  ],

  prep(r, mode) {
    // A cost of 120 000 over 60 months gives 2 000 a month. An empty or zero life counts as 1,
    // since dividing by it would give NaN or Infinity.
    r.dep = Math.round(r.cost / (r.life || 1));
    // Only creation sets this: doing it on a later edit would undo the depreciation booked so far.
    if (mode === 'create') r.res = r.cost;
  },

  began: 'date',
  anew: ['date', 'st'],
  file: 'основные средства',
});

function depreciate({ id, res, dep }: FixedAsset): void {
  // The last month takes just what is left: with 1 500 remaining and 2 000 a month, 1 500 is
  // booked and the value ends at 0, not below.
  const worn = Math.min(res, dep);
  xEnter('fasset', id, { res: res - worn }, () => `Начислено ${inFull(worn)} за месяц`);
}

function writeOff({ id, n }: FixedAsset): void {
  xAsk({
    title: 'Списать основное средство',
    sub: n,
    danger: true,
    ok: 'Списать',
    fields: [{ k: 'why', l: 'Основание', t: 'select', opts: OFF_WHY, req: true, def: OFF_WHY[0] }],
    onOk({ why }) {
      // The asset may have been removed while the dialog was open.
      if (!xGet('fasset', id)) return;
      xEnter('fasset', id, { st: 'off', res: 0 }, () => 'Объект списан, акт сформирован');
      xLog('fasset', id, `Списано: ${why}`);
    },
  });
}
