/*
 * Registers the CMS module, its page head and its five tabs. The content tab shows the post
 * records directly, and the other four take their screens from files imported on demand.
 */
import { SITES } from '#data';
import { A, btn, count, html, late, pageHead, run } from '#kit';
import { createButton, xForm, xView } from '#records';
import { link, mod } from '#shell';

/**
 * The import sits inside a function, so loading this module doesn't load the editor. The name
 * taken out here must match that file's export.
 */
const { editor } = late(() => import('./editor/editor.ts'));
const { media } = late(() => import('./media.ts'));
const { seo } = late(() => import('./seo.ts'));
const { sites } = late(() => import('./sites.ts'));

mod({
  id: 'cms',
  name: 'CMS и сайты',
  icon: 'layout',
  perm: null,
  catalog: ['Продажи и клиенты', 'Сайты, статьи, медиатека и SEO на трёх языках'],
  kw: 'контент сайты статьи публикации медиа seo редактор',
  head: () =>
    pageHead(
      'CMS и сайты',
      `${count(SITES.length, 'сайт', 'сайта', 'сайтов')}, блог, каталог и страницы приложений. Контент-редактор пишет и переводит на английский и китайский`,
      html`
        ${btn('Медиатека', { icon: 'image', data: link('cms', 'media') })}
        ${createButton('post', 'Новая публикация', { cls: 'pri', title: 'Новая публикация (N)' })}`,
    ),
  tabs: [
    ['content', 'Контент', () => xView('post')],
    ['editor', 'Редактор', editor],
    ['media', 'Медиатека', media],
    ['sites', 'Сайты', sites],
    ['seo', 'SEO', seo],
  ],
  // The other tabs skip the action.
  mount: (_, tab) => tab === 'editor' && run('seoUpd'),
});

A.newPost = () => xForm('post');
