/*
 * Answers questions on permits and on certificates of goods, and gives the language model a line
 * on each. Permits are first sought by the subject of the question; if that finds none, the
 * pressing ones are told instead. Certificates are always narrowed to the barred and the soon
 * expiring.
 */
import type { Topic } from '#assistant/answers/topics.ts';
import { addContext } from '#assistant/context/lines.ts';
import { listFirst, recordLink, until } from '#assistant/wording/parts.ts';
import { finder } from '#assistant/wording/words.ts';
import { type Certificate, type Permit, ruOrg } from '#data';
import { html } from '#kit';
import { certSt, isBarred } from '#record-types/stock/certificates.ts';
import { xRows } from '#records';
import { pressing, standing } from '../permits/permit.ts';
import { nameFirst } from './first.ts';

const state = (r: Permit): string => standing(r, until);

/** What people call some of the permits by. */
const SUBJECTS = [
  'алкогол пиво. пива.',
  'чоо. охран',
  'чаз. аккредитац',
  'вывеск',
  'грузов пропуск',
  'соут.',
  'медкниж книж',
].map((words) => finder(words));

/** The permits that a question is about, if it isn't about all. */
function asked(question: string): Permit[] {
  // The first group that fits wins, so a question about both alcohol and signboards is answered
  // for alcohol only.
  const isMeant = SUBJECTS.find((isIn) => isIn(question));
  // The matcher that recognised the question is also run on the permits' names, so a group needs
  // words that occur in both. Permits of closed companies are left out.
  return isMeant ? xRows('rupermit').filter(({ n, org }) => isMeant(n) && ruOrg(org).st !== 'closed') : [];
}

const line = (r: Permit) => html`<b>${recordLink('rupermit', r.id, r.n)}</b> — ${state(r)}`;

export const permits = {
  module: 'ru',
  type: 'rupermit',
  answer(question) {
    const named = asked(question);
    // Permits that were asked for are shown whatever their state, hence without the heading about
    // attention. An empty result, from no subject or no such permit, falls back to the pressing
    // ones.
    const all = named.length ? named : pressing();
    return {
      html: all.length
        ? html`${!named.length && html`<p>Требуют внимания:</p>`}${listFirst(all, line)}`
        : html`<p>Все лицензии и разрешения действуют.</p>`,
      acts: [['Лицензии и разрешения', 'go:ru.permits']],
    };
  },
} satisfies Partial<Topic>;

const goods = (r: Certificate) =>
  html`<b>${recordLink('rucert', r.id, r.n)}</b> — ${isBarred(r) ? 'продажа заблокирована' : `истекает ${until(r.to)}`}`;

export const certificates = {
  module: 'ru',
  type: 'rucert',
  answer() {
    const all = xRows('rucert');
    // Barred goods come before those that soon will be, so the more serious cases lead the list.
    const urgent = [...all.filter(isBarred), ...all.filter((r) => certSt(r) === 'soon')];
    return {
      html: urgent.length
        ? html`<p>Требуют внимания:</p>${listFirst(urgent, goods)}`
        : html`<p>Все документы о соответствии действуют.</p>`,
      acts: [['Сертификаты и декларации', 'go:ru.certs']],
    };
  },
} satisfies Partial<Topic>;

addContext(
  {
    modules: ['ru'],
    type: 'rupermit',
    text() {
      const all = nameFirst(pressing(), (r) => `${r.n} (${state(r)})`);
      return all && `Лицензии и разрешения, требующие действий: ${all}`;
    },
  },
  {
    modules: ['ru'],
    type: 'rucert',
    text() {
      // Unlike the answer, the line leaves out certificates that are merely about to expire.
      const barred = nameFirst(xRows('rucert').filter(isBarred), ({ n }) => n, ', ');
      return barred && `Продажа заблокирована из-за документов о соответствии: ${barred}`;
    },
  },
);
