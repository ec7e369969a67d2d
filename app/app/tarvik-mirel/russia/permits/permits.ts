/*
 * Builds the page of Russian licences and permits: count tiles, a note from Mirel and the table of
 * records. permits() asks pressing() once and hands the same list to the tiles and the note, so
 * the two can't disagree. The first tile and the table read the records on their own.
 */
import { companyOf, type Permit, permSt, RU_PK, RUL, RUPERM } from '#data';
import { count, html, kpi, type Markup, note } from '#kit';
import { isOver } from '#record-types/today.ts';
import { xRows, xView } from '#records';
import { pressing, standing } from './permit.ts';

/**
 * Taken by its place: the accreditation has to stay the first kind in RU_PK.
 */
const [ACCREDITATION] = RU_PK;

function figures(urgent: readonly Permit[]): Markup {
  // Counts within the pressing permits only, so one that pressing() leaves out is missing from
  // these three tiles, though the first tile counts it.
  const inState = (state: string) => urgent.filter((r) => permSt(r) === state).length;
  return html`<div class="kpis">
    ${kpi({ label: 'Лицензий и разрешений', value: xRows('rupermit').length, dl: `по ${count(RUL.length, 'юрлицу', 'юрлицам', 'юрлицам')}`, icon: 'key' })}
    ${kpi({ label: 'Просрочено', value: inState('expired'), dl: 'нужно действовать сейчас', icon: 'alert' })}
    ${kpi({ label: 'Истекают за 45 дней', value: inState('soon'), dl: 'Mirel напомнит заранее', icon: 'clock' })}
    ${kpi({ label: 'На рассмотрении', value: inState('pending'), dl: 'Роструд, Мос.ру, Росгвардия', icon: 'inbox' })}
  </div>`;
}

/** What the staff agency may not do before it is accredited. An accreditation that is being renewed holds until its end. */
function agencyLimits(): string | false {
  const agency = companyOf('staff');
  // An end date outweighs the status: a record that is 'pending' but whose `to` is still ahead
  // counts as accredited. Without an end date, only 'active' does.
  const isAccredited = RUPERM.some(
    ({ kind, org, st, to }) => kind === ACCREDITATION && org === agency?.id && (to ? !isOver(to) : st === 'active'),
  );
  // The text begins with a space because it follows the full stop after the list of permits.
  return (
    !!agency &&
    !isAccredited &&
    ` Пока нет аккредитации частного агентства занятости, ${agency.n} оказывает услуги, но не предоставляет персонал другим компаниям.`
  );
}

export function permits(): Markup {
  const urgent = pressing();
  return html`<div class="stack">
    ${figures(urgent)}
    ${
      urgent.length > 0 &&
      note(
        'spark',
        html`<b>Mirel:</b> ${urgent.map((r) => `${r.n} — ${standing(r)}`).join('; ')}.${agencyLimits()}`,
        'acc',
      )
    }
    ${xView('rupermit')}
  </div>`;
}
