/*
 * Registers the apps module with its header, tabs and search words. The tabs' bodies are loaded
 * through late(), so this code is the entry that ties them together. Tabs wrapped in forApps
 * require the right to view apps and offer to create one while there are none; the flags tab does
 * without that wrapper.
 */
import { empty, html, late, type Markup, pageHead, panel } from '#kit';
import { createButton, forViewers, xRows, xView } from '#records';
import { mod } from '#shell';

const { crashes } = late(() => import('./crashes.ts'));
const { list } = late(() => import('./list.ts'));
// Nothing is taken from this module or the next: they are loaded for the actions they register,
// sendPush and newRelease, which buttons call by name.
late(() => import('./new-push.ts'));
late(() => import('./new-release.ts'));
const { builtApp } = late(() => import('./pipeline.ts'));
const { releases } = late(() => import('./releases.ts'));
const { reviews } = late(() => import('./reviews.ts'));

/** A tab about the apps, once there is one. */
const forApps = (body: () => Markup) =>
  forViewers('app', () =>
    xRows('app').length
      ? body()
      : panel(null, empty('phone', 'Приложений пока нет', undefined, createButton('app', 'Новое приложение'))),
  );

mod({
  id: 'apps',
  name: 'Приложения',
  icon: 'phone',
  perm: 'Серверы',
  catalog: ['IT и продукт', 'Мобильные и десктопные приложения, релизы и флаги'],
  source: 'Серверы',
  kw: 'мобильные десктоп релизы сборки ios android windows флаги',
  // The header is a function, so its buttons are worked out at each rendering; the build button
  // appears only if builtApp() gives something.
  head: () =>
    pageHead(
      'Приложения',
      'Мобильные и десктоп-приложения холдинга: сборки, выпуск в сторы, флаги функций, отзывы и падения',
      html`
        ${builtApp() && createButton('app', 'Сборка', { icon: 'play', a: 'runBuild' })}
        ${createButton('app', 'Новый релиз', { cls: 'pri', icon: 'rocket', a: 'newRelease' })}`,
    ),
  tabs: [
    ['list', 'Приложения', forApps(list)],
    ['releases', 'Сборки и релизы', forApps(releases)],
    ['flags', 'Флаги и конфиг', () => xView('flag', { title: 'Флаги функций и удалённая конфигурация' })],
    ['reviews', 'Отзывы', forApps(reviews)],
    ['crashes', 'Падения', forViewers('crash', crashes)],
  ],
});
