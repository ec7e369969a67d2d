import type { Post } from '#data';
import { A, S, store } from '#kit';
import { xRows } from '#records';
import { go } from '#shell';

declare module '#kit/state/state.ts' {
  interface State {
    /** The id of the post in the editor, which may be gone by now; empty for the article that belongs to none. */
    post: string;
  }
}
S.post = store.get('post', '');

/** The post whose article is in the editor, if it belongs to any. */
export const postOnShow = (): Post | undefined => xRows('post').find(({ id }) => id === S.post);

/** The post that begins with its title alone: all but the one that the demo article was written for. */
export const ownPost = (): Post | undefined => {
  const post = postOnShow();
  return post?.id === 'p1' ? undefined : post;
};

/** The name by which all that is written about that article is kept. */
export const articleOnShow = (): string => `article:${postOnShow()?.id ?? ''}`;

/** Opens the article of a post, or the one that belongs to none. */
A.edOpen = ({ dataset: { id = '' } }) => {
  S.post = id;
  store.set('post', id);
  go('cms', 'editor');
};
