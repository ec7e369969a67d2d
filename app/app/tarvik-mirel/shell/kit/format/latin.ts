const LETTERS = Object.fromEntries(
  'а-a б-b в-v г-g д-d е-e ё-e ж-zh з-z и-i й-y к-k л-l м-m н-n о-o п-p р-r с-s т-t у-u ф-f х-h ц-ts ч-ch ш-sh щ-sch ы-y ь- э-e ю-yu я-ya'
    .split(' ')
    .map((pair) => pair.split('-')),
);

/**
 * Tells whether texts have what somebody looks for, all in lower case. Many names are in Latin letters, and are typed as
 * they sound: "ленорра" finds "lenorra".
 */
export function soundsLike(wanted: string): (text: string) => boolean {
  const latin = wanted.replace(/[а-яё]/g, (letter) => LETTERS[letter] ?? letter);
  return latin && latin !== wanted
    ? (text) => text.includes(wanted) || text.includes(latin)
    : (text) => text.includes(wanted);
}
