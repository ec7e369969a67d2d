/*
 * Answers questions about the apps with a table of ratings and crash-free sessions, followed by
 * the apps in review. The question itself matters only through `isWhen`: if it asks about time,
 * the answer adds a hint about release dates and leads to the projects instead of the crashes.
 */
import type { App } from '#data';
import { html, tableHTML } from '#kit';
import { ratingOf, withoutCrashes } from '#modules/apps/figures.ts';
import { xRows } from '#records';
import { recordLink } from '../../wording/parts.ts';
import { finder } from '../../wording/words.ts';
import type { Topic } from '../topics.ts';

/**
 * Built once on load and called twice per answer, for the hint and for the second button, which
 * therefore change together.
 */
const isWhen = finder('когда срок время остал скоро');

export const aboutApps: Topic = {
  words: 'приложен релиз отзыв сторах',
  module: 'apps',
  answer(question) {
    const apps = xRows('app');
    // Only names are kept, since they are joined into one sentence; with none in review the
    // paragraph is dropped.
    const checked = apps.filter(({ st }) => st === 'review').map(({ n }) => n);
    return {
      html: html`<p>Приложения: рейтинг в сторах и доля сеансов без падений.</p>
        ${tableHTML<App>(
          [
            { l: 'Приложение', r: ({ id, n }) => recordLink('app', id, n) },
            { l: 'Рейтинг', num: true, r: ratingOf },
            { l: 'Без падений', num: true, r: (app) => withoutCrashes(app)[1] },
          ],
          apps,
        )}
        ${checked.length > 0 && html`<p>На ревью: <b>${checked.join(', ')}</b>.</p>`}
        ${isWhen(question) && html`<p>Сроки новых версий смотрите в проектах.</p>`}`,
      acts: [
        ['Открыть приложения', 'go:apps'],
        isWhen(question) ? ['Открыть проекты', 'go:projects.timeline'] : ['Падения', 'go:apps.crashes'],
      ],
    };
  },
};
