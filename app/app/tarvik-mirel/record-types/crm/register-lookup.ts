/*
 * Checks a company's taxpayer number, shows a waiting dialog, and after `ANSWER` milliseconds puts
 * a summary into it and a line into the company's log. No request is sent: the summary is built
 * from a hash of the number, the company's name and the contacts on record. A missing or invalid
 * number ends the lookup before the dialog opens.
 */
import { CONTACTS, type Company, TAX } from '#data';
import { $, btn, digits, facts, hashStr, html, type Markup, note, openModal, pill, place, toast } from '#kit';
import { innOk, xForm, xLog } from '#records';

/** How long the registers take to answer. */
const ANSWER = 1100;

/** Looks a company up in the registers of the state (as if), by its taxpayer number. */
export function xEgov(company: Company): void {
  const { id } = company;
  const bin = digits(company.bin);
  // A missing number can be put right at once, so the form opens at that field; a wrong one just
  // gets a message.
  if (!bin) {
    toast('Укажите ИНН, чтобы проверить компанию', 'warn');
    xForm('company', id, { focus: 'bin' });
    return;
  }
  if (!innOk(bin)) {
    toast(`ИНН ${bin} не проходит проверку контрольной цифры`, 'err');
    return;
  }
  // A sole trader's number has 12 digits, an organisation's has 10.
  const trader = bin.length === 12;
  const dialog = openModal({
    title: 'Проверка контрагента',
    sub: `ИНН ${bin}`,
    size: 'sm',
    body: html`<div class="row" role="status"><i class="spin"></i>Запрашиваю ${trader ? 'ЕГРИП' : 'ЕГРЮЛ'} ФНС, сервис «Прозрачный бизнес» и Контур.Фокус…</div>`,
    foot: btn('Готово', { cls: 'pri', a: 'closeModal' }),
  });
  setTimeout(() => {
    place($('.body', dialog)!, answer(company, bin));
    const found = trader ? 'ИП действующий' : 'организация действующая';
    xLog('company', id, `Проверено в ФНС и Контур.Фокусе: ${found}`);
  }, ANSWER);
}

/** What the registers say: the same for a number every time. */
function answer({ n }: Company, bin: string): Markup {
  const trader = bin.length === 12;
  // Being derived from the number, the details repeat at each lookup. A hash of 100 gives month 1
  // + 3 = 04 and year 2004 + 5, so 2009-04, and the first tax regime, as 100 divides by 4.
  const h = hashStr(bin);
  const month = String(1 + ((h >> 5) % 12)).padStart(2, '0');
  const found = facts([
    ['Наименование', n],
    trader ? ['ИНН', bin] : ['ИНН / КПП', `${bin} / ${bin.slice(0, 4)}01001`],
    ['Дата регистрации', `${2004 + (h % 19)}-${month}`],
    ['Руководитель', CONTACTS.find((contact) => contact.co === n)?.n ?? 'Не указан'],
    ['Налоговый режим', h % 4 === 0 ? `УСН, НДС ${TAX.ru().usn5r}%` : 'ОСНО, плательщик НДС'],
    ['Риск по Контур.Фокусу', pill('Низкий', 'ok')],
  ]);
  return html`<div class="stack">
    ${note(
      'okc',
      html`<b>${trader ? 'ИП действующий' : 'Организация действующая'}.</b> Задолженности по налогам свыше 3 000 ₽ нет (сведения ФНС), в реестре недобросовестных поставщиков не числится, адрес не массовый.`,
      'ok',
    )}
    ${found}
  </div>`;
}
