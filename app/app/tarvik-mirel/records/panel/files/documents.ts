import { btn, html, type Markup, toast, untilNextUser } from '#kit';
import type { Row } from '../../descriptor/field.ts';
import { ENT } from '../../descriptor/registry.ts';
import { xLog } from '../../engine/history.ts';
import { freshId } from '../../engine/ids.ts';
import { idOf, xGet } from '../../engine/lookup.ts';
import { mkey, xMeta } from '../../engine/meta.ts';
import { onRecord } from '../../list/row/record-of.ts';
import { xdRender } from '../shown.ts';

/** The documents that the assistant is preparing now: the record and the document's place among those of its type. */
const underway = new Set<string>();

/** A button for each document that the assistant can prepare from the record. */
export const documentButtons = (type: string, r: Row): Markup[] =>
  (ENT[type]!.docs ?? []).map(({ l }, i) =>
    underway.has(`${mkey(type, idOf(type, r))}:${i}`)
      ? btn(html`<i class="spin"></i> Mirel готовит…`, { disabled: true })
      : btn(l, { icon: 'spark', a: 'xdGenDoc', data: { i } }),
  );

/** Lets the assistant prepare one of the type's documents and add it to the record's files. */
export function xdGenDoc(t: string, id: string, i: number): void {
  const job = `${mkey(t, id)}:${i}`;
  underway.add(job);
  xdRender();
  const say = untilNextUser(toast);
  setTimeout(() => {
    underway.delete(job);
    const r = xGet(t, id);
    if (r) {
      const name = ENT[t]!.docs![i].name(r);
      const size = 38_000 + Math.floor(Math.random() * 90_000);
      xMeta(t, id).f.unshift({ id: freshId('f'), name, size, who: 'Mirel', at: Date.now() });
      xLog(t, id, { k: 'file', name, who: 'Mirel' });
      say(`Mirel подготовил «${name}»`);
    }
    xdRender();
  }, 1100);
}

onRecord('xdGenDoc', (t, id, { dataset: { i } }) => xdGenDoc(t, id, Number(i)));
