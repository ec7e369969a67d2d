/** An answer, with its Russian translation where it is a foreign one. */
export type Reply = readonly [text: string, russian?: string];

/** What people answer in a chat, by the ids of both. */
export const CX_REPLIES: Record<string, Record<string, readonly Reply[] | undefined> | undefined> = {
  'ext-altyn': {
    x1:    [['Спасибо, принято!'], ['Отлично, ждём.'], ['Хорошо, передам коллегам.']],
    u4:    [['Принято, сегодня ответим по срокам.'], ['Хорошо, сделаем.']],
  },
  'dm-cfo': {
    u1:    [['Ок, посмотрю сегодня.'], ['Хорошо, действуйте.']],
    u2:    [['Принято, займусь сегодня.'], ['Хорошо, вернусь с цифрами до вечера.']],
  },
  'ext-coffee': {
    x4:    [['Спасибо, принято!'], ['Хорошо, передам на склад.'], ['Да, всё в силе.']],
    u23:   [['Принято, спасибо.'], ['Хорошо, проверим при приёмке.']],
  },
  'ext-shenzhen': {
    sp301: [
      ['Thank you! We will get back to you today.', 'Спасибо! Ответим вам сегодня.'],
      ['Noted. Our team is on it.',                 'Принято. Наша команда уже занимается этим.'],
    ],
    u23:   [['Thank you, noted.',                   'Спасибо, принято.']],
  },
  'dm-sales': {
    u1:    [['Хорошо, держите меня в курсе.']],
    u4:    [['Принято, сделаем.'], ['Хорошо, вернусь с ответом клиента.']],
  },
  'ext-silk': {
    ct104: [['Спасибо, ждём!'], ['Принято, посмотрим и ответим.']],
  },
};

/** What everybody else answers. */
export const ANY_REPLY: readonly Reply[] = [['Принято.'], ['Сделаем.'], ['Ок, беру в работу.']];
