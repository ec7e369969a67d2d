import { addTopics, type Topic } from '#assistant/answers/topics.ts';
import { addContext } from '#assistant/context/lines.ts';
import { listFirst, recordLink } from '#assistant/wording/parts.ts';
import { html } from '#kit';
import { xRows } from '#records';
import { isPressing } from '../findings.ts';
import { ruEmpIss, smeRisk } from '../staff/findings.ts';
import { nameFirst } from './first.ts';

/** Those about whom something has to be done, and what. */
const workers = () =>
  xRows('ruemp').flatMap((r) => {
    const found = ruEmpIss(r).filter((one) => isPressing([one]));
    return found.length ? [{ r, found: found.map(([, text]) => text).join('; ') }] : [];
  });

const contractors = () =>
  xRows('rusme').flatMap((r) => {
    const found = smeRisk(r);
    return found.length ? [{ r, found: found.map(([, text]) => text).join('; ') }] : [];
  });

const staff = {
  module: 'ru',
  type: 'ruemp',
  answer() {
    const [employed, own] = [workers(), contractors()];
    return {
      html: html`<p>Кадры в России${employed.length + own.length ? ':' : ': замечаний нет.'}</p>
        ${employed.length > 0 && listFirst(employed, ({ r, found }) => html`<b>${recordLink('ruemp', r.id, r.n)}</b> (${r.cit}): ${found}`)}
        ${own.length > 0 && listFirst(own, ({ r, found }) => html`<b>${recordLink('rusme', r.id, r.n)}</b>, самозанятый: ${found}`)}`,
      acts: [['Кадры и иностранцы', 'go:ru.hr']],
    };
  },
} satisfies Partial<Topic>;

addTopics(
  { ...staff, words: 'иностранец иностранц мвд. мигрант миграционн самозанят нпд.' },
  { ...staff, words: 'иностранн', also: 'сотрудник работник граждан кадр персонал' },
  // Foreigners need a patent, too.
  { ...staff, words: 'патент', also: 'сотрудник работник охранник кого' },
);

addContext({
  modules: ['ru'],
  type: 'ruemp',
  text() {
    const all = workers();
    return all.length
      ? `Кадры РФ, требуют действий: ${nameFirst(all, ({ r, found }) => `${r.n} — ${found}`)}`
      : undefined;
  },
});
