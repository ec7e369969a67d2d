/*
 * Lists the backup jobs with their last run, size, place and status, and offers to start or
 * restore them. The rows are built anew on each draw, as they depend on the clock and on which
 * servers there are. Whoever may not edit servers sees the table without its buttons.
 */
import { HOST } from '#data';
import {
  A,
  btn,
  confirmBox,
  dateStr,
  html,
  type Markup,
  named,
  panel,
  pill,
  says,
  type Tone,
  tableHTML,
  tile,
  toast,
} from '#kit';
import { can, guard, xGet } from '#records';

/**
 * The times and the size are finished text, shown as they are and not meant for arithmetic. `tone`
 * colours both the icon and the status, so it has to suit `st`.
 */
interface Job {
  name: string;
  when: string;
  last: string;
  size: string;
  to: string;
  st: string;
  tone: Tone;
  icon: string;
}

/**
 * Servers can be missing from the list, so whatever names one asks here first.
 */
const isThere = (id: string): boolean => !!xGet('server', id);

/** When something that runs every so many hours has last done so. */
function lastRun(hours: number): string {
  // Rounds the hour down to a multiple of `hours`, counted from midnight by the local clock. With
  // 6 hours at 14:20, 14 % 6 is 2, which gives 12:00; at 05:00 it gives 00:00. This fits intervals
  // that divide a day evenly, and the result always lies within today.
  const now = new Date().getHours();
  return `сегодня, ${String(now - (now % hours)).padStart(2, '0')}:00`;
}

/**
 * Its place is a dash when the backup server isn't in the list.
 */
const ofDatabase = (): Job => ({
  name: `PostgreSQL ${HOST.db}`,
  when: 'Каждый день в 03:00, хранить 30 дней',
  last: 'вчера, 03:00',
  size: '412 ГБ',
  to: isThere(HOST.backup) ? `${HOST.backup} (Hetzner)` : '—',
  st: 'Пропущен сегодня',
  tone: 'err',
  icon: 'db',
});

/**
 * A function and not a constant: `lastRun` and `dateStr` have to be asked at each draw, or the
 * times would stay those of the first load.
 */
const others = (): Job[] => [
  {
    name: 'Медиафайлы S3',
    when: 'Каждые 6 часов',
    last: lastRun(6),
    size: '2,4 ТБ',
    to: 'Yandex Object Storage',
    st: 'Успешно',
    tone: 'ok',
    icon: 'image',
  },
  {
    name: 'Kubernetes etcd',
    when: 'Каждый час',
    last: lastRun(1),
    size: '1,2 ГБ',
    to: 'S3, Франкфурт',
    st: 'Успешно',
    tone: 'ok',
    icon: 'network',
  },
  {
    name: 'ClickHouse BI',
    when: 'Раз в неделю',
    last: dateStr(-4),
    size: '1,8 ТБ',
    to: 'Yandex Object Storage',
    st: 'Успешно',
    tone: 'ok',
    icon: 'chart',
  },
];

/**
 * `false` leaves the cell empty. The job's name goes along as `n`, which the question before a
 * restore shows.
 */
const buttons = ({ name }: Job): Markup | false =>
  can('server', 'edit') &&
  html`<div class="acts">
    ${btn('Запустить', { cls: 'sm', icon: 'play', title: 'Запустить', data: says(`Резервное копирование «${name}» запущено`, 'info'), about: name })}
    ${btn('Восстановить', { cls: 'ghost sm', icon: 'undo', title: 'Восстановить', a: 'restoreAsk', data: { n: name }, about: name })}
  </div>`;

/**
 * Without the database server, both its row and the button that switches its backups are gone.
 * Without the backup server, the message leaves out until when the switch holds.
 */
export const backups = (): Markup =>
  panel(
    'Резервное копирование',
    tableHTML(
      [
        { l: 'Задание', cls: 'cut', r: ({ name, when, icon, tone }) => named(tile(icon, tone), name, when) },
        { l: 'Последний запуск', k: 'last' },
        { l: 'Размер', k: 'size', num: true },
        { l: 'Хранилище', cls: 'extra', k: 'to' },
        { l: 'Статус', r: ({ st, tone }) => pill(st, tone) },
        { l: '', r: buttons },
      ],
      [...(isThere(HOST.db) ? [ofDatabase()] : []), ...others()],
    ),
    {
      flush: true,
      sub: 'Проверка восстановления — каждый понедельник',
      acts:
        can('server', 'edit') &&
        isThere(HOST.db) &&
        btn('Переключить на S3', {
          cls: 'pri sm',
          data: says(
            `Бэкапы PostgreSQL переключены на S3${isThere(HOST.backup) ? ` до восстановления ${HOST.backup}` : ''}`,
          ),
        }),
    },
  );

// The right is checked here again, since the button may have been drawn before it changed.
A.restoreAsk = ({ dataset: { n } }) => {
  if (!guard('server', 'edit')) return;
  confirmBox({
    title: 'Восстановить из копии?',
    text: `Данные «${n}» будут восстановлены в отдельное окружение для проверки. Рабочая база не изменится.`,
    ok: 'Восстановить в песочницу',
    onOk: () => toast('Восстановление запущено, займёт около 20 минут', 'info'),
  });
};
