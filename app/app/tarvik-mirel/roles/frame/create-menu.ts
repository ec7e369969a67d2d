import { A, type MenuItem, menuHTML, openPop } from '#kit';
import { ENT, isTypeInUse, PER } from '#records';
import { link, MODS, mayCreate } from '#shell';
import type { Persona } from '../personas/persona.ts';
import { pEnt } from '../rights/levels.ts';

/** What the personas can create, by how near it is to their work. Types that name their place in the menu follow. */
const PCREATE_ORDER = `
  req b2b ticket leave visitor booking task deal contact company activity invoice order prq po rfq wtask sku delivery
  ship vexp gshift patrol sinc osorder osworker jentry cashop advrep contract lcase poa itasset license audit course
  employee vacancy campaign post server incident workflow apikey webhook flag approval payment project
`
  .trim()
  .split(/\s+/);

/** What everybody can create. It stands behind what belongs to the persona's own work. */
const PGENERIC = ['req', 'leave', 'visitor', 'booking', 'task'];

/** The record types that a persona may create. Partners only order: they write to the support in a form of its own. */
export function pCreatable(of: Persona): string[] {
  const added = Object.keys(ENT).filter((type) => ENT[type]!.create);
  const types = [...PCREATE_ORDER, ...added].filter(
    (type) =>
      ENT[type] &&
      isTypeInUse(type) &&
      !ENT[type].noCreate &&
      ['full', 'own'].includes(pEnt(of, type)) &&
      (!of.ext || type === 'b2b'),
  );
  const isGeneric = (type: string) => PGENERIC.includes(type);
  return [...types.filter((type) => !isGeneric(type)), ...types.filter(isGeneric)];
}

const MOST = 14;

function items(of: Persona): MenuItem[] {
  const lines = pCreatable(of)
    .slice(0, MOST)
    .map((type): MenuItem => {
      const { nw, icon, route = '' } = ENT[type]!;
      return { label: nw, sub: MODS[route]?.name, icon, a: 'xCreateT', data: { t: type } };
    });
  if (of.id === 'client')
    lines.push({ label: 'Обращение', sub: 'Брак, доставка, документы', icon: 'lifebuoy', a: 'clTicket' });
  const catalog = link('desk', 'catalog');
  if (!of.ext && catalog)
    lines.push('sep', {
      label: 'Заявка в другой отдел',
      sub: 'IT, HR, АХО, охрана, закупки, бухгалтерия',
      icon: 'inbox',
      data: catalog,
    });
  return lines;
}

mayCreate.wrap((inner) => () => inner() && (!PER() || items(PER()!).length > 0));

const ownersMenu = A.quickCreate!;

A.quickCreate = (button, event) => {
  const active = PER();
  if (!active) return ownersMenu(button, event);
  openPop(button, menuHTML([{ head: `Создать · ${active.n}` }, ...items(active)]), { w: 320, align: 'right' });
};
