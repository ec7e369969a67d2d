/*
 * Puts the article panel and, after it, the publication and search preview parts for the article
 * on show into one grid.
 */
import { aboutItem, html, type Markup } from '#kit';
import { articlePanel } from './article-editor.ts';
import { articleOnShow } from './on-show.ts';
import { publication } from './publication.ts';
import { searchPreview } from './snippet.ts';

/**
 * The last argument of `aboutItem` is a bare run of attributes, not an element, though `html`
 * builds it too.
 */
export const editor = (): Markup =>
  html`<div class="grid">${articlePanel()}${aboutItem(
    articleOnShow(),
    html`${publication()}${searchPreview()}`,
    html`class="c4 cards" style="--min:300px;align-content:start" kept`,
  )}</div>`;
