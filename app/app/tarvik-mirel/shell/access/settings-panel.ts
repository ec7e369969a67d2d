import { btn, html, type Markup, type Piece, panel, seg, sw } from '#kit';
import { MODS } from '../router/modules.ts';
import { UX } from './settings.ts';

const line = (title: string, text: string, control: Piece): Markup =>
  html`<div class="setting"><div class="grow"><b>${title}</b><p>${text}</p></div>${control}</div>`;

const accessPanel = (): Markup =>
  panel(
    'Доступность',
    [
      line(
        'Размер текста',
        'Увеличивает весь интерфейс: текст, кнопки и таблицы',
        seg(
          [100, 110, 125].map((zoom) => [zoom, `${zoom}%`]),
          UX.zoom,
          'uxZoom',
        ),
      ),
      line(
        'Высокая контрастность',
        'Тёмнее текст и границы, заметнее фокус клавиатуры',
        sw(UX.hc, 'sw', { fn: 'uxHc' }, 'Высокая контрастность'),
      ),
      line('Меньше движения', 'Без анимаций и плавных переходов', sw(UX.rm, 'sw', { fn: 'uxRm' }, 'Меньше движения')),
      line(
        'Подчёркивать ссылки',
        'Ссылки отличаются не только цветом',
        sw(UX.ul, 'sw', { fn: 'uxUl' }, 'Подчёркивать ссылки'),
      ),
      line(
        'Выход при бездействии',
        'Перед выходом система предупредит за минуту, черновики сохранятся',
        seg(
          [
            [15, '15 мин'],
            [25, '25 мин'],
            [60, '1 час'],
          ],
          UX.idle,
          'uxIdle',
        ),
      ),
      line(
        'Горячие клавиши',
        'Tab и стрелки работают во вкладках, Esc закрывает окна, ? — список сочетаний',
        btn('Показать', { a: 'shortcuts' }),
      ),
    ],
    { sub: 'Настройки сохраняются в этом браузере' },
  );

// The panel joins the settings' tab for the look of the page, so this file runs after the modules.
const settings = MODS.settings;
if (settings) {
  const inner = settings.render;
  settings.render = (tab) => (tab === 'look' ? html`${inner(tab)}${accessPanel()}` : inner(tab));
}
