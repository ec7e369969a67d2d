/*
 * Registers the openApp action, which shows one app in a drawer: usage figures, a chart of daily
 * users, platforms and settings. The settings start from the defaults below and are overlaid with
 * what people have switched, kept in one demo value for all apps. A switch reports back through
 * FN.appSet with the key that option() gave it.
 */
import type { App } from '#data';
import {
  A,
  chart,
  FN,
  fcomp,
  fmx,
  html,
  ic,
  item,
  lastNDays,
  type Markup,
  openDrawer,
  panel,
  pill,
  setting,
  stats,
  sw,
  toast,
} from '#kit';
import { createButton, demoValue, guard, xGet, xLead } from '#records';
import { dailyUsers, ratingOf, withoutCrashes } from './figures.ts';

/**
 * Platforms named here get a monitor as their icon, all others a phone.
 */
const DESKTOP = ['Windows', 'macOS', 'Linux'];

/**
 * The names are also part of the keys under which choices are stored, so renaming a setting
 * returns it to its default.
 */
const SETTINGS: [name: string, on: boolean][] = [
  ['Обновления по воздуху', true],
  ['Принудительное обновление для старых версий', false],
  ['Сбор аналитики', true],
];

/** What people have switched, by app and setting. */
const switched = demoValue<Record<string, boolean | undefined>>('appSettings', {});

function option(id: string, [name, first]: (typeof SETTINGS)[number]): Markup {
  // Id and name together, as in "retail Сбор аналитики", so that the same setting is kept apart
  // for each app.
  const v = `${id} ${name}`;
  // A stored false has to win over a default of true, hence ?? and not ||.
  return setting(name, '', sw(switched.get()[v] ?? first, 'sw', { fn: 'appSet', v }, name));
}

FN.appSet = (on: boolean, { dataset: { v = '' } }) => {
  // Copies the earlier choices, so that switching one setting keeps the others.
  switched.set({ ...switched.get(), [v]: on });
  toast(on ? 'Включено' : 'Выключено', on ? 'ok' : 'info');
};

function users(app: App): Markup {
  const series = [{ name: 'DAU', values: dailyUsers(app) }];
  // The axis needn't start at zero, which keeps small daily changes visible.
  const options = { h: 180, area: true, zero: false, fmt: (n: number) => fmx(n, 0) };
  return chart('line', { labels: lastNDays(30), series }, options);
}

/**
 * The oldest supported version is the major number with ".0": 5.12.1 gives 5.0.
 */
const platform = (name: string, { ver }: App): Markup =>
  item(html`${ic(DESKTOP.includes(name) ? 'monitor' : 'phone')}
    <div><b>${name}</b><small>Версия ${ver}, минимальная поддерживаемая ${ver.split('.')[0]}.0</small></div>
    ${pill('Актуальна', 'ok')}`);

A.openApp = ({ dataset: { id } }) => {
  const app = xGet('app', id);
  // The right is checked for this very app, so it has to be found first.
  if (!app || !guard('app', 'view', app)) return;
  openDrawer({
    title: app.n,
    sub: app.sub,
    head: xLead('app', app, 44),
    wide: true,
    body: html`<div class="stack">
      ${stats([
        ['Активных за день', fcomp(app.dau)],
        ['За месяц', fcomp(app.mau)],
        withoutCrashes(app),
        ['Рейтинг', ratingOf(app)],
      ])}
      ${panel('Активные пользователи', users(app))}
      <section><h3>Платформы</h3>${app.plat.map((name) => platform(name, app))}</section>
      <section>${SETTINGS.map((one) => option(app.id, one))}</section>
    </div>`,
    foot: html`
      ${createButton('app', 'Отправить push', { icon: 'bell', a: 'sendPush', data: { id } })}
      ${createButton('app', 'Новый релиз', { cls: 'pri', icon: 'rocket', a: 'newRelease', data: { id } })}`,
  });
};
