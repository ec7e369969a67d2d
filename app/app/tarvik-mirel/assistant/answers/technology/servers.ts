/*
 * Supplies three topics on infrastructure: open incidents, the cost of servers and their
 * condition. Each answer reads its data anew when asked. The topics share words such as `сервер`,
 * so their order in the array is part of how a question finds its answer.
 */
import { COST_PROV, HOST, isOpenIncident, serversFine } from '#data';
import { html, sum, tableHTML, usd } from '#kit';
import { overloaded } from '#modules/infra/inference.ts';
import { xRows } from '#records';
import { list, recordLink } from '../../wording/parts.ts';
import type { Topic } from '../topics.ts';
import { trouble } from './trouble.ts';

/**
 * The array is flattened into the general list, where the first topic that fits wins. The costs
 * have to stay ahead of the last topic, which would otherwise take a question like "сколько стоят
 * серверы" because it also lists `сервер`.
 */
export const aboutServers: Topic[] = [
  {
    words: 'инцидент',
    also: 'открыт. открыто. открыты. открытые. открытых.',
    module: 'infra',
    type: 'incident',
    // Whether an incident is open is left to `isOpenIncident`, so the states are not repeated
    // here.
    answer() {
      const open = xRows('incident').filter(isOpenIncident);
      return {
        html: open.length
          ? html`<p>Открытых инцидентов: <b>${open.length}</b>.</p>
              ${list(open.map(({ id, t, st }) => html`${recordLink('incident', id, t)}: ${st.toLowerCase()}`))}`
          : html`<p>Открытых инцидентов нет.</p>`,
        acts: [['Открыть инциденты', 'go:infra.incidents']],
      };
    },
  },
  {
    words: 'провайдер облак облачн стоит стоят стоим трат потрат расход цена.',
    also: 'сервер сервак провайдер облак облачн gpu',
    module: 'infra',
    // The total and the table come from the same `COST_PROV`, so the rows add up to the sum above
    // them, apart from rounding: costs of 120 and 80 give 200.
    answer: () => ({
      html: html`<p>Серверы стоят <b>${usd(sum(COST_PROV.map(([, cost]) => cost)), 0)}</b> в месяц:</p>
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
  {
    words: 'сервер сервак хост диск. диски диска диске дисков дисках нагрузк gpu инфра бэкап бекап',
    module: 'infra',
    answer() {
      // The order below rests on the state codes themselves: `err` comes before `mute`
      // alphabetically. Renaming a state can therefore reorder the list. The filter makes a new
      // array, so the sort doesn't disturb `all`.
      const all = xRows('server');
      // Those that don't answer come first.
      const bad = all.filter(({ st }) => st !== 'ok').sort((a, b) => a.st.localeCompare(b.st));
      // Decides only whether the sentence about a second replica appears; the buttons are the same
      // in every case.
      const full = !!overloaded();
      return {
        html: html`<p>В норме <b>${serversFine()} из ${all.length}</b> серверов.${bad.length > 0 && ' Обратите внимание:'}</p>
        ${list(bad.map((server) => html`${recordLink('server', server.id, server.id)}: <b>${trouble(server)}</b>`))}
        ${full && html`<p>Очередь инференса растёт. Предлагаю вторую реплику на ${HOST.gpu1}.</p>`}`,
        acts: [
          [`Масштабировать ${HOST.gpu2}`, 'do:scaleGpu'],
          ['Открыть серверы', 'go:infra'],
          ['Создать инцидент', 'do:incident'],
          ['Открыть инцидент', 'do:openIncident'],
        ],
      };
    },
  },
];
