import { topModal } from '#kit';
import { formOf, isEmpty, type Row, xDefaults, xForm } from '#records';
import { filledByMirel } from '#records/form/autofill.ts';
import type { RecordForm } from '#records/form/record-form.ts';
import { TOOLS, typeOf } from './registry.ts';
import { expectFree } from './screen.ts';
import { draftFields, isCreatable, typedValue } from './typed.ts';

TOOLS.push({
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
  async execute(input, { step }) {
    const d = typeOf(input);
    if (!isCreatable(d)) throw new Error(`Роль не может создавать ${d.many.toLowerCase()}`);
    const written = Object.entries(Object(input.values)).filter(([, value]) => !isEmpty(value));
    const first = xDefaults(d);
    const values: Row = {};
    // In the order of the form: what may be chosen hangs on what stands above.
    const fields = draftFields(d, first);
    for (const f of fields) {
      const [, text] = written.find(([k]) => k === f.k) ?? [];
      const value = text === undefined ? undefined : await typedValue(f, text, { ...first, ...values });
      if (value !== undefined) values[f.k] = value;
    }

    expectFree();
    const before = topModal();
    const missing = fields.find((f) => f.req && isEmpty(values[f.k] ?? first[f.k]));
    const root = xForm(d.type, undefined, { preset: values, focus: missing?.k });
    if (topModal() === before) throw new Error('Форма не открылась');
    const keys = Object.keys(values);
    if (root) filledByMirel(formOf(root) as RecordForm, keys);
    step('edit', `Открыл черновик: ${d.one.toLowerCase()}`);
    const unread = written.map(([k]) => k).filter((k) => !(k in values));
    return `Черновик формы «${d.one}» открыт с полями: ${keys.join(', ')}. ${
      unread.length ? `Не удалось прочитать: ${unread.join(', ')}. ` : ''
    }Пользователь должен проверить и нажать «${d.createLbl ?? 'Создать'}».`;
  },
});
