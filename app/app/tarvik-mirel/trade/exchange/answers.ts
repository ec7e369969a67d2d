/*
 * Lets the assistant answer questions about the exchange with the accounting system and about the
 * comparison with 1С:УТ. `exchange` and `comparison` build the replies, `addTopics` ties them to
 * words, and `addContext` supplies the state of the exchange as plain text. Both the reply and the
 * context read the open errors, the first base and the newest package.
 */
import { type Answer, addTopics } from '#assistant/answers/topics.ts';
import { addContext } from '#assistant/context/lines.ts';
import { list } from '#assistant/wording/parts.ts';
import { OC_BASES, OC_LOG, UT } from '#data';
import { ago, count, html, inStatus } from '#kit';
import { COP_SUGG } from '#shell';
import { openErrors } from './errors.ts';
import { often } from './schedules.ts';

function exchange(): Answer {
  // Only the first base is spoken of; `sentToday` counts for the same one.
  const [base] = OC_BASES;
  const errors = openErrors();
  return {
    html: html`<p>Обмен с 1С:Бухгалтерией идёт ${often(base)}, последний пакет — ${ago(OC_LOG[0].at)}. Дата запрета изменения: ${base.lock}.
      ${errors.length ? html`Нужно разобрать <b>${count(errors.length, 'ошибку', 'ошибки', 'ошибок')}</b>:` : 'Ошибок нет.'}</p>
      ${errors.length > 0 && list(errors.map(({ t, d }) => html`${t}<br><small>${d}</small>`))}`,
    acts: [
      ['Открыть обмен с 1С', 'go:onec.sync'],
      ['Запустить обмен', 'do:ocRun'],
      ['Сравнить с 1С:УТ', 'go:onec.ut'],
    ],
  };
}

function comparison(): Answer {
  // Functions with the status `new` are those 1С:УТ lacks, so they are taken off the total: of 60
  // functions with 12 new ones, 48 are in both.
  const [better, ours] = [inStatus(UT, 'better'), inStatus(UT, 'new')];
  return {
    html: html`<p>Все функции 1С:УТ есть в Tarvik Mirel: <b>${UT.length - ours}</b>, из них ${better} удобнее. И ещё ${count(ours, 'возможность, которой', 'возможности, которых', 'возможностей, которых')} в 1С:УТ нет.</p>`,
    acts: [['Открыть сравнение', 'go:onec.ut']],
  };
}

// The answer functions are handed over uncalled, so a reply shows the errors and the log as they
// are when the question comes.
addTopics(
  { words: '1с. 1c.', also: 'сравн ут. торговл', module: 'onec', answer: comparison },
  // Whether the service runs is asked of the integrations.
  { words: '1с. 1c.', unless: 'работает интеграц', module: 'onec', answer: exchange },
  { words: 'обмен', also: 'бухгалтер', module: 'onec', answer: exchange },
  { words: 'обмен бухгалтери', also: 'выгр ошиб пакет запус', module: 'onec', answer: exchange },
);

addContext({
  modules: ['onec'],
  // The facts of `exchange` without markup, and with the errors by title only. When there are
  // none, the text ends at "Ошибок: 0".
  text() {
    const [base] = OC_BASES;
    const errors = openErrors();
    return `Обмен с 1С:Бухгалтерией: последний пакет ${ago(OC_LOG[0].at)}, ${often(base)}, дата запрета ${base.lock}. Ошибок: ${errors.length}${errors.length ? ` — ${errors.map(({ t }) => t).join('; ')}` : ''}`;
  },
});

COP_SUGG.onec = ['Почему обмен с 1С с ошибками?', 'Что ещё не выгружено в 1С?', 'Сравни нас с 1С:УТ'];
