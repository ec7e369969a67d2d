import { askedFor } from '#assistant/answers/search.ts';
import { addTopics } from '#assistant/answers/topics.ts';
import { finder, formsOf } from '#assistant/wording/words.ts';
import { html } from '#kit';
import { MODS } from '#shell';
import { type CatalogEntry, catalogEntries, wordsFor } from '../sets/catalog.ts';
import { catOn } from '../sets/module-sets.ts';

/** What is said of any module. */
const isOfAll = finder('модул каталог учёт подойд подключ');

/** The modules that have most of a question's words. */
function fitting(question: string): CatalogEntry[] {
  const words = askedFor(question).filter((word) => !isOfAll(word));
  const forms = words.map(formsOf);
  const all = catalogEntries().map((entry) => {
    const text = wordsFor(entry);
    return { entry, like: forms.filter((isIn) => isIn(text)).length };
  });
  const most = Math.max(...all.map(({ like }) => like));
  return most ? all.filter(({ like }) => like === most).map(({ entry }) => entry) : [];
}

// The catalog itself suggests to ask this where its search finds nothing.
addTopics({
  words: 'модул',
  also: 'какой. какие. нужен. нужн подойд',
  module: 'catalog',
  answer(question) {
    const found = fitting(question).slice(0, 3);
    if (!found.length) return;
    const isOff = found.some(({ id }) => !catOn(id));
    return {
      html: html`<p>Для этого в каталоге есть:</p>
        <ul>${found.map(({ id, d }) => html`<li><b>${MODS[id]!.name}</b>${!catOn(id) && ', пока не подключён'}. ${d}</li>`)}</ul>`,
      acts: [
        ...found.filter(({ id }) => catOn(id)).map(({ id }) => [`Открыть «${MODS[id]!.name}»`, `go:${id}`] as const),
        isOff && ['Каталог модулей', 'go:catalog.modules'],
      ],
    };
  },
});
