/*
 * Draws the staff tab: four figures, a note on the rules, then the lists of workers and of
 * contractors. The figures are counted anew from `xRows` at each call and use the same finding
 * functions as the lists, so a finished task shows in both after a redraw.
 */
import { workingCompanies } from '#data';
import { count, fmx, html, kpi, type Markup, note } from '#kit';
import { xRows, xView } from '#records';
import { isPressing } from '../findings.ts';
import { isEmployed, isForeign, isOfUnion, ruEmpIss, smeRisk } from './findings.ts';

function figures(): Markup {
  // Those dismissed and those of closed companies are dropped first, and the later counts of
  // workers start from this list. Of ten workers with one dismissed, nine remain for every figure
  // on them.
  const workers = xRows('ruemp').filter(isEmployed);
  const foreign = workers.filter(isForeign);
  // Contractors are not narrowed down: one with the status 'lost' still counts in the total and,
  // by `smeRisk`, among those with risks.
  const contractors = xRows('rusme');
  // Taken from `foreign`, so this figure is a part of the one it stands beside.
  const patents = foreign.filter(({ doc }) => doc === 'Патент');
  return html`<div class="kpis">
    ${kpi({
      label: 'Сотрудников в России',
      value: workers.length,
      dl: `в ${count(workingCompanies().length, 'юрлице', 'юрлицах', 'юрлицах')} (демо-выборка)`,
      icon: 'users',
    })}
    ${kpi({
      label: 'Иностранцы',
      value: foreign.length,
      dl: `${fmx(foreign.filter(isOfUnion).length)} из ЕАЭС, ${fmx(patents.length)} по патенту`,
      icon: 'globe',
    })}
    ${kpi({
      label: 'Требуют действий',
      value: workers.filter((r) => isPressing(ruEmpIss(r))).length,
      dl: 'МВД, патенты, удостоверения',
      icon: 'alert',
    })}
    ${kpi({
      label: 'Самозанятые с рисками',
      value: contractors.filter((r) => smeRisk(r).length).length,
      dl: `из ${count(contractors.length, 'исполнителя', 'исполнителей', 'исполнителей')}`,
      icon: 'user',
    })}
  </div>`;
}

/**
 * Calls `figures` inside the function, because a markup built once at load would keep old numbers.
 */
export const staff = (): Markup => html`${figures()}
  ${note(
    'info',
    'Граждане Казахстана, Кыргызстана, Беларуси и Армении работают без патента, но о приёме и увольнении любого иностранца МВД уведомляем в течение 3 рабочих дней. Трудовые книжки электронные: сведения о приёме — в ЕФС-1. Договоры подписываются в кадровом ЭДО через Госуслуги.',
    'info',
  )}
  ${xView('ruemp')}
  ${xView('rusme', {
    title: 'Самозанятые исполнители Tarvik Staff',
    sub: 'Проверка статуса в ФНС, чеки «Мой налог» и риски переквалификации',
  })}`;
