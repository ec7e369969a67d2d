/*
 * Lets an administrator create a persona by copying another one. A dialog collects a name, a base
 * and a description, and its confirmation passes them on to be built into a copy, which is kept,
 * logged and opened for editing its rights. The copy has to be kept before the editor opens,
 * because the persona is looked up again there by its new id.
 */
import { A, S } from '#kit';
import { guardChange, xAsk, xAudit } from '#records';
import { go } from '#shell';
import type { Persona } from '../personas/persona.ts';
import { keepPersona, PER_BY, PERSONAS } from '../personas/personas.ts';
import { openRights } from './rights-editor.ts';

/** A persona that begins with the rights of another one, but decides about no payments and has no app on the phone. */
const copyOf = (base: Persona, n: string, desc: string): Persona => ({
  ...base,
  id: `c${Date.now().toString(36)}`,
  n,
  desc: desc || `На основе роли «${base.n}»`,
  grp: 'Специалисты',
  notifs: [],
  custom: true,
  appr: undefined,
  app: undefined,
});

function create(base: Persona, n: string, desc: string): void {
  const made = copyOf(base, n, desc);
  keepPersona(made);
  xAudit('Создал роль', `${n} на основе «${base.n}»`);
  if (S.route === 'admin') go('admin', 'roles');
  openRights(PER_BY()[made.id]!);
}

A.admRoleNew = () => {
  if (!guardChange('admin')) return;
  // A persona with `all` or `ext` can't be a base, so a copy never inherits unlimited rights or a
  // partner's portal.
  const bases = PERSONAS.filter(({ all, ext }) => !all && !ext).map(({ id, n }) => [id, n] as const);
  xAsk({
    title: 'Новая роль',
    sub: 'Скопируйте права похожей роли и настройте отличия',
    ok: 'Создать',
    fields: [
      { k: 'n', l: 'Название роли', req: true, max: 50, ph: 'Например, Старший кассир', w: 2 },
      { k: 'base', l: 'На основе роли', t: 'select', opts: bases, req: true, def: 'employee', w: 2 },
      { k: 'desc', l: 'Описание', t: 'textarea', rows: 2, max: 200, ph: 'Чем занимается сотрудник с этой ролью', w: 2 },
    ],
    onOk: ({ n, base, desc }) => create(PER_BY()[base]!, n, desc),
  });
};
