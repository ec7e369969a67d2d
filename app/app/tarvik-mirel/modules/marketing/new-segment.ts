import {
  $,
  $$,
  A,
  btn,
  closeModal,
  element,
  field,
  fmx,
  focusBack,
  html,
  ibtn,
  inp,
  type Markup,
  note,
  openModal,
  parseNum,
  sel,
  toast,
  topModal,
  validate,
  wayBack,
} from '#kit';
import { freshId, guardChange, guardFields } from '#records';
import { refresh } from '#shell';
import { ownSegments } from './audiences.ts';

const ATTRIBUTES = ['Сумма покупок', 'Число заказов', 'Последний заказ', 'Город', 'Канал', 'Категория'];
const COMPARISONS = ['больше', 'меньше', 'равно', 'не равно'];

/** A condition, to begin with on the number of orders or, as a further one, on the city. */
function segRule(preset = false): Markup {
  const [attribute, comparison, value] = preset ? ['Город', 'равно', 'Москва'] : ['Число заказов', 'больше', '3'];
  const id = freshId('rule');
  return html`<div class="rule">
    ${sel(`${id}-what`, ATTRIBUTES, attribute, html`aria-label="Признак"`)}
    ${sel(`${id}-how`, COMPARISONS, comparison, html`aria-label="Сравнение"`)}
    ${inp(`${id}-value`, '', value, 'text', html`aria-label="Значение"`)}
    ${ibtn('trash', 'segDel', 'Удалить условие')}
  </div>`;
}

A.newSegment = () =>
  guardFields(
    openModal({
      title: 'Новый сегмент',
      sub: 'Условия объединяются через «и»',
      size: 'lg',
      body: html`<div class="stack">
      ${field(html`Название <i>*</i>`, inp('segName', 'Например, Покупали кофе 3+ раза'))}
      <div class="rules">${segRule()}${segRule(true)}</div>
      <div class="row">${btn('Добавить условие', { cls: 'sm', icon: 'plus', a: 'segAdd' })}</div>
      ${note('users', html`<span role="status">В сегмент попадёт примерно <b id="segSize">${fmx(12_480)}</b> клиентов</span>`)}
    </div>`,
      foot: html`${btn('Отмена', { a: 'closeModal' })}${btn('Сохранить сегмент', { cls: 'pri', a: 'segOk' })}`,
    }),
  );

/** The size of a segment is imitated: it is anything between `least` and as much more as `range`. */
function estimate(least: number, range: number): void {
  $('#segSize')!.textContent = fmx(Math.round(least + Math.random() * range));
}

A.segAdd = () => {
  const rule = element(segRule(true));
  $('.rules')!.append(rule);
  $('select', rule)!.focus();
  estimate(4000, 9000);
};

A.segDel = (button) => {
  const rule = button.closest('.rule')!;
  const way = wayBack(rule);
  rule.remove();
  focusBack(way);
  estimate(9000, 20_000);
};

/** How a comparison reads behind its attribute, where that isn't as it is chosen. */
const READS: Record<string, string> = { равно: ':', 'не равно': ': не' };

/** What has been chosen and typed: "Число заказов больше 3, город: Москва". */
const conditions = (): string =>
  $$('.rule')
    .map((rule) => $$<HTMLInputElement>('select, input', rule).map(({ value }) => value.trim()))
    .filter(([, , value]) => value)
    .map(([what, how, value], i) => `${i ? what.toLowerCase() : what}${READS[how] ?? ` ${how}`} ${value}`)
    .join(', ');

A.segOk = () => {
  if (!guardChange('marketing') || !validate(topModal()!, [['segName', 'Введите название']])) return;
  const size = parseNum($('#segSize')!.textContent);
  const name = $<HTMLInputElement>('#segName')!.value.trim();
  ownSegments.set([[name, size, 'Все', 'acc', conditions()], ...ownSegments.get()]);
  closeModal(true);
  refresh();
  toast('Сегмент сохранён, обновляется каждый час');
};
