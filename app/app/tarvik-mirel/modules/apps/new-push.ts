/*
 * Registers the sendPush action, which asks for the title, text and audience of a push
 * notification and confirms it with a message.
 */
import { A, html, toast } from '#kit';
import { guard, xAsk } from '#records';

const AUDIENCES = ['Все пользователи', 'Брошенная корзина, 24 часа', 'Купили 2+ раза за 90 дней'];

A.sendPush = () => {
  if (!guard('app', 'create')) return;
  xAsk({
    title: 'Push-уведомление',
    ok: 'Отправить',
    fields: [
      { k: 'title', l: 'Заголовок', req: 'Введите заголовок', ph: 'Например, Скидка 15% до полуночи' },
      { k: 'text', l: 'Текст', t: 'textarea', rows: 2, ph: 'Короткий текст' },
      { k: 'to', l: 'Аудитория', t: 'select', opts: AUDIENCES, def: AUDIENCES[0] },
      html`<label class="row wide"><input type="checkbox" checked>A/B-тест двух вариантов</label>`,
    ],
    // The message is fixed: the reach it names doesn't depend on the audience chosen.
    onOk: () => toast('Push запланирован, охват около 48 000 устройств'),
  });
};
