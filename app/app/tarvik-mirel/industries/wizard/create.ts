/*
 * Turns the finished wizard into a business. The wzDone action checks the entries again, then
 * creates the business, its legal entity and its module set, sends the invitations, tells the
 * others and puts the result into the dialog. All of these steps read WZ, which therefore has to
 * stay filled until the end, even after it is marked as done.
 */
import { type Biz, legalName } from '#data';
import { A, btn, count, dropSecondPress, html, ic, item, type Markup, setModal } from '#kit';
import { guard, openLink, xAudit, xCreate, xNotify } from '#records';
import { inviteUser } from '#roles/admin/users.ts';
import type { LaunchStep } from '../launch/launch.ts';
import { modN } from '../sets/module-choice.ts';
import { BIZ_MODS, bizModsSave } from '../sets/module-sets.ts';
import { business } from './business.ts';
import { launchSteps } from './launch-steps.ts';
import { dropEntered, invited, NO_BANK, WZ, wzRegOn } from './state.ts';
import { wizard } from './steps.ts';
import { wzTile } from './summary.ts';

/** Enters the business, with its company and its modules. */
function create(): Biz {
  const { name, tpl, city, lead, inn, kpp, ogrn, reg, integ, bank, mods } = WZ;
  // The business comes first because the legal entity and the module set are both tied to its id.
  const biz = xCreate(
    'biz',
    {
      name,
      type: tpl.n,
      city,
      lead,
      ...wzTile(),
      staff: invited().length,
      launch: {
        at: Date.now(),
        tpl: tpl.id,
        todo: launchSteps(),
        integ: [...integ, ...(bank === NO_BANK ? [] : [{ n: bank, on: true }])],
      },
    },
    { quiet: true },
  );
  // A further legal entity isn't asked for its regime, so it is entered with 'osno' whatever
  // WZ.reg holds. NO_BANK is a label for the list of choices and is stored here as an empty bank.
  xCreate(
    'rulegal',
    {
      n: legalName(name),
      inn,
      kpp,
      ogrn,
      reg: wzRegOn() ? reg : 'osno',
      dir: lead,
      addr: city,
      bank: bank === NO_BANK ? '' : bank,
      what: tpl.ru ? '' : tpl.n,
      staff: invited().length,
      st: 'active',
      biz: biz.id,
    },
    { quiet: true, silent: true },
  );
  // The copy keeps the stored set apart from the array that the wizard holds.
  BIZ_MODS[biz.id] = [...mods];
  bizModsSave();
  return biz;
}

/** Invites whoever has an address. The last one is the first of the list. */
function invite(biz: string): void {
  // Adding the index keeps the times apart when the loop runs within one millisecond: three people
  // get T, T + 1 and T + 2, so their order can be told from the times.
  for (const [i, { r, email }] of invited().entries())
    inviteUser({ name: email, email, biz, kind: 'staff', role: r, persona: 'employee', at: Date.now() + i });
}

/** Tells the others of it. */
function announce(): void {
  const { name, tpl, mods } = WZ;
  const people = invited().length;
  xAudit('Создал бизнес по шаблону', `${name}, «${tpl.n}», модулей: ${mods.length}`);
  if (people) xAudit('Пригласил пользователей', `${count(people, 'человек', 'человека', 'человек')} в ${name}`);
  xNotify({
    ic: 'rocket',
    sev: 'ok',
    t: `Бизнес «${name}» запущен`,
    d: `${tpl.n}, ${modN(mods.length)}${people ? `, приглашений: ${people}` : ''}`,
    route: 'holding',
  });
}

function next({ t, s, r, tab }: LaunchStep): Markup {
  const way = openLink(r, tab);
  return item(html`<div><b>${t}</b><small>${s}</small></div>${way && ic('arrowr')}`, way);
}

/**
 * The steps that launchSteps marks with d are done already, so the list offers just those that
 * still wait for somebody.
 */
function showSuccess({ id, name, type, city, launch }: Biz): void {
  const sent = invited().length > 0 && ', приглашения отправлены';
  setModal({
    title: 'Бизнес запущен',
    sub: `${type} · ${city}`,
    body: html`<div class="stack">
      <div class="launched">
        ${ic('okc', 48)}
        <h3>«${name}» в холдинге</h3>
        <p>Модули подключены, роли созданы${sent}. Mirel собрал чек-лист запуска: он откроется на главной странице бизнеса.</p>
      </div>
      <div>${launch!.todo.filter(({ d }) => !d).map(next)}</div>
    </div>`,
    foot: html`${btn('Закрыть', { a: 'closeModal' })}${btn('Перейти к бизнесу', { cls: 'pri', a: 'setBizGo', data: { id } })}`,
  });
  dropSecondPress();
}

A.wzDone = () => {
  // After a launch WZ.done makes wizard() return undefined, so a repeated press stops here and
  // creates no second business.
  if (!wizard() || !guard('biz', 'create')) return;
  // Another window may have opened one of that name meanwhile.
  if (!business.isComplete()) return;
  const biz = create();
  // This has to come after create(), since a failure there should leave the wizard usable. From
  // here on drawStep does nothing and keepEntered would no longer save the draft, so the one
  // dropped next doesn't come back.
  WZ.done = true;
  dropEntered();
  invite(biz.id);
  announce();
  showSuccess(biz);
};
