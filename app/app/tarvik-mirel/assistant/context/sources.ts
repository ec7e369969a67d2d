import { can, demoValue, ENT, xModDenied } from '#records';
import { inSight, isInUse } from '#shell';

/** Where the conversations take their data from. */
export interface Source {
  name: string;
  /** Its name after "из". */
  from: string;
  /** The modules and types of records that it stands for. */
  parts: readonly string[];
}

export const SOURCES: readonly Source[] = [
  { name: 'CRM и продажи', from: 'CRM', parts: ['crm', 'marketing', 'support'] },
  { name: 'ERP и склад', from: 'ERP', parts: ['erp', 'procurement', 'logistics', 'delivery'] },
  { name: 'Финансы и банки', from: 'финансов', parts: ['finance', 'accounting'] },
  { name: 'BI и хранилище', from: 'BI', parts: ['bi', 'dashboard', 'holding'] },
  { name: 'Серверы', from: 'серверов', parts: ['infra', 'apps'] },
  { name: 'Трейдинг', from: 'трейдинга', parts: ['trading'] },
  { name: 'Документы и почта', from: 'базы знаний', parts: ['doc', 'post', 'legal'] },
];

const switched = demoValue<Record<string, boolean | undefined>>('aiSources', {});

export const isOn = ({ name }: Source): boolean => switched.get()[name] ?? true;

export const switchSource = (name: string, on: boolean): void => switched.set({ ...switched.get(), [name]: on });

/** The switched-off source that a module or a type of record belongs to. */
export const offSource = (part: string): Source | undefined =>
  SOURCES.find(
    (source) => (source.parts.includes(part) || source.parts.includes(ENT[part]?.route ?? '')) && !isOn(source),
  );

/** Whether conversations may tell of a module: it is in use, the user may open it, and its source is on. */
export const isHeard = (module: string): boolean => isInUse(module) && !xModDenied(module) && !offSource(module);

/** Whether they may tell of that type of record. */
export const isTypeHeard = (type: string): boolean => can(type, 'view') && !offSource(type);

inSight.wrap((inner) => () => (SOURCES.every(isOn) ? inner() : 'данные подключённых источников'));
