import { ENT, type Ent, xDefaults, xOpts } from '#records';
import { finder, formsOf, wordsOf } from '../words.ts';

/** What people also call the records of a type. */
const ALSO: Record<string, string[]> = {
  activity: ['Созвон'],
  company: ['Клиент', 'Контрагент'],
  leave: ['Отсутствие', 'Отгул'],
  po: ['Закупка'],
  ticket: ['Жалоба'],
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
  return [
    ...[d.one, ...(ALSO[d.type] ?? [])].map((name) => ({ d, name })),
    ...kinds.map(([kind, name]) => ({ d, name, kind })),
  ];
}

/** What only leads to the name. */
const AROUND = /(?<!\p{L})(?:заявк\p{L}* на|карточк\p{L}*) /iu;

/** Whatever stands behind these is the place for something, or what it is about. */
const isInside = finder('в. во. к. ко. из. по. с. со. для. на. от. у. о. об.', true);

/** The type that is to be made, which is the first that a sentence names with all words, and the rest of the sentence. */
export function typeIn(sentence: string): (Named & { rest: string }) | undefined {
  const text = sentence.replace(AROUND, '');
  const words = wordsOf(text);
  const types = (Object.values(ENT) as Ent[]).filter(({ noCreate }) => !noCreate);
  const all = types.flatMap(namesOf).flatMap((named) => {
    const at = wordsOf(named.name)
      .filter((word) => word.length > 2)
      .map((word) => words.findIndex(formsOf(word)));
    return !at.length || at.includes(-1) || isInside(words[at[0] - 1] ?? '') ? [] : [{ named, at }];
  });
  // A task is one itself rather than a kind of activity.
  const [first] = all.sort(
    (a, b) => a.at[0] - b.at[0] || b.at.length - a.at.length || Number('kind' in a.named) - Number('kind' in b.named),
  );
  if (!first) return;
  const its = first.at.map((i) => words[i]).join('|');
  return { ...first.named, rest: text.replace(new RegExp(String.raw`(?<!\p{L})(?:${its})(?!\p{L})`, 'gu'), '') };
}
