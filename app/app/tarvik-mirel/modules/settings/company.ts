/*
 * Shows the head company's details, working hours and logo in the settings. company() picks one of
 * two views by the right to change security: a form whose fields are saved together, or a plain
 * list of the same facts. Both take their values from ruOrg() and week(), so they can't differ in
 * what they show.
 */
import { isTrader, ruOrg, workingCompanies } from '#data';
import { btn, facts, field, html, inp, type Markup, note, panel, sel } from '#kit';
import { mayChange, workWeek } from '#records';
import { holdingTile } from '#shell';
import { pictureField } from './pictures.ts';
import { timeChoice } from './times.ts';

/**
 * The first entry is also the default in week(), so the order matters beyond the list on the
 * screen.
 */
const DAYS_OFF = ['Суббота и воскресенье', 'Воскресенье', 'Без выходных'];

/** When the company works. */
const week = () => ({ from: '09:00', to: '19:00', off: DAYS_OFF[0], ...workWeek.get() });

/** How many legal entities the holding has beside the one shown here. */
function others(): Markup {
  // Traders are counted apart and the rest taken as companies: 7 entities with 2 traders read as 5
  // ООО and 2 ИП.
  const all = workingCompanies();
  const traders = all.filter(isTrader).length;
  return note(
    'info',
    `Московская часть холдинга — ${all.length - traders} ООО и ${traders} ИП, реквизиты каждого — в разделе «Россия», вкладка «Юрлица»`,
  );
}

/**
 * The save button names only xPageSave; data-save on the wrapper says which action gets the form.
 * That action knows the fields by the names given here, such as 'b' for the ИНН.
 */
function form(): Markup {
  const { n, inn, addr } = ruOrg();
  const { from, to, off } = week();
  return html`<div class="stack" data-save="saveCompany">
    <div class="cards">
      ${field('Головная компания', inp('n', '', n))}
      ${field('ИНН', inp('b', '', inn))}
    </div>
    ${field('Юридический адрес', inp('addr', '', addr))}
    <div class="cards" style="--min:200px">
      ${field('Рабочие часы с', timeChoice('from', from))}
      ${field('Рабочие часы до', timeChoice('to', to))}
      ${field('Выходные', sel('off', DAYS_OFF, off))}
    </div>
    ${others()}
    <div>${btn('Сохранить', { cls: 'pri', a: 'xPageSave' })}</div>
  </div>`;
}

function card(): Markup {
  const { n, inn, addr } = ruOrg();
  const { from, to, off } = week();
  return html`<div class="stack">
    ${facts([
      ['Головная компания', n],
      ['ИНН', inn],
      ['Юридический адрес', addr],
      ['Рабочие часы', `${from}–${to}`],
      ['Выходные', off],
    ])}
    ${others()}
  </div>`;
}

/** Those who run the system change the company's data; all others may look them up. */
export function company(): Markup {
  const may = mayChange('security');
  // Made once for both cases: with the right to change it stands beside the upload field, without
  // it alone.
  const logo = holdingTile(72);
  return html`<div class="grid">
    ${panel('Компания', may ? form() : card(), { cls: 'c8' })}
    ${panel('Логотип', may ? pictureField(logo, 'logoSet', 'Загрузить логотип') : logo, { cls: 'c4 short' })}
  </div>`;
}
