/*
 * Tells the user about new sections in two places: a dialog with cards, and a band added to the
 * list of the command center. The dialog takes its cards from `V4`, and the band's button reaches
 * it through the action name `v4What`, so that name has to match on both sides.
 */
import { A, btn, cardBtn, html, ibtn, ic, nameHTML, openModal, store, tile } from '#kit';
import { DASH_BANDS } from '#modules/dashboard/dashboard.ts';
import { openLink, PER } from '#records';
import { link, V4 } from '#shell';

/** What the last versions have brought to the user. */
A.v4What = () => {
  // Entries whose section doesn't open for the user get no card, so a click can't lead to a closed
  // screen.
  const news = V4.filter(([, , , route, tab]) => openLink(route, tab));
  openModal({
    title: 'Что нового в версиях 4 и 5',
    sub: 'Нажмите на раздел, чтобы открыть его',
    size: 'lg',
    body: html`<div class="cards">${news.map(([icon, title, text, r, t]) =>
      cardBtn(html`<div class="named">${tile(icon)}${nameHTML(title)}</div><p>${text}</p>`, { a: 'v4Go', r, t }),
    )}</div>`,
  });
};

// The owner hears of it on the command center, too, until they have looked at it.
DASH_BANDS.push(() => {
  // This link is used twice: without it there is no band, and with it the first button has its
  // target. An active persona or a set `v5seen` in the store also keeps the band away.
  const russia = link('ru', 'legal');
  return (
    russia &&
    !PER() &&
    !store.get('v5seen', false) &&
    html`<section class="band acc" aria-label="Что нового">
      ${ic('spark')}
      <span style="flex-basis:270px"><b>Версия 5: всё для ООО и ИП в Москве — режимы и налоги, касса с СБП и цифровым рублём, ЕГАИС, кадры и персональные данные</b><br>А ещё процессы между отделами, мессенджер, Mirel на Claude, 1С:УТ и ЭДО. Всё на демо-данных</span>
      <div class="acts">
        ${btn('Россия: ООО и ИП', { cls: 'pri sm', data: russia })}
        ${A.flowWalk && btn('Пройти процесс', { cls: 'sm', a: 'flowWalk', data: { id: 'o2c' } })}
        ${btn('Что нового', { cls: 'sm', a: 'v4What' })}
        ${ibtn('x', 'v4Hide', 'Скрыть')}
      </div>
    </section>`
  );
});
