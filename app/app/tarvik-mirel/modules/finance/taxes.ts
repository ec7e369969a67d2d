/*
 * Places the tax calendar beside a panel with the results of the assistant's check. The calendar
 * is built from taxDeadlines, while the check has fixed messages, of which only the month's name
 * is computed.
 */
import { taxDeadlines } from '#data';
import { btn, html, item, type Markup, monthName, note, panel, pill, says, tile } from '#kit';
import { can } from '#records';

/**
 * The tone of a deadline sets the colours and the icon: "ok" gets a check mark, all others a
 * calendar.
 */
const calendar = (): Markup =>
  panel(
    'Налоговый календарь',
    taxDeadlines().map(([what, due, state, tone]) =>
      item(html`${tile(tone === 'ok' ? 'check' : 'cal', tone)}
        <div><b>${what}</b><small>Срок: ${due}</small></div>${pill(state, tone)}`),
    ),
    { cls: 'c7', sub: 'Российская Федерация, ФНС', flush: true },
  );

/**
 * The button for requests to suppliers is there only for those who may create documents; the notes
 * do not depend on that.
 */
const check = (): Markup =>
  panel(
    'Проверка Mirel',
    html`<div class="stack">
      ${note('check', `Mirel сверил УПД из ЭДО с банковскими выписками и 1С за ${monthName(-1)}. Расхождений нет.`, 'ok')}
      ${note('alert', 'Два поставщика не прислали счета-фактуры (УПД) на 4,1 млн ₽. Без них НДС к вычету уменьшится.', 'warn')}
    </div>`,
    {
      cls: 'c5 short',
      foot:
        can('doc', 'create') &&
        btn('Отправить запросы поставщикам', {
          cls: 'sm',
          icon: 'send',
          data: says('Запросы на УПД отправлены поставщикам'),
        }),
    },
  );

export const taxes = (): Markup => html`<div class="grid">${calendar()}${check()}</div>`;
