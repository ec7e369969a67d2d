import { DAY_WORDS } from '#kit';
import { typeIn } from './named-type.ts';

/** How the verbs begin by which people ask for a new record. */
export const MAKE = 'созда сдела добав завед завес оформ выстав запланир назнач запиш заказ закаж забронир';

/** What is had by asking colleagues for it. All else that people order comes from suppliers. */
const ASKED_FOR = ['visitor', 'booking', 'delivery', 'osorder', 'prq', 'req'];

/** Whether such a record is made by what people call it: "поставь сервер на паузу" and "закажи товар" are something else. */
export function isMadeBy(verb: string, type: string): boolean {
  if (/постав/i.test(verb)) return ['task', 'activity'].includes(type);
  // Whoever books a hotel room wants no new one.
  if (/заброн/i.test(verb)) return type === 'booking';
  return !/зака[зж]/i.test(verb) || ASKED_FOR.includes(type);
}

const VERB = `(?:${MAKE.replaceAll(' ', '|')}|постав)`;
const NEW = 'нов(?:ая|ый|ое|ую|ого)';

/** "Новая сделка", "Нужно создать", "Хочу в отпуск" */
const WISH = String.raw`^[^\p{L}]*(?:(?:давай|хочу|нужно|надо|можешь|помоги|мне)[\s,]+)*(?:${[
  NEW,
  `${VERB}(?:[аи]?ть|овать|ти)`,
  String.raw`(?:хочу|ухожу|иду|нужен|взять)(?:\s+(?:в|на|взять))*(?=\s+(?:отпуск|отгул|больничн|командировк))`,
].join('|')})`;

/** Orders may stand anywhere: "С Lenorra заведи сделку". */
const ORDER = String.raw`(?<!\p{L})${VERB}(?:у?й|[ьи])(?:те)?`;

const MAKING = new RegExp(String.raw`(?:${WISH}|${ORDER})(?!\p{L})(?:\s+${NEW}(?!\p{L}))?`, 'iu');

/** A business is opened or started rather than created, but "открой бизнес Tarvik Café" is one that is there. */
export const OPENING = /(?:откры|запусти)ть(?= (?:новый )?бизнес)|(?:открой|запусти)(?:те)?(?= новый бизнес)/i;

/** What names by itself what is to be made, and how that is said in full. */
const NAMING: [said: RegExp, order: string][] = [
  [OPENING, 'создать'],
  [/запи(?:ши(?:те)?|сать) клиента(?= на )/i, 'Создай запись'],
  // Posts without a subject are those of guards.
  [/(?<!\p{L})пост(?= (?:про|об?) )/iu, 'публикацию'],
  // But "Напомни клиентам" is something else.
  [
    new RegExp(String.raw`^\s*напомни(?:те)?(?: мне|(?= (?:${DAY_WORDS}|\p{L}+(?:ть|ти|чь)(?:ся)?) ))`, 'iu'),
    'Поставь мне задачу',
  ],
  [/^\s*(?:нужно |надо |хочу )?пригласи(?:ть|те)?(?= (?:гост|посетител))/i, 'Создай'],
  [/^\s*(?:нужно |надо )?закупи(?:ть|те)?(?= )/i, 'Создай закупку'],
  [/^\s*(?:нужно |надо |хочу )?заброни(?:руй(?:те)?|ровать)(?= (?!бронь|номер))/i, 'Создай бронь'],
];

/** What somebody wants to have made, with the rest of the sentence. */
export function wanted(question: string): ReturnType<typeof typeIn> {
  const asked = question.replace(/[\s,]*пожалуйста/i, '');
  const sentence = NAMING.reduce((text, [said, order]) => text.replace(said, order), asked);
  const [making] = MAKING.exec(sentence) ?? [];
  const made = making && typeIn(sentence.replace(making, ' '));
  if (made && isMadeBy(making, made.d.type)) return made;
}
