/*
 * Draws the releases screen: a panel on the latest build above a table of app versions. `releases`
 * asks `builtApp` for the app and leaves the panel out if there is none. The table takes its rows
 * from the records and has `rollout`, `state` and `stop` draw cells from the row's app. The
 * restart button just names `runBuild`, which finds the list of stages on the page and redraws it
 * in place.
 */
import { type App, PEOPLE } from '#data';
import { btn, html, type Markup, named, nameHTML, panel, pill, says, tableHTML } from '#kit';
import { can, createButton, xLead, xRows } from '#records';
import { link } from '#shell';
import { builtApp, pipeHTML } from './pipeline.ts';
import { rollout } from './share.ts';

function lastBuild({ n }: App): Markup {
  const author = PEOPLE.find(({ id }) => id === 'u18');
  return panel(
    `Последняя сборка: ${n} 5.12.1 (51210)`,
    html`<div class="stack">
      ${pipeHTML()}
      <div class="row">
        <p class="muted grow">Ветка release/5.12.1, коммит a41f9c2, автор ${author?.name ?? '—'}</p>
        ${createButton('app', 'Перезапустить', { cls: 'sm', icon: 'refresh', a: 'runBuild' })}
        ${link('infra', 'terminal') && btn('Логи сборки', { cls: 'ghost sm', icon: 'terminal', data: link('infra', 'terminal') })}
      </div>
    </div>`,
    { sub: 'GitHub Actions, App Store Connect, Google Play Console' },
  );
}

function state({ st }: App): Markup {
  if (st === 'live') return pill('Выпущен', 'ok');
  if (st === 'dev') return pill('В разработке');
  // Whatever isn't live, in development or rolling out reads as being in Google Play review, so a
  // new status needs a branch of its own above.
  return st === 'rollout' ? pill('Выпускается', 'acc') : pill('Ревью Google Play', 'warn');
}

/**
 * Gives false instead of a button unless the app is rolling out and the user may edit this very
 * app.
 */
const stop = (app: App): Markup | false =>
  app.st === 'rollout' &&
  can('app', 'edit', app) &&
  btn('Остановить', {
    cls: 'danger xs',
    icon: 'pause',
    data: says('Выпуск приостановлен, новые пользователи не получат версию', 'warn'),
    about: app.n,
  });

const versions = (): Markup =>
  panel(
    'Релизы',
    tableHTML<App>(
      [
        { l: 'Приложение', cls: 'cut', r: (app) => named(xLead('app', app, 30), app.n, app.plat.join(', ')) },
        { l: 'Версия', r: ({ ver, build }) => nameHTML(ver, `(${build})`) },
        { l: 'Поэтапный выпуск', w: 240, r: rollout },
        { l: 'Статус', r: state },
        { l: '', w: 148, r: stop },
      ],
      xRows('app'),
      { cls: 'releases', row: ({ id }) => html`data-x="app" data-id="${id}"` },
    ),
    { flush: true },
  );

export function releases(): Markup {
  const app = builtApp();
  return html`${app && lastBuild(app)}${versions()}`;
}
