const WITH_FORM = /(?<![A-ZА-ЯЁ])(ООО|ПАО|НАО|ЗАО|АО|ИП|ТОО)\s*(?:«([^»]{1,100})»|"([^"]{1,100})")/g;
const SOLE_TRADER = /(?<![A-ZА-ЯЁ])ИП\s+([А-ЯЁ][а-яё-]+(?:\s+[А-ЯЁ][а-яё]+|\s*[А-ЯЁ]\.){1,2})/;
const BANK = /^(?:пао )?сбербанк(?: россии)?$|(?:^|[\s-])банк$|^банк\s/i;

/** Whether a name is that of a bank, which a text names beside the payee: "Т-Банк", but not "Банкетный зал". */
export const payIsBank = (name: string): boolean => BANK.test(name.trim());

/** Whom a pasted text asks to pay, with the legal form; `company` is what else was taken for a name in it. */
export function payTo(text: string, company = ''): string {
  for (const [, form, angled, straight] of text.matchAll(WITH_FORM)) {
    const name = (angled ?? straight).trim();
    if (!payIsBank(name)) return `${form} «${name}»`;
  }
  const trader = SOLE_TRADER.exec(text);
  if (trader) return `ИП ${trader[1]}`;
  return payIsBank(company) ? '' : company;
}
