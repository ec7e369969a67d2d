import { type Campaign, ME, newBiz } from '#data';
import {
  $,
  A,
  addDays,
  anyOf,
  btn,
  closeModal,
  dStore,
  field,
  fmtInt,
  formVals,
  html,
  inp,
  isoDay,
  openModal,
  optsHTML,
  parseMoney,
  parseRu,
  stepsHTML,
  toast,
  topModal,
  validate,
} from '#kit';
import { guard, xCreate } from '#records';

const STEPS = ['Цель и бюджет', 'Аудитория', 'Креативы'].map((name, i) => [String(i), `${i + 1}. ${name}`] as const);

const GOALS: [goal: Campaign['goal'], name: string, text: string, icon: string][] = [
  ['Продажи', 'Продажи', 'Заказы на сайте и в приложении', 'cart'],
  ['Установки', 'Установки', 'Установки мобильного приложения', 'phone'],
  ['Лиды', 'Лиды', 'Заявки B2B', 'userplus'],
  ['Охват', 'Охват', 'Узнаваемость бренда', 'megaphone'],
];

/** Each with the channel that a campaign keeps of it. */
const CHANNELS: [channel: string, name: string][] = [
  ['VK Реклама', 'VK Реклама'],
  ['Яндекс Директ', 'Яндекс Директ'],
  ['VK Клипы', 'VK Клипы'],
  ['Email и push', 'Email'],
  ['Email и push', 'Push'],
];

A.newCampaign = () => {
  if (!guard('campaign', 'create')) return;
  const today = new Date();
  openModal({
    title: 'Новая кампания',
    size: 'lg',
    body: html`<div class="stack">
      ${stepsHTML('Новая кампания', STEPS, '0')}
      ${field('Название', inp('campName', 'Например, Чёрная пятница Tarvik Retail', '', 'text', html`maxlength="90"`))}
      <div class="field goals"><span class="fl">Цель</span>${optsHTML('campGoal', GOALS)}</div>
      <div class="cards" style="--min:200px">
        ${field('Бюджет, ₽', inp('campBudget', '', fmtInt(5_000_000), 'text', html`inputmode="decimal"`))}
        ${field('Начало', inp('campStart', '', isoDay(today), 'date'))}
        ${field('Окончание', inp('campEnd', '', isoDay(addDays(today, 14)), 'date'))}
      </div>
      <div class="field"><span class="fl">Каналы</span>${anyOf('Каналы', CHANNELS, 2)}</div>
      <label><input type="checkbox" checked> Автоматически перераспределять бюджет по ROAS</label>
    </div>`,
    foot: html`${btn('Отмена', { a: 'closeModal' })}${btn('Создать кампанию', { cls: 'pri', a: 'newCampaignOk' })}`,
  });
};

A.newCampaignOk = () => {
  const modal = topModal()!;
  const { campName, campBudget, campStart, campEnd } = formVals(modal);
  const budget = campBudget && Math.round(parseMoney(campBudget));
  const isRight = validate(modal, [
    ['campName', 'Введите название кампании'],
    ['campBudget', 'Введите сумму, например 5 млн', () => Number(budget) >= 0],
    ['campEnd', 'Окончание раньше старта', () => !campEnd || campEnd >= campStart],
  ]);
  if (!isRight) return;
  const [start, end] = [campStart, campEnd].map((day) => dStore(parseRu(day)));
  closeModal();
  xCreate('campaign', {
    n: campName,
    goal: $<HTMLInputElement>('[name=campGoal]:checked', modal)!.value as Campaign['goal'],
    ch: $('.chip.on', modal)?.dataset.v ?? CHANNELS[0][0],
    budget: Number(budget),
    start,
    end,
    st: 'mod',
    biz: newBiz(),
    owner: ME.name,
  });
  toast('Кампания создана и отправлена на модерацию');
};
