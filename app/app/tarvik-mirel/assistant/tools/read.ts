/*
 * Gives the model two ways to read: the values of one record, and the fields that a type has. The
 * second takes the type and its fields by the same steps as opening a draft does, so the keys it
 * lists are those that a draft understands. Neither changes a record.
 */
import { canCreate, isEmpty, xDefaults, xOpts, xTitle } from '#records';
import { told } from '../context/values.ts';
import { askedRecord, type Tool, typeOf } from './registry.ts';
import { draftFields, madeAs } from './typed.ts';

/**
 * In characters, for each value by itself: a record with many fields can still be much longer.
 */
const LONGEST = 600;

const type = { type: 'string' };

/** How values are written that aren't just a text or number. */
const FORMATS: Record<string, string | undefined> = {
  date: 'ДД.ММ.ГГГГ',
  lines: '[{"n": "наименование", "q": количество, "p": цена}]',
  check: '["пункт", "пункт"]',
};

export const readTools: Tool[] = [
  {
    name: 'get_record',
    description: 'Возвращает все поля одной записи по типу и id: суммы, статусы, позиции, ответственных, даты.',
    inputSchema: { type: 'object', properties: { type, id: { type: 'string' } }, required: ['type', 'id'] },
    execute(input, { step }) {
      const { d, r, id } = askedRecord(input);
      step('file', `Читаю ${d.acc} ${id}`);
      const fields = Object.entries(told(d.type, r)).map(([label, value]) => [label, value.slice(0, LONGEST)]);
      // The fields are spread last, so one labelled "title" would replace the title given before
      // it.
      return { type: d.type, id, title: xTitle(d.type, r), ...Object.fromEntries(fields) };
    },
  },
  {
    name: 'describe_type',
    description:
      'Описывает тип записи: поля, их названия, обязательность и допустимые значения. Нужен перед draft_record.',
    inputSchema: { type: 'object', properties: { type }, required: ['type'] },
    execute(input) {
      const d = madeAs(typeOf(input));
      const values = xDefaults(d);
      return {
        type: d.type,
        name: d.one,
        canCreate: canCreate(d.type),
        fields: draftFields(d, values).map((f) => {
          // The choices are those that go with the default values, and at most 14 are listed.
          const options = f.opts ? xOpts(f, values).slice(0, 14) : [];
          // A required field with a default isn't marked as required, because the draft's form
          // already has a value for it.
          return {
            key: f.k,
            label: f.l,
            type: f.t,
            ...(f.req && isEmpty(values[f.k]) && { required: true }),
            ...(options.length && {
              options: options.map(([value, label]) => (value === label ? label : `${value} — ${label}`)),
            }),
            ...(f.t in FORMATS && { format: FORMATS[f.t] }),
          };
        }),
      };
    },
  },
];
