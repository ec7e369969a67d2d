import type { Person } from '#data';
import { html } from '#kit';
import { xRows } from '#records';
import { isTypeHeard } from '../../context/sources.ts';
import { HIDDEN } from '../../context/visible.ts';
import { list, recordLink } from '../parts.ts';
import type { Answer } from '../topics.ts';
import { finder, formsOf, wordsOf } from '../words.ts';

/** What people also call those who have such a post. */
const ALSO = {
  CEO: 'генеральный директор гендиректор владелец собственник глава',
  CTO: 'технический директор',
  HR: 'кадры кадровик персонал',
  'Системный администратор': 'сисадмин админ',
};

const isOfSomebody = finder('кто. кому телефон');
const isInCharge = finder('отвеча руковод возглавл занима ведет');

/** What asks for a person without saying for whom. */
const isAsking = finder(
  'кто кому у. в. за. по. отвеча руковод возглавл занима ведет работает нас. наш компани холдинг сейчас так телефон позвонить звонить',
);

/** What a person is and does, in all the words that people ask with. */
function postOf({ role, dept }: Person): string {
  const post = `${role} ${dept}`;
  return [post, ...Object.entries(ALSO).flatMap(([known, also]) => (post.includes(known) ? also : []))].join(' ');
}

/** Who has the post or the duty that a question names. Of a department that is its head. */
function holders(question: string): Person[] {
  const asked = wordsOf(question)
    .filter((word) => !isAsking(word))
    .map(formsOf);
  const all =
    asked.length && isTypeHeard('employee')
      ? xRows('employee').filter((one) => asked.every((isIn) => isIn(postOf(one))))
      : [];
  return isInCharge(question) ? all.filter(({ mgr }) => !all.some(({ name }) => name === mgr)) : all;
}

/** Tells who holds the post that a question asks about, and nothing if it names none. */
export function postAnswer(question: string): Answer | undefined {
  const all = isOfSomebody(question) ? holders(question) : [];
  if (!all.length) return;
  return {
    html: list(
      all.map(({ id, name, role, ph }) => html`${recordLink('employee', id, name)}, ${role}${ph && `, ${ph}`}`),
    ),
    raw: HIDDEN,
  };
}
