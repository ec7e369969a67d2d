import { ROLES } from '#data';
import { btn, empty, html, pageHead } from '#kit';
import { curMod, renderView, showPage } from '#shell';
import { XS } from '../engine/state.ts';
import { MOD_PERM, xModDenied } from './module-rights.ts';

renderView.wrap((inner) => (keep) => {
  const module = curMod();
  if (!module || !xModDenied(module.id)) return inner(keep);
  const text = `Роль «${ROLES[XS.asRole ?? 0]}» не имеет доступа к разделу «${MOD_PERM[module.id]}». Попросите администратора выдать права`;
  const leave = btn('Выйти из режима просмотра', { a: 'xRoleOff' });
  showPage(module, html`${pageHead(module.name)}${empty('lock', 'Раздел недоступен', text, leave)}`, keep);
});
