import { inSentence, topModal } from '#kit';
import {
  type AnyField,
  canCreate,
  controlOf,
  type Ent,
  emptyOf,
  isEmpty,
  type Row,
  xDefaults,
  xForm,
  xRefGet,
} from '#records';
import { sayBelow } from '#records/editing/message.ts';
import { KIND } from '#records/fields/kinds.ts';
import { filledByMirel } from '#records/form/autofill.ts';
import { newName } from './new-name.ts';
import { type Tool, typeOf } from './registry.ts';
import { expectFree } from './screen.ts';
import { draftFields, isClock, madeAs, splitTime, typedValue } from './typed.ts';

/** What has become of a draft: the fields that are filled in, and what the person should know of some, by their keys. */
interface Draft {
  keys: string[];
  remarks: Record<string, string>;
  /** What the person still has to fill in. */
  missing: AnyField[];
}

/** What is written, with the time of a day in the field for it. Where there is none, "завтра в 15:00" can't be kept. */
function withTime(fields: readonly AnyField[], written: Row): Row {
  const clock = fields.find(isClock);
  const day = fields.find(({ k, t }) => t === 'date' && splitTime(written[k]));
  if (!clock || !day) return written;
  const [date, time] = splitTime(written[day.k])!;
  return { ...written, [day.k]: date, [clock.k]: isEmpty(written[clock.k]) ? time : written[clock.k] };
}

interface DraftOptions {
  signal?: AbortSignal;
  /** What the record keeps beside its fields. */
  besides?: Row;
}

/** Opens the form of a new record with what is written for it. */
export async function openDraft(d: Ent, asked: Row, { signal, besides }: DraftOptions = {}): Promise<Draft> {
  const first = xDefaults(d);
  const values: Row = {};
  const remarks: Record<string, string> = {};
  const wrong: Record<string, string> = {};
  // In the order of the form: what may be chosen hangs on what stands above.
  const fields = draftFields(d, first);
  const written = withTime(fields, asked);
  for (const f of fields) {
    const text = written[f.k];
    // Named without a value, it has to be filled in by the person.
    if (f.k in written && text === undefined) values[f.k] = emptyOf(f);
    if (isEmpty(text)) continue;
    const { value, wrong: fault } = await typedValue(d.type, f, text, { ...first, ...values });
    // What can't be read stays empty, for a default would look like what was asked for.
    values[f.k] = value ?? emptyOf(f);
    if (value === undefined) remarks[f.k] = `Не удалось прочитать${typeof text === 'string' ? `: ${text}` : ''}`;
    else if (fault) wrong[f.k] = fault;
    else if (f.vkey && !xRefGet(f, value)) remarks[f.k] = newName(f.ref!, String(value));
  }

  signal?.throwIfAborted();
  expectFree();
  const before = topModal();
  const missing = fields.filter((f) => {
    const value = values[f.k] ?? first[f.k];
    if (f.when && !f.when({ ...first, ...values })) return false;
    return f.req && (isEmpty(value) || (f.t === 'lines' && KIND.lines.check!(value as never, f)));
  });
  const form = xForm(d.type, undefined, { preset: { ...besides, ...values }, focus: missing[0]?.k });
  if (!form && topModal() === before) throw new Error('Форма не открылась');
  const keys = Object.keys(values).filter((k) => !isEmpty(values[k]));
  if (form) {
    if (keys.length) filledByMirel(form, keys);
    form.remarks = remarks;
    for (const k in { ...remarks, ...wrong }) sayBelow(controlOf(form, k)!, d.F[k]!, wrong[k], remarks[k]);
  }
  // A dialog of the type's own asks for what it needs by itself.
  return { keys, remarks: { ...remarks, ...wrong }, missing: form ? missing : [] };
}

export const draftTool: Tool = {
  name: 'draft_record',
  description:
    'Открывает пользователю форму новой записи с заполненными полями. Ничего не сохраняет: пользователь проверит и нажмёт «Создать». Ключи values — из describe_type.',
  inputSchema: {
    type: 'object',
    properties: {
      type: { type: 'string' },
      values: { type: 'object', description: 'Значения полей: {ключ: значение}' },
    },
    required: ['type', 'values'],
  },
  async execute(input, { step, signal }) {
    const d = madeAs(typeOf(input));
    if (!canCreate(d.type)) throw new Error(`Роль не может создавать ${inSentence(d.many)}`);
    const written: Row = Object(input.values);
    const { keys, remarks } = await openDraft(d, written, { signal });
    step('edit', `Открыл черновик: ${inSentence(d.one)}`);
    const news = keys.filter((k) => remarks[k]).map((k) => `${k} — ${remarks[k]}. `);
    const unread = Object.keys(written).filter((k) => !isEmpty(written[k]) && !keys.includes(k));
    return `Черновик формы «${d.one}» открыт${keys.length ? ` с полями: ${keys.join(', ')}` : ''}. ${news.join('')}${
      unread.length ? `Не удалось прочитать: ${unread.join(', ')}. ` : ''
    }Пользователь должен проверить и нажать «${d.createLbl ?? 'Создать'}».`;
  },
};
