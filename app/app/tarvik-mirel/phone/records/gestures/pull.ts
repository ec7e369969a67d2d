import { clamp, html, ic, keepUse, place, toast } from '#kit';
import { mRender } from '../../shell/render.ts';
import type { Drag } from './gestures.ts';

/** How far the list has to come down, and how high the line stands above it that says so. */
const READY = 52;
const MOST = 70;

/** Pulls a list down, which brings it up to date. */
export function pull(line: HTMLElement): Drag {
  let height = 0;
  const say = (text: string, state: string) => {
    if (line.dataset.state === state) return;
    line.dataset.state = state;
    place(line, html`${ic('refresh', 18)}${text}`);
  };
  const close = () => {
    line.style.height = '';
    delete line.dataset.state;
  };
  keepUse(line);
  return {
    move(distance) {
      height = clamp(distance / 2, 0, MOST);
      line.style.height = `${height}px`;
      if (height < READY) say('Потяните, чтобы обновить', 'short');
      else say('Отпустите, чтобы обновить', 'ready');
    },
    end(isDone) {
      if (!isDone || height < READY) return close();
      line.style.height = '48px';
      say('Обновляю…', 'busy');
      setTimeout(() => {
        // Who has gone on to another screen sees nothing of it.
        if (!line.isConnected) return;
        close();
        mRender();
        toast('Данные обновлены');
      }, 650);
    },
  };
}
