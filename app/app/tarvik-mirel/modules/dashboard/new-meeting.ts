import { PEOPLE } from '#data';
import { A, btn, closeModal, field, html, inp, isoDay, openModal, sel, toast, topModal, validate } from '#kit';

const PLACES = ['Zoom', 'Google Meet', 'Офис, переговорная «Эльбрус»', 'Офис, 12 этаж'];

const names = (): string[] => PEOPLE.map(({ name }) => name);

A.newMeeting = () =>
  openModal({
    title: 'Новая встреча',
    body: html`<div class="stack">
      ${field('Тема', inp('topic', 'Например, ревью бюджета'))}
      <div class="cards" style="--min:200px">${field('Дата', inp('date', '', isoDay(new Date()), 'date'))}${field('Время', inp('time', '', '18:00', 'time'))}</div>
      ${field('Участники', sel('who', names()))}
      ${field('Где', sel('where', PLACES))}
      <label><input type="checkbox" checked> Mirel подготовит повестку и запишет итоги</label>
    </div>`,
    foot: html`${btn('Отмена', { a: 'closeModal' })}${btn('Назначить', { cls: 'pri', a: 'newMeetingOk' })}`,
  });

A.newMeetingOk = () => {
  if (!validate(topModal()!, [['topic', 'Введите тему встречи']])) return;
  closeModal();
  toast('Встреча назначена, приглашения отправлены');
};
