/*
 * Registers the click handlers that open and confirm two sheets of the guard's shift: coming to
 * the post and ending the shift. Each opening handler puts the name of its confirming handler on
 * the foot button, and the confirming one looks the shift up again before it writes. Coming also
 * sends the senior a notice.
 */
import { gpostN } from '#data';
import { A, btn, closeModal, formVals, html, openModal, qrSVG, toast, topModal, txa, verb } from '#kit';
import { comeToPost, hasCome, isAwaited } from '#record-types/guard/shift.ts';
import { guardFields, xGet, xNotify, xSetStatus, xUpdate } from '#records';
import { mRow } from '../../shell/parts.ts';
import { gPost, gSenior, gShift } from './own.ts';

A.gCheckin = () => {
  const post = gPost();
  openModal({
    title: 'Отметка на посту',
    sub: post?.n,
    body: html`<div class="stack">
      <div class="m-code">${qrSVG(post?.id ?? '', 176, 'QR-код на стойке')}</div>
      <div>
        ${mRow({ icon: 'check', tone: 'ok', title: 'Геолокация подтверждена', sub: '8 м от поста, точность 5 м' })}
        ${mRow({ icon: 'check', tone: 'ok', title: 'Лицо совпадает с профилем', sub: 'Проверка Face ID' })}
      </div>
    </div>`,
    foot: btn('Подтвердить начало смены', { cls: 'pri', a: 'gCheckinOk' }),
  });
};

A.gCheckinOk = () => {
  closeModal();
  // The shift is read again here, since it may have stopped being awaited while the sheet was
  // open.
  const r = gShift();
  if (!r || !isAwaited(r)) return void toast('На эту смену уже не отметиться', 'warn');
  const isLate = comeToPost(r);
  const senior = gSenior();
  if (senior)
    xNotify({
      ic: 'shield',
      sev: isLate ? 'warn' : 'ok',
      t: `${r.who} ${verb(r.who, 'вышел', 'вышла')} на пост${isLate ? ' с опозданием' : ''}`,
      d: `${gpostN(r.post)}, отметка в ${r.chk}`,
      route: 'portal',
      to: senior.id,
    });
  if (isLate) toast('Смена начата с опозданием. Старший смены получил отметку', 'warn');
  else toast(`Смена начата в ${r.chk}. Хорошего дежурства!`);
};

/**
 * Both boxes start ticked, so an untouched form reports nothing unusual; gEndOk adds a phrase only
 * for a box that was cleared.
 */
const tick = (id: string, label: string, sub?: string) =>
  html`<label class="item"><input type="checkbox" id="${id}" checked><div><b>${label}</b>${sub && html`<small>${sub}</small>`}</div></label>`;

// The shift's id travels in the sheet's data, so gEndOk finishes the shift that the sheet was
// opened for, whatever gShift gives by then.
A.gEnd = () =>
  guardFields(
    openModal({
      title: 'Завершить смену',
      sub: 'Короткий отчёт уйдёт начальнику охраны',
      noFocus: true,
      data: gShift()?.id,
      body: html`<div class="stack">
        <div>${tick('gCalm', 'Происшествий не было')}${tick('gHanded', 'Пост передан сменщику', 'Ключи, рация, журнал')}</div>
        ${txa('gNote', 'Комментарий к смене', '', 3, html`aria-label="Комментарий к смене"`)}
      </div>`,
      foot: btn('Завершить', { cls: 'pri', a: 'gEndOk' }),
    }),
  );

A.gEndOk = () => {
  const sheet = topModal()!;
  const { gNote, gCalm, gHanded } = formVals<{ gNote: string; gCalm: boolean; gHanded: boolean }>(sheet);
  closeModal(true);
  const r = xGet('gshift', sheet.data);
  if (!r) return;
  // The unticked boxes become sentences after the comment: "Тихо" with gHanded cleared gives
  // "Тихо. Пост не передан сменщику". Blank and false parts drop out, and if nothing is left the
  // earlier note is kept.
  const report = [gNote, !gCalm && 'Были происшествия', !gHanded && 'Пост не передан сменщику'].filter(Boolean);
  const note = report.join('. ') || r.note;
  const said = 'Смена завершена. Отчёт отправлен';
  if (hasCome(r)) return xSetStatus('gshift', r.id, 'done', { extra: { note }, said: [said] });
  // A night has ended by itself while the guard was writing.
  xUpdate('gshift', r.id, { note });
  toast(said);
};
