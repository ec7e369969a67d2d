/*
 * Announces a new desk request and, for passes and purchases, turns it straight into a record of
 * another type. The notification goes out first, to the assignee if there is one. Then `xCreate`
 * makes the visitor pass or purchase order, and `begin` writes the result back into the request
 * and reports the new id. Other requests keep their status and get just a toast saying who will
 * handle them. `quiet` silences the toasts here but not that first notification.
 */
import { type DeskRequest, PEOPLE, rqDept } from '#data';
import { dateStr, fmtD, toast } from '#kit';
import { type CreateOptions, tellOther, xCreate, xNotify, xOpen } from '#records';
import { VIS_OBJ } from '../guard/visitor-pass.ts';

/** Tells the department of a new request. What needs no person there is done at once. */
export function sendOn(r: DeskRequest, options: CreateOptions): void {
  const [, label, ic] = rqDept(r.dept);
  const sev = r.pri === 'high' ? 'warn' : 'info';
  const there = { route: 'desk', tab: 'all', rec: ['req', r.id] } as const;
  const news = { ic, sev, kind: 'imp', t: `Новая заявка ${r.id}`, d: `${r.t}, от ${r.who}`, ...there } as const;
  if (r.as) tellOther(r.as, news);
  else xNotify(news);
  // Department and category must both match: a request to security about something else ends in
  // the plain toast below.
  if (r.dept === 'Охрана' && r.cat.includes('Пропуск')) orderPass(r, options);
  else if (r.dept === 'Закупки') orderPurchase(r, options);
  else if (!options.quiet)
    toast(`Заявка ушла в «${label}». Исполнитель: ${r.as || 'назначит руководитель'}, срок ${fmtD(r.due, { rel: true })}`);
}

/** Says what the request has become, with the way there. */
function begin(r: DeskRequest, res: string, type: string, id: string, message: string, { along, quiet }: CreateOptions): void {
  // Set directly on the request and before `along` is called, so that a callback already finds it
  // in work with its result.
  Object.assign(r, { st: 'work', res });
  if (along) along(type, id);
  // Others come with it, so this one needs more time to be read.
  else if (!quiet) toast(message, 'ok', { label: 'Открыть', fn: () => xOpen(type, id), ms: 8000 });
}

function orderPass(r: DeskRequest, options: CreateOptions): void {
  const isCar = /автомобил/i.test(r.cat);
  // `along` is not among the options passed on: `begin` calls it with the new id.
  const { id, code } = xCreate(
    'visitor',
    {
      n: `Гость по заявке ${r.id}`,
      co: '',
      host: r.who,
      obj: VIS_OBJ[0],
      date: dateStr(1),
      from: '10:00',
      to: '12:00',
      kind: isCar ? 'Автомобиль' : 'Разовый',
      car: isCar ? 'А000АА 77' : '',
      src: r.id,
    },
    { src: options.src, quiet: options.quiet, norefresh: options.norefresh },
  );
  const message = `Пропуск ${id} оформлен автоматически. Код ${code} уйдёт гостю в SMS, охрана увидит пропуск на посту`;
  begin(r, `Оформлен пропуск ${id}, код ${code}`, 'visitor', id, message, options);
}

function orderPurchase(r: DeskRequest, options: CreateOptions): void {
  // People are matched by full name. An author who isn't found leaves the department empty and the
  // purchase under 'all'.
  const author = PEOPLE.find(({ name }) => name === r.who);
  const { id } = xCreate(
    'prq',
    {
      t: r.t,
      items: r.desc || r.t,
      sum: 0,
      need: dateStr(14),
      dept: author?.dept ?? '',
      who: r.who,
      budget: 'В бюджете',
      req: r.id,
      biz: author?.biz ?? 'all',
    },
    { src: options.src, quiet: options.quiet, norefresh: options.norefresh },
  );
  const message = `Создана заявка на закупку ${id}. Закупщик запросит цены у поставщиков`;
  begin(r, `Создана заявка на закупку ${id}`, 'prq', id, message, options);
}
