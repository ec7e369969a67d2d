/*
 * Registers two topics on infrastructure: the state of the servers and their monthly cost by
 * provider. The first reads the server rows once and derives its text and its buttons from the
 * same findings, so that the two agree. The second puts `COST_PROV` into a table without touching
 * the server rows.
 */
import { COST_PROV, HOST } from '#data';
import { html, tableHTML, usd } from '#kit';
import { serversFine } from '#modules/dashboard/widgets/systems.ts';
import { xRows } from '#records';
import { list, recordLink } from './parts.ts';
import { addTopics } from './topics.ts';
import { overloaded, trouble } from './trouble.ts';

addTopics(
  {
    words: 'сервер хост нагрузк gpu инфра бэкап бекап',
    module: 'infra',
    answer() {
      const all = xRows('server');
      // Takes in every state other than `ok`, whereas the incident button below needs at least one
      // server in state `err`.
      const bad = all.filter(({ st }) => st !== 'ok');
      // Controls both the sentence about a second replica and the scaling button, so neither is
      // shown without the other.
      const full = !!overloaded();
      return {
        html: html`<p>В норме <b>${serversFine()} из ${all.length}</b> серверов.${bad.length > 0 && ' Обратите внимание:'}</p>
        ${list(bad.map((server) => html`${recordLink('server', server.id, server.id)}: <b>${trouble(server)}</b>`))}
        ${full && html`<p>Очередь инференса растёт. Предлагаю вторую реплику на ${HOST.gpu1}.</p>`}`,
        acts: [
          ...(full ? [[`Масштабировать ${HOST.gpu2}`, 'do:scaleGpu'] as const] : []),
          ['Открыть серверы', 'go:infra'],
          ...(bad.some(({ st }) => st === 'err') ? [['Создать инцидент', 'do:incident'] as const] : []),
        ],
      };
    },
  },
  {
    words: 'провайдер облак облачн',
    module: 'infra',
    // Rows of `COST_PROV` are read by position: the name first, then the cost.
    answer: () => ({
      html: html`<p>Сколько стоят серверы в месяц:</p>
      ${tableHTML(
        [
          { l: 'Провайдер', r: ([name]) => name },
          { l: 'Расход', r: ([, cost]) => usd(cost, 0), num: true },
        ],
        COST_PROV,
      )}`,
      acts: [['Открыть расходы', 'go:infra.costs']],
    }),
  },
);
