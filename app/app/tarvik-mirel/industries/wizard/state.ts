import { BIZ, CITIES, companyOf, ME, PEOPLE, RU_CITIES } from '#data';
import { toast } from '#kit';
import { demoValue } from '#records';
import { VMODS } from '../engine/registry.ts';
import { modsOf } from '../sets/module-sets.ts';
import { type Template, TPL_BY } from '../sets/templates.ts';
import { wzRegDef } from './regimes.ts';

/** Somebody whom the new business needs. */
export interface Role {
  r: string;
  email: string;
  /** Isn't from the template. */
  own?: true;
}

/** What depends on the template alone, and begins anew with another one. */
interface FromTemplate {
  tpl: Template;
  /** The ids of the chosen modules. */
  mods: string[];
  roles: Role[];
  integ: { n: string; on: boolean }[];
  bank: string;
}

/** What the wizard knows of the new business. */
interface NewBusiness extends FromTemplate {
  /** The step on show, from 0. */
  i: number;
  name: string;
  city: string;
  inn: string;
  kpp: string;
  ogrn: string;
  /** The tax regime, and whether the person has chosen it. */
  reg: string;
  regSet?: true;
  /** The name of the person who will head it. */
  lead: string;
  /** What is typed as a further role and isn't one yet. */
  newRole: string;
  /** What is wrong in the first step, and in which field. */
  wrong?: readonly [field: string, message: string];
  /** It is there. */
  done?: true;
}

export const WZ_BANKS = ['СберБизнес', 'Т-Банк', 'Альфа-Банк', 'ВТБ'];
export const NO_BANK = 'Подключу позже';

/** The business that the wizard is asking about, or has been asking about last. */
export let WZ: NewBusiness;

export const templateMods = (tpl: Template): string[] => modsOf(tpl.mods).map(({ id }) => id);

/** A further legal entity of a business that exists keeps its tax regime. */
export const wzRegOn = (): boolean => !WZ.tpl.ru;

export const cities = (tpl = WZ.tpl): string[] => (tpl.ru ? RU_CITIES : CITIES);

/** What a template proposes. Whoever was invited to a role that it has as well stays so. */
const wzTplData = (tpl: Template, before: Role[] = []): FromTemplate => ({
  tpl,
  mods: templateMods(tpl),
  roles: tpl.roles.map((r) => ({ r, email: before.find((role) => role.r === r)?.email ?? '' })),
  integ: tpl.integ.filter((n) => !WZ_BANKS.includes(n)).map((n) => ({ n, on: true })),
  bank: tpl.integ.find((n) => WZ_BANKS.includes(n)) ?? WZ_BANKS[0],
});

/** What somebody has entered for a business that isn't there yet. The page may have been closed meanwhile. */
const entered = demoValue<(Omit<NewBusiness, 'tpl'> & { tpl: string; by: string }) | null>('newBusiness', null);

export const isEntered = (): boolean => !WZ.done && !!(WZ.i || WZ.name || WZ.inn || WZ.kpp || WZ.ogrn);

export function keepEntered(): void {
  if (isEntered()) entered.set({ ...WZ, tpl: WZ.tpl.id, by: ME.id });
  else dropEntered();
}

/** The business is there, or nobody wants it any more. */
export function dropEntered(): void {
  if (entered.get()) entered.set(null);
}

/** Goes on with what the user has entered before, if there is anything. */
function goOn(template: string, name: string): boolean {
  const before = entered.get();
  const tpl = before?.by === ME.id && TPL_BY[before.tpl];
  // Another window, where it stood as well, may have launched it.
  if (!tpl || BIZ.some(({ id, name }) => name === before.name && companyOf(id)?.inn === before.inn)) return false;
  WZ = { ...before, tpl, name: name || before.name, wrong: undefined };
  const wanted = TPL_BY[template];
  if (wanted && wanted !== tpl) switchTemplate(wanted);
  toast('Черновик восстановлен');
  return true;
}

/** Begins with a new business. */
export function begin(template = '', name = ''): void {
  if (goOn(template, name)) return;
  const tpl = TPL_BY[template] ?? TPL_BY.horeca!;
  WZ = {
    ...wzTplData(tpl),
    i: 0,
    name,
    city: cities(tpl)[0],
    inn: '',
    kpp: '',
    ogrn: '',
    reg: wzRegDef(tpl),
    lead: (PEOPLE.find((person) => person.name === ME.name) ?? PEOPLE[0]).name,
    newRole: '',
  };
}

export function switchTemplate(tpl: Template): void {
  if (tpl.ru !== WZ.tpl.ru) WZ.city = cities(tpl)[0];
  if (!WZ.regSet) WZ.reg = wzRegDef(tpl);
  Object.assign(WZ, wzTplData(tpl, WZ.roles));
}

export const invited = (): Role[] => WZ.roles.filter(({ email }) => email);

/** The chosen modules that belong to industries. */
export const industryMods = () => WZ.mods.flatMap((id) => VMODS[id] ?? []);
