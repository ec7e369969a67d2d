import { A, btn, EMPTY, html, ibtn, ic, isDark, logoSVG, type Markup, open, phone, S, seg, slot } from '#kit';
import { engine } from '../engine.ts';
import { curMod, curTab } from '../router/modules.ts';
import { bellHTML } from './notifications.ts';

/** Where the user is: the holding, the module and its tab. */
export function crumbsHTML(): Markup {
  const module = curMod();
  if (!module) return EMPTY;
  const tab = curTab(module);
  const hasTabs = module.tabs.length > 1 && !engine.now?.denied(module.id);
  const label = hasTabs && module.tabs.find(([id]) => id === tab)?.[1];
  const then = ic('chevr', 14);
  return html`<span>Tarvik Group</span>${then}<b>${module.name}</b>${label && html`<span class="tab-name">${then}<span>${label}</span></span>`}`;
}

/** Shows in which persona the user is at work, and lets them change it. */
export const roleChip = slot<() => Markup>();

/** Whether the user can create anything from the top bar. */
export const mayCreate = open((): boolean => !!A.quickCreate);

/** The top bar's content, from left to right. */
export const topHTML = open(
  (): Markup => html`
    ${ibtn('menu', 'sideOpen', 'Открыть меню', { cls: 'ghost open-side' })}
    ${ibtn('panel', 'toggleMini', 'Свернуть или развернуть меню', { cls: 'ghost fold-side' })}
    <div class="crumbs" id="crumbs">${crumbsHTML()}</div>
    <button type="button" class="search" data-a="cmdk">${ic('search')}<span>Поиск и команды</span><kbd>Ctrl K</kbd></button>
    ${roleChip.now?.()}
    <span class="demo" title="Все цифры в прототипе демонстрационные">Демо-данные</span>
    ${
      phone.now &&
      seg(
        [
          ['desktop', 'ПК', 'monitor'],
          ['mobile', 'Мобильное', 'phone'],
        ],
        'desktop',
        'setDevice',
      )
    }
    ${mayCreate() && btn('Создать', { cls: 'pri', a: 'quickCreate', icon: 'plus', attrs: html`aria-haspopup="dialog"` })}
    ${ibtn(isDark() ? 'sun' : 'moon', 'toggleTheme', 'Сменить тему', { attrs: html`id="themebtn"` })}
    ${A.helpOpen && ibtn('help', 'helpOpen', 'Справка по разделу (F1)')}
    <span id="bell">${bellHTML()}</span>
    <button type="button" class="btn ${S.cop && 'on'}" data-a="toggleCop" aria-pressed="${String(S.cop)}" title="Mirel, AI-помощник (Ctrl J)">
      ${logoSVG(16)}<span>Mirel</span>
    </button>`,
);
