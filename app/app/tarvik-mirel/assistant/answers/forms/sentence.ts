import type { AnyField, Row } from '#records';

const BEFORE = String.raw`(?:(?:со?|на|для|до|ко?|от|у|во?|за|из|по)\s+)`;

/** Behind a number that counts nothing: "на 300 000", "в 11", but not "на 3 дня". */
export const ALONE = String.raw`(?!\s*[\d$€%–—-]|\s+(?!${BEFORE}|(?:без|плюс|и)\s)[а-яё])`;

/** What is left of a sentence, from which each rule takes the part that it understands. */
export class Sentence {
  rest: string;

  constructor(text: string) {
    this.rest = text;
  }

  /**
   * Takes out the first part that looks so, with what leads to it: "до пятницы" and, by what it may be `called`,
   * "с бюджетом 2 млн". What is in its groups comes back.
   */
  take(part: string, called = '(?!)', flags = 'iu'): string[] | undefined {
    const lead = String.raw`${BEFORE}?(?:(?:${called})\p{L}*[\s:–—-]+${BEFORE}?)?`;
    const found = new RegExp(String.raw`(?<![\p{L}\d–-])${lead}(${part})(?![\p{L}\d])`, flags).exec(this.rest);
    if (!found) return;
    this.rest = `${this.rest.slice(0, found.index)} ${this.rest.slice(found.index + found[0].length)}`;
    return found.slice(1);
  }

  /** The rest as a name, without what the missing parts leave behind. */
  get name(): string {
    return this.rest
      .replace(/\s+/g, ' ')
      .replace(/ (?=[,.:!?])/g, '')
      .replace(/,+/g, ',')
      .replace(/^[\s:,.–—-]+|[\s:,.!?–—-]+$/g, '')
      .replace(/^["«]([^"»]+)["»]$/, '$1')
      .replace(/^./, (first) => first.toUpperCase());
  }
}

/**
 * Takes what it understands out of the sentence, and returns the values of the fields that this is for. It may rest on what
 * the rules before have understood.
 */
export type Rule = (sentence: Sentence, fields: readonly AnyField[], known: Row) => Row;
