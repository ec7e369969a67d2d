/*
 * Shows an active persona a locked-section page of its own and handles the access request sent
 * from there. The request button appears only where the persona may create `req` records, and the
 * handler checks that right again before it acts. It then looks for an open request with the same
 * title, and only if there is none creates one and notifies the `admin` route.
 */
import { ME, openReq } from '#data';
import { A, btn, empty, html, toast } from '#kit';
import { can, lockHTML, PER, xCreate, xNotify, xRows } from '#records';
import { MODS } from '#shell';
import { homeOf } from '../switching/home.ts';

lockHTML.wrap((inner) => (module) => {
  const active = PER();
  if (!active) return inner(module);
  const [r, t] = homeOf(active);
  const mayAsk = can('req', 'create');
  const way = ' Если он нужен для работы, отправьте заявку — Mirel приложит обоснование, а администратор выдаст доступ';
  return empty(
    'lock',
    'Раздел недоступен для вашей роли',
    `Роль «${active.n}» не работает с разделом «${module.name}».${mayAsk ? way : ''}`,
    html`<div class="row">
      ${mayAsk && btn('Запросить доступ', { icon: 'key', cls: 'pri', a: 'accessAsk', data: { id: module.id } })}
      ${btn('На главную роли', { a: 'go', data: { r, t } })}
    </div>`,
  );
});

A.accessAsk = ({ dataset }) => {
  const active = PER();
  const module = MODS[dataset.id ?? ''];
  if (!active || !module || !can('req', 'create')) return;
  const t = `Доступ к разделу «${module.name}»`;
  // The title doubles as the key: it must be built in the same way for the search and for
  // `xCreate`, or a second click files a duplicate. Once `openReq` no longer holds for the earlier
  // request, the section can be asked for again.
  const sent = xRows('req').find((r) => r.t === t && r.who === ME.name && openReq(r));
  if (sent) {
    toast(`Заявка ${sent.id} уже отправлена в IT. Статус — в разделе «Заявки»`, 'info');
    return;
  }
  const { id } = xCreate(
    'req',
    {
      dept: 'IT',
      cat: 'Доступ к системе',
      t,
      desc: `Роль: ${active.n}. Сотрудник: ${ME.name}. Нужен доступ к разделу «${module.name}» для работы.`,
      pri: 'mid',
      who: ME.name,
      st: 'new',
    },
    // The message below says what has become of it.
    { quiet: true },
  );
  xNotify({
    ic: 'key',
    sev: 'warn',
    t: `Запрос доступа: ${module.name}`,
    d: `${ME.name}, ${active.n}`,
    route: 'admin',
  });
  toast(`Заявка ${id} отправлена в IT. Статус — в разделе «Заявки»`);
};
