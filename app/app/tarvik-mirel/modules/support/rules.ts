/*
 * Shows the response times and the automatic rules of support and lets people change them. The
 * constants are the defaults; changes are kept separately in terms and switched and win over the
 * defaults when drawn. Times are saved together with a button, while a rule is saved as soon as it
 * is switched.
 */
import { A, FN, formVals, html, inp, type Markup, panel, pill, setting, type Tone, tableHTML, toast } from '#kit';
import { changeButton, changeSwitch, demoValue, guardChange, mayChange } from '#records';
import { refresh } from '#shell';

/** How soon a request of a priority has to be answered and settled. */
type Term = [priority: string, tone: Tone, answer: string, settled: string];

const TERMS: Term[] = [
  ['Срочно', 'err', '15 мин', '4 ч'],
  ['Высокий', 'warn', '30 мин', '8 ч'],
  ['Обычный', 'info', '2 ч', '24 ч'],
  ['Низкий', 'mute', '8 ч', '72 ч'],
];

/**
 * Changes are stored under the position in this list, so a rule put in the middle would take over
 * the stored state of the one it pushes down.
 */
const RULES: [rule: string, on: boolean][] = [
  ['Передавать человеку, если клиент недоволен', true],
  ['Эскалировать срочные в Telegram дежурному', true],
  ['Автоматически закрывать через 48 ч без ответа', true],
  ['Разрешить AI оформлять возврат до 50 000 ₽', true],
  ['Отвечать ночью только через AI', false],
];

/** What people have changed of both. */
const terms = demoValue<Record<string, string>>('slaTerms', {});
const switched = demoValue<Record<string, boolean>>('slaRules', {});

/**
 * k is the position in a Term, 2 for the answer and 3 for the solution. With the row number it
 * makes the field's id: sla20 is the first answer for "Срочно", sla31 the solution for "Высокий".
 */
const column = (l: string, k: 2 | 3) => ({
  l,
  r(row: Term, i: number) {
    const id = `sla${k}${i}`;
    const term = terms.get()[id] ?? row[k];
    // Whoever may not change the settings gets plain text instead of a field.
    return mayChange('support') ? inp(id, '', term, 'text', html`aria-label="${l}: ${row[0]}"`) : term;
  },
});

export const rules = (): Markup => html`<div class="grid">
  ${panel(
    'Сроки ответа',
    tableHTML(
      [
        { l: 'Приоритет', r: ([priority, tone]) => pill(priority, tone) },
        column('Первый ответ', 2),
        column('Решение', 3),
      ],
      TERMS,
    ),
    { cls: 'c6', flush: true, acts: changeButton('support', 'Сохранить', { cls: 'sm', a: 'slaSave' }) },
  )}
  ${panel(
    'Правила',
    RULES.map(([rule, on], i) =>
      setting(
        rule,
        '',
        changeSwitch('support', switched.get()[i] ?? on, ['Включено', 'Выключено'], { fn: 'slaRule', i }, rule),
      ),
    ),
    { cls: 'c6' },
  )}
</div>`;

A.slaSave = (button) => {
  if (!guardChange('support')) return;
  // This replaces the whole stored record. Nothing is lost, as the panel holds the fields of both
  // columns for every row.
  terms.set(formVals(button.closest('.panel')!));
  toast('Сроки SLA сохранены');
};

FN.slaRule = (on: boolean, { dataset }) => {
  if (guardChange('support')) {
    // The copy keeps the other rules' states. dataset.i is a string, but it names the same key as
    // the number used when drawing.
    switched.set({ ...switched.get(), [dataset.i!]: on });
    toast(on ? 'Правило включено' : 'Правило выключено', on ? 'ok' : 'info');
  }
  // Runs after a refusal too, so that the switch is drawn from the stored state again.
  refresh();
};
