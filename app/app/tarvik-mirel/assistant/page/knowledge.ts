/*
 * Renders the knowledge sources with their indexing progress, and beside them the form to try out
 * the search. Each source is first matched with its integration, and that decides whether its row
 * offers to connect it or shows how far it is indexed.
 */
import { KB_SRC, type KnowledgeSource } from '#data';
import { btn, html, item, type Markup, nameHTML, panel, pill, prog, says } from '#kit';
import { integTile, service } from '#modules/integrations/service.ts';
import { changeButton, createButton } from '#records';
import { knowledgeSearch } from './knowledge-search.ts';

/** Nothing can be read of a source while its integration is off. */
function source({ n, size, done, integ }: KnowledgeSource): Markup {
  // A source without a service of its own doesn't count as off: it skips the next branch and gets
  // its row without a tile.
  const from = service(integ);
  if (from && !from.on)
    return item(html`${integTile(from, 32)}${nameHTML(n, 'Не подключено')}
      ${createButton('apikey', 'Подключить', { cls: 'xs', icon: undefined, a: 'openInteg', data: { id: integ }, about: n })}`);
  // Below 100 the bar and the pill show progress; at 100 both turn to ready.
  return item(html`${from && integTile(from, 32)}
    <div class="stack" style="gap:6px">${nameHTML(n, size)}${prog(done, done === 100 ? 'ok' : 'acc', true)}</div>
    <span style="flex:0 0 136px;text-align:right">${done < 100 ? pill(`Индексируется ${done}%`, 'acc', 'nd') : pill('Готово', 'ok', 'nd')}</span>
    ${changeButton('ai', 'Переиндексировать', { cls: 'xs', data: says('Переиндексация запущена', 'info'), about: n })}`);
}

export const knowledge = (): Markup => html`<div class="grid roomy">
  ${panel('Источники знаний', KB_SRC.map(source), {
    cls: 'c7',
    sub: 'Mirel ищет ответы по смыслу во всех документах',
    acts: btn('Добавить источник', { cls: 'sm', icon: 'plus', a: 'connectAny' }),
    flush: true,
  })}
  ${panel('Проверить поиск', knowledgeSearch(), { cls: 'c5 short' })}
</div>`;
