import { can, ENT, type Ent, isTypeInUse, xDefaults, xOpts } from '#records';
import { finder, formsOf, wordsOf } from '../../wording/words.ts';

/** What people also call the records of a type, or one of its kinds. */
const ALSO: Record<string, string[]> = {
  Звонок: ['Созвон'],
  Компания: ['Клиент', 'Контрагент'],
  'Заявка на отсутствие': ['Отсутствие', 'Отгул'],
  'Заказ поставщику': ['Закупка'],
  Обращение: ['Жалоба', 'Тикет'],
  Пропуск: ['Гость', 'Посетитель'],
  Приём: ['Пациент'],
  'Позиция меню': ['Блюдо'],
  'Кассовый ордер': ['Приходный ордер'],
  'Претензия или спор': ['Претензия', 'Иск'],
};

interface Named {
  d: Ent;
  name: string;
  /** Which of the kinds that a type is divided into bears the name: "Отпуск", "Встреча", "Договор". */
  kind?: unknown;
}

function namesOf(d: Ent): Named[] {
  const f = d.fields.find(({ k, t }) => k === 'type' && t === 'select');
  // A request for approval is only about things of its kind.
  const kinds = f && d.type !== 'approval' ? xOpts(f, xDefaults(d)) : [];
  return [[undefined, d.one] as const, ...kinds].flatMap(([kind, name]) =>
    [name, ...(ALSO[name] ?? [])].map((one) => ({ d, name: one, kind })),
  );
}

/**
 * Tells whether a word has the name as what is made, one or `many`: "сделку", "клиента". Behind "анализ сделки" and
 * "скидку клиенту" stands something else that is made.
 */
function isMade(name: string, many: boolean): (word: string) => boolean {
  const stem = name.replace(/[аяь]$/, '').replace(/[её]/g, '[её]');
  const being = /(?:клиент|пациент|агент|ник|щик|дат)$/i.test(name) ? 'а?' : '';
  const one = /[аяь]$/.test(name) ? '[аяьую]' : being;
  const made = new RegExp(`^${stem}(?:${one}${many ? '|[аыи]|ов' : ''})$`, 'i');
  return (word) => made.test(word);
}

/** What only leads to the name. */
const AROUND = /(?<!\p{L})(?:заявк\p{L}* на|карточк\p{L}*) /iu;

/** Whatever stands behind these is the place for something, or what it is about. */
const isInside = finder('в. во. к. ко. из. по. с. со. для. на. от. у. о. об.', true);

interface Found extends Named {
  rest: string;
}

/** The type that is to be made, which is the first that a sentence names with all words, and the rest of the sentence. */
export function typeIn(sentence: string, many = false): Found | undefined {
  const whole = firstIn(sentence, many);
  // A purchase request is called so, while "заявка на отпуск" is a vacation, and "заявка на ремонт" is but a request.
  if (whole && wordsOf(whole.name).length > 2) return whole;
  return firstIn(sentence.replace(AROUND, ''), many) ?? whole;
}

function firstIn(text: string, many: boolean): Found | undefined {
  const words = wordsOf(text);
  const types = (Object.values(ENT) as Ent[]).filter(({ noCreate }) => !noCreate);
  const all = types.flatMap(namesOf).flatMap((named) => {
    const at = wordsOf(named.name)
      .filter((word) => word.length > 2)
      .map((word, i) => words.findIndex(i ? formsOf(word) : isMade(word, many)));
    return !at.length || at.includes(-1) || isInside(words[at[0] - 1] ?? '') ? [] : [{ named, at }];
  });
  const isUnused = ({ named }: (typeof all)[number]) => Number(!isTypeInUse(named.d.type));
  const isBarred = ({ named }: (typeof all)[number]) => Number(!can(named.d.type, 'create'));
  // A client's order is another one than the warehouse's. A task is one itself rather than a kind of activity.
  const [first] = all.sort(
    (a, b) =>
      isUnused(a) - isUnused(b) ||
      a.at[0] - b.at[0] ||
      b.at.length - a.at.length ||
      isBarred(a) - isBarred(b) ||
      Number(a.named.kind !== undefined) - Number(b.named.kind !== undefined),
  );
  if (!first) return;
  const its = first.at.map((i) => words[i]).join('|');
  return {
    ...first.named,
    rest: text.replace(new RegExp(String.raw`(?<!\p{L})(?:на\s+)?(?:${its})(?!\p{L})`, 'gu'), ''),
  };
}
