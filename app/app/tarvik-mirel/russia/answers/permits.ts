import { addTopics, type Topic } from '#assistant/answers/topics.ts';
import { addContext } from '#assistant/context/lines.ts';
import { listFirst, recordLink, until } from '#assistant/wording/parts.ts';
import { finder } from '#assistant/wording/words.ts';
import { isBarred, type Permit, permSt, ruOrg } from '#data';
import { html } from '#kit';
import { xRows } from '#records';
import { pressing } from '../permits/permit.ts';
import { nameFirst } from './first.ts';

function state(r: Permit): string {
  const now = permSt(r);
  if (now === 'pending') return 'на рассмотрении';
  if (now === 'active') return r.to ? `действует до ${until(r.to)}` : 'действует';
  return now === 'expired' ? 'просрочено' : `истекает ${until(r.to)}`;
}

/** What people call some of the permits by. */
const SUBJECTS = [
  'алкогол пиво. пива.',
  'чоо. охран',
  'чаз. аккредитац',
  'вывеск',
  'грузов пропуск',
  'соут.',
  String.raw`медкниж (?:медицинск|санитарн)\S+\sкниж`,
].map((words) => finder(words));

/** The permits that a question is about, if it isn't about all. */
function asked(question: string): Permit[] {
  const isMeant = SUBJECTS.find((isIn) => isIn(question));
  return isMeant ? xRows('rupermit').filter(({ n, org }) => isMeant(n) && ruOrg(org).st !== 'closed') : [];
}

const line = (r: Permit) => html`<b>${recordLink('rupermit', r.id, r.n)}</b> — ${state(r)}`;

const permits = {
  module: 'ru',
  type: 'rupermit',
  answer(question) {
    const [named, all] = [asked(question), pressing()];
    const urgent = all.length
      ? html`<p>Требуют внимания:</p>${listFirst(all, line)}`
      : html`<p>Все лицензии и разрешения действуют.</p>`;
    return {
      html: named.length ? listFirst(named, line) : urgent,
      acts: [['Лицензии и разрешения', 'go:ru.permits']],
    };
  },
} satisfies Partial<Topic>;

const ENDING = 'истек истеч просроч продл рассмотрени';

addTopics(
  { ...permits, words: String.raw`аккредитац вывеск соут. медкниж (?:медицинск|санитарн)\S+\sкниж` },
  // Programs have licences, too, visitors a pass, and users permissions.
  {
    ...permits,
    words: 'лицензи',
    also: `${ENDING} алкогол пиво. охран чоо. чаз. росгвард`,
    unless: 'подписк программ софт microsoft office adobe 1с. 1c.',
  },
  { ...permits, words: 'разрешени', also: `${ENDING} лицензи кофейн торговл`, unless: 'доступ экран' },
  {
    ...permits,
    words: 'пропуск',
    also: String.raw`грузов машин газел мкад. ттк. в\sцентр ${ENDING}`,
    unless: 'гост закаж заказ оформ',
  },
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
