/*
 * Registers the posts of the sites and their way from draft to publication. A post comes out
 * through the form, through the action that asks first, or through `now`, which turns a planned
 * post into a published one when its day has come. Two places guard the date: `wrongDay` refuses
 * days that don't fit the status, and `prep` moves the date of a post that comes out early to
 * today.
 */
import { ME, POST_ST, POSTS, type Post, SITES } from '#data';
import { A, confirmBox, dateStr, dDiff, EMPTY, fmx, type Markup, named, runFor, type Tone, tile, toast } from '#kit';
import { ent, freshId, xGet, xSetStatus, xUpdate } from '#records';
import { pastDayMsg } from '../today.ts';

/**
 * Statuses without an entry, such as draft and review, get the `mute` tone.
 */
const TONE: Partial<Record<Post['st'], Tone>> = { pub: 'ok', sched: 'acc' };

const lead = ({ st }: Post, size: number): Markup => tile('news', TONE[st] ?? 'mute', size);

/** Whether the post has a day on which people can read it. */
const isDated = ({ st }: Post): boolean => st === 'sched' || st === 'pub';

/** What is said of a day on which a post can't be planned, or can't have come out. */
function wrongDay(date: string, { st }: Partial<Post>, id = ''): string | undefined {
  if (st === 'sched') return pastDayMsg(date);
  // A later day is wrong only for a post that is already stored as published. One that is just
  // being published may still carry its planned day, which `prep` replaces with today.
  const isOut = st === 'pub' && xGet('post', id)?.st === 'pub';
  return isOut && (dDiff(date) ?? 0) > 0 ? 'Этот день ещё не наступил' : undefined;
}

ent<Post>({
  type: 'post',
  one: 'Публикация',
  many: 'Публикации',
  acc: 'публикацию',
  forms: ['публикация', 'публикации', 'публикаций'],
  icon: 'news',
  route: 'cms',
  source: 'Документы и почта',
  tab: 'content',

  rows: () => POSTS,
  newId: () => freshId('p'),
  tk: 't',
  sub: (r) => `${r.site} · ${r.type} · ${r.au}`,
  lead,
  owner: (r) => r.au,

  fields: [
    { k: 't', l: 'Заголовок', req: true, max: 120, w: 2 },
    { k: 'site', l: 'Сайт', t: 'select', opts: SITES.map(({ d }) => d), def: SITES[0].d },
    { k: 'type', l: 'Тип', t: 'select', opts: ['Статья', 'Новость', 'Подборка', 'Страница', 'Релиз'], def: 'Статья' },
    { k: 'st', l: 'Статус', t: 'select', opts: POST_ST, def: 'draft' },
    { k: 'au', l: 'Автор', t: 'user', own: true, def: () => ME.name },
    { k: 'lang', l: 'Языки', t: 'tags', sugg: ['RU', 'EN', 'ZH'], def: ['RU'] },
    {
      k: 'date',
      l: 'Дата публикации',
      t: 'date',
      when: isDated,
      check: (date, post, { id }) => wrongDay(date, post, id),
    },
    { k: 'views', l: 'Просмотров', t: 'number', ro: true },
    { k: 'seo', l: 'SEO-описание', t: 'textarea', max: 160, rows: 2, adv: true },
  ],

  cols: [
    { k: 't', w: 320, r: (r) => named(EMPTY, r.t, `${r.site}, ${r.type}`) },
    'st',
    'au',
    'lang',
    'date',
    { k: 'views', r: (r) => (r.views ? fmx(r.views) : '—') },
  ],
  sort: { k: 'date', dir: 'desc' },
  views: [
    { id: 'draft', l: 'Черновики', f: (r) => r.st === 'draft' },
    { id: 'review', l: 'На проверке', f: (r) => r.st === 'review' },
    { id: 'sched', l: 'Запланированы', f: (r) => r.st === 'sched' },
  ],

  status: {
    k: 'st',
    need: {
      sched: {
        title: 'Запланировать публикацию',
        ok: 'Запланировать',
        fields: [{ k: 'date', l: 'Дата', t: 'date', req: 'Укажите день публикации', def: () => dateStr(1), check: pastDayMsg }],
      },
    },
  },
  acts: [
    {
      l: 'Открыть в редакторе',
      icon: 'edit',
      cls: 'pri',
      primary: true,
      desktop: true,
      // Offered only while an `edOpen` handler is registered.
      when: () => !!A.edOpen,
      run: runFor('edOpen'),
    },
    { l: 'Опубликовать', icon: 'send', cls: 'okfill', primary: true, when: (r) => r.st !== 'pub', run: publish },
    { l: 'Снять с публикации', icon: 'eyeoff', when: (r) => r.st === 'pub', to: 'draft' },
    { l: 'Mirel: перевести на английский', icon: 'language', run: translate },
  ],

  // Published now, a post planned three days ahead gets today's date, and so does one without a
  // date, as its missing difference counts as 1. A date that has passed stays.
  prep(r, mode) {
    if (mode === 'create') r.views = 0;
    // What was planned for a later day is out today.
    if (r.st === 'pub' && (dDiff(r.date) ?? 1) > 0) r.date = dateStr(0);
  },
  // A difference of 0 or less publishes, so the post is out on the planned day itself. Without a
  // date it counts as 1 and stays planned.
  now: ({ st, date }) => (st === 'sched' && (dDiff(date) ?? 1) <= 0 ? { st: 'pub' } : {}),
});

function publish({ id, t, site }: Post): void {
  confirmBox({
    title: `Опубликовать «${t}»?`,
    text: `Публикация появится на ${site} сразу. Подписчики получат рассылку.`,
    ok: 'Опубликовать',
    onOk: () => xSetStatus('post', id, 'pub'),
  });
}

/**
 * The set keeps the languages unique: RU becomes RU and EN, while a list that already has EN stays
 * the same.
 */
function translate({ id, lang }: Post): void {
  xUpdate('post', id, { lang: [...new Set([...lang, 'EN'])] });
  toast('Перевод на английский готов и ждёт проверки редактора');
}
