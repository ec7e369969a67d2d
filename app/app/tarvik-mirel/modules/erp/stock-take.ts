/*
 * Runs the start of a stock count in two steps that meet only through the dialog's field names.
 * The first action checks the right to create and opens the form; the second reads that form,
 * collects the matching items and creates an "invent" record with the status "count". Then it
 * closes the loop for the user with a toast and opens the new record.
 */
import { PEOPLE, SKU_CAT, SKUS, WH } from '#data';
import {
  $,
  A,
  btn,
  closeModal,
  dateStr,
  field,
  formVals,
  html,
  openModal,
  optsHTML,
  S,
  sel,
  toast,
  topModal,
  validate,
} from '#kit';
import { guard, xCreate, xOpen } from '#records';

/**
 * Means no narrowing by category: itemsOf compares against this very string, so it must not equal
 * the name of a real category.
 */
const ALL = 'Все категории';

/** The people of the warehouses. */
const keepers = (): string[] => PEOPLE.filter(({ role }) => /склад|кладовщик/i.test(role)).map(({ name }) => name);

/** What goes to whoever counts, by the way in which that is done. */
const SENT = {
  tsd: 'задания отправлены на ТСД кладовщиков',
  app: 'задания отправлены на телефоны склада',
  '1c': 'остатки бухгалтерии запрошены в 1С',
};

A.stockTake = () => {
  if (!guard('invent', 'create')) return;
  openModal({
    title: 'Инвентаризация',
    sub: 'Сверка фактических остатков со складским учётом',
    size: 'lg',
    body: html`<div class="fields">
      ${field('Склад', sel('stockTakeWh', WH, S.wh))}
      ${field('Категории', sel('stockTakeCat', [ALL, ...SKU_CAT]))}
      <div class="field wide">
        <span class="fl">Способ</span>
        ${optsHTML(
          'stockTakeBy',
          [
            ['tsd', 'Сканер ТСД', 'Сотрудники сканируют штрихкоды', 'scan'],
            ['app', 'Мобильное приложение', 'Камера телефона и Mirel', 'phone'],
            ['1c', 'Выгрузка из 1С', 'Сравнить с бухгалтерией', 'db'],
          ],
          'app',
        )}
      </div>
      ${field('Ответственный', sel('stockTakeWho', keepers()))}
    </div>`,
    foot: html`${btn('Отмена', { a: 'closeModal' })}${btn('Начать инвентаризацию', { cls: 'pri', a: 'stockTakeOk' })}`,
  });
};

/** The items of a warehouse that are to be counted. */
const itemsOf = (wh: string, category: string) =>
  SKUS.filter((item) => item.wh === wh && (category === ALL || item.cat === category)).map(({ sku }) => ({ sku }));

// A choice without any matching items leaves the dialog open with the error at the category, and
// no record comes about. The values of the radio options must be keys of SENT, because the chosen
// one is looked up there for the toast.
A.stockTakeOk = () => {
  const dialog = topModal()!;
  const { stockTakeWh: wh, stockTakeCat: category, stockTakeWho: who } = formVals(dialog);
  const items = itemsOf(wh, category);
  if (!validate(dialog, [['stockTakeCat', 'На этом складе таких товаров нет', () => items.length > 0]])) return;
  const by = $<HTMLInputElement>('[name=stockTakeBy]:checked', dialog)!.value as keyof typeof SENT;
  closeModal();
  const { id } = xCreate('invent', {
    date: dateStr(0),
    wh,
    zone: category === ALL ? 'Весь склад' : category,
    who,
    items,
    st: 'count',
  });
  toast(`Инвентаризация запущена, ${SENT[by]}`);
  xOpen('invent', id);
};
