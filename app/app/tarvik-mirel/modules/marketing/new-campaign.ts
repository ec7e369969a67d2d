/*
 * Registers the action that opens the form of a new campaign and creates the record from it. Some
 * fields are described to xAsk, which hands their values to onOk; the goal and the channels are
 * markup of their own, so onOk reads them from the dialog. A new campaign starts with the state
 * "mod", for moderation.
 */
import { type Campaign, ME, newBiz } from '#data';
import { $, $$, A, anyOf, dateStr, html, optsHTML, stepsHTML, toast } from '#kit';
import { isReversed } from '#record-types/term.ts';
import { pastDayMsg } from '#record-types/today.ts';
import { guard, xAsk, xCreate } from '#records';

/**
 * The keys are the indexes as strings and the labels count from one: the first is ["0", "1. Цель и
 * бюджет"].
 */
const STEPS = ['Цель и бюджет', 'Аудитория', 'Креативы'].map((name, i) => [String(i), `${i + 1}. ${name}`] as const);

const GOALS: [goal: Campaign['goal'], name: string, text: string, icon: string][] = [
  ['Продажи', 'Продажи', 'Заказы на сайте и в приложении', 'cart'],
  ['Установки', 'Установки', 'Установки мобильного приложения', 'phone'],
  ['Лиды', 'Лиды', 'Заявки B2B', 'userplus'],
  ['Охват', 'Охват', 'Узнаваемость бренда', 'megaphone'],
];

/**
 * Value and label are the same, so what a checked box gives is already the channel's name.
 */
const CHANNELS = ['VK Реклама', 'Яндекс Директ', 'VK Клипы', 'Email', 'Push'].map((name) => [name, name] as const);

/** What the first of them is called among those of all campaigns. */
const mainChannel = (name: string): string => (name === 'Email' || name === 'Push' ? 'Email и push' : name);

A.newCampaign = () => {
  // Asked before the dialog opens, so nobody fills in a form that they may not save.
  if (!guard('campaign', 'create')) return;
  const dialog = xAsk({
    title: 'Новая кампания',
    size: 'lg',
    ok: 'Создать кампанию',
    fields: [
      html`<div class="wide">${stepsHTML('Новая кампания', STEPS, '0')}</div>`,
      {
        k: 'n',
        l: 'Название',
        req: 'Введите название кампании',
        max: 90,
        w: 2,
        ph: 'Например, Чёрная пятница Tarvik Retail',
      },
      html`<div class="field wide"><span class="fl">Цель</span>${optsHTML('campGoal', GOALS)}</div>`,
      { k: 'budget', l: 'Бюджет, ₽', t: 'money', unit: '', min: 0, def: 5_000_000, w: 2 },
      { k: 'start', l: 'Начало', t: 'date', def: dateStr(0) },
      {
        k: 'end',
        l: 'Окончание',
        t: 'date',
        def: dateStr(14),
        // The start is compared first, so an end that is both before the start and in the past
        // gets the message about the start.
        check: (day, { start }) => (isReversed(start, day) ? 'Окончание раньше старта' : pastDayMsg(day)),
      },
      html`<div class="field wide"><span class="fl">Каналы</span>${anyOf('Каналы', CHANNELS, 2)}</div>
        <label class="row wide"><input type="checkbox" checked>Автоматически перераспределять бюджет по ROAS</label>`,
    ],
    onOk({ n, budget, start, end }) {
      // Checked boxes come in the order of the page, not of the clicks. The first becomes the main
      // channel and the others go into also; with none checked the first of CHANNELS stands in.
      const [first = CHANNELS[0][0], ...also] = $$<HTMLInputElement>('.chip :checked', dialog).map(
        ({ value }) => value,
      );
      // Just the main channel is renamed, to match the name that the channels tab counts by. Email
      // alone gives ch "Email и push" and an empty also; "Яндекс Директ" with Email keeps "Яндекс
      // Директ" and puts "Email" into also. A budget left empty becomes 0, so that sums still
      // work.
      xCreate('campaign', {
        n,
        goal: $<HTMLInputElement>('[name=campGoal]:checked', dialog)!.value as Campaign['goal'],
        ch: mainChannel(first),
        also,
        budget: budget ?? 0,
        start,
        end,
        st: 'mod',
        biz: newBiz(),
        owner: ME.name,
      });
      toast('Кампания создана и отправлена на модерацию');
    },
  });
};
