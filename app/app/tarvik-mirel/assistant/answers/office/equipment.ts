import { html, money, sum } from '#kit';
import { ARTICLES } from '#modules/itdesk/articles.ts';
import { saving } from '#record-types/it/subscription.ts';
import { xRows } from '#records';
import { list, recordLink } from '../../wording/parts.ts';
import { formsOf, wordsOf } from '../../wording/words.ts';
import type { Topic } from '../topics.ts';

export const aboutEquipment: Topic[] = [
  {
    words: 'подписк лицензи',
    module: 'itdesk',
    answer() {
      const all = xRows('license');
      const spare = all.filter((r) => saving(r) > 0).sort((a, b) => saving(b) - saving(a));
      return {
        html: html`<p>Подписки стоят <b>${money(sum(all.map(({ total }) => total)))}</b> в месяц${
          spare.length ? html`, из них можно сократить <b>${money(sum(all.map(saving)))}</b>:` : ', лишних мест нет.'
        }</p>
          ${list(spare.slice(0, 5).map((r) => html`${recordLink('license', r.id, r.n)}: занято ${r.used} из ${r.seats} мест, лишнее стоит ${money(saving(r))}`))}`,
        acts: [['Открыть подписки', 'go:itdesk.licenses']],
      };
    },
  },
  {
    words: 'vpn криптопро укэп тсд. wi-fi вайфай этикет',
    also: 'как. что\\sделать настро подключ',
    module: 'itdesk',
    answer(question) {
      const found = ARTICLES.filter(([title]) =>
        wordsOf(title).some((word) => /^[A-ZА-Я]/.test(word) && !/^(?:Как|Что)$/.test(word) && formsOf(word)(question)),
      );
      return {
        html: found.length
          ? html`<p>Об этом есть статья в базе знаний IT-службы:</p>${list(found.map(([title, , minutes]) => html`«${title}», ${minutes} мин чтения`))}`
          : html`<p>Посмотрите базу знаний IT-службы.</p>`,
        acts: [['База знаний', 'go:itdesk.kb']],
      };
    },
  },
];
