/*
 * Builds the accessibility panel from `UX` and hands over the function, not its result, so the
 * values are read whenever it is called. The controls only name their handlers: `uxZoom` and
 * `uxIdle` in `A`, the switches' in `FN`. Those change `UX`, store it and apply it to the page.
 */
import { btn, type Markup, panel, seg, setting, sw } from '#kit';
import { addToTab } from '../router/modules.ts';
import { UX } from './settings.ts';

/**
 * The handlers read the chosen zoom and idle minutes as numbers, so a new choice must be numeric
 * and not 0, or 100 and 25 take its place. With 25 minutes chosen, `watchIdle` warns once 24 have
 * passed and counts down 60 seconds.
 */
const accessPanel = (): Markup =>
  panel(
    'Доступность',
    [
      setting(
        'Размер текста',
        'Увеличивает весь интерфейс: текст, кнопки и таблицы',
        seg(
          [100, 110, 125].map((zoom) => [zoom, `${zoom}%`]),
          UX.zoom,
          'uxZoom',
          {},
          'Размер текста',
        ),
      ),
      setting(
        'Высокая контрастность',
        'Тёмнее текст и границы, заметнее фокус клавиатуры',
        sw(UX.hc, 'sw', { fn: 'uxHc' }, 'Высокая контрастность'),
      ),
      setting(
        'Меньше движения',
        'Без анимаций и плавных переходов',
        sw(UX.rm, 'sw', { fn: 'uxRm' }, 'Меньше движения'),
      ),
      setting(
        'Подчёркивать ссылки',
        'Ссылки отличаются не только цветом',
        sw(UX.ul, 'sw', { fn: 'uxUl' }, 'Подчёркивать ссылки'),
      ),
      setting(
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
          {},
          'Выход при бездействии',
        ),
      ),
      setting(
        'Горячие клавиши',
        'Tab и стрелки работают во вкладках, Esc закрывает окна, ? — список сочетаний',
        btn('Показать', { a: 'shortcuts' }),
      ),
    ],
    { sub: 'Настройки сохраняются в этом браузере' },
  );

// The panel joins the settings' tab for the look of the page, so this file runs after the modules.
addToTab('settings', 'look', accessPanel);
