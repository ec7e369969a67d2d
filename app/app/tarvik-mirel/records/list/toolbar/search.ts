import { data, html, ic, type Markup } from '#kit';
import { ENT } from '../../descriptor/registry.ts';
import { listAction } from '../refresh.ts';
import { xl } from '../state.ts';

export function searchHTML(type: string): Markup {
  const { searchPh, many } = ENT[type]!;
  return html`<label class="find">
    ${ic('search')}
    <input class="inp" type="search" aria-label="Поиск" autocomplete="off" placeholder="${searchPh ?? `Поиск: ${many.toLowerCase()}`}"
      value="${xl(type).q}"${data({ in: 'xlQ', t: type })}>
    <kbd>/</kbd>
  </label>`;
}

listAction('xlQ', (list, field) => {
  list.q = (field as HTMLInputElement).value;
  list.page = 0;
});
