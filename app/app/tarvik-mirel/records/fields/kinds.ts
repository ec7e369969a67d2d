import type { FieldType } from '../descriptor/field.ts';
import type { Kind } from './kind.ts';
import { check } from './kinds/checklist.ts';
import { tags, users } from './kinds/chips.ts';
import { bool, color, select } from './kinds/choices.ts';
import { date } from './kinds/date.ts';
import { bin, email, iban, phone, url } from './kinds/identifiers.ts';
import { lines } from './kinds/lines.ts';
import { money, number, pct, range } from './kinds/numbers.ts';
import { biz, ref, user } from './kinds/picked.ts';
import { secret } from './kinds/secret.ts';
import { code, text, textarea } from './kinds/text.ts';
import { time } from './kinds/time.ts';

/** All types of fields. A new one is a `Kind` and its name here. */
// biome-ignore lint/suspicious/noExplicitAny: a field and its value belong together, which the engine can't know.
export const KIND: Record<FieldType, Kind<any>> = {
  text,
  textarea,
  code,
  number,
  money,
  pct,
  range,
  select,
  bool,
  color,
  date,
  time,
  user,
  users,
  biz,
  ref,
  tags,
  phone,
  email,
  url,
  bin,
  iban,
  secret,
  lines,
  check,
};
