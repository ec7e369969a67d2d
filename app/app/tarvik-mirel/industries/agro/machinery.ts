/*
 * Shows the farm's machines with their state, place, fuel and hours, and handles the buttons that
 * send them to a field, refuel them or end a repair. The screen stacks four figures, the table of
 * machines and the field work. The three actions share a path: machineOf checks the right and
 * finds the machine, setMachine stores the change, refresh redraws, and a toast reports it. MACH
 * is the common state, read anew at each drawing, so the figures and buttons follow a change after
 * refresh.
 */
import { MACH, MACH_ST, type Machine } from '#data';
import {
  A,
  btn,
  fmx,
  fnum,
  gauge,
  html,
  inStatus,
  type Markup,
  named,
  panel,
  pillOf,
  sum,
  type Tone,
  tableHTML,
  tile,
  toast,
} from '#kit';
import { can, guard, xAsk, xGet, xRows, xSeen } from '#records';
import { refresh } from '#shell';
import { figures } from '../engine/vmod.ts';
import { fieldWork, harvest } from './field-work.ts';
import { setMachine } from './fleet.ts';

/**
 * The first entry is preselected for a machine that has no operation yet.
 */
const OPERATIONS = ['Уборка', 'Посев', 'Дискование', 'Внесение удобрений', 'Опрыскивание', 'Вывоз зерна на элеватор'];

/** Hours between two services. */
const SERVICE = 500;

/**
 * A seeder has no tank. It therefore stays out of the average fuel level, shows a dash instead of
 * a gauge and gets no refuelling button.
 */
const hasTank = ({ type }: Machine): boolean => type !== 'Сеялка';

/** How many litres of diesel a percent of the tank is. */
const litres = ({ type }: Machine): number => (type === 'Комбайн' ? 8.5 : type === 'Грузовик' ? 3.5 : 4.2);

/** "Кировец К-744: КПП" */
const faults = (): string =>
  MACH.filter(({ st }) => st === 'repair')
    .map(({ n, type, fault }) => `${n.replace(`${type} `, '')}: ${fault}`)
    .join(', ');

function overview(): Markup {
  const tanks = MACH.filter(hasTank);
  // These hectares come from the field work that the user can see, whereas the machines are
  // counted over the whole of MACH.
  const { done, planned } = harvest();
  return figures([
    ['Техника в поле', `${inStatus(MACH, 'field')} из ${MACH.length}`, 'по GPS-трекерам', 'tractor'],
    ['В ремонте', inStatus(MACH, 'repair'), faults() || 'вся техника исправна', 'wrench'],
    ['Топливо в баках', `${Math.round(sum(tanks.map(({ fuel }) => fuel)) / tanks.length)}%`, 'датчики уровня', 'fuel'],
    ['Убрано сегодня', `${fnum(done)} га`, `из ${fnum(planned)} га в плане`, 'leaf'],
  ]);
}

/**
 * A state that isn't listed here gets the tone 'mute' in name().
 */
const TONE: Partial<Record<Machine['st'], Tone>> = { repair: 'err', field: 'ok' };

const name = ({ id, n, type, st }: Machine): Markup =>
  named(tile(type === 'Грузовик' ? 'truck' : 'tractor', TONE[st] ?? 'mute', 28), n, `${id} · ${type}`);

/**
 * A machine may still point to a field that can't be found any more; a dash then stands for its
 * name.
 */
const fieldName = (id: string): string => xGet('field', id)?.n ?? '—';

const whereabouts = ({ field, op }: Machine): Markup | string =>
  field ? html`${fieldName(field)} <small>${op}</small>` : '—';

function fuel(r: Machine): Markup | string {
  // The bounds belong to the better side: 24% is 'err', 25% to 44% is 'warn', and from 45% the
  // gauge has no tone of its own.
  const tone = r.fuel < 25 ? 'err' : r.fuel < 45 ? 'warn' : undefined;
  return hasTank(r) ? gauge(r.fuel, `${r.fuel}%`, tone) : '—';
}

function buttons(r: Machine): Markup | false {
  // Asked without a particular field, since a machine needn't be on one. machineOf asks the same
  // way on the click.
  if (!can('field', 'edit')) return false;
  // What one button has done puts another in its place.
  const use = { cls: 'sm', data: { id: r.id, once: 1 }, about: r.n };
  // A full tank hides the refuelling button. A machine in repair can't be assigned from here: it
  // first has to come out of repair, which puts the other button in that place.
  return html`<div class="acts">
    ${hasTank(r) && r.fuel < 100 && btn('Заправка', { ...use, icon: 'fuel', a: 'machFuel' })}
    ${r.st === 'repair' ? btn('Из ремонта', { ...use, icon: 'wrench', a: 'machFix' }) : btn('Назначить', { ...use, icon: 'mappin', a: 'machGo' })}
  </div>`;
}

const machines = (): Markup =>
  tableHTML(
    [
      { l: 'Техника', r: name },
      { l: 'Статус', r: ({ st }) => pillOf(MACH_ST, st) },
      { l: 'Где и что делает', r: whereabouts, cls: 'where' },
      { l: 'Механизатор', r: ({ who }) => who || '—', cls: 'extra' },
      { l: 'Топливо', r: fuel },
      { l: 'Моточасы', r: ({ mh }) => fmx(mh), num: true, cls: 'extra' },
      {
        l: 'До ТО',
        // Fewer than 50 hours to the next service are highlighted: 49 is, 50 isn't.
        r: ({ svc }) => (svc ? html`<span class="${svc < 50 && 'toned err'}">${fmx(svc)} ч</span>` : '—'),
        num: true,
      },
      { l: '', r: buttons },
    ],
    MACH,
    { cls: 'machines' },
  );

/** The machines of the farms, and the work that they do on the fields. */
export const machinery = (): Markup => html`<div class="stack">
  ${overview()}
  ${panel('Техника', machines(), { flush: true })}
  ${fieldWork()}
</div>`;

/** The machine that a button is about, if the user may send it somewhere. */
const machineOf = ({ dataset: { id } }: HTMLElement): Machine | false | undefined =>
  guard('field', 'edit') && MACH.find((r) => r.id === id);

A.machGo = (el) => {
  // Gives false when the right is missing and undefined when the id is unknown; either way nothing
  // happens.
  const r = machineOf(el);
  if (!r) return;
  const fields = xRows('field');
  // The machine's present field is preselected. If it has none, or that field isn't among the
  // rows, the first field is taken, and without any field there is nothing to ask.
  const now = fields.find(({ id }) => id === r.field) ?? fields[0];
  if (!now) return toast('Сначала добавьте поле', 'info');
  xAsk({
    title: `Назначить: ${r.n}`,
    fields: [
      {
        k: 'field',
        l: 'Поле',
        t: 'select',
        opts: fields.map(({ id, n, crop }) => [id, `${n} · ${crop}`] as const),
        def: now.id,
        req: true,
      },
      { k: 'op', l: 'Операция', t: 'select', opts: OPERATIONS, def: r.op || OPERATIONS[0], req: true },
    ],
    ok: 'Назначить',
    onOk({ field, op }) {
      // The field may have gone while the dialog was open, so it is looked up again before the
      // machine is tied to it.
      if (!xSeen('field', field)) return toast('Этого поля больше нет', 'warn');
      // A truck gets 'road' instead of 'field', so sending one out doesn't raise the count of
      // machines in the field.
      setMachine(r.id, { field, op, st: r.type === 'Грузовик' ? 'road' : 'field' });
      refresh();
      toast(`${r.n} → ${fieldName(field)}: ${op}${r.who && '. Механизатор получил задание в приложении'}`);
    },
  });
};

A.machFix = (el) => {
  const r = machineOf(el);
  if (!r) return;
  // The countdown to the next service starts over at the full 500 hours. Field and operation
  // aren't part of this change.
  setMachine(r.id, { st: 'idle', svc: SERVICE });
  refresh();
  toast(`${r.n} вышел из ремонта, следующее ТО через ${SERVICE} моточасов`);
};

A.machFuel = (el) => {
  const r = machineOf(el);
  if (!r) return;
  // Worked out before the level is set to 100, so the result can't be affected by that change. A
  // combine at 40% takes 60 × 8.5 = 510 litres, a truck at 40% takes 60 × 3.5 = 210.
  const filled = Math.round((100 - r.fuel) * litres(r));
  setMachine(r.id, { fuel: 100 });
  refresh();
  toast(`${r.n}: заправлено ${fmx(filled)} л дизеля, расход списан на поле`);
};
