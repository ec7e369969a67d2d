import { html, item, type Markup, MONTHS, type Piece } from '#kit';

/** A line of a calendar of deadlines: the day, what is due, to or from whom, and what else there is to say. */
export const deadline = (date: Date, what: string, whom: string, more?: Piece): Markup =>
  item(
    html`<time><b>${date.getDate()}</b><small>${MONTHS[date.getMonth()]}</small></time><div><b>${what}</b><small>${whom}</small></div>${more}`,
  );
