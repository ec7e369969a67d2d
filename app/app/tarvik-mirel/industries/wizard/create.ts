import type { Biz } from '#data';
import { A, btn, count, dropSecondPress, html, ic, item, type Markup, setModal } from '#kit';
import { freshId, guard, xAudit, xCreate, xNotify } from '#records';
import { setExtUser } from '#roles/admin/users.ts';
import { link } from '#shell';
import type { LaunchStep } from '../launch/launch.ts';
import { BIZ_MODS, bizModsSave } from '../sets/module-sets.ts';
import { business, fault } from './business.ts';
import { launchSteps } from './launch-steps.ts';
import { invited, NO_BANK, type Role, WZ, wzRegOn } from './state.ts';
import { showStep, wizard } from './steps.ts';
import { wzColor, wzShort } from './summary.ts';

const modules = (): string => count(WZ.mods.length, 'модуль', 'модуля', 'модулей');

/** Enters the business, with its modules. */
function create(): Biz {
  const { name, tpl, city, lead, inn, kpp, ogrn, reg, integ, bank, mods } = WZ;
  const biz = xCreate(
    'biz',
    {
      name,
      short: wzShort(),
      type: tpl.n,
      city,
      lead,
      color: wzColor(),
      staff: invited().length,
      inn,
      kpp,
      ogrn,
      ...(wzRegOn() && { reg }),
      launch: {
        at: Date.now(),
        tpl: tpl.id,
        todo: launchSteps(),
        integ: [...integ, ...(bank === NO_BANK ? [] : [{ n: bank, on: true }])],
      },
    },
    { silent: true, wizard: true },
  );
  BIZ_MODS[biz.id] = [...mods];
  bizModsSave();
  return biz;
}

/** Invites somebody to the business. The last one is the first of the list. */
function invite({ r, email }: Role, biz: string, place: number): void {
  const id = freshId('x');
  setExtUser(id, {
    id,
    name: email,
    email,
    biz,
    kind: 'staff',
    role: r,
    persona: 'employee',
    st: 'invited',
    tfa: false,
    last: '—',
    at: Date.now() + place,
  });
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
    d: `${tpl.n}, ${modules()}${people ? `, приглашений: ${people}` : ''}`,
    route: 'holding',
  });
}

function next({ t, s, r, tab }: LaunchStep): Markup {
  const way = link(r, tab);
  return item(html`<div><b>${t}</b><small>${s}</small></div>${way && ic('arrowr')}`, way);
}

function showSuccess({ id, name, type, city, launch }: Biz): void {
  const sent = invited().length > 0 && ', приглашения отправлены';
  setModal(
    html`<div class="stack">
      <div class="launched">
        ${ic('okc', 48)}
        <h3>«${name}» в холдинге</h3>
        <p>Модули подключены, роли созданы${sent}. Mirel собрал чек-лист запуска: он откроется на главной странице бизнеса.</p>
      </div>
      <div>${launch!.todo.filter(({ d }) => !d).map(next)}</div>
    </div>`,
    html`${btn('Закрыть', { a: 'closeModal' })}${btn('Перейти к бизнесу', { cls: 'pri', a: 'setBizGo', data: { id } })}`,
    'Бизнес запущен',
    `${type} · ${city}`,
  );
  dropSecondPress();
}

A.wzDone = () => {
  if (!wizard() || !guard('biz', 'create')) return;
  // Another window may have opened one of that name meanwhile.
  if (fault()) {
    showStep(0);
    business.isComplete!();
    return;
  }
  const biz = create();
  WZ.done = true;
  invited().forEach((role, i) => {
    invite(role, biz.id, i);
  });
  announce();
  showSuccess(biz);
};
