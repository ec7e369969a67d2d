import type { EditorState } from 'prosemirror-state';
import { $, $$, A, btn, html, ibtn, type Markup, panel, raw, run, toast } from '#kit';
import { DB, demoValue } from '#records';
import { go, SHORTCUTS } from '#shell';
import type { Article } from './core/core.ts';
import { BETTER, DEMO_ARTICLE } from './demo-article.ts';
import { askLink, linkTo } from './link.ts';
import { articleOnShow, ownPost } from './on-show.ts';

const look = (icon: string, name: string, title: string, a = 'ed'): Markup =>
  ibtn(icon, { a, v: name }, title, { pressed: false });

const tools = (): Markup => html`<div class="tools" role="group" aria-label="Оформление текста">
  ${look('bold', 'bold', 'Жирный')}${look('italic', 'italic', 'Курсив')}${look('underline', 'underline', 'Подчёркнутый')}
  <hr>
  ${look('h1', 'h1', 'Заголовок 1', 'edBlock')}${look('h2', 'h2', 'Заголовок 2', 'edBlock')}${look('quote', 'quote', 'Цитата', 'edBlock')}
  ${look('list', 'bullets', 'Список')}${look('listol', 'numbers', 'Нумерованный список')}
  <hr>
  ${look('link', 'link', 'Ссылка', 'edLink')}${ibtn('image', 'edImg', 'Изображение')}
  <span>${btn('Улучшить текст', { cls: 'ghost', icon: 'wand', a: 'edAi' })}${btn('Перевести на EN', { cls: 'ghost', icon: 'language', a: 'edTr' })}</span>
</div>`;

/** The article is written down so long after the first change of it. */
const PAUSE = 1000;

/** The articles as they were written down last, by name. Nobody has written yet in the others. */
const written = demoValue<Record<string, string | undefined>>('articles', {});

/** How articles were left since the program began, with their steps back. */
const left = new Map<string, { state: EditorState; text: string }>();

/** How an article was left, unless another window has written in it since. */
function lastState(name: string): EditorState | undefined {
  const last = left.get(name);
  return last && (written.get()[name] ?? last.text) === last.text ? last.state : undefined;
}

DB.reset.wrap((inner) => () => {
  // What is on the screen begins anew as well.
  $('article-editor')?.closest('.grid')?.remove();
  inner();
  left.clear();
});

/** What an article begins with. */
function beginning(): Markup {
  const post = ownPost();
  return post ? html`<h1>${post.t}</h1><p></p>` : DEMO_ARTICLE;
}

/** The article with its buttons. What is written there stays when the screen is drawn anew. */
export function articlePanel(): Markup {
  const name = articleOnShow();
  const text = written.get()[name];
  return panel(
    null,
    html`<article-editor data-own="${name}">${tools()}<div class="article">${text === undefined ? beginning() : raw(text)}</div></article-editor>`,
    { cls: 'c8', flush: true },
  );
}

interface ArticleEditor extends HTMLElement {
  article?: Article;
}

/** The article on the screen, as soon as one can write in it. */
const article = (): Article | undefined => $<ArticleEditor>('article-editor')?.article;

customElements.define(
  'article-editor',
  class extends HTMLElement implements ArticleEditor {
    article?: Article;
    #name = this.dataset.own!;
    #timer?: ReturnType<typeof setTimeout>;

    /** Writes down what has changed since the last time. */
    #keep = (): void => {
      if (this.#timer) written.set({ ...written.get(), [this.#name]: this.article!.markup() });
      clearTimeout(this.#timer);
      this.#timer = undefined;
    };

    async connectedCallback(): Promise<void> {
      // What is selected in the text stays so while a button is pressed.
      this.addEventListener('mousedown', (event) => {
        if ((event.target as Element).closest('.tools')) event.preventDefault();
      });
      // Before what has changed is written for the last time.
      addEventListener('pagehide', this.#keep, true);
      const { openArticle } = await import('./core/core.ts');
      if (!this.isConnected) return;
      this.article = openArticle(
        $('.article', this)!,
        {
          label: 'Текст статьи',
          linkTo,
          askLink: () => run('edLink'),
          refuseFile: () =>
            toast('Изображения приходят в статью из медиатеки', 'info', {
              label: 'Открыть медиатеку',
              fn: () => go('cms', 'media'),
            }),
          changed: () => {
            this.#timer ??= setTimeout(this.#keep, PAUSE);
          },
          show: (looks) => {
            for (const button of $$('[aria-pressed]', this)) {
              const on = looks.includes(button.dataset.v!);
              button.classList.toggle('on', on);
              button.ariaPressed = String(on);
            }
          },
        },
        lastState(this.#name),
      );
    }

    disconnectedCallback(): void {
      this.#keep();
      removeEventListener('pagehide', this.#keep, true);
      if (!this.article) return;
      left.set(this.#name, { state: this.article.state(), text: this.article.markup() });
      this.article.close();
    }
  },
);

A.ed = A.edBlock = ({ dataset }) => article()?.toggle(dataset.v!);

A.edLink = () => {
  const now = article();
  if (now) askLink(now);
};

A.edImg = () => {
  const picture = article()?.addPicture('Изображение из медиатеки');
  if (!picture) return;
  picture.scrollIntoView({ block: 'nearest' });
  toast('Изображение вставлено');
};

A.edAi = () => {
  const now = article();
  if (!now) return;
  const paragraph = now.rewriteFirst(BETTER);
  if (!paragraph) return toast('В статье пока нет абзаца, который можно улучшить', 'info');
  paragraph.scrollIntoView({ block: 'nearest' });
  const soft = 'var(--accent-soft)';
  paragraph.animate({ background: [soft, soft], boxShadow: [`0 0 0 6px ${soft}`, `0 0 0 6px ${soft}`] }, 1200);
  toast('Mirel улучшил первый абзац: короче и понятнее');
};

A.edTr = () => toast('Перевод на английский готов и ждёт проверки редактора');

SHORTCUTS.push([
  'В редакторе статей',
  [
    ['Жирный', 'Ctrl B'],
    ['Курсив', 'Ctrl I'],
    ['Подчёркнутый', 'Ctrl U'],
    ['Ссылка', 'Ctrl K'],
    ['Вложить пункт списка', 'Tab'],
  ],
]);
