/*
 * Registers claims and lawsuits with their parties, sums and next steps. A case is disputed while
 * it is `open` or in `court`; this decides whether the next step still counts as due and whether
 * the case can be settled. For an open case `draftClaim` writes the text of a claim from the
 * record's own fields and leaves it among the comments for somebody to finish.
 */
import { LC_ST, LCASES, type LegalCase, ME, PEOPLE } from '#data';
import { money, named, rub, toast } from '#kit';
import { cmPush, ent, lic, xdRender } from '#records';

/**
 * Typed by the record's own `kind`, so a text that the data doesn't know fails to compile. The
 * court field appears for kinds that contain `Суд` with a capital letter, and the first kind is
 * the default.
 */
const KINDS: LegalCase['kind'][] = ['Претензия исходящая', 'Претензия входящая', 'Суд: истец', 'Суд: ответчик'];

/** Whether the parties still argue. */
export const isDisputed = ({ st }: LegalCase): boolean => st === 'open' || st === 'court';

/**
 * Won and settled cases look equally good, only a lost one is red, and whatever is still disputed
 * warns.
 */
const lead = lic<LegalCase>(({ st }) => (st === 'lost' ? 'err' : st === 'won' || st === 'settled' ? 'ok' : 'warn'), 'scale');

ent<LegalCase>({
  type: 'lcase',
  one: 'Претензия или спор',
  many: 'Претензии и суды',
  acc: 'претензию',
  forms: ['дело', 'дела', 'дел'],
  nw: 'Новая претензия',
  icon: 'scale',
  route: 'legal',
  tab: 'cases',

  rows: () => LCASES,
  newId: 'ПС-000',
  tk: 't',
  sub: (r) => `${r.kind} · ${r.cp} · ${money(r.sum)}`,
  lead,
  owner: (r) => r.resp,

  fields: [
    { k: 't', l: 'Суть', req: true, max: 160, w: 2 },
    { k: 'cp', l: 'Сторона', ref: 'company', vkey: 'n', req: true },
    { k: 'kind', l: 'Вид', t: 'select', opts: KINDS, def: KINDS[0] },
    { k: 'sum', l: 'Сумма требований', t: 'money', min: 0 },
    { k: 'court', l: 'Суд', when: (r) => r.kind.includes('Суд') },
    { k: 'next', l: 'Следующий шаг', t: 'date', due: true, doneIf: (r) => !isDisputed(r) },
    { k: 'resp', l: 'Ответственный', t: 'user', def: () => PEOPLE.find(({ role }) => role === 'Юрист')?.name ?? ME.name },
    { k: 'st', l: 'Статус', t: 'select', opts: LC_ST, def: 'open' },
  ],

  searchPh: 'Суть, номер или сторона',
  cols: [{ k: 't', w: 360, r: (r) => named(lead(r, 28), r.t, r.id) }, 'kind', 'cp', 'sum', 'next', 'st'],

  status: { k: 'st' },
  acts: [
    { l: 'Mirel: составить претензию', icon: 'spark', primary: true, when: (r) => r.st === 'open', run: draftClaim },
    { l: 'Урегулировано', icon: 'check2', cls: 'okfill', primary: true, when: isDisputed, to: 'settled' },
  ],

  anew: ['next'],
  file: 'претензии и суды',
});

/**
 * Changes no field of the case, so the status stays `open`, and running it again adds one more
 * draft. A full stop at the end of the subject is cut off because the line adds its own: "Долг за
 * март." would otherwise end in two.
 */
function draftClaim({ id, t, cp, sum }: LegalCase): void {
  const draft = [
    `Претензия к ${cp}.`,
    `Сумма требований: ${rub(sum)}.`,
    `Основание: ${t.replace(/\.$/, '')}.`,
    'Просим в течение 10 рабочих дней удовлетворить требования, иначе будем вынуждены обратиться в суд.',
  ];
  // The comment is signed by Mirel and not by the person who pressed the button.
  cmPush('lcase', id, draft.join('\n'), 'Mirel');
  // Has to follow the push, so that the redrawn card can show the new comment.
  xdRender();
  toast('Черновик претензии добавлен в комментарии');
}
