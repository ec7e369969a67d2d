import type { Person } from '#data';
import { html, inSentence } from '#kit';
import { xRows } from '#records';
import { isTypeHeard } from '../../context/sources.ts';
import { forPeople } from '../../context/visible.ts';
import { list, recordLink } from '../../wording/parts.ts';
import { finder, formsOf, wordsOf } from '../../wording/words.ts';
import type { Answer, Topic } from '../topics.ts';
import { awayNow } from './absences.ts';
import { colleaguesIn } from './colleagues.ts';

/** What people also call those who have such a post. */
const ALSO = {
  CEO: 'генеральный директор гендиректор владелец собственник глава',
  'Финансовый директор': 'финдир финдиректор',
  'Главный бухгалтер': 'главбух',
  CTO: 'технический директор',
  HR: 'кадры кадровик персонал',
  'Системный администратор': 'сисадмин админ',
};

const isOfSomebody = finder('кто. кому телефон номер почта позвон');
const isInCharge = finder('отвеча руковод возглавл занима ведет главн');
const isHead = finder('директор начальник руководител главный CEO CTO');

/** What asks for a person without saying for whom. */
const isAsking = finder(
  'кто кому где у. в. за. по. на. отвеча руковод возглавл занима ведет главн работает нас. наш компани холдинг сейчас так телефон номер почта позвон звонить',
);

/** Who a person is and what they do, in all the words that people ask with. */
function postOf({ name, role, dept }: Person): string {
  const post = `${name} ${role} ${dept}`;
  return [post, ...Object.entries(ALSO).flatMap(([known, also]) => (post.includes(known) ? also : []))].join(' ');
}

/** Who has the name, the post or the duty that a question names. Of a department that is its head. */
function holders(question: string): Person[] {
  const asked = wordsOf(question)
    .filter((word) => !isAsking(word))
    .map(formsOf);
  const all =
    asked.length && isTypeHeard('employee')
      ? xRows('employee').filter((one) => asked.every((isIn) => isIn(postOf(one))))
      : [];
  if (!isInCharge(question)) return all;
  const heads = all.filter(({ role }) => isHead(role));
  return heads.length ? heads.filter(({ mgr }) => !heads.some(({ name }) => name === mgr)) : all;
}

/** Tells who somebody is or holds a post, and how to reach them. Nothing comes back if the question names none. */
export function postAnswer(question: string): Answer | undefined {
  const all = isOfSomebody(question) || colleaguesIn(question).length ? holders(question) : [];
  if (!all.length) return;
  return {
    html: list(
      all.map(
        ({ id, name, role, ph, email }) =>
          html`${recordLink('employee', id, name)}, ${inSentence(role)}${ph && html`, ${forPeople(html`<span class="num">${ph}</span>`)}`}, ${forPeople(email)}${awayNow().some(({ who }) => who === name) && html`, ${forPeople('сегодня не на работе')}`}`,
      ),
    ),
  };
}

/** Whoever may not see colleagues hears that, rather than nothing. */
export const aboutPhones: Topic = { words: 'телефон. почта.', module: 'hr', answer: () => undefined };
