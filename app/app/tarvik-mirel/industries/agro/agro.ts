/*
 * Sets up the module for a farm's fields: their form, list, figures, chart and a second tab for
 * machines and work. FIELDS supplies the rows, and vmod gets callbacks that turn those rows into
 * titles, totals and bars. The tab comes through a dynamic import, so its code isn't a static part
 * of this module. fleet.ts is imported just for its effect: its keptTable call on MACH then runs
 * even when the tab hasn't been loaded, and the count of machines in the KPIs reads that same
 * MACH.
 */
import { type FarmField, FIELDS, MACH } from '#data';
import { fmx, inStatus, late, named, sum } from '#kit';
import { lic } from '#records';
import { vmod } from '../engine/vmod.ts';
import './fleet.ts';

const { machinery } = late(() => import('./machinery.ts'));

declare module '#records/descriptor/field.ts' {
  interface Rows {
    field: FarmField;
  }
}

const ha = (area: number): string => `${fmx(area)} га`;
/**
 * Shared by the record header and the first column of the list, so a field has the same icon and
 * tone in both. Harvesting gives 'warn'; the other stages give 'ok'.
 */
const lead = lic<FarmField>(({ stage }) => (stage === 'Уборка' ? 'warn' : 'ok'), 'leaf');

vmod<FarmField>({
  id: 'agro',
  about: 'Поля, культуры, этапы работ и урожайность',
  n: 'Поля и урожай',
  icon: 'tractor',
  createL: 'Поле',
  kw: 'агро ферма поля урожай техника посев уборка гектары элеватор',
  listL: 'Поля',
  sub: 'Поля и культуры, этапы работ, техника и урожайность',
  help: 'Поля с культурами и этапами работ, задания механизаторам, учёт ГСМ техники, урожайность и отгрузка на элеватор с оформлением партии во ФГИС «Зерно».',

  ent: {
    type: 'field',
    one: 'Поле',
    many: 'Поля',
    forms: ['поле', 'поля', 'полей'],
    g: 'n',
    icon: 'leaf',
    rows: () => FIELDS,
    newId: 'ПЛ-',
    tk: 'n',
    sub: ({ crop, area, stage }) => `${crop} · ${ha(area)} · ${stage}`,
    lead,
    fields: [
      { k: 'n', l: 'Поле', req: true, max: 60, uniq: true },
      {
        k: 'crop',
        l: 'Культура',
        t: 'select',
        opts: ['Пшеница', 'Ячмень', 'Подсолнечник', 'Кукуруза', 'Соя'],
        def: 'Пшеница',
      },
      { k: 'area', l: 'Площадь', t: 'number', unit: 'га', req: true, min: 1 },
      { k: 'stage', l: 'Этап', t: 'select', opts: ['Вспашка', 'Посев', 'Уход', 'Уборка', 'Пар'], def: 'Посев' },
      {
        k: 'yld',
        l: 'Урожайность',
        t: 'number',
        min: 0,
        def: 0,
        unit: 'ц/га',
        // A yield of 0 is the default of a new field and is shown as a dash rather than as a
        // measured zero.
        fmt: (yld) => (yld ? `${fmx(yld)} ц/га` : '—'),
      },
    ],
    cols: [{ k: 'n', w: 240, r: (r) => named(lead(r, 28), r.n, r.crop) }, 'area', 'stage', 'yld'],
  },

  // The area follows the rows passed in, while the machines are counted over the whole of MACH.
  kpis: (rows) => [
    ['Площадь', ha(sum(rows.map(({ area }) => area))), 'в обработке', 'leaf'],
    ['Убрано', '62%', 'пшеница и подсолнечник', 'check2'],
    ['Урожайность', '38 ц/га', 'пшеница, +6% к плану', 'chart'],
    ['Техника в поле', inStatus(MACH, 'field'), `из ${MACH.length} единиц`, 'tractor'],
  ],
  mirel: () =>
    'на поле №7 через 2 дня дожди. Перебросьте два комбайна с поля №4: потери урожая снизятся примерно на 4%.',
  statT: 'Площадь по полям',
  statS: 'Гектары',
  statF: ha,
  stats: (rows) => rows.map(({ n, area }) => ({ l: n, v: area })),

  work: [['tech', 'Техника и работы', machinery]],
});
