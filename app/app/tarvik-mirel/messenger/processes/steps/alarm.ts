/*
 * Defines the process that leads from an alarm to compensation for the damage, along with what its
 * steps do to the records. The steps share one Made object: the first two pass on the incident's
 * id in it, the last two the claim's. They have to run in their order, since the later ones look
 * up a record by the id that an earlier one has stored. Each returns the message that tells what
 * came of it.
 */
import { GPOSTS, GUARDS, PARTY } from '#data';
import { dateStr, inFull } from '#kit';
import { post } from '#record-types/accounting/posting.ts';
import type { Made, Process } from '../process.ts';
import { make, moveOn, need } from './records.ts';

function report(made: Made): string {
  // The id is kept in made because the next step closes this same incident.
  made.inc = make('sinc', {
    t: 'Повреждение витрины на парковке',
    post: GPOSTS[0].id,
    cat: 'Повреждение имущества',
    who: GUARDS[0],
    police: true,
  }).id;
  return `Происшествие ${made.inc} зарегистрировано`;
}

function closeIncident({ inc }: Made): string {
  // What somebody has noted stays.
  moveOn('sinc', inc, 'closed', { act: need('sinc', inc).act || 'Акт составлен, видео приложено' });
  return 'Акт закрыт, видео в деле';
}

function makeClaim(made: Made): string {
  // The day of the next action is 10 days ahead, the same term for an answer that the step's
  // description names.
  made.claim = make('lcase', {
    t: 'Возмещение ущерба: витрина',
    cp: PARTY.mall,
    kind: 'Претензия исходящая',
    sum: 420_000,
    next: dateStr(10),
  }).id;
  return `Претензия ${made.claim} направлена`;
}

/** The money closes the claim. */
function compensate({ claim }: Made): string {
  // The sum and the other party are read from the claim itself, so a change made to it since the
  // step before reaches both the posting and the message.
  const { id, cp, sum } = need('lcase', claim);
  const desc = `Возмещение от ${cp} по претензии ${id}`;
  moveOn('lcase', id, 'settled');
  post({ date: dateStr(0), desc, dt: '51', kt: '76', sum, src: 'Банк', biz: 'security' });
  return `Возмещено ${inFull(sum)}`;
}

/**
 * The order of the steps is the order of the work, and lane is an index into lanes: 0 is
 * "Охранник", 3 is "Финансы". Whoever moves a lane has to renumber the steps.
 */
export const alarm: Process = {
  id: 'alarm',
  n: 'Тревога на объекте → акт и претензия',
  icon: 'siren',
  d: 'От нажатия SOS до акта, претензии и возмещения',
  sla: '1–10 дней',
  lanes: ['Охранник', 'Начальник охраны', 'Юристы', 'Финансы'],
  steps: [
    {
      lane: 0,
      role: 'guard',
      t: 'Нажимает SOS',
      d: 'Тревога с геолокацией, мобильная группа выезжает',
      sys: ['Tarvik Охрана'],
      r: ['portal', 'today'],
      run: report,
    },
    {
      lane: 1,
      role: 'sec',
      t: 'Акт и видео',
      d: 'Фрагмент записи камер прикладывается к акту',
      sys: ['Видеонаблюдение'],
      r: ['guard', 'incidents'],
      run: closeIncident,
    },
    {
      lane: 2,
      role: 'lawyer',
      t: 'Претензия виновнику',
      d: 'Претензия с расчётом ущерба, срок ответа 10 дней',
      sys: ['Юристы'],
      r: ['legal', 'cases'],
      run: makeClaim,
    },
    {
      lane: 3,
      role: 'cfo',
      t: 'Возмещение получено',
      d: 'Деньги разнесены и закрывают претензию',
      sys: ['Банк'],
      r: ['finance', 'banks'],
      run: compensate,
    },
  ],
};
