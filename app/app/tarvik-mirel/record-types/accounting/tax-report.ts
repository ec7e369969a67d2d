import { TAXCAL, type TaxReport, TX_ST, taxCalendar } from '#data';
import { daily, fmtD, html, inFull, sameDay, type Tone, toast, untilNextUser } from '#kit';
import { byItself, ent, fileStamp, lic, saveFile, whenLoaded, xGet, xNotify, xUpdate } from '#records';
import { isDue } from '../term.ts';

/** Whether it still has to go to the tax service. */
export const isToSend = ({ st }: TaxReport): boolean => st === 'draft' || st === 'ready';

function tone({ st, due }: TaxReport): Tone {
  if (st === 'accepted') return 'ok';
  return isDue(due, 10) ? 'warn' : 'acc';
}

ent<TaxReport>({
  type: 'taxrep',
  one: 'Налоговая отчётность',
  many: 'Налоговая отчётность',
  acc: 'отчётность',
  forms: ['форма', 'формы', 'форм'],
  nw: 'Новая форма',
  icon: 'file',
  route: 'accounting',
  tab: 'taxes',
  noImport: true,
  noDup: true,

  rows: () => TAXCAL,
  newId: () => `tx${Date.now().toString(36)}`,
  blank: { st: 'draft' },
  tk: 'form',
  sub: (r) => `${r.period} · ${r.biz} · срок ${fmtD(r.due)}`,
  lead: lic(tone, 'file'),

  fields: [
    { k: 'form', l: 'Форма', req: true, max: 120, w: 2 },
    { k: 'period', l: 'Период', req: true },
    { k: 'biz', l: 'Налогоплательщик', def: 'Холдинг' },
    { k: 'due', l: 'Срок сдачи', t: 'date', req: true, due: true, doneIf: (r) => !isToSend(r) },
    { k: 'sum', l: 'Сумма к уплате', t: 'money', min: 0, fmt: inFull },
    { k: 'st', l: 'Статус', t: 'select', opts: TX_ST, def: 'draft', ro: true },
  ],

  cols: [{ k: 'form', w: 280 }, 'period', 'biz', 'due', 'sum', 'st'],
  sort: { k: 'due', dir: 'asc' },

  status: { k: 'st' },
  acts: [
    { l: 'Проверить с Mirel', icon: 'spark', primary: true, when: isToSend, run: verify },
    { l: 'Подписать УКЭП и отправить', icon: 'signature', cls: 'okfill', primary: true, when: (r) => r.st === 'ready', to: 'sent' },
    { l: 'Скачать XML', icon: 'download', perm: 'view', run: saveXml },
  ],

  later: { accept: { ms: 2200, when: (r) => r.st === 'sent', run: accept } },
  file: 'налоговая отчётность',
});

/** The forms as the calendar has them today. */
const FORMS = daily(() => structuredClone(TAXCAL));

/** Whether people have changed a form and still have to send it. */
function isInWork(r: TaxReport): boolean {
  const before = taxCalendar(new Date(`${r.term}T00:00`)).find(({ id }) => id === r.id);
  const isSame = before && r.st === before.st && r.sum === before.sum && sameDay(r.due, before.due);
  return isToSend(r) && !isSame;
}

/**
 * What people did with a form was for its deadline of then. Once the calendar has come to the next one, the form begins anew,
 * unless that one is still in work.
 */
whenLoaded(() => {
  for (const form of FORMS) {
    const r = xGet('taxrep', form.id);
    if (r && r.term !== form.term && !isInWork(r)) Object.assign(r, form);
  }
});

/** The assistant compares the form with the journal. */
function verify({ id }: TaxReport): void {
  toast('Mirel сверяет форму с журналом проводок…', 'info');
  const say = untilNextUser(toast);
  setTimeout(() => {
    const r = xGet('taxrep', id);
    // Meanwhile it may have been sent, or deleted.
    if (!r || !isToSend(r)) return;
    byItself(() => xUpdate('taxrep', id, { st: 'ready' }, { who: 'Mirel' }));
    say(
      /^300|НДС/.test(r.form)
        ? 'Найдено расхождение 412 000 ₽: счёт-фактура в составе УПД-88412 не отражён в книге покупок. Исправлено автоматически'
        : 'Ошибок не найдено, форма готова к отправке',
    );
  }, 900);
}

/** The tax service confirms that it has the form. */
function accept({ id, form, period }: TaxReport): void {
  xUpdate('taxrep', id, { st: 'accepted' });
  xNotify({ ic: 'check2', sev: 'ok', kind: 'sys', t: `ФНС приняла: ${form}`, d: period, route: 'accounting' });
  toast('ФНС: получена квитанция о приёме, отчётность принята');
}

function saveXml({ form, period, biz, sum }: TaxReport): void {
  const xml = html`<?xml version="1.0" encoding="UTF-8"?>
<report form="${form}" period="${period}">
  <payer>${biz}</payer>
  <sum>${Math.round(sum || 0)}</sum>
</report>
`;
  saveFile(`${form.split(/\s/)[0]}-${fileStamp()}.xml`, xml.text);
}
