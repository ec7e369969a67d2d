/*
 * Shows how the bonus programme goes and lets people change three of its rules. `loyalEdit` opens
 * with the values in force, hands the new ones to `changeLoyalty` and refreshes the page, where
 * `programme` reads them again through `loyalty`.
 */
import { A, count, fmx, html, ic, type Markup, money, panel, stats, toast } from '#kit';
import { changeButton, guardChange, whole, xAsk } from '#records';
import { refresh } from '#shell';
import { changeLoyalty, loyalty } from './loyalty.ts';

/** The bonus programme: how it goes, and its rules. */
export function programme(): Markup {
  const { n, members, earned, spent, acc, pay, burn } = loyalty();
  // The first three lines follow the stored rules, the last is fixed. The reminder 14 days ahead
  // fits, because the dialog takes no term under 30 days.
  const rules = [
    `Начисляем ${fmx(acc, 2)}% от покупки на карту клиента`,
    `Бонусами можно оплатить до ${fmx(pay, 2)}% чека`,
    `Неиспользованные бонусы сгорают через ${count(burn, 'день', 'дня', 'дней')}, за 14 дней придёт напоминание`,
    'Работает на кассах, сайте и в приложении',
  ];
  const figures = stats([
    ['Участников', fmx(members)],
    ['Начислено', money(earned)],
    ['Оплачено бонусами', money(spent)],
  ]);
  return panel(
    `Программа лояльности ${n}`,
    html`<div class="stack">${figures}<ul>${rules.map((rule) => html`<li class="row"><span class="toned ok">${ic('check')}</span><span class="grow">${rule}</span></li>`)}</ul></div>`,
    { cls: 'c6', acts: changeButton('trade', 'Правила', { icon: 'sliders', cls: 'sm', a: 'loyalEdit' }) },
  );
}

A.loyalEdit = () => {
  if (!guardChange('trade')) return;
  const { n, acc, pay, burn } = loyalty();
  xAsk({
    title: `Правила ${n}`,
    ok: 'Сохранить',
    fields: [
      { k: 'acc', l: 'Начисление, % от покупки', t: 'number', req: true, min: 0, max: 20, def: acc },
      { k: 'pay', l: 'Оплата бонусами, до % чека', t: 'number', req: true, min: 0, max: 100, def: pay },
      { k: 'burn', l: 'Сгорание, дней', t: 'number', req: true, min: 30, check: whole, def: burn },
    ],
    onOk(rules) {
      // The keys of the fields are those of the stored rules, so the answers go in as they are; a
      // renamed field would no longer reach its rule. The number of issued certificates stays,
      // since the values are merged.
      changeLoyalty(rules);
      refresh();
      toast('Правила программы обновлены, клиенты получат уведомление');
    },
  });
};
