import { $, type Data, element, html, type Markup, textLink } from '#kit';
import { can, creatable, ENT, modDenial, xModDenied } from '#records';
import { link, MODS, type Module } from '#shell';
import { formsOf, wordsOf } from '../wording/words.ts';
import type { Answer } from './topics.ts';

/** What a section is for: its help, or else what stands below its name. */
function purpose({ help, head }: Module): string | false {
  const text = help ?? (head && $('p', element(head(null)))?.textContent);
  return !!text && `${text.replace(/\.$/, '')}.`;
}

const links = (title: string, all: readonly [label: string, use: Data | undefined][]): Markup | false =>
  all.length > 0 &&
  html`<p>${title}: ${all.map(([label, use], i) => html`${i > 0 && ', '}${textLink(label, use)}`)}</p>`;

/** Which part of a section's name the question has. */
function likeness({ name }: Module, question: string): number {
  const words = wordsOf(name).filter((word) => word.length > 1);
  return words.filter((word) => formsOf(word)(question)).length / words.length;
}

/** How to work with the section that the question names, if it asks for that. */
export function sectionAnswer(question: string): Answer | undefined {
  if (!/(?<!\p{L})раздел|как (?:работать|пользоваться|подключить|настроить|включить|найти)/iu.test(question)) return;
  const all = Object.values(MODS).map((module) => ({ module: module!, like: likeness(module!, question) }));
  const [{ module, like }] = all.sort((a, b) => b.like - a.like);
  if (!like) return;
  const { id, name, tabs } = module;
  if (xModDenied(id)) return { html: html`<p>${modDenial(id)}.</p>` };
  const made = creatable()
    .flatMap(([, entries]) => entries)
    .filter(([t]) => ENT[t]?.route === id && can(t, 'create'));
  return {
    html: html`<p>${purpose(module)}</p>
      ${links(
        'Вкладки',
        tabs.map(([tab, label]) => [label, link(id, tab)]),
      )}
      ${links(
        'Здесь создают',
        made.map(([t, , label]) => [label.toLowerCase(), { a: 'xlNew', t }]),
      )}`,
    acts: [[`Открыть «${name}»`, `go:${id}`]],
  };
}
