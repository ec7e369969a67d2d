import { open } from '#kit';
import type { FormState } from '../descriptor/field.ts';

const WORDS = {
  draft: { ask: 'Восстановить введённые данные?', use: 'Восстановить', drop: 'Удалить' },
  /** Before what is entered for a record is lost, or in another dialog. A new record leaves its draft. */
  leave: (mode?: FormState['mode']) => ({
    title: 'Закрыть без сохранения?',
    text: `Изменения в форме не сохранятся.${mode === 'create' ? ' Черновик останется: его можно восстановить, когда снова откроете создание.' : ''}`,
    stay: 'Продолжить редактирование',
    go: 'Закрыть форму',
  }),
  noText: 'Вставьте текст, из которого Mirel заполнит поля',
  /** Mirel has found something in a text for so many fields, or nothing. */
  found: (fields: string) => `Mirel распознал ${fields}`,
  nothing: 'Mirel не нашёл подходящих данных в тексте',
  /** Fields have been changed, by their names. */
  saved: (names: readonly string[]) =>
    `Сохранено: ${names
      .slice(0, 3)
      .map((name) => `«${name}»`)
      .join(', ')}${names.length > 3 ? ` и ещё ${names.length - 3}` : ''}`,
  same: 'Изменений нет',
};

/** What the form of a record says by the way. The phone has less room, and words of its own. */
export const formWords = open((): typeof WORDS => WORDS);
