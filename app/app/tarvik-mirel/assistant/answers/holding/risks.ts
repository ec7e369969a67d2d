/*
 * Gathers what is going wrong into one answer: late projects, failed servers, guard alarms, bots
 * near their loss limit and overdue invoices. Each source is a function handed to `news`, whose
 * result becomes the list. With one business chosen, the sources that belong to the whole holding
 * give nothing and the business is named in the text.
 */
import { BOTS } from '#data';
import { count, html, inSentence, money, pct } from '#kit';
import { xRows, xShown } from '#records';
import { bizCur } from '#shell';
import { list, news, recordLink } from '../../wording/parts.ts';
import { overdueInvoices } from '../finance/waiting.ts';
import { trouble } from '../technology/trouble.ts';
import type { Topic } from '../topics.ts';

/** A bot that has used up so much of its loss limit, in percent, is a risk. */
const HIGH = 60;

export const aboutRisks: Topic = {
  words: 'риск угроз опасн проблем горит',
  answer() {
    const one = bizCur();
    // The servers, bots and guards are the whole holding's.
    const down = one ? [] : xRows('server').filter(({ st }) => st === 'err');
    // Worked out before the sources because two of them need it: the project lines, and the
    // business's own risk text, which appears only when no project is behind.
    const behind = xShown('project').filter(({ health }) => health === 'err');
    const risks = news({
      holding: () => (one?.risk && !behind.length ? [one.risk] : []),
      // The share of the budget is left out when the budget is 0, which also avoids dividing by
      // it. With 45 spent of 60 it reads 75%.
      projects: () =>
        behind.map(
          (r) =>
            html`${recordLink('project', r.id, r.n)} отстаёт от плана: готово ${Math.round(r.prog)}%${r.budget > 0 && html`, потрачено <b>${pct((r.spent / r.budget) * 100, 0, false)}</b> бюджета`}`,
        ),
      infra: () =>
        down.map(
          (server) =>
            html`${recordLink('server', server.id, server.id)}: <b>${trouble(server)}</b>, ${inSentence(server.role)}`,
        ),
      guard: () =>
        (one ? [] : xRows('gpost').filter(({ st }) => st === 'alarm')).map(
          ({ id, n }) => html`Тревога на посту: ${recordLink('gpost', id, n)}`,
        ),
      // The limit itself counts: a running bot at 60 is listed, one at 59 is not.
      trading: () =>
        BOTS.filter(({ on, dd }) => !one && on && dd >= HIGH).map(
          ({ n, dd }) => html`Бот «${n}» выбрал <b>${dd}%</b> дневного лимита просадки`,
        ),
      finance() {
        const { number, total } = overdueInvoices();
        // No overdue invoices must give an empty list, or a line about zero invoices would count
        // as a risk.
        return number
          ? [
              html`${count(number, 'счёт просрочен', 'счёта просрочены', 'счетов просрочено')} на <b>${money(total)}</b>`,
            ]
          : [];
      },
    });
    // An empty array is truthy, so it gets past this check and leads to the text that no risks
    // were found. Only a falsy result from `news` ends without an answer.
    return (
      risks && {
        html: risks.length
          ? html`<p>Риски этой недели${one && `, ${one.name}`}:</p>${list(risks)}`
          : html`<p>Критичных рисков не найдено${one && `, ${one.name}`}.</p>`,
        acts: [
          !one && ['Создать инцидент по бэкапам', 'do:incident'],
          !one && ['Открыть инцидент', 'do:openIncident'],
          ['Открыть проекты', 'go:projects.timeline'],
        ],
      }
    );
  },
};
