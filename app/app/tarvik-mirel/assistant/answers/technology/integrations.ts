/*
 * Answers questions about connected services. Services that the question names come first, each
 * with its own state, then the number connected out of all in `INTEG`, then those that `failing`
 * returns. A named service that fails can thus appear twice, in its own paragraph and in the list.
 */
import { INTEG } from '#data';
import { html, inSentence } from '#kit';
import { connected, failing, freshness, isPaused } from '#modules/integrations/service.ts';
import { list } from '../../wording/parts.ts';
import { formsOf, wordsOf } from '../../wording/words.ts';
import type { Topic } from '../topics.ts';

export const aboutIntegrations: Topic = {
  words: 'интеграц api апи подключ вебхук 1с. 1c.',
  module: 'integrations',
  answer(question) {
    const bad = failing();
    // Only the first word of a service's name is compared with the question, so a name of several
    // words is found without the rest of it.
    const asked = connected().filter(({ n }) => formsOf(wordsOf(n)[0])(question));
    return {
      html: html`${asked.map((x) => html`<p><b>${x.n}</b>: ${x.st === 'ok' && !isPaused(x) ? 'работает' : inSentence(freshness(x))}.</p>`)}
        <p>Подключены <b>${connected().length} из ${INTEG.length}</b> сервисов${bad.length ? ', проверить стоит эти:' : ', все работают.'}</p>
        ${bad.length > 0 && list(bad.map((x) => html`<b>${x.n}</b>: ${inSentence(freshness(x))}`))}`,
      acts: [['Открыть интеграции', 'go:integrations.connected']],
    };
  },
};
