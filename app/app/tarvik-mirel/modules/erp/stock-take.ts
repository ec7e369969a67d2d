import { PEOPLE, WH } from '#data';
import { A, btn, closeModal, field, html, openModal, optsHTML, S, sel, toast } from '#kit';
import { guard } from '#records';

const CATEGORIES = ['Все категории', 'Электроника', 'Дом', 'Tarvik Café', 'Красота'];

/** The people of the warehouses. */
const keepers = (): string[] => PEOPLE.filter(({ role }) => /склад|кладовщик/i.test(role)).map(({ name }) => name);

A.stockTake = () => {
  if (!guard('sku', 'edit')) return;
  openModal({
    title: 'Инвентаризация',
    sub: 'Сверка фактических остатков со складским учётом',
    size: 'lg',
    body: html`<div class="fields">
      ${field('Склад', sel('stockTakeWh', WH, S.wh))}
      ${field('Категории', sel('stockTakeCat', CATEGORIES))}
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

A.stockTakeOk = () => {
  closeModal();
  toast('Инвентаризация запущена, задания отправлены на телефоны склада');
};
