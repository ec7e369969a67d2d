import { can, demoValue, ENT, xModDenied } from '#records';
import { inSight, isInUse, MODS } from '#shell';

/** Where the conversations take their data from. */
export const SOURCES = [
  { name: 'CRM и продажи', from: 'CRM' },
  { name: 'ERP и склад', from: 'ERP' },
  { name: 'Финансы и банки', from: 'финансов' },
  { name: 'BI и хранилище', from: 'BI' },
  { name: 'Серверы', from: 'серверов' },
  { name: 'Трейдинг', from: 'трейдинга' },
  { name: 'Документы и почта', from: 'базы знаний' },
] as const;

export type Source = (typeof SOURCES)[number];

/** Modules and record types name the source that they belong to by this. */
export type SourceName = Source['name'];

const switched = demoValue<Record<string, boolean | undefined>>('aiSources', {});

export const isOn = ({ name }: Source): boolean => switched.get()[name] ?? true;

export const switchSource = (name: string, on: boolean): void => switched.set({ ...switched.get(), [name]: on });

const findOff = (...names: (SourceName | undefined)[]): Source | undefined =>
  SOURCES.find((one) => names.includes(one.name) && !isOn(one));

/** The source that a module belongs to, where that is switched off. */
export const offSource = (module: string): Source | undefined => findOff(MODS[module]?.source);

/** Whether conversations may tell of a module: it is in use, the user may open it, and its source is on. */
export const isHeard = (module: string): boolean => isInUse(module) && !xModDenied(module) && !offSource(module);

/** Whether they may tell of that type of record. */
export function isTypeHeard(type: string): boolean {
  const { source, route = '' } = ENT[type] ?? {};
  return can(type, 'view') && !findOff(source, MODS[route]?.source);
}

/** The sources of the modules that they may tell of. */
export const heardSources = (): Source[] =>
  SOURCES.filter(({ name }) => Object.values(MODS).some((module) => module!.source === name && isHeard(module!.id)));

inSight.wrap((inner) => () => (SOURCES.every(isOn) ? inner() : 'данные подключённых источников'));
