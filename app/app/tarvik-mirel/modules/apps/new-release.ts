/*
 * Registers the dialog for a new release and its actions. newRelease picks an app and opens the
 * form; choosing another app in it calls releaseOf, which builds the same body again for that app.
 * rlAi fills in the notes, and newReleaseOk closes the dialog with a confirmation.
 */
import type { App } from '#data';
import {
  $,
  A,
  anyOf,
  btn,
  closeDrawer,
  closeModal,
  field,
  html,
  inp,
  type Markup,
  openModal,
  patch,
  putText,
  sel,
  toast,
  topModal,
  txa,
} from '#kit';
import { guard, guardFields, xGet, xRows } from '#records';
import { shareSlider } from './share.ts';

/**
 * Pairs of value and label; the values have to match the names in an app's plat for its platforms
 * to be preselected.
 */
const PLATFORMS = ['iOS', 'Android', 'Windows', 'macOS', 'Linux'].map((name) => [name, name] as const);

const BUILDS = ['51211, release/5.12.1', '51210, release/5.12.1'];

const NOTES = [
  'Новый сценарий оплаты: на 2 шага быстрее',
  'Рассрочка «Долями» в корзине',
  'Исправили вылет при оплате на iOS 18',
  'Ускорили загрузку каталога на 30%',
];

/** "5.12.0" is followed by "5.12.1". */
const nextVersion = ({ ver }: App): string => ver.replace(/\d+$/, (last) => String(Number(last) + 1));

/**
 * Everything that depends on the app, namely the selection, the next version and the platforms, is
 * derived from the argument, so one function serves both the opening and a change of app. The
 * staged release starts at 10.
 */
const body = (app: App): Markup => html`<div class="stack">
  <div class="cards" style="--min:200px">
    ${field(
      'Приложение',
      sel(
        'relApp',
        xRows('app').map(({ id, n }) => [id, n]),
        app.id,
        html`data-ch="releaseOf"`,
      ),
    )}
    ${field('Версия', inp('relVer', '', nextVersion(app)))}
    ${field('Сборка', sel('relBuild', BUILDS))}
  </div>
  <div class="field"><span class="fl">Платформы</span>${anyOf('Платформы', PLATFORMS, app.plat)}</div>
  ${field('Что нового', txa('relNotes', 'Описание для стора', '', 4))}
  <div class="row">${btn('Собрать описание из задач спринта', { cls: 'sm', icon: 'wand', a: 'rlAi' })}</div>
  ${field('Поэтапный выпуск', shareSlider('relShare', 10), 'Mirel остановит выпуск, если доля падений вырастет выше 0,5%')}
</div>`;

A.newRelease = ({ dataset: { id } }) => {
  if (!guard('app', 'create')) return;
  // Unless a button names another app, it is the shop, which is released most often.
  const app = xGet('app', id) ?? xGet('app', 'retail') ?? xRows('app')[0];
  // Reached only when there are no apps at all, since the last fallback takes the first one. The
  // form can't be built without an app.
  if (!app) return toast('Сначала добавьте приложение', 'info');
  // The release button also sits in the app's drawer, which is closed before the dialog opens.
  closeDrawer();
  guardFields(
    openModal({
      title: 'Новый релиз',
      size: 'lg',
      body: body(app),
      foot: html`
      ${btn('Отмена', { a: 'closeModal' })}
      ${btn('Отправить на ревью', { cls: 'pri', icon: 'rocket', a: 'newReleaseOk' })}`,
    }),
  );
};

/** Another app has another version and other platforms. What has been written stays. */
A.releaseOf = ({ value }: HTMLSelectElement) => patch($('.body', topModal())!, body(xGet('app', value)!));

// Puts each prepared line behind a bullet on a line of its own.
A.rlAi = () => putText($('#relNotes')!, NOTES.map((line) => `• ${line}`).join('\n'));

A.newReleaseOk = () => {
  // The dialog closes first, then the confirmation appears over the page.
  closeModal(true);
  toast('Релиз отправлен на ревью в App Store и Google Play');
};
