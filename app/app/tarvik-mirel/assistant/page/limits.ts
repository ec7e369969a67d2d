import { AI_SPENT } from '#data';
import { A, field, html, type Markup, monthName, panel, sel } from '#kit';
import { demoValue, guardChange, mayChange } from '#records';
import { refresh } from '#shell';
import { usd } from '../agents/table.ts';

/** What all AI agents may spend in a month, in dollars. */
export const spendingLimit = demoValue('aiLimit', 1500);

/** There is no limit below what is spent already. */
const LEAST = Math.ceil(AI_SPENT / 100) * 100;

/** What happens when that much of the limit is spent. The first is what people get who choose nothing. */
const STEPS = [
  ['80', ['Уведомить меня', 'Перевести на дешёвые модели', 'Остановить второстепенных агентов']],
  ['100', ['Остановить всех, кроме поддержки', 'Остановить всех', 'Только уведомить']],
] as const;

const chosen = demoValue<Record<string, string | undefined>>('aiAtLimit', {});

export function limits(): Markup {
  const limit = spendingLimit.get();
  const barred = !mayChange('ai') && html` disabled`;
  const slider = html`<div class="ctl" data-ft="range">
    <input type="range" id="aiLimit" min="${LEAST}" max="5000" step="100" value="${limit}" data-in="limR" data-ch="limSet"${barred}>
    <output for="aiLimit" data-own="${limit}">${usd(limit)}</output>
  </div>`;
  return panel(
    'Лимиты расходов',
    html`<div class="stack">
      ${field('Месячный лимит на всех агентов', slider, `За ${monthName()} уже потрачено ${usd(AI_SPENT)}`)}
      ${STEPS.map(([share, choices]) =>
        field(
          `При достижении ${share}%`,
          sel(`aiAt${share}`, choices, chosen.get()[share], html`data-ch="limAct" data-share="${share}"${barred}`),
        ),
      )}
    </div>`,
    { cls: 'c5 short' },
  );
}

A.limR = (slider: HTMLInputElement) => {
  slider.nextElementSibling!.textContent = usd(Number(slider.value));
};

A.limSet = ({ value }: HTMLInputElement) => {
  if (guardChange('ai')) spendingLimit.set(Number(value));
  refresh();
};

A.limAct = ({ value, dataset }: HTMLSelectElement) => {
  if (guardChange('ai')) chosen.set({ ...chosen.get(), [dataset.share!]: value });
  refresh();
};
