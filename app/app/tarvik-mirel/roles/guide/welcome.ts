/*
 * Composes the greeting dialog for a persona from its own texts, the sidebar's sections and the
 * first steps. `navGroups` takes no persona but reads the active one, so the persona passed in
 * must already be in force, or the dialog would list somebody else's sections.
 */
import { BIZ_BY, ME } from '#data';
import { btn, firstName, html, ic, inSentence, type Markup, note, openModal, tag, tile } from '#kit';
import { personaSteps } from '#modules/portal/first-steps.ts';
import { isViewOnly, navGroups } from '#shell';
import type { Persona } from '../personas/persona.ts';
import { personaWelcome } from '../switching/switch.ts';
import { ownApp } from '../workspace/phone-app.ts';

/** The sections that the user finds in the sidebar, but for the settings, which everybody has. */
const sections = (): Markup[] =>
  navGroups()
    .flatMap(([, modules]) => modules)
    .filter(({ id }) => id !== 'settings')
    .map(({ id, name, icon }) => tag(html`${ic(icon, 14)}${name}${isViewOnly(id) && ' · просмотр'}`));

function firstDeeds(): Markup | false {
  // Four steps at most; with none the function returns `false`, and the heading is left out along
  // with the list.
  const steps = personaSteps().slice(0, 4);
  return (
    steps.length > 0 &&
    html`<section><h3>С чего начать</h3>
      <ol>${steps.map(([title, hint], i) => html`<li><span class="cnt">${i + 1}</span><span>${title} — <span class="muted">${inSentence(hint)}</span></span></li>`)}</ol>
    </section>`
  );
}

/** Tells whoever is new in a persona what it is for, what it can do and where to begin. */
personaWelcome.now = (active: Persona) => {
  const { n, icon, desc, can, org, biz = '', app } = active;
  // For the `employee` app this is `false` without asking `ownApp`, which drops both the note and
  // the button for the phone.
  const phoneApp = app !== 'employee' && ownApp();
  // The subtitle prefers the partner's company, then the name of the business. A persona with
  // neither looks up an empty id in `BIZ_BY` and ends at "Tarvik Group".
  openModal({
    title: `Здравствуйте, ${firstName(ME.name)}!`,
    sub: `${n} · ${org ?? BIZ_BY[biz]?.name ?? 'Tarvik Group'}`,
    size: 'lg',
    body: html`<div class="welcome">
      <header>${tile(icon, 'acc', 48)}<div><h3>Ваше рабочее место готово</h3><p>${desc}</p></div></header>
      <div>
        <section><h3>Что вы можете</h3>
          <ul>${can.map((text) => html`<li>${ic('check')}<span>${text}</span></li>`)}</ul>
        </section>
        ${firstDeeds()}
      </div>
      <section><h3>Ваши разделы</h3><div class="chips">${sections()}</div></section>
      ${phoneApp && note('phone', `Основная работа — в приложении ${phoneApp[0]}: ${phoneApp[2].toLowerCase()}.`, 'acc')}
    </div>`,
    foot: html`${phoneApp && btn('Открыть приложение', { icon: 'phone', a: 'personaAppM' })}${btn('Начать работу', { a: 'closeModal' })}${btn('Обзор за минуту', { cls: 'pri', icon: 'play', a: 'tourStart' })}`,
  });
};
