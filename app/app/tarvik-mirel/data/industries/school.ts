/*
 * Sample data for a school: the timetable of lessons, and the groups with the students listed in
 * their journals. Lessons are dated relative to the current day inside the `daily` callback, while
 * the groups are a fixed list. The two are separate tables that have only the group's name in
 * common, with no id to join them.
 */
import { daily, dateStr, everyDay, type Status, table } from '#kit';

/** A lesson of a group. */
export interface Lesson {
  id: string;
  /** The group. */
  n: string;
  /** The teacher. */
  t: string;
  /**
   * Free text, since a lesson may also be held online.
   */
  room: string;
  date: string;
  /** "18:30" */
  tm: string;
  /** How many students. */
  stud: number;
  /**
   * Planned, held, or called off.
   */
  st: 'plan' | 'done' | 'cancel';
}

export const LESSON_ST: Status<Lesson['st']>[] = [
  ['plan',   'Запланировано', 'info'],
  ['done',   'Проведено',     'ok'],
  ['cancel', 'Отменено',      'err'],
];

/**
 * Values are matched to the column names by position, so both lists have to change together.
 * `stud` is entered by hand, not counted from the students in `SJ_GROUPS`.
 */
export const LESSONS: Lesson[] = daily(() => everyDay(table<Lesson>()(
  ['id',     'n',                               't',                    'room',     'date',     'tm',    'stud', 'st'], [
  ['УР-801', 'Python для начинающих, группа 7', 'Савелий Курилович',    'Ауд. 204', dateStr(0), '18:30', 14,     'plan'],
  ['УР-802', 'Английский B1, группа 3',         'Маргарита Оболенцева', 'Ауд. 101', dateStr(0), '19:00', 9,      'plan'],
  ['УР-803', 'Подготовка к ЕГЭ: математика',    'Вениамин Гладышев',    'Ауд. 305', dateStr(0), '15:00', 22,     'done'],
  ['УР-804', 'Дизайн интерфейсов, интенсив',    'Элина Паршукова',      'Онлайн',   dateStr(1), '11:00', 31,     'plan'],
])));

/** The groups that keep a journal, with their students. */
export const SJ_GROUPS: readonly { n: string; students: readonly string[] }[] = [
  {
    n: 'Python для начинающих, группа 7',
    students: [
      'Алиса Гречко', 'Богдан Ивлиев', 'Василиса Буторина', 'Демид Верхоланцев', 'Захар Ельчанинов',
      'Кира Жигарева', 'Лука Нестругин', 'Мира Растопчина', 'Полина Лапшинова', 'Савва Устьянцев',
    ],
  },
  {
    n: 'Английский B1, вечерняя группа',
    students: [
      'Дарина Сабашникова', 'Елисей Турчин', 'Злата Калинкина', 'Игнат Мещеринов', 'Матвей Овсиенко',
      'Остап Рукавишников', 'Таисия Бахтиярова', 'Тихон Вышеславцев',
    ],
  },
  {
    n: 'Подготовка к ЕГЭ: математика',
    students: [
      'Арина Кострикова', 'Архип Подшивалов', 'Вера Мошкова', 'Всеволод Забелышенский', 'Есения Аксаментова',
      'Леон Любавин', 'Софья Дымова', 'Ян Боголепов', 'Яна Чудинова',
    ],
  },
];
