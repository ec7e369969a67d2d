import { html, type Markup, note } from '#kit';
import { xRows, xView } from '#records';
import { lacksErid } from './advert.ts';

/** Names what may not be shown, and says how that comes in order. */
function unlabelled(): Markup | false {
  const names = xRows('ruad')
    .filter(lacksErid)
    .map(({ n }) => n);
  return (
    !!names.length &&
    note(
      'ban',
      html`<b>Нельзя размещать без ERID:</b> ${names.join(', ')}. Каждый креатив регистрируем в ОРД, получаем токен ERID и ставим пометку «Реклама» с рекламодателем; отчёт об исполнении — в ОРД до 30-го числа следующего месяца.`,
      'err',
    )
  );
}

export const adverts = (): Markup => html`${unlabelled()}${xView('ruad')}`;
