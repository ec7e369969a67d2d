import { deal, type Webhook } from '#data';
import { dateStr, hhmm, toast, untilNextUser } from '#kit';
import { xGet, xUpdate } from '#records';

/** The partner whose server doesn't answer. */
const [SILENT] = deal('D-1042').co.toLowerCase().split(' ');

/** Whether events arrive at an address. */
export const answers = (url: string): boolean => !url.includes(SILENT);

/** Sends an event to see whether the other side answers. */
export function sendTest({ id, url }: Webhook): void {
  toast('Отправляю тестовое событие…', 'info');
  const say = untilNextUser(toast);
  setTimeout(() => {
    // The answer says nothing about an address that was entered meanwhile.
    if (xGet('webhook', id)?.url !== url) return;
    const arrived = answers(url);
    xUpdate('webhook', id, { last: `${arrived ? 200 : 504}, ${dateStr(0)}, ${hhmm(new Date())}` });
    if (arrived) say('Ответ 200 за 84 мс. Подпись проверена');
    else say('Ответ 504 за 10 с: сервер партнёра не отвечает', 'err');
  }, 900);
}
