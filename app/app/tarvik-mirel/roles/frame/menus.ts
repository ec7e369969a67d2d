import { bizTileOf, type MenuItem } from '#kit';
import { openLink, PER } from '#records';
import { bizItems, setBiz, trialItems, userItems } from '#shell';
import { curPersona, ownBiz } from '../personas/person.ts';

bizItems.wrap((inner) => () => {
  const biz = ownBiz();
  if (!biz) return inner();
  const note = `Роль «${curPersona().n}» работает с данными ${biz.name}. Остальные бизнесы холдинга скрыты`;
  return [
    { head: 'Ваш бизнес' },
    { label: biz.name, sub: biz.type, node: bizTileOf(biz), check: true },
    'sep',
    { head: note },
  ];
});

setBiz.wrap((inner) => (id) => inner(ownBiz()?.id ?? id));

/** What the menu says of the user's persona. */
function roleItems(): MenuItem[] {
  const { n, icon } = curPersona();
  const active = PER();
  return [
    { head: 'Роль' },
    { label: n, sub: 'Сменить роль, посмотреть глазами другого сотрудника', icon, a: 'personaPick' },
    ...(active && !active.ext && !active.app
      ? [{ label: 'Передать полномочия…', sub: 'На время отпуска или командировки', icon: 'users', a: 'delegAsk' }]
      : []),
    { label: 'Обзор интерфейса', icon: 'eye', a: 'tourStart' },
    { label: 'Справка', icon: 'help', kbd: 'F1', a: 'helpOpen' },
    'sep',
  ];
}

/** The owner tries out roles and the network; a partner has no part in how the system is run. */
const OWNERS = ['xRoleMenu'];
const STAFFS = [...OWNERS, 'xOffline', 'xOnline'];

/** Whether a line of a menu is for the persona: it leads to a screen that is open, or does what the persona may do. */
function isOffered(item: MenuItem): boolean {
  const active = PER();
  if (!active || item === 'sep' || 'head' in item) return true;
  const { a = '', data: { r = '', t } = {} } = item;
  if (a === 'go') return !!openLink(String(r), t as string | undefined);
  return !(active.ext ? STAFFS : OWNERS).includes(a);
}

userItems.wrap((inner) => () => {
  const items = inner().filter(isOffered);
  return items.toSpliced(items.indexOf('sep') + 1, 0, ...roleItems());
});

trialItems.wrap((inner) => () => inner().filter(isOffered));
