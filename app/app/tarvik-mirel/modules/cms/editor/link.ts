import { SITE } from '#data';
import { emailOk, phoneOk, urlOk, xAsk } from '#records';
import type { Article } from './core/core.ts';

const CATALOG = `https://${SITE.shop}/catalog`;

/** Complete addresses of the web, of people, and paths of the site. All others might run code. */
const COMPLETE = /^(https?:\/\/|mailto:|tel:|\/(?![/\\]))/i;

/** Where a link leads whose address was typed or pasted like this; nothing for addresses that no link takes. */
export function linkTo(address: string): string | undefined {
  const typed = address.trim();
  if (COMPLETE.test(typed)) return URL.canParse(typed, CATALOG) ? typed : undefined;
  if (emailOk(typed)) return `mailto:${typed}`;
  if (/^[+\d\s()-]+$/.test(typed) && phoneOk(typed)) return `tel:${typed.replace(/[^+\d]/g, '')}`;
  return urlOk(typed) ? `https://${typed}` : undefined;
}

/** Asks where the selected text leads. The dialog shows the address of a link that is there already; without it, that link goes. */
export function askLink(article: Article): void {
  const before = article.link();
  xAsk({
    title: 'Ссылка',
    ok: 'Вставить',
    fields: [
      {
        k: 'href',
        l: 'Адрес',
        ph: 'https://',
        def: before ?? CATALOG,
        req: !before && 'Введите адрес',
        check: (address: string) =>
          linkTo(address) ? undefined : 'Подойдёт адрес сайта, почта, телефон или путь вроде /catalog',
      },
    ],
    onOk: ({ href }) => article.setLink(linkTo(href)),
  });
}
