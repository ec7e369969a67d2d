import type { Row } from '#records';
import type { Rule, Sentence } from './sentence.ts';

const PERSON = String.raw`\p{Lu}[\p{Ll}-]+\s\p{Lu}[\p{Ll}-]+`;

/** How first name and surname end when a pass is for somebody, and how they are called: "Ивану Петрову", "для Анны Орловой". */
const ENDINGS: [bent: RegExp, called: string][] = [
  [/^(\S+[ео])[юя] (\S+(?:[оеё]в|[иы]н))[уа]$/, '$1й $2'],
  [/^(\S+и)[юя] (\S+(?:[оеё]в|[иы]н))[уа]$/, '$1й $2'],
  [/^(\S+[^аеиоуыюя])[юя] (\S+(?:[оеё]в|[иы]н))[уа]$/, '$1ь $2'],
  [/^(\S+[^аеиоуыюя])[уа] (\S+(?:[оеё]в|[иы]н))[уа]$/, '$1 $2'],
  [/^(\S+и)и (\S+(?:[оеё]в|[иы]н))ой$/, '$1я $2а'],
  [/^(\S+)[еыи] (\S+(?:[оеё]в|[иы]н))ой$/, '$1а $2а'],
];

function called(name: string): string {
  const [bent, as] = ENDINGS.find(([ending]) => ending.test(name)) ?? [];
  return bent ? name.replace(bent, as!) : name;
}

const PLATE = String.raw`[АВЕКМНОРСТУХ] ?\d{3} ?[АВЕКМНОРСТУХ]{2} ?\d{2,3}`;

/** "на машину А018КХ 77" */
function vehicle(sentence: Sentence): Row {
  const isNamed = sentence.take(String.raw`(?:машин|автомобил)\p{L}*|авто`);
  const [car] = sentence.take(PLATE) ?? [];
  return isNamed || car ? { kind: 'Автомобиль', car } : {};
}

/** Whom or which vehicle a pass is for, and where they come from: "Анне Орловой из Orbifit". */
export const guest: Rule = (sentence, fields) => {
  const f = fields.find(({ l }) => l === 'ФИО гостя');
  if (!f) return {};
  const by = vehicle(sentence);
  const [name] = sentence.take(PERSON, '[Гг]ост', 'u') ?? [];
  if (!name) return by;
  const [co = ''] = sentence.take(String.raw`(?<=из\s+)[^,]*[^,\s]`) ?? [];
  return { ...by, [f.k]: called(name), co };
};
