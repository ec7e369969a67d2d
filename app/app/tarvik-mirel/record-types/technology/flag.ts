/*
 * Registers feature flags, each with a switch for three environments and a share of users. The key
 * is the record's id and can be set only on creation. Two hooks surround a save: one has a message
 * ready before a flag goes live in production, the other reports afterwards that the configuration
 * was sent out.
 */
import { FLAGS, type Flag } from '#data';
import { EMPTY, html, named, tile, toast } from '#kit';
import { ent, isChanged, xGet } from '#records';

/**
 * One letter and 2 to 39 more characters make 3 to 40, in step with the field's `max`. "new_cart"
 * passes, while "2fa_login" and "ab" don't.
 */
const KEY = /^[a-z][a-z\d_]{2,39}$/;
const onOff = { t: 'bool', on: 'Включён', off: 'Выключен' } as const;

ent<Flag>({
  type: 'flag',
  one: 'Флаг',
  many: 'Флаги функций',
  forms: ['флаг', 'флага', 'флагов'],
  g: 'm',
  nw: 'Новый флаг функции',
  icon: 'flag',
  route: 'apps',
  tab: 'flags',
  noDup: true,

  rows: () => FLAGS,
  sub: (r) => r.d,
  lead: (r, size) => tile('flag', r.prod ? 'ok' : 'mute', size),

  fields: [
    {
      k: 'id',
      l: 'Ключ',
      req: true,
      uniq: true,
      max: 40,
      createOnly: true,
      ph: 'new_feature_name',
      check: (key) => (KEY.test(key) ? '' : 'Латиница в нижнем регистре, цифры и подчёркивания'),
    },
    { k: 'd', l: 'Описание', req: true, max: 120, w: 2 },
    { k: 'prod', l: 'Продакшен', ...onOff },
    { k: 'stage', l: 'Стейдж', ...onOff, def: true },
    { k: 'dev', l: 'Разработка', ...onOff, def: true },
    { k: 'roll', l: 'Доля пользователей', t: 'range', def: 10 },
  ],

  cols: [{ k: 'id', w: 300, r: (r) => named(EMPTY, html`<code>${r.id}</code>`, r.d) }, 'prod', 'stage', 'dev', 'roll'],

  // Compares the new values with the stored flag, so the message comes only when an edit turns
  // production on, not when a flag that is already on is saved again.
  beforeSave({ prod, roll }, { mode, id }) {
    if (mode === 'edit' && prod && !xGet('flag', id)?.prod) return `Флаг включится в продакшене для ${roll}% пользователей.`;
  },
  // Changes to the other environments or to the description are saved without this message.
  onUpdate(_, changes, { quiet }) {
    if (!quiet && isChanged(changes, 'prod', 'roll')) toast('Конфигурация разослана на устройства за 30 секунд', 'info');
  },

  file: 'флаги',
});
