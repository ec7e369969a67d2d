import { type Contractor, RU_EAEU, ruOrg, TAX, type Worker } from '#data';
import { dDiff, fmtD, parseRu, spokenDay, today0 } from '#kit';
import { isRecent } from '#record-types/term.ts';
import { ofRecord } from '#records';
import type { Finding } from '../findings.ts';

export const isForeign = ({ cit }: Worker): boolean => cit !== 'Россия';
export const isOfUnion = ({ cit }: Worker): boolean => RU_EAEU.includes(cit);

/** Whether somebody still works for us: nobody does for a company that is closed. */
export const isEmployed = ({ st, org }: Worker): boolean => st !== 'fired' && ruOrg(org).st !== 'closed';

/** The ministry has to hear within three working days that a foreigner was hired. Returns the last one, if the day is known. */
function lastToNotify({ hire }: Worker): Date | null {
  const hired = parseRu(hire);
  return hired && TAX.ruWdAdd(hired, 3);
}

const isPast = (day: Date | null): boolean => !!day && day < today0();

/** How the notice to the ministry stands today. */
export function noticeNow(r: Worker): Worker['mvd'] {
  if (!isForeign(r)) return 'na';
  if (r.mvd === 'sent') return 'sent';
  if (r.st === 'fired') return 'na';
  return isPast(lastToNotify(r)) ? 'late' : 'due';
}

function notice(r: Worker): Finding {
  const last = lastToNotify(r);
  const until = last ? ` до ${spokenDay(last)}` : '';
  return [
    isPast(last) ? 'err' : 'warn',
    `Уведомить МВД о приёме${until}: срок 3 рабочих дня, штраф для юрлица до 1 млн ₽`,
  ];
}

const findings = ofRecord((r: Worker): Finding[] => {
  const found: Finding[] = [];
  const left = dDiff(r.docTo) ?? Infinity;
  if (isForeign(r) && r.mvd !== 'sent') found.push(notice(r));
  if (r.doc === 'Патент' && left < 0)
    found.push(['err', 'Патент истёк — отстранить от работы и уведомить МВД о расторжении договора']);
  else if (r.doc === 'Патент' && left < 30)
    found.push(['warn', `Патент истекает ${fmtD(r.docTo)}: продлить или оплатить авансовый платёж`]);
  if (r.pos === 'Охранник' && isForeign(r))
    found.push(['err', 'Частным охранником может быть только гражданин России — перевести на другую должность']);
  if (r.doc === 'Удостоверение охранника' && left < 45)
    found.push(['warn', `Удостоверение охранника истекает ${fmtD(r.docTo)}`]);
  if (r.efs !== 'sent') found.push(['warn', 'ЕФС-1 о приёме не отправлена в СФР']);
  if (r.mil && !isForeign(r) && isRecent(r.hire, 14))
    found.push(['info', 'Воинский учёт: сообщить в военкомат о приёме в течение 2 недель']);
  return found;
});

/** What has to be done about somebody whom a company employs. */
export const ruEmpIss = (r: Worker): Finding[] => (isEmployed(r) ? findings(r) : []);

/** Why somebody self-employed may not be paid as such, or not for long. */
export const smeRisk = ofRecord(({ st, former, reg, mo, miss }: Contractor): Finding[] => {
  const found: Finding[] = [];
  if (st === 'lost') found.push(['err', 'Снят с учёта как самозанятый — выплаты остановлены']);
  if (former) found.push(['err', 'Был нашим сотрудником меньше 2 лет назад — платить как самозанятому нельзя']);
  if (reg && mo >= 6)
    found.push(['warn', `Работает на нас ${mo} мес. подряд по графику — риск переквалификации в трудовые отношения`]);
  if (miss) found.push(['warn', 'Нет чека «Мой налог» за последнюю выплату']);
  return found;
});
