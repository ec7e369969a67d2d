import { html, type Markup, type Piece, textLink } from '#kit';
import { openLink, xSeen } from '#records';
import { recordLink } from '../wording/parts.ts';

/**
 * Bold text, code, links into this program, links to the web. None of them may hold the sign that it begins with, so that
 * the time to find them grows with the text and no faster.
 */
const MARKS =
  /\*\*(?<bold>[^*]+)\*\*|`{1,3}(?<code>[^`]+)`{1,3}|\[(?<label>[^\][]{1,80})\]\((?<kind>go|rec|ask):(?<target>[^)\s]{1,120})\)|\[(?<web>[^\][]+)\]\(https?:[^)\s[]*\)/g;

/** A link into this program. One that would lead the user nowhere stays text. */
function linkHTML(label: Markup, kind: string, target: string): Markup {
  if (kind === 'rec') {
    const [, type = '', id] = /^(\w+):(.+)/.exec(target) ?? [];
    return xSeen(type, id) ? recordLink(type, id, label) : label;
  }
  const [route, tab] = target.split('.');
  const leads = kind === 'ask' || openLink(route, tab);
  return leads ? textLink(label, { a: 'aiAct', v: `${kind}:${target}` }) : label;
}

/** A line that the model has written, with its marks. All else in it stays text. */
export function lmInline(text: string): Markup {
  const pieces: Piece[] = [];
  let end = 0;
  for (const { 0: mark, index, groups } of text.matchAll(MARKS)) {
    const { bold, code, label, kind, target, web } = groups!;
    pieces.push(text.slice(end, index));
    if (bold) pieces.push(html`<b>${lmInline(bold)}</b>`);
    else if (code) pieces.push(html`<code>${code}</code>`);
    else pieces.push(label ? linkHTML(lmInline(label), kind, target) : lmInline(web));
    end = index + mark.length;
  }
  return html`${pieces}${text.slice(end)}`;
}
