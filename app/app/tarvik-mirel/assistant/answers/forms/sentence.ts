/** What may stand before a part, and goes with it. */
export const BEFORE = 'со?|на|для|до|ко?|от|у|во?|за|из';

/** How people announce a part: "с бюджетом 2 млн", "срок до пятницы". */
export const SUM = 'сумм(?:а|у|ой)|бюджет(?:ом)?|цен(?:а|у|ой)|стоимост(?:ь|ью)|зарплат(?:а|у|ой)';
const CALLED = [
  SUM,
  'срок(?:ом)?|исполнител(?:ь|ем)|ответственн(?:ый|ая|ым|ой)',
  'клиент(?:а|у|ом)?|компани(?:я|и|ю|ей)|поставщик(?:а|у|ом)?',
].join('|');

const LEAD = String.raw`(?:(?:${BEFORE})\s+)?(?:(?:${CALLED})[\s:–—-]+(?:(?:${BEFORE})\s+)?)?`;

/** What is left of a sentence, from which each rule takes the part that it understands. */
export class Sentence {
  rest: string;

  constructor(text: string) {
    this.rest = text;
  }

  /** Takes out the first part that looks so, with the words that lead to it. What is in its groups comes back. */
  take(part: string, flags = 'iu'): string[] | undefined {
    const found = new RegExp(String.raw`(?<![\p{L}\d–-])${LEAD}(${part})(?![\p{L}\d])`, flags).exec(this.rest);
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
      .replace(/^./, (first) => first.toUpperCase());
  }
}
