import { $, inSentence, S, sum } from '#kit';
import { ENT, PER } from '#records';
import { navGroups } from '#shell';
import { pCreatable } from '../frame/create-menu.ts';
import { curPersona } from '../personas/person.ts';
import { homeOf } from '../switching/home.ts';

/** What is shown, by its selector, and what is said of it. */
export type TourStep = readonly [target: string, title: string, text: string];

/** The element that a step shows, unless it is hidden or lies beside the window. */
export function targetOf([selector]: TourStep): HTMLElement | undefined {
  const el = $(selector);
  const { width, left, right } = el?.getBoundingClientRect() ?? new DOMRect();
  return el?.checkVisibility() && width > 0 && right > 0 && left < innerWidth ? el : undefined;
}

/** The tour of the page around the screens, as far as the user has it in sight. */
export function tourSteps(): TourStep[] {
  const active = PER();
  const { n } = curPersona();
  const count = sum(navGroups().map(([, { length }]) => length));
  const made = active && pCreatable(active).map((type) => inSentence(ENT[type]!.one));
  // Elsewhere another screen stands where the persona's main one would be shown.
  const isHome = S.route === homeOf(active)[0];
  const steps: TourStep[] = [
    [
      '#side nav',
      'Ваше меню',
      active
        ? `Только разделы роли «${n}»: ${count}. Группы сворачиваются по клику на заголовок. Значок глаза — раздел только для просмотра.`
        : 'Все разделы холдинга, сгруппированные по подразделениям. Группы сворачиваются по клику на заголовок.',
    ],
    ...(isHome
      ? [
          [
            '#view .page-head',
            'Главный экран роли',
            active
              ? `Стартовый экран роли «${n}» — здесь самое важное на сегодня.`
              : 'Командный центр: выручка, деньги, риски и решения по всем бизнесам.',
          ] as const,
        ]
      : []),
    [
      '#top .role-chip',
      'Роль',
      `Вы работаете как «${n}». Здесь можно посмотреть систему глазами любого сотрудника, клиента или поставщика.`,
    ],
    [
      '#top .search',
      'Поиск и команды',
      'Ctrl K: найти раздел, запись или выполнить команду. Видны только данные, доступные вашей роли.',
    ],
    [
      '#top [data-a=quickCreate]',
      'Создать',
      `Новая запись в один клик: ${made ? made.slice(0, 4).join(', ') : 'сделку, задачу, счёт, сервер и другие записи'}.`,
    ],
    [
      '#bell',
      'Уведомления',
      'События вашей роли: заказы, заявки, согласования и тревоги. Важные дублируются в приложение и Telegram.',
    ],
    [
      '#top [data-a=toggleCop]',
      'Mirel',
      'AI-помощник видит только ваши данные. Спросите о цифрах или поручите задачу: Ctrl J.',
    ],
    ['#top [data-a=helpOpen]', 'Справка', 'Подсказки по текущему разделу и права вашей роли. Клавиша F1.'],
  ];
  return steps.filter(targetOf);
}
