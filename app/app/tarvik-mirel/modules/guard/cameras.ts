/*
 * Draws the cameras as a grid of buttons and opens one of them in a modal. A button carries only
 * its camera's index in `CAMS`; the `gCam` action reads it back and looks the camera up again, so
 * the order of `CAMS` must not change between drawing and click.
 */
import { CAMS, type Camera } from '#data';
import { A, btn, data, html, ic, type Markup, openModal, says } from '#kit';

/** What stands for the picture of a camera: a tint of its own. */
const picture = (i: number, inside: Markup | false): Markup =>
  html`<span class="picture ${inside && 'off'}" style="--i:${i}">${inside}</span>`;

const noSignal = (text: string): Markup => html`${ic('wifioff', 24)}<span>${text}</span>`;

function camera({ n, on, rec, alarm }: Camera, i: number): Markup {
  // Being off outweighs an alarm here: a dead camera with `alarm` set gets `mute`, though its
  // button still has the class `alarm`.
  const tone = on ? (alarm ? 'err' : 'ok') : 'mute';
  return html`<button type="button" class="camera ${alarm && 'alarm'}"${data({ a: 'gCam', i })}>
    ${picture(i, !on && noSignal('Нет сигнала'))}
    <span class="row"><b class="grow cut dotted ${tone}">${n}</b>${rec && html`<span class="tag">REC</span>`}</span>
  </button>`;
}

export const cameras = (): Markup => html`<div class="cards" style="--min:max(200px, 30%)">${CAMS.map(camera)}</div>`;

A.gCam = ({ dataset }) => {
  // Dataset values are strings, so "3" becomes 3 before it serves as index and tint.
  const i = Number(dataset.i);
  const { n, on } = CAMS[i];
  // Taken once, as the modal opens, and shown only for a camera that is on.
  const stamp = html`<time>${new Date().toLocaleString('ru-RU')}</time>`;
  openModal({
    title: n,
    sub: on ? 'Прямая трансляция' : 'Камера недоступна',
    size: 'lg',
    body: html`<div class="camera">${picture(i, !on && noSignal('Нет сигнала с 03:14. Mirel создал заявку в IT'))}${on && stamp}</div>`,
    foot: html`
      ${btn('Архив за сутки', { icon: 'history', data: says('Архив открыт: доступно 30 дней записи', 'info') })}
      ${btn('Сохранить фрагмент', { icon: 'download', data: says('Фрагмент 10 минут сохранён в карточку происшествия') })}
      <span class="grow"></span>
      ${btn('Тревога', { cls: 'danger', icon: 'alert', data: says('Тревога передана мобильной группе', 'err') })}`,
  });
};
