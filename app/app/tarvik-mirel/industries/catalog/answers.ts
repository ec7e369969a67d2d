/*
 * Lets the assistant answer questions about modules and about starting a business from a template.
 * Two of the topics share the answer in ofTemplates. The one on modules splits the question into
 * words: if they are all general ones, connected sums up what is switched on, otherwise fitting
 * picks the catalog entries that match best and at most three are shown.
 */
import { askedFor } from '#assistant/answers/search.ts';
import { type Answer, addTopics } from '#assistant/answers/topics.ts';
import { finder, formsOf } from '#assistant/wording/words.ts';
import { html } from '#kit';
import { can, createButton } from '#records';
import { MODS } from '#shell';
import { type CatalogEntry, catalogEntries, wordsFor } from '../sets/catalog.ts';
import { catOn, modsOf, vertConn } from '../sets/module-sets.ts';

/** What is said of any module, and the name that all businesses have. */
const isOfAll = finder('модул каталог учёт подойд подключ tarvik');

/** The modules that have most of a question's words. */
function fitting(question: string): CatalogEntry[] {
  // Words that suit any module are taken out first, since they say nothing about which entry is
  // meant.
  const words = askedFor(question).filter((word) => !isOfAll(word));
  // Each word becomes a test that is run on the text of every entry, so the tests are made once,
  // outside the loop.
  const forms = words.map(formsOf);
  const all = catalogEntries().map((entry) => {
    const text = wordsFor(entry);
    return { entry, like: forms.filter((isIn) => isIn(text)).length };
  });
  // All entries that share the highest count are kept: with counts of 2, 2 and 1 the first two
  // come back. A highest count of 0 means that no word matched, and without the check below that
  // would return the whole catalog.
  const most = Math.max(...all.map(({ like }) => like));
  return most ? all.filter(({ like }) => like === most).map(({ entry }) => entry) : [];
}

function connected(): Answer {
  const all = catalogEntries();
  const on = all.filter(({ id }) => catOn(id)).length;
  const industries = modsOf(vertConn()).map(({ name }) => `«${name}»`);
  return {
    html: html`<p>Подключено модулей: <b>${on}</b> из ${all.length}.${industries.length > 0 && ` Из отраслевых: ${industries.join(', ')}.`}</p>`,
    acts: [['Модули и отрасли', 'go:catalog.modules']],
  };
}

/** Where a new business begins. */
const ofTemplates = {
  module: 'catalog' as const,
  // This is a function, so the right to create a business is checked when the question is answered
  // and not when the topic is registered.
  answer: () => ({
    html: html`<p>Новый бизнес запускают по шаблону отрасли: модули, роли, агенты и подключения настроятся сами.</p>
      ${can('biz', 'create') && createButton('biz', 'Новый бизнес', { cls: 'sm pri' })}`,
    acts: [['Шаблоны отраслей', 'go:catalog.templates']] as const,
  }),
};

// The catalog itself suggests to ask for a module where its search finds nothing.
addTopics(
  { words: 'шаблон', also: 'откро откры запус отрасл бизнес', ...ofTemplates },
  {
    words: 'открыть. запустить. создать.',
    also: 'бизнес кофейн ресторан клиник аптек гостиниц отель. салон школу. фитнес автосервис',
    unless: 'когда смен касс отчет раздел',
    ...ofTemplates,
  },
  {
    words: 'модул',
    also: 'какой. какие. нужен. нужн подойд подключен',
    module: 'catalog',
    answer(question) {
      // On an empty list every() is true, so a question that leaves no words to search for gets
      // the summary too. Past this line fitting has at least one word to go by.
      if (askedFor(question).every(isOfAll)) return connected();
      const found = fitting(question).slice(0, 3);
      if (!found.length) return;
      // One module that is not connected is enough to add the link to the catalog, next to the
      // links that open the connected ones.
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
  },
);
