/*
 * Draws the settings tab about the prototype's data and answers its controls. The markup names its
 * handlers by strings, and those defined here stand in `FN` for the switches and in `A` for the
 * other controls, so a handler and its name in the markup must change together. The figures are
 * worked out anew whenever the tab is drawn, which is why switching the storage or resetting the
 * data is followed by `refresh()`.
 */
import { ROLES } from '#data';
import { A, btn, confirmBox, FN, facts, fmx, html, type Markup, panel, run, sel, setting, sum, sw, toast } from '#kit';
import { refresh, updSide } from '#shell';
import { ENT, persisted } from '../../descriptor/registry.ts';
import { META } from '../../engine/meta.ts';
import { xRoleSet } from '../../engine/role-preview.ts';
import { XS } from '../../engine/state.ts';
import { TRASH } from '../../engine/trash.ts';
import { xUViews } from '../../list/toolbar/saved-views.ts';
import { DB } from '../../storage/database.ts';
import { storedSize } from '../../storage/stores.ts';

const stored = (): Markup => {
  const types = persisted();
  // With saving off, the size is not measured and shows as 0. Otherwise it is rounded to whole
  // units of 1024: 1500 gives 1, and anything under 512 gives 0.
  const size = XS.persist ? storedSize() : 0;
  return facts([
    ['Записей', fmx(sum(types.map(({ rows }) => rows().length)))],
    ['Типов записей', types.length],
    ['Комментариев', sum([...META.values()].map(({ c }) => c.length))],
    ['В корзине', TRASH.length],
    ['Занято в браузере', `${fmx(Math.round(size / 1024))} КБ`],
    ['Сохранённых видов', sum(Object.keys(ENT).map((type) => xUViews(type).length))],
  ]);
};

/**
 * A role's value is its index in `ROLES`, so the indexes are taken before `slice(1)` drops the
 * first role: the first one offered has 1, not 0. The empty value stands in for the dropped one.
 */
const roles = (): Markup =>
  sel(
    'role',
    [['', 'Владелец, все права'], ...ROLES.map((role, i) => [i, role] as const).slice(1)],
    XS.asRole ?? '',
    html`aria-label="Роль" data-ch="xRoleSel"`,
  );

/** What the prototype keeps in this browser, and ways to try out how it behaves. */
export const xDataHTML = (): Markup => html`<div class="grid">
  <div class="c8 stack">
    ${panel(
      'Данные прототипа',
      [
        setting(
          'Сохранять изменения в этом браузере',
          'Созданные и изменённые записи останутся после перезагрузки страницы. Данные видны только вам',
          sw(XS.persist, 'sw', { fn: 'xPersistSw' }, 'Сохранять изменения'),
        ),
        setting(
          'Резервная копия',
          'Все записи, история и комментарии в одном файле JSON',
          btn('Скачать', { icon: 'download', a: 'xBackup' }),
        ),
        setting(
          'Сбросить демо-данные',
          'Вернуть все разделы к исходному состоянию. Корзина и история очистятся',
          btn('Сбросить', { cls: 'danger', a: 'xResetAsk' }),
        ),
      ],
      { sub: 'Прототип работает без сервера: всё хранится в вашем браузере' },
    )}
    ${panel('Проверка сценариев', [
      setting(
        'Режим офлайн',
        'Покажет, как система ведёт себя без интернета: изменения копятся и отправляются при подключении',
        sw(XS.offline, 'sw', { fn: 'xOfflineSw' }, 'Режим офлайн'),
      ),
      setting(
        'Посмотреть систему от лица роли',
        'Недоступные разделы и кнопки будут заблокированы так, как их увидит сотрудник',
        roles(),
      ),
    ])}
  </div>
  <div class="c4">${panel('Что хранится', stored())}</div>
</div>`;

// The storage is switched before the redraw, so that the panel shows the state after the switch.
FN.xPersistSw = (on: boolean) => {
  if (on) DB.on();
  else DB.off();
  refresh();
  if (on) toast('Изменения сохраняются в этом браузере');
  else toast('Изменения больше не сохраняются: после перезагрузки вернутся демо-данные', 'info');
};

FN.xOfflineSw = (on: boolean) => run(on ? 'xOffline' : 'xOnline');

// A select gives text: "2" becomes the index 2, and the empty choice becomes `null`, which means
// no role is tried on.
A.xRoleSel = ({ value }: HTMLSelectElement) => {
  xRoleSet(value ? Number(value) : null);
};

A.xResetAsk = () =>
  confirmBox({
    title: 'Сбросить демо-данные?',
    text: 'Все созданные и изменённые записи, комментарии, файлы и корзина будут удалены. Настройки внешнего вида сохранятся.',
    ok: 'Сбросить',
    danger: true,
    // The reset comes first, since the side menu and the page are then redrawn from what it
    // leaves.
    onOk() {
      DB.reset();
      updSide();
      refresh();
      toast('Демо-данные сброшены к исходным');
    },
  });
