/*
 * Registers the vehicles of the fleet with ent and moves them in and out of service. The tests
 * from condition.ts drive the marked figures in the list, the view of vehicles that need attention
 * and the advice, so these agree with each other. Sending a vehicle to service also creates an
 * expense, which shows up under the vehicle through its id; putting it back to work resets the
 * distance to the next service.
 */
import { VEHICLES, VEXP, type Vehicle, VH_ST } from '#data';
import { dateStr, fmtD, fmx, fnum, html, type Markup, named, type Piece } from '#kit';
import { ent, lic, undoToast, xCreate, xDelete, xEnter, xNew, xPlateOk, xUpdate } from '#records';
import { isServiceDue, isThirsty, needsAttention, vehicleAdvice } from './condition.ts';

const lead = lic<Vehicle>(({ st }) => (st === 'repair' ? 'warn' : st === 'route' ? 'acc' : 'ok'), 'truck');

/**
 * Puts a figure in the error tone when its test fails the vehicle. With a norm of 12 the limit is
 * 12.6, so 12.8 is marked and 12.5 is not.
 */
const marked = (isBad: boolean, text: Piece): Markup => html`<span class="num ${isBad && 'toned err'}">${text}</span>`;

ent<Vehicle>({
  type: 'vehicle',
  one: 'Транспорт',
  many: 'Автопарк',
  forms: ['машина', 'машины', 'машин'],
  nw: 'Новая машина',
  g: 'm',
  icon: 'truck',
  route: 'logistics',
  tab: 'fleet',

  rows: () => VEHICLES,
  newId: 'ТС-00',
  title: (r) => `${r.plate}, ${r.model}`,
  // An empty city drops out together with its separator, while a missing driver is named as such.
  sub: (r) => [r.driver || 'без водителя', r.city].filter(Boolean).join(' · '),
  lead,
  owner: (r) => r.driver,

  fields: [
    {
      k: 'plate',
      l: 'Госномер',
      req: true,
      uniq: true,
      ph: 'А777ВС 77',
      // An empty plate passes here, since req already deals with it; otherwise two messages would
      // compete.
      check: (plate) => (!plate || xPlateOk(plate) ? undefined : 'Формат: А777ВС 77'),
    },
    { k: 'model', l: 'Модель', req: true, max: 80 },
    { k: 'type', l: 'Тип', t: 'select', opts: ['Фура', 'Фургон', 'Газель', 'Легковой'], def: 'Фургон' },
    { k: 'driver', l: 'Водитель', ref: 'employee', vkey: 'name', own: true, max: 80 },
    { k: 'st', l: 'Статус', t: 'select', opts: VH_ST, def: 'free' },
    { k: 'km', l: 'Пробег, км', t: 'number', min: 0 },
    { k: 'fuel', l: 'Расход факт, л/100 км', t: 'number', min: 0 },
    { k: 'norm', l: 'Норма, л/100 км', t: 'number', min: 0 },
    { k: 'ins', l: 'Страховка до', t: 'date', due: true },
    { k: 'to', l: 'До ТО, км', t: 'number', min: 0 },
    { k: 'city', l: 'Где сейчас', max: 80 },
  ],

  cols: [
    { k: 'plate', l: 'Машина', w: 200, r: (r) => named(lead(r, 30), html`<code>${r.plate}</code>`, r.model) },
    'driver',
    'st',
    { k: 'fuel', l: 'Расход', w: 104, r: (r) => marked(isThirsty(r), `${fnum(r.fuel, 1)} / ${fnum(r.norm, 1)}`) },
    { k: 'ins', r: (r) => fmtD(r.ins) },
    { k: 'to', l: 'До ТО', w: 88, r: (r) => marked(isServiceDue(r), r.to === undefined ? '—' : `${fmx(r.to)} км`) },
    'city',
  ],
  views: [{ id: 'alerts', l: 'Требуют внимания', icon: 'alert', f: needsAttention }],

  status: { k: 'st' },
  acts: [
    { l: 'Записать расход', makes: 'vexp', icon: 'coins', cls: 'pri', primary: true, run: (r) => xNew('vexp', { veh: r.id }) },
    { l: 'Отправить на ТО', makes: 'vexp', icon: 'wrench', when: (r) => r.st !== 'repair', run: sendToService },
    { l: 'Вернуть в работу', icon: 'check2', cls: 'okfill', primary: true, when: (r) => r.st === 'repair', run: putBackToWork },
  ],

  mirel: vehicleAdvice,
  related: (r) => [{ t: 'vexp', l: 'Расходы', rows: VEXP.filter(({ veh }) => veh === r.id), add: { veh: r.id } }],

  // What a second vehicle of the same model doesn't share with the first.
  anew: ['driver', 'km', 'fuel', 'ins', 'to', 'city'],
});

/**
 * The status is taken out before the update, so that undo can bring back exactly what it was,
 * 'route' as well as 'free'.
 */
function sendToService({ id: veh, st }: Vehicle): void {
  xUpdate('vehicle', veh, { st: 'repair' });
  // Dated tomorrow, and 'new' rather than the default 'ok', so that the expense can still be paid
  // from its own record. The const assertion keeps kind and status as literals instead of plain
  // strings.
  const service = { veh, kind: 'ТО', date: dateStr(1), sum: 45_000, note: 'Плановое ТО, СТО «Техцентр»', st: 'new' } as const;
  const { id } = xCreate('vexp', service);
  undoToast('Машина записана на сервис на завтра, водитель получил уведомление', () => {
    // Undo has two halves: the expense created above goes, by the id that xCreate gave it, and the
    // vehicle regains its former status.
    xDelete('vexp', id, { quiet: true, spare: true });
    xUpdate('vehicle', veh, { st });
  });
}

function putBackToWork({ id }: Vehicle): void {
  // Without the new distance, a vehicle with 400 km left would still count as due for service
  // right after it, because isServiceDue flags anything below 1000.
  xEnter('vehicle', id, { st: 'free', to: 10_000 }, () => 'Машина снова в строю');
}
