/*
 * Puts together the page on personal data: tiles, the table of systems, the incidents and the
 * operator's duties. It only reads: changes are made by the actions in systems.ts and
 * incidents.ts, and the figures are counted from the same PD_SYS and PD_INC lists that those work
 * on. The duties are fixed texts, except for the operator's number and the name of the person in
 * charge.
 */
import { PD, PD_INC, PD_SYS } from '#data';
import { count, fmx, html, item, kpi, type Markup, panel, pct, percentOf, tile } from '#kit';
import { xGet } from '#records';
import { incidents, isOpen } from './incidents.ts';
import { systems } from './systems.ts';

function figures(): Markup {
  // Decides the line under the number of systems: with 0, it says that all of them keep their data
  // in Russia; otherwise it says how many need fixing.
  const wrong = PD_SYS.filter(({ ok }) => !ok).length;
  // isOpen also colours the rows of the incident list, so this count agrees with the marks there.
  // The tile's main value counts closed incidents as well.
  const open = PD_INC.filter(isOpen).length;
  const { rkn, consents, subj } = PD;
  return html`<div class="kpis">
    ${kpi({ label: 'Оператор ПДн', value: 'В реестре', dl: `№ ${rkn}`, icon: 'shield' })}
    ${kpi({
      label: 'Систем с ПДн',
      value: PD_SYS.length,
      dl: wrong ? `${count(wrong, 'требует', 'требуют', 'требуют')} исправления` : 'все хранят данные в России',
      icon: 'db',
    })}
    ${kpi({
      label: 'Согласия',
      value: pct(percentOf(consents, subj), 0, false),
      dl: `${fmx(consents)} из ${fmx(subj)}, отдельным документом`,
      icon: 'check2',
    })}
    ${kpi({
      label: 'Инциденты',
      value: PD_INC.length,
      dl: count(open, 'открытый', 'открытых', 'открытых'),
      icon: 'alert',
    })}
  </div>`;
}

/** What the law wants of whoever keeps personal data, and how the holding does it. */
const duties = (): [duty: string, state: string][] => [
  ['Уведомление в Роскомнадзор', `Подано, оператор № ${PD.rkn}`],
  ['Политика обработки ПДн', 'Опубликована на сайте и в кабинетах'],
  ['Ответственный за ПДн', `Назначен: ${xGet('ruemp', 'РС-006')?.n ?? PD.resp}`],
  ['Согласия отдельным документом', 'Без предзаполненных галочек, с 1 сентября 2025'],
  ['Трансграничная передача в Казахстан', 'Уведомление подано, передаём только нужное'],
  ['Штрафы за утечку', 'Для юрлиц — от 3 млн ₽, за повторную — оборотные'],
];

/**
 * Takes one pair from duties(), name first and state second. The tile is 'ok' whatever the state
 * says.
 */
const duty = ([name, state]: [string, string]): Markup =>
  item(html`${tile('check', 'ok')}<div><b>${name}</b><small>${state}</small></div>`);

export const personalData = (): Markup => html`${figures()}${systems()}
  <div class="grid">
    ${incidents()}
    ${panel('Обязанности оператора', duties().map(duty), { cls: 'c5', flush: true })}
  </div>`;
