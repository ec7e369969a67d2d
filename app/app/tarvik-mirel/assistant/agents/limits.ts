import { AI_SPENT } from '#data';
import { A, field, html, type Markup, monthName, panel, sel, usd } from '#kit';
import { demoValue, guardChange, mayChange } from '#records';
import { refresh } from '#shell';
import { slider } from './fields.ts';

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
  const barred = !mayChange('ai') && html` disabled`;
  const use = html`step="100" data-ch="limSet"${barred}`;
  const limit = slider('aiLimit', [LEAST, 5000], spendingLimit.get(), 'limR', use);
  return panel(
    'Лимиты расходов',
    html`<div class="stack">
      ${field('Месячный лимит на всех агентов', limit, `За ${monthName()} уже потрачено ${usd(AI_SPENT, 0)}`)}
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

A.limSet = ({ value }: HTMLInputElement) => {
  if (guardChange('ai')) spendingLimit.set(Number(value));
  refresh();
};

A.limAct = ({ value, dataset }: HTMLSelectElement) => {
  if (guardChange('ai')) chosen.set({ ...chosen.get(), [dataset.share!]: value });
  refresh();
};
