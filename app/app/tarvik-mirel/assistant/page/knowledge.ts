import { INTEG, KB_SRC, type KnowledgeSource } from '#data';
import { btn, html, item, type Markup, nameHTML, panel, pill, prog, says } from '#kit';
import { integTile } from '#modules/integrations/service.ts';
import { changeButton } from '#records';
import { knowledgeSearch } from './knowledge-search.ts';

function source({ n, size, done, integ }: KnowledgeSource): Markup {
  const service = INTEG.find(({ id }) => id === integ);
  return item(html`${service && integTile(service, 32)}
    <div class="stack" style="gap:6px">${nameHTML(n, size)}${prog(done, done === 100 ? 'ok' : 'acc', true)}</div>
    ${done < 100 ? pill(`Индексируется ${done}%`, 'acc', 'live') : pill('Готово', 'ok')}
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
