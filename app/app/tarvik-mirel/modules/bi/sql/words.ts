import { StreamLanguage } from '@codemirror/language';

/** The words of a query. Those that columns often bear as well, such as "month", aren't among them. */
const KEYWORDS = new Set(
  'all and any as asc between by case cast cross desc distinct else end except exists false filter from full group having ilike in inner intersect interval is join lateral left like limit natural not null offset on or order outer over partition recursive right select then true union using when where window with'.split(
    ' ',
  ),
);

/** What may go on over several lines, by its beginning: its kind and its end. */
const LONG: Record<string, readonly [kind: string, end: string]> = {
  '/*': ['comment', '*/'],
  "'": ['string', "'"],
  '"': ['string', '"'],
};

/** Tells the parts of a query apart, with names in any alphabet. */
export const queryLanguage = StreamLanguage.define<{ inside?: (typeof LONG)[string] }>({
  startState: () => ({}),
  token(line, state) {
    if (state.inside) {
      const [kind, end] = state.inside;
      if (line.skipTo(end)) {
        line.match(end);
        state.inside = undefined;
      } else line.skipToEnd();
      return kind;
    }
    if (line.match(/^--.*/)) return 'comment';
    if (line.match(/^(\/\*|['"])/)) {
      state.inside = LONG[line.current()];
      return state.inside[0];
    }
    if (line.match(/^\d[\d.]*/)) return 'number';
    if (!line.match(/^[\p{L}_][\p{L}\d_]*/u)) line.next();
    return KEYWORDS.has(line.current().toLowerCase()) ? 'keyword' : null;
  },
  languageData: { commentTokens: { line: '--' } },
});
