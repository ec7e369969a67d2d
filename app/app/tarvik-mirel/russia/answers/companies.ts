import { addTopics, type Topic } from '#assistant/answers/topics.ts';
import { addContext } from '#assistant/context/lines.ts';
import { listFirst, recordLink } from '#assistant/wording/parts.ts';
import { RU_REG, TAX } from '#data';
import { html, RUBN, RUBS } from '#kit';
import { xRows } from '#records';
import { ruCheck } from '../companies/checks.ts';
import { normsFor } from '../rates/question.ts';
import { nameFirst } from './first.ts';

const regimes = {
  module: 'ru',
  type: 'rulegal',
  answer(question) {
    const { N, note } = normsFor(question);
    const found = xRows('rulegal').flatMap((r) => ruCheck(r).map(([tone, text]) => ({ r, tone, text })));
    const urgentFirst = found.toSorted((a, b) => Number(b.tone === 'err') - Number(a.tone === 'err'));
    return {
      html: html`<p>По режимам наших юрлиц в России:</p>
        ${found.length ? listFirst(urgentFirst, ({ r, text }) => html`<b>${recordLink('rulegal', r.id, r.n)}</b>: ${text}`) : html`<ul><li>Все в пределах порогов.</li></ul>`}
        <p>Порог НДС на УСН в ${N.year} году — ${RUBN(N.usnVatFree)}, лимит УСН — ${RUBN(N.usnLim)}, патента — ${RUBN(N.psnLim)}.</p>${note}`,
      acts: [
        ['Юрлица и режимы', 'go:ru.legal'],
        ['Налоги и ЕНС', 'go:ru.tax'],
      ],
    };
  },
} satisfies Partial<Topic>;

addTopics(
  // What the simplified system costs is told with the taxes.
  { ...regimes, words: 'усн. аусн. псн. упрощенк патент', unless: String.raw`ставк процент что\sтакое` },
  { ...regimes, words: 'режим', also: 'налог юрлиц юрлиц компани ооо. ип.', unless: 'работ' },
  { ...regimes, words: 'порог лимит', also: 'ндс доход выручк', unless: 'кредитн' },
  { ...regimes, words: 'порог', also: 'превы' },
);

addContext({
  modules: ['ru'],
  type: 'rulegal',
  text() {
    const companies = xRows('rulegal').filter(({ st }) => st !== 'closed');
    const line = (r: (typeof companies)[number]) => {
      const found = ruCheck(r).map(([, text]) => text);
      return `${r.n} — ${RU_REG()[r.reg]}, ${TAX.vatLabel(TAX.ruVat(r))}, доход с начала года ${RUBS(r.inc)}${found.length ? ` — замечания: ${found.join('; ')}` : ''}`;
    };
    return companies.length ? `Россия (ООО и ИП в Москве): ${nameFirst(companies, line, ' | ')}` : undefined;
  },
});
