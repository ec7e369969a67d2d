/*
 * Registers the answer to questions about risks. `news` is given one function per area (projects,
 * infra, trading, finance), each returning lines of markup or an empty list, and its result
 * becomes the body of the answer. The failed servers are read before that, because they feed both
 * the infra lines and the button for creating an incident.
 */
import { BOTS } from '#data';
import { count, html, money, pct } from '#kit';
import { xRows } from '#records';
import { list, news, recordLink } from './parts.ts';
import { addTopics } from './topics.ts';
import { trouble } from './trouble.ts';
import { late } from './waiting.ts';

/** A bot that has used up so much of its loss limit, in percent, is a risk. */
const HIGH = 60;

addTopics({
  words: 'риск угроз опасн',
  answer() {
    const down = xRows('server').filter(({ st }) => st === 'err');
    const risks = news({
      // The budget share is added only for a budget above zero, which also keeps the division
      // valid: 30 spent of 40 gives 75, while a budget of 0 leaves just the progress.
      projects: () =>
        xRows('project')
          .filter(({ health }) => health === 'err')
          .map(
            (r) =>
              html`${recordLink('project', r.id, r.n)} отстаёт от плана: готово ${Math.round(r.prog)}%${r.budget > 0 && html`, потрачено <b>${pct((r.spent / r.budget) * 100, 0, false)}</b> бюджета`}`,
          ),
      infra: () =>
        down.map(
          (server) => html`${recordLink('server', server.id, server.id)}: <b>${trouble(server)}</b>, ${server.role}`,
        ),
      // A bot that is switched off is left out whatever it has lost; for a running one the limit
      // itself counts, so 60 is listed and 59 is not.
      trading: () =>
        BOTS.filter(({ on, dd }) => on && dd >= HIGH).map(
          ({ n, dd }) => html`Бот «${n}» выбрал <b>${dd}%</b> дневного лимита просадки`,
        ),
      // Returns an empty list when nothing is overdue, so that no line about zero invoices
      // appears.
      finance() {
        const { number, total } = late();
        return number
          ? [
              html`${count(number, 'счёт просрочен', 'счёта просрочены', 'счетов просрочено')} на <b>${money(total)}</b>`,
            ]
          : [];
      },
    });
    // An empty list is truthy and still gives an answer, the one that no critical risks were
    // found. Only a falsy result of `news` is passed on without text or buttons.
    return (
      risks && {
        html: risks.length ? html`<p>Риски этой недели:</p>${list(risks)}` : html`<p>Критичных рисков не найдено.</p>`,
        acts: [
          ...(down.length ? [['Создать инцидент по бэкапам', 'do:incident'] as const] : []),
          ['Открыть проекты', 'go:projects.timeline'],
        ],
      }
    );
  },
});
