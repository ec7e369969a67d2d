/*
 * Gives the phone its own wording for forms, in place of what `formWords` returns elsewhere.
 */
import { count } from '#kit';
import { formWords } from '#records/form/words.ts';
import { onPhone } from '../../shell/on-phone.ts';

const WORDS: ReturnType<typeof formWords> = {
  draft: { ask: 'Продолжить заполнение?', use: 'Да', drop: 'Нет' },
  leave(mode) {
    if (mode === 'edit')
      return {
        title: 'Отменить изменения?',
        text: 'Изменения в этой записи не сохранятся.',
        stay: 'Продолжить',
        go: 'Отменить изменения',
      };
    // Only a new record's text promises a draft; modes other than `edit` and `create` say that the
    // input is lost.
    const isKept = mode === 'create';
    return {
      title: 'Выйти без сохранения?',
      text: isKept
        ? 'Введённые данные останутся в черновике: продолжить можно при следующем создании.'
        : 'Введённые данные не сохранятся.',
      stay: 'Продолжить',
      go: 'Выйти',
    };
  },
  noText: 'Вставьте текст для распознавания',
  found: (fields) => `Mirel заполнил ${fields}. Проверьте перед сохранением`,
  nothing: 'Mirel не нашёл подходящих данных',
  saved: ({ length }) => `Сохранено: ${count(length, 'поле', 'поля', 'полей')}`,
  same: 'Без изменений',
};

// The inner function isn't called, so nothing falls back to its words: the type of `WORDS` demands
// the full set.
onPhone(formWords, () => WORDS);
