/*
 * Keeps the register of office equipment: what there is, who holds it, and whether it is in the
 * store, in use or under repair. Status, holder and place depend on each other, so the actions
 * write them together through `xEnter`, and `settle`, run from `prep`, mends a record whose status
 * and holder contradict each other. An item goes from the store to a person and back, and may go
 * for repair from either.
 */
import { IA_ST, ITASSETS, type ItAsset, ME, PEOPLE } from '#data';
import { dateStr, named, toast } from '#kit';
import { type Change, ent, isChanged, lic, xAsk, xEnter } from '#records';

/**
 * `iconOf` picks the icon by these texts, so a reworded or added kind may fall through to the
 * laptop icon.
 */
const KINDS = ['Ноутбук', 'Телефон', 'Телефон курьера', 'Монитор', 'Терминал сбора данных', 'Принтер', 'Рация', 'Сетевое оборудование'];

/**
 * The default place of a new item, and the one that `settle` and `takeBack` write when something
 * comes back.
 */
const STORE = 'Склад IT';

const isStored = ({ st }: ItAsset): boolean => st === 'stock';
const isUsed = ({ st }: ItAsset): boolean => st === 'use';

/**
 * The first two tests look for a part of the text, so the courier's phone gets the same icon as an
 * ordinary one. The list below needs the exact kind, and everything else, network gear included,
 * is drawn as a laptop.
 */
function iconOf({ cat }: ItAsset): string {
  if (cat.includes('Телефон')) return 'phone';
  if (cat.includes('Монитор')) return 'monitor';
  return ['Принтер', 'Терминал сбора данных', 'Рация'].includes(cat) ? 'scan' : 'laptop';
}

/** What somebody has been given isn't in the store, and what goes back there is nobody's. */
function settle(r: ItAsset, changes: Change[]): void {
  // Only an item that is in the store and yet has a holder needs mending.
  if (!isStored(r) || !r.who) return;
  // The field that was changed wins. If somebody has just set the status to `stock`, the holder is
  // the leftover and is cleared, even if the holder was changed in the same edit.
  if (isChanged(changes, 'st')) {
    Object.assign(r, { who: '', loc: STORE });
    return;
  }
  // Here the holder is what's new: putting a name on a stored item makes it `use`. The change is
  // added to the list by hand, since it is made here and not by the person who edits.
  r.st = 'use';
  changes.push({ k: 'st', from: 'stock', to: 'use' });
}

const lead = lic<ItAsset>(({ st }) => (st === 'repair' ? 'warn' : st === 'stock' ? 'ok' : 'acc'), iconOf);

ent<ItAsset>({
  type: 'itasset',
  one: 'Оборудование',
  many: 'Оборудование',
  forms: ['единица', 'единицы', 'единиц'],
  g: 'n',
  nw: 'Новое оборудование',
  icon: 'laptop',
  route: 'itdesk',
  tab: 'assets',

  rows: () => ITASSETS,
  newId: 'IT-0000',
  tk: 'n',
  // An item that nobody holds says so in place of a name.
  sub: (r) => `${r.id} · ${r.who || 'не выдано'} · ${r.loc}`,
  lead,
  owner: (r) => r.who,

  fields: [
    { k: 'n', l: 'Модель', req: true, max: 100, w: 2 },
    { k: 'cat', l: 'Тип', t: 'select', opts: KINDS, def: 'Ноутбук' },
    { k: 'sn', l: 'Серийный номер', req: true, uniq: true, max: 40 },
    // Who leaves gives it back to the store, not to a successor.
    { k: 'who', l: 'Сотрудник', t: 'user', own: true },
    { k: 'loc', l: 'Где находится', def: STORE },
    { k: 'st', l: 'Статус', t: 'select', opts: IA_ST, def: 'stock' },
    { k: 'cost', l: 'Стоимость', t: 'money', min: 0 },
    { k: 'date', l: 'Куплено', t: 'date', def: () => dateStr(0) },
    { k: 'warr', l: 'Гарантия до', t: 'date', due: true },
  ],

  searchPh: 'Модель, серийный номер или сотрудник',
  cols: [
    { k: 'n', w: 240, r: (r) => named(lead(r, 28), r.n, r.id) },
    'cat',
    'sn',
    'who',
    'loc',
    'st',
    'warr',
    { k: 'id', l: 'Номер', hide: true },
  ],
  sort: { k: 'id', dir: 'desc' },
  views: [
    { id: 'stock', l: 'Свободно', f: isStored },
    { id: 'repair', l: 'В ремонте', f: (r) => r.st === 'repair' },
    { id: 'mine', l: 'Моё', icon: 'user', f: (r) => r.who === ME.name },
  ],

  status: {
    k: 'st',
    after(_, to, __, quiet) {
      if (to === 'repair' && !quiet) toast('Создана заявка в сервисный центр', 'info');
    },
  },
  acts: [
    { l: 'Выдать сотруднику', icon: 'user', primary: true, when: isStored, run: handOut },
    { l: 'Принять на склад', icon: 'archive', when: isUsed, run: takeBack },
    { l: 'В ремонт', icon: 'wrench', when: (r) => isUsed(r) || isStored(r), to: 'repair' },
    { l: 'Вернуть из ремонта', icon: 'check2', cls: 'okfill', primary: true, when: (r) => r.st === 'repair', run: putBackToWork },
  ],

  prep: (r, _, changes) => settle(r, changes),

  anew: ['who', 'loc', 'date', 'warr'],
  file: 'оборудование',
});

/**
 * Asks for the person first and changes nothing until the dialog is confirmed.
 */
function handOut({ id, n, sn }: ItAsset): void {
  xAsk({
    title: 'Выдать оборудование',
    sub: `${n}, ${sn}`,
    text: 'Сотрудник подпишет акт приёма-передачи в приложении.',
    ok: 'Выдать',
    fields: [{ k: 'who', l: 'Кому', t: 'user', req: true }],
    onOk({ who }) {
      // The item moves to the person's city. `||` rather than `??` lets an empty city, as well as
      // a name that isn't found, fall back to the office.
      const loc = PEOPLE.find(({ name }) => name === who)?.city || 'Офис';
      // Setting `use` along with the holder leaves `settle` nothing to do.
      xEnter('itasset', id, { who, loc, st: 'use' }, () => `${who} получит акт на подпись`);
    },
  });
}

/**
 * Clears the holder in the same step as the status, so the store never keeps an item under
 * somebody's name.
 */
function takeBack({ id }: ItAsset): void {
  xEnter('itasset', id, { who: '', loc: STORE, st: 'stock' }, () => 'Оборудование принято, данные будут стёрты перед выдачей');
}

/**
 * Sending an item for repair changes only its status, so the holder is still on the record and
 * tells where it belongs: with a name it returns to `use`, without one to `stock`. Always writing
 * `stock` would make `settle` take it away from its holder.
 */
function putBackToWork({ id, who }: ItAsset): void {
  xEnter('itasset', id, { st: who ? 'use' : 'stock' }, () => 'Оборудование снова в работе');
}
