import { INTEG } from '#data';
import { html } from '#kit';
import { connected, failing } from '#modules/integrations/service.ts';
import { list } from '../parts.ts';
import type { Topic } from '../topics.ts';

export const aboutIntegrations: Topic = {
  words: 'интеграц api апи подключ вебхук',
  module: 'integrations',
  answer() {
    const bad = failing();
    return {
      html: html`<p>Подключены <b>${connected().length} из ${INTEG.length}</b> сервисов${bad.length ? ', проверить стоит эти:' : ', все работают.'}</p>
        ${bad.length > 0 && list(bad.map(({ n, sync = '' }) => html`<b>${n}</b>: ${sync.replace(/^[А-Я]/, (first) => first.toLowerCase())}`))}`,
      acts: [['Открыть интеграции', 'go:integrations.connected']],
    };
  },
};
