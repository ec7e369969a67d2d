/*
 * Answers questions about equipment, software subscriptions and the IT knowledge base. Equipment
 * means either what the user holds or what is free in stock, depending on whether the question is
 * about the user. Subscriptions are judged by what unused seats cost, and articles are found by
 * the names in their titles.
 */
import { ME } from '#data';
import { html, inSentence, money, sum } from '#kit';
import { ARTICLES } from '#modules/itdesk/articles.ts';
import { saving } from '#record-types/it/subscription.ts';
import { xRows } from '#records';
import { list, listFirst, recordLink } from '../../wording/parts.ts';
import { formsOf, wordsOf } from '../../wording/words.ts';
import { isAboutMe } from '../departments/colleagues.ts';
import type { Topic } from '../topics.ts';

export const aboutEquipment: Topic[] = [
  {
    words: 'оборудован ноутбук техник',
    also: 'меня мое мой моя свобод запас',
    unless: 'сломал работа',
    module: 'itdesk',
    answer(question) {
      const own = isAboutMe(question);
      // The user's own items are found by exact name, whatever their status; otherwise only items
      // with the status "stock" count.
      const found = xRows('itasset').filter(({ who, st }) => (own ? who === ME.name : st === 'stock'));
      const title = own ? 'За вами записано' : 'На складе IT';
      return {
        html: found.length
          ? html`<p>${title}:</p>${list(found.map(({ id, n, cat }) => html`${recordLink('itasset', id, n)}, ${inSentence(cat)}`))}`
          : html`<p>${title}: ничего.</p>`,
        acts: [['Открыть оборудование', 'go:itdesk.assets']],
      };
    },
  },
  {
    words: 'подписк лицензи',
    module: 'itdesk',
    answer() {
      const all = xRows('license');
      // `filter` has already made a new array, so sorting it in place leaves `all` as it was. The
      // largest saving comes first, which matters because `listFirst` shows the list from its
      // start.
      const spare = all.filter((r) => saving(r) > 0).sort((a, b) => saving(b) - saving(a));
      return {
        html: html`<p>Подписки стоят <b>${money(sum(all.map(({ total }) => total)))}</b> в месяц${
          spare.length ? html`, из них можно сократить <b>${money(sum(all.map(saving)))}</b>:` : ', лишних мест нет.'
        }</p>
          ${listFirst(spare, (r) => html`${recordLink('license', r.id, r.n)}: занято ${r.used} из ${r.seats} мест, лишнее стоит ${money(saving(r))}`)}`,
        acts: [['Открыть подписки', 'go:itdesk.licenses']],
      };
    },
  },
  {
    words: 'vpn криптопро укэп тсд. wi-fi вайфай этикет',
    also: 'как. что\\sделать настро подключ',
    module: 'itdesk',
    answer(question) {
      // Only title words that start with a capital count, as these are mostly names, and the
      // openers "Как" and "Что" are skipped. A title like "Как настроить VPN" is thus found by
      // "VPN", not by "настроить", which would fit many articles.
      const found = ARTICLES.filter(([title]) =>
        wordsOf(title).some((word) => /^[A-ZА-Я]/.test(word) && !/^(?:Как|Что)$/.test(word) && formsOf(word)(question)),
      );
      // Without a matching article the answer still points to the knowledge base, so this topic
      // does not decline.
      return {
        html: found.length
          ? html`<p>Об этом есть статья в базе знаний IT-службы:</p>${list(found.map(([title, , minutes]) => html`«${title}», ${minutes} мин чтения`))}`
          : html`<p>Посмотрите базу знаний IT-службы.</p>`,
        acts: [['База знаний', 'go:itdesk.kb']],
      };
    },
  },
];
