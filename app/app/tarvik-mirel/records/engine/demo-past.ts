import { PEOPLE } from '#data';
import { addDays, hashStr, parseRu, rnd, today0 } from '#kit';
import type { Ent } from '../descriptor/descriptor.ts';
import type { Row } from '../descriptor/field.ts';
import { ENT } from '../descriptor/registry.ts';
import { xOpts } from '../fields/options.ts';
import { tmMin } from '../fields/times.ts';
import type { Comment, HistoryEntry, Meta } from './meta.ts';

const HOUR = 3_600_000;
const COMMENTS = [
  'Посмотрите, пожалуйста, до конца недели',
  'Обновил данные после созвона',
  'Согласовано, можно двигаться дальше',
  'Mirel предлагает перенести срок на два дня — согласны?',
  'Добавил файлы в карточку',
  'Нужна ваша виза по сумме',
];

/** The records that came with the demo data: only they get an invented past. */
const seeded = new WeakSet<object>();
export const markSeeded = (rows: readonly object[]): void => {
  for (const r of rows) seeded.add(r);
};

/** The name of the colleague at that place, also when few are left. */
const colleague = (place: number): string => PEOPLE[(1 + place) % PEOPLE.length].name;

/** When the record came into being by its own account, if that is past. Of a day without a time it was an office hour. */
function ownBeginning({ began }: Ent, r: Row, hash: number): number | undefined {
  const text = began && r[began];
  const day = parseRu(text)?.getTime();
  const now = Date.now();
  if (!day || day > now) return;
  const time = tmMin(String(text).split(', ')[1]);
  if (time !== undefined) return Math.min(day + (time * HOUR) / 60, now);
  return day + Math.min(24 * HOUR, now - day) * (0.4 + (hash % 100) / 300);
}

/** The earliest day in the past that a field of the record names, or now: it was there by then. */
function firstNamed({ fields }: Ent, r: Row): number {
  const days = fields.map(({ k, t, moment }) => {
    const ago = /^(\d+) (день|дня|дней) назад/.exec(String(r[k]));
    if (ago) return addDays(today0(), -ago[1]).getTime();
    return ((t === 'date' || moment) && parseRu(r[k])?.getTime()) || Date.now();
  });
  return Math.min(Date.now(), ...days);
}

/** Gives a demo record a believable past that is the same at every start. */
export function inventPast(type: string, r: Row, meta: Meta): void {
  if (!seeded.has(r)) return;
  const d = ENT[type]!;
  const hash = hashStr(type + r[d.key]);
  const next = rnd(hash);
  const owner = d.owner?.(r) || colleague(hash % 11);
  const invented = firstNamed(d, r) - (3 + Math.floor(next() * 40)) * 24 * HOUR - Math.floor(next() * 8) * HOUR;
  const made = ownBeginning(d, r, hash) ?? invented;
  const author = d.fields.find(({ t, own }) => t === 'user' && own);
  const who = String((author && r[author.k]) || owner);
  meta.h = [...statusSteps(d, r, owner, made, next), { who, at: made, k: 'create' }];
  // Partners know only those of the holding's people who look after them.
  meta.c = comments(d, hash, made, d.shared && owner);
  const file = d.files?.[0];
  if (file && hash % 4 === 0)
    meta.f.push({
      id: `f${hash}0`,
      name: typeof file === 'function' ? file(r) : file,
      size: 24000 + (hash % 900000),
      who: owner,
      at: Math.min(made + HOUR, (made + Date.now()) / 2),
    });
}

/** The last one or two steps that led to the record's status, newest first. */
function statusSteps(d: Ent, r: Row, owner: string, made: number, next: () => number): HistoryEntry[] {
  const field = d.status && d.F[d.status.k];
  if (!field) return [];
  const options = xOpts(field, r);
  const reached = options.findIndex(([value]) => String(value) === String(r[field.k]));
  const steps = Math.min(reached, 1 + Math.floor(next() * 2));
  const history: HistoryEntry[] = [];
  for (let step = 1; step <= steps; step++) {
    const to = reached - steps + step;
    history.unshift({
      who: next() < 2 / 3 ? owner : 'Mirel',
      at: made + (step * (Date.now() - made)) / (steps + 2),
      k: 'upd',
      f: field.k,
      from: options[to - 1][1],
      to: options[to][1],
    });
  }
  return history;
}

function comments({ cm = COMMENTS }: Ent, hash: number, made: number, author?: string): Comment[] {
  const age = Date.now() - made;
  const number = hash % 3 === 1 ? 0 : hash % 2 ? 2 : 1;
  return Array.from(
    { length: number },
    (_, i): Comment => ({
      id: `c${hash}${i}`,
      who: author ?? colleague((hash >> (i + 2)) % 14),
      at: Date.now() - Math.min((i + 1) * (6 + (hash % 30)) * HOUR, (age * (i + 1)) / 3),
      text: cm[(hash + i) % cm.length],
      re: i ? {} : { '👍': 1 + (hash % 3) },
    }),
  );
}
