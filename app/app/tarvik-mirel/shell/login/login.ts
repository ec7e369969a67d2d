import { bizN, ME } from '#data';
import { APP, btn, field, html, ibtn, inp, logoSVG, type Markup, open } from '#kit';

/** The first step: who is signing in. */
export const loginStep1 = open(
  (): Markup => html`<form novalidate>
    <h1>Вход в ${APP.name}</h1>
    <p>Используйте корпоративную почту Tarvik Group</p>
    ${field('Почта', inp('lgEmail', 'i.familiya@tarvik.ru', ME.email, 'email'))}
    ${field('Пароль', html`<span class="password">${inp('lgPass', '', 'sample-phrase', 'password')}${ibtn('eye', 'lgShow', 'Показать пароль')}</span>`)}
    <div class="row">
      <label class="tick grow"><input type="checkbox" checked>Запомнить устройство</label>
      <button type="button" class="link" data-a="toast" data-type="info" data-msg="Ссылка для сброса пароля отправлена на почту">Забыли пароль?</button>
    </div>
    <button class="btn pri" data-a="lgNext">Войти</button>
    <div class="or">или</div>
    <div class="sso">${['Google', 'Microsoft', 'КЭП'].map((name) => btn(name, { a: 'lgSso' }))}</div>
    <small>Это прототип. Войти можно с любыми данными</small>
  </form>`,
);

/** The second step: a code that only this person can know. */
export const loginStep2 = (): Markup => html`<form novalidate>
  <h1>Подтверждение входа</h1>
  <p>Введите 6 цифр из приложения-аутентификатора или SMS на +7 916 •••-42-18</p>
  <div class="code">${Array.from(
    { length: 6 },
    (_, i) => html`<input class="inp" inputmode="numeric" autocomplete="one-time-code" aria-label="Цифра ${i + 1}">`,
  )}</div>
  <button class="btn pri" data-a="lgOtp">Подтвердить</button>
  <div class="row">
    ${btn('Назад', { cls: 'ghost', a: 'lgBack', icon: 'arrowl' })}<span class="grow"></span>
    ${btn('Подставить код 605 271', { cls: 'ghost', a: 'lgFill' })}
  </div>
</form>`;

/** The sign-in screen. */
export const loginHTML = (): Markup => html`<div id="login">
  <section class="art">
    <canvas data-pulse="login" aria-hidden="true"></canvas>
    <div class="brand">${logoSVG(28)}<b>${APP.name}</b></div>
    <div>
      <h2>Единая нервная система холдинга</h2>
      <p>Бизнесы, деньги, люди, серверы, AI-агенты и рынки в одном окне. Mirel видит все сигналы и подсказывает, где нужно ваше решение.</p>
    </div>
    <ul>${[bizN(), '68 интеграций', '9 AI-агентов', '14 серверов'].map((fact) => html`<li>${fact}</li>`)}</ul>
  </section>
  <main class="card">${loginStep1()}</main>
</div>`;
