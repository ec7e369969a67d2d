import { addTopics, type Topic } from '#assistant/answers/topics.ts';
import { addContext } from '#assistant/context/lines.ts';
import { listFirst, recordLink, until } from '#assistant/wording/parts.ts';
import { isBarred, type Permit, permSt } from '#data';
import { html } from '#kit';
import { xRows } from '#records';
import { pressing } from '../permits/permit.ts';
import { nameFirst } from './first.ts';

function state(r: Permit): string {
  const now = permSt(r);
  if (now === 'pending') return 'на рассмотрении';
  return now === 'expired' ? 'просрочено' : `истекает ${until(r.to)}`;
}

const permits = {
  module: 'ru',
  type: 'rupermit',
  answer() {
    const all = pressing();
    return {
      html: all.length
        ? html`<p>Требуют внимания:</p>${listFirst(all, (r) => html`<b>${recordLink('rupermit', r.id, r.n)}</b> — ${state(r)}`)}`
        : html`<p>Все лицензии и разрешения действуют.</p>`,
      acts: [['Лицензии и разрешения', 'go:ru.permits']],
    };
  },
} satisfies Partial<Topic>;

const ENDING = 'истек истеч просроч продл рассмотрени';

addTopics(
  { ...permits, words: String.raw`аккредитац вывеск соут. медкниж медицинск\S+\sкниж` },
  // Programs have licences, too, visitors a pass, and users permissions.
  {
    ...permits,
    words: 'лицензи',
    also: `${ENDING} алкогол пиво. охран чоо. чаз. росгвард`,
    unless: 'подписк программ софт microsoft office adobe 1с. 1c.',
  },
  { ...permits, words: 'разрешени', also: `${ENDING} лицензи кофейн торговл`, unless: 'доступ экран' },
  { ...permits, words: 'пропуск', also: 'грузов грузовик мкад. ттк.' },
);

addContext(
  {
    modules: ['ru'],
    type: 'rupermit',
    text() {
      const all = pressing();
      return all.length
        ? `Лицензии и разрешения, требующие действий: ${nameFirst(all, (r) => `${r.n} (${state(r)})`)}`
        : undefined;
    },
  },
  {
    modules: ['ru'],
    type: 'rucert',
    text() {
      const barred = xRows('rucert').filter(isBarred);
      return barred.length
        ? `Продажа заблокирована из-за документов о соответствии: ${nameFirst(barred, ({ n }) => n, ', ')}`
        : undefined;
    },
  },
);
