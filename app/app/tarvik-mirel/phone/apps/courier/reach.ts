import { html, menuHTML, openPop, says, toast } from '#kit';
import { onDelivery } from './own.ts';

const MESSAGES = [
  'Буду через 10 минут',
  'Я у подъезда, не могу дозвониться',
  'Опаздываю из-за пробки, буду через 20 минут',
  'Оставил у консьержа, как вы просили',
];

/** The way to the customer, as the navigation outside of the app shows it. */
export const NAVIGATE = says('Маршрут построен в Яндекс Навигаторе: 4,2 км, около 14 минут', 'info');

/** Neither side sees the other's number. */
export const CALL = says('Звонок через подменный номер: ваш номер клиенту не виден', 'info');

onDelivery('crSms', ({ id, cust }, button) => {
  const messages = MESSAGES.map((label) => ({ label, icon: 'msg', a: 'crSmsOk', data: { id, t: label } }));
  openPop(button, menuHTML([{ head: html`<b>SMS клиенту</b><p>${cust}</p>` }, ...messages]));
});

onDelivery('crSmsOk', (_, { dataset: { t } }) => toast(`SMS отправлено: «${t}»`));
