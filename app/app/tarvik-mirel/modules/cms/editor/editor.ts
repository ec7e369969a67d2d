import { html, type Markup } from '#kit';
import { articlePanel } from './article-editor.ts';
import { publication } from './publication.ts';
import { searchPreview } from './snippet.ts';

export const editor = (): Markup =>
  html`<div class="grid">${articlePanel()}<div class="c4 cards" style="--min:300px;align-content:start">${publication()}${searchPreview()}</div></div>`;
