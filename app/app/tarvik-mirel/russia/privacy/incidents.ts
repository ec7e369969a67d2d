/*
 * Lists the incidents with personal data and leads each through two notices to the regulator, with
 * 24 and 72 hours for them, both counted from the incident's `at`. A new incident has n1 and n2
 * false; the button in its row sets n1 first, n2 on the next press, and then goes away. Both
 * actions pass guardChange before they keep anything and call refresh() at the end. The list is
 * drawn through LIVE, so the time left is worked out anew with each drawing.
 */
import { PD_INC, type PdIncident } from '#data';
import { A, ago, dropSecondPress, fmx, html, item, type Markup, panel, tile, toast } from '#kit';
import { changeButton, guardChange, keptTable, whole, xAsk, xAudit } from '#records';
import { LIVE, live, refresh } from '#shell';

const keepIncident = keptTable('pdIncidents', PD_INC, 'id', ['t']);

/** Whether the regulator has yet to hear something of it. */
export const isOpen = ({ n1, n2 }: PdIncident): boolean => !n1 || !n2;

const OVER = 'срок прошёл';

/** How long there is until so many hours after a moment: "23 ч 59 мин". */
export function pdLeft(at: number, hours: number): string {
  // `at` is in milliseconds. For an incident of 30 minutes ago and a term of 24 hours this is -30
  // + 1440 = 1410, written as 23 ч 30 мин. At exactly 0 the term is already over.
  const minutes = (at - Date.now()) / 60_000 + 60 * hours;
  return minutes > 0 ? `${Math.floor(minutes / 60)}\u00a0ч\u00a0${Math.floor(minutes % 60)}\u00a0мин` : OVER;
}

function term(at: number, hours: number): string {
  const left = pdLeft(at, hours);
  // The word for "left" fits only a duration, so the text for a missed term goes out without it.
  return left === OVER ? left : `осталось\u00a0${left}`;
}

/** What the regulator has heard, or until when it has to. */
const notices = ({ at, n1, n2 }: PdIncident): string =>
  [
    n1 ? 'Первичное уведомление отправлено' : `Первичное уведомление: ${term(at, 24)}`,
    n2 ? 'результаты расследования отправлены' : `результаты: ${term(at, 72)}`,
  ].join(' · ');

function next({ id, n1 }: PdIncident): Markup {
  // `data.id` is what A.pdN finds the incident by. Both buttons call that one action, and n1
  // decides there which notice is meant.
  const use = { a: 'pdN', data: { id }, about: id };
  return n1
    ? changeButton('ru', 'Результаты (72 ч)', { cls: 'sm', ...use })
    : changeButton('ru', 'Уведомить (24 ч)', { cls: 'sm pri', ...use });
}

const line = (r: PdIncident): Markup =>
  item(html`${tile('alert', isOpen(r) ? 'err' : 'ok')}
    <div>
      <b>${r.id} · ${r.t}</b>
      <small>${ago(r.at)} · затронуто ${fmx(r.subj)} чел.</small>
      <small>${notices(r)}</small>
    </div>
    ${isOpen(r) && next(r)}`);

// The time that is left runs on while somebody looks at it.
LIVE.pdIncidents = () => html`${PD_INC.toSorted((a, b) => b.at - a.at).map(line)}`;

export const incidents = (): Markup =>
  panel('Инциденты и уведомления Роскомнадзора', live('pdIncidents'), {
    cls: 'c7',
    flush: true,
    acts: changeButton('ru', 'Зарегистрировать инцидент', { cls: 'sm', icon: 'plus', a: 'pdIncNew' }),
  });

A.pdIncNew = () => {
  if (!guardChange('ru')) return;
  xAsk({
    title: 'Инцидент с персональными данными',
    sub: 'Уведомить Роскомнадзор нужно в течение 24 часов, результаты расследования — в течение 72 часов',
    fields: [
      {
        k: 't',
        l: 'Что произошло',
        t: 'textarea',
        req: true,
        def: 'Подозрение на доступ к базе Tarvik Club с чужого IP',
      },
      { k: 'subj', l: 'Сколько людей затронуто', t: 'number', min: 0, def: 0, check: whole },
    ],
    ok: 'Зарегистрировать',
    danger: true,
    onOk({ t, subj }) {
      // The number follows from the length of the list: with 3 incidents kept, the next is ИН-11.
      // Padding matters only below 10, as in ИН-08 for an empty list.
      const id = `ИН-${String(8 + PD_INC.length).padStart(2, '0')}`;
      // An empty count of people is kept as 0, and `at` starts both terms.
      keepIncident(id, { id, at: Date.now(), t, subj: subj || 0, n1: false, n2: false });
      xAudit('Инцидент ПДн', t, 'warn');
      toast('Инцидент зарегистрирован, таймер 24 часа запущен', 'warn');
      refresh();
    },
  });
};

A.pdN = ({ dataset }) => {
  const incident = PD_INC.find(({ id }) => id === dataset.id);
  // A closed incident stops here, so a late press on an old button changes nothing.
  if (!incident || !isOpen(incident) || !guardChange('ru')) return;
  // In its place, there is the button for the results at once.
  dropSecondPress();
  // n1 is read before the record is kept, so that the toast still tells which of the two steps was
  // just taken.
  const { id, n1 } = incident;
  keepIncident(id, n1 ? { n2: true } : { n1: true });
  toast(n1 ? 'Результаты расследования отправлены в Роскомнадзор' : 'Первичное уведомление отправлено в Роскомнадзор');
  refresh();
};
