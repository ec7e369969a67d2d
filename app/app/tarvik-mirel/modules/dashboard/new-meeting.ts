/*
 * Opens a form for a new meeting and confirms it with a message. The form is described as a list
 * of fields for xAsk, with one piece of plain markup among them for the checkbox.
 */
import { PEOPLE } from '#data';
import { A, dateStr, html, toast } from '#kit';
import { xAsk } from '#records';

/**
 * The first place is the one chosen when the form opens.
 */
const PLACES = ['Zoom', 'Google Meet', 'Офис, переговорная «Эльбрус»', 'Офис, 12 этаж'];

A.newMeeting = () => {
  // Read at each opening, so the list follows PEOPLE; its first name is chosen beforehand.
  const names = PEOPLE.map(({ name }) => name);
  xAsk({
    title: 'Новая встреча',
    size: 'lg',
    ok: 'Назначить',
    fields: [
      { k: 'topic', l: 'Тема', req: 'Введите тему встречи', w: 2, ph: 'Например, ревью бюджета' },
      { k: 'date', l: 'Дата', t: 'date', req: true, def: dateStr(0) },
      { k: 'time', l: 'Время', t: 'time', req: true, def: '18:00' },
      { k: 'who', l: 'Участники', t: 'select', opts: names, req: true, def: names[0] },
      { k: 'where', l: 'Где', t: 'select', opts: PLACES, req: true, def: PLACES[0] },
      html`<label class="wide"><input type="checkbox" checked> Mirel подготовит повестку и запишет итоги</label>`,
    ],
    onOk: () => toast('Встреча назначена, приглашения отправлены'),
  });
};
