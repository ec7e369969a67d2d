/*
 * Decides which businesses have one module, the reverse of choosing modules for one business.
 * `catOn` opens the dialog, `catBizCh` redraws its buttons after each tick, and `catOnOk` passes
 * the ticked ids to `connect`, which changes the sets, saves them and reports. The module's id and
 * the number of businesses that had it at first travel in the data of the confirming button, as no
 * variable holds them between the actions.
 */
import { BIZ, type Biz } from '#data';
import {
  $,
  $$,
  A,
  bizTileOf,
  btn,
  confirmBox,
  count,
  html,
  type Markup,
  note,
  openModal,
  S,
  setModal,
  toast,
  topModal,
} from '#kit';
import { allow, mayChange, undoToast, xAudit } from '#records';
import { closeAll, MODS, showInNav } from '#shell';
import { VMODS } from '../engine/registry.ts';
import { catalogPrice } from './catalog.ts';
import { BIZ_MODS, bizModsSave, inBusinesses, modUse } from './module-sets.ts';

const line = (biz: Biz, isChosen: boolean, isConnected: boolean): Markup => html`<label class="item">
  <input type="checkbox" data-ch="catBizCh" value="${biz.id}"${isChosen && html` checked`}>${bizTileOf(biz, 32)}
  <div><b>${biz.name}</b><small>${biz.type}</small></div>${isConnected && html`<span class="muted">подключён</span>`}
</label>`;

/** The buttons below `n` chosen businesses, `before` of which had the module when the dialog opened. */
function buttons(id: string, n: number, before: number): Markup {
  // Unticking everything means disconnecting only if somebody had the module. With 2 before, 0
  // chosen gives "Отключить модуль" and 3 give "Сохранить"; with none before, 3 give "Подключить к
  // 3 бизнесам" and 0 a plain "Подключить".
  const isEnd = before > 0 && !n;
  const many = n > 1 ? `Подключить к ${count(n, 'бизнесу', 'бизнесам', 'бизнесам')}` : 'Подключить';
  const label = isEnd ? 'Отключить модуль' : before ? 'Сохранить' : many;
  return html`${btn('Отмена', { a: 'closeModal' })}${btn(label, { cls: isEnd ? 'pri dangerfill' : 'pri', a: 'catOnOk', data: { id, before } })}`;
}

/** Asks which businesses have a module. */
A.catOn = ({ dataset: { id = '' } }) => {
  const module = MODS[id];
  if (!module) return;
  const denial = () => 'Подключать модули может администратор или владелец';
  if (!allow(() => mayChange('catalog'), denial)) return;
  closeAll();
  const now = modUse(id);
  // If no business has the module, the one being viewed is ticked in advance; under "all" none is.
  const chosen = now.length ? now : BIZ.filter(({ id }) => id === S.biz && id !== 'all');
  const price = VMODS[id] && `${catalogPrice()} в месяц за каждый бизнес. `;
  openModal({
    title: now.length ? `Бизнесы модуля «${module.name}»` : `Подключить «${module.name}»`,
    sub: 'Отметьте бизнесы, которым нужен модуль',
    noFocus: true,
    body: html`<div class="stack">
      <div>${BIZ.map((biz) => line(biz, chosen.includes(biz), now.includes(biz)))}</div>
      <p class="toned err" role="alert" hidden></p>
      ${note('info', html`${price}Mirel выдаст права ролям бизнеса и добавит модуль в меню и мобильное приложение. Отключение не удаляет данные: они хранятся 90 дней.`)}
    </div>`,
    foot: buttons(id, chosen.length, now.length),
  });
};

const ticked = (): string[] => $$<HTMLInputElement>('.body :checked', topModal()).map(({ value }) => value);

function complain(message: string): void {
  const place = $('[role=alert]', topModal())!;
  place.textContent = message;
  place.hidden = !message;
}

A.catBizCh = () => {
  // Data attributes hold strings, hence `Number` below. The new buttons get the same `before`, so
  // it lasts through any number of ticks.
  const { id = '', before } = $('[data-a=catOnOk]', topModal())!.dataset;
  complain('');
  setModal({ foot: buttons(id, ticked().length, Number(before)) });
};

A.catOnOk = ({ dataset: { id = '' } }) => {
  const chosen = ticked();
  // Nothing ticked is an error for a module that nobody has, but a request to disconnect for one
  // in use, which has to be confirmed first.
  if (chosen.length) connect(id, chosen);
  else if (!modUse(id).length) complain('Выберите хотя бы один бизнес');
  else
    confirmBox({
      title: `Отключить «${MODS[id]!.name}»?`,
      text: 'Модуль исчезнет из меню и приложений всех бизнесов. Данные сохранятся 90 дней, модуль можно вернуть в любой момент.',
      ok: 'Отключить',
      danger: true,
      onOk: () => connect(id, []),
    });
};

const names = (businesses: readonly Biz[]): string => businesses.map(({ name }) => name).join(', ');

/** Gives a module to these businesses, at the end of what they have. */
function give(id: string, businesses: readonly Biz[]): void {
  // Removing the id before appending it keeps it from standing in a set twice.
  for (const biz of businesses) BIZ_MODS[biz.id] = [...(BIZ_MODS[biz.id] ?? []).filter((one) => one !== id), id];
}

/** Makes these the businesses that have a module, and no others. */
function connect(id: string, chosen: readonly string[]): void {
  const { name } = MODS[id]!;
  const before = modUse(id);
  // Comparing the objects themselves works because `modUse` filters the same `BIZ` array.
  const added = BIZ.filter((biz) => chosen.includes(biz.id) && !before.includes(biz));
  const removed = before.filter((biz) => !chosen.includes(biz.id));
  closeAll();
  if (!added.length && !removed.length) {
    toast('Без изменений', 'info');
    return;
  }

  // Only the newcomers are given the module, so in the other sets it keeps its place.
  give(id, added);
  // A set surely exists here: `modUse` returned these businesses because theirs contains the
  // module.
  for (const biz of removed) BIZ_MODS[biz.id] = BIZ_MODS[biz.id]!.filter((one) => one !== id);
  bizModsSave();
  const what = !removed.length ? 'Подключил модуль' : !added.length ? 'Отключил модуль' : 'Изменил подключение модуля';
  xAudit(what, `${name}${added.length ? `, + ${names(added)}` : ''}${removed.length ? `, − ${names(removed)}` : ''}`);

  // Additions decide the message even if others lost the module. Undo is offered only when no
  // business keeps it.
  if (added.length) {
    showInNav(id);
    toast(`«${name}» подключён: ${names(added)}. Mirel настроит права за минуту`);
  } else if (chosen.length) toast(`«${name}» отключён в ${inBusinesses(removed.length)}`);
  else
    undoToast(
      `Модуль «${name}» отключён. Данные хранятся 90 дней`,
      () => {
        // The module returns at the end of each set as it stands by then: crm, trade, hr becomes
        // crm, hr, trade.
        give(id, before);
        bizModsSave();
        toast('Модуль снова подключён');
      },
      'info',
    );
}
