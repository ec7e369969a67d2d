/*
 * Answers questions about sites and their content in one of two ways. By default it tells how many
 * sites work and lists the posts not yet published; a question about what is published goes to
 * `published` instead, which lists the opposite set.
 */
import { POST_ST } from '#data';
import { count, html, labelOf } from '#kit';
import { xRows } from '#records';
import { listFirst, recordLink } from '../../wording/parts.ts';
import type { Topic } from '../topics.ts';

/**
 * The lookbehind keeps negated questions out: "что опубликовано" matches, "что не опубликовано"
 * doesn't and gets the list of waiting posts.
 */
const isPublished = (question: string): boolean => /(?<!не )опубликован/iu.test(question);

/**
 * State `pub` is the dividing line: this answer takes the posts that have it, the default answer
 * takes all others, so no post is in both.
 */
const published: Topic['answer'] = () => {
  const posts = xRows('post').filter(({ st }) => st === 'pub');
  return {
    html: html`<p>Опубликовано материалов: <b>${posts.length}</b>.</p>
      ${listFirst(posts, ({ id, t, site }) => html`${recordLink('post', id, t)}, ${site}`)}`,
    acts: [['Открыть контент', 'go:cms']],
  };
};

export const aboutSites: Topic = {
  words: 'сайт статья статьи статей публикац опублик соцсет контент cms блог',
  unless: 'расход доход затрат',
  module: 'cms',
  // This check has to come first, since the rest of the method lists only unpublished posts.
  answer(question) {
    if (isPublished(question)) return published(question);
    const sites = xRows('site');
    const waiting = xRows('post').filter(({ st }) => st !== 'pub');
    return {
      html: html`<p>Работают <b>${sites.filter(({ st }) => st === 'ok').length} из ${count(sites.length, 'сайта', 'сайтов', 'сайтов')}</b>. ${
        waiting.length ? 'Ещё не опубликованы:' : 'Все материалы опубликованы.'
      }</p>
        ${listFirst(waiting, ({ id, t, st }) => html`${recordLink('post', id, t)}: ${labelOf(POST_ST, st).toLowerCase()}`)}`,
      acts: [
        ['Открыть контент', 'go:cms'],
        ['Сайты', 'go:cms.sites'],
      ],
    };
  },
};
