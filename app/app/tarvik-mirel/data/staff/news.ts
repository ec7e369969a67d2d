import { table, today0 } from '#kit';

/** What the company tells all its people. */
export interface CompanyNews {
  t: string;
  d: string;
  icon: string;
  /** Days ago. */
  age: number;
}

const ALL = table<CompanyNews>()(
  ['t',                                         'd',                                                     'icon',   'age'], [
  ['Новогодний корпоратив 26 декабря',          'Регистрация открыта до 1 декабря, ждём всех с семьями', 'gift',   2],
  ['Tarvik Mirel 3.0: единый поиск и заявки',   'Теперь любую заявку можно отправить из одного окна',    'rocket', 4],
  ['Открыли Tarvik Café №4 в Санкт-Петербурге', 'Сотрудникам холдинга скидка 30% в первую неделю',       'store',  6],
  ['Обновили ДМС',                              'В программу добавили стоматологию и психолога',         'shield', 9],
]);

const month = today0().getMonth() + 1;

/** The first of them invites to the party, for which people can sign up in autumn alone. */
export const NEWS = month >= 9 && month <= 11 ? ALL : ALL.slice(1);
