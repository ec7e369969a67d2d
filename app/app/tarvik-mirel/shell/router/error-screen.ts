/*
 * Builds the panel that takes the place of a screen whose drawing threw, and files an IT request
 * when its report button is pressed. The code and the module's name reach the handler through the
 * button's data, so no state is kept between the two.
 */
import { A, btn, empty, hashStr, html, type Markup, panel, toast } from '#kit';
import { engine } from '../engine.ts';
import type { Module } from './modules.ts';

/** What stands in place of a screen that can't be drawn. The same failure of a module always has the same code. */
export function uxErrHTML({ id, name }: Module, error: unknown): Markup {
  const reason = error instanceof Error ? error.message : String(error);
  // The id is hashed with the message, so the code depends on both. A remainder of 5 gives
  // ERR-10005.
  const code = `ERR-${(hashStr(reason + id) % 90_000) + 10_000}`;
  return panel(
    null,
    empty(
      'alert',
      `Экран «${name}» не загрузился`,
      `Мы уже записали ошибку ${code}. Данные не потеряны: остальные разделы работают.`,
      html`<div class="row">
        ${btn('Повторить', { cls: 'pri', a: 'uxRetry' })}
        ${btn('На главную', { a: 'go', data: { r: 'dashboard' } })}
        ${btn('Сообщить в IT', { a: 'uxReport', data: { code, name } })}
      </div>`,
    ),
  );
}

A.uxReport = ({ dataset: { code, name } }) => {
  const cat = 'Программа или лицензия';
  try {
    // Without an engine this throws too, and the user still gets the code to pass on.
    engine.now!.create('req', {
      t: `Ошибка экрана «${name}» (${code})`,
      dept: 'IT',
      c_it: cat,
      cat,
      pri: 'high',
      desc: `Экран не загрузился. Код ${code}. Браузер: ${navigator.userAgent.slice(0, 80)}`,
    });
    toast(`Заявка в IT создана, код ${code} приложен`);
  } catch (error) {
    console.error('report', error);
    toast(`Заявка не создана. Сообщите в IT код ${code}`, 'err');
  }
};
