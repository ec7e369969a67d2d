import { table } from '#kit';

/** Where the assistant looks for answers. */
export interface KnowledgeSource {
  n: string;
  size: string;
  /** How much of it can be searched, percent. */
  done: number;
  /** The integration that it comes through. */
  integ: string;
}

export const KB_SRC: KnowledgeSource[] = table<KnowledgeSource>()(
  ['n',                           'size',              'done', 'integ'], [
  ['Google Drive',                '4 820 документов',  100,    'gdrive'],
  ['Notion: регламенты',          '1 260 страниц',     100,    'notion'],
  ['1С: договоры и номенклатура', '73 400 записей',    100,    '1c'],
  ['CRM: переписка с клиентами',  '212 000 сообщений', 86,     'amocrm'],
  ['Поддержка: база знаний',      '248 статей',        100,    'smtp'],
  ['Confluence: техдокументация', 'Подключается',      34,     'confluence'],
]);

/** A passage of a document that has been read for the search. */
export interface Passage {
  n: string;
  /** Where it stands. */
  src: string;
  text: string;
  /** How well it answers the questions that it is about, out of 1. */
  score: number;
}

export const PASSAGES: Passage[] = table<Passage>()(
  ['n',                               'src',                      'score', 'text'], [
  ['Регламент возвратов B2B.pdf',     'Google Drive, раздел 4.2', 0.94,
    'Для B2B-клиентов возврат возможен в течение 14 дней при сохранении упаковки, по акту и с корректировочным УПД (УКД)'],
  ['Договор поставки, типовая форма', '1С: договоры',             0.88,
    'Покупатель вправе вернуть товар ненадлежащего качества в течение 30 календарных дней'],
  ['Возвраты и обмен',                'Поддержка: база знаний',   0.81,
    'Корпоративным клиентам оформляем возврат через менеджера…'],
]);
