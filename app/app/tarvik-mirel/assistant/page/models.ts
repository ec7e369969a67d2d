/*
 * Renders the table of models, with a radio button for the default one, and below it the routes
 * that say which model answers what. Radios and selects end in the same function, which checks the
 * right to change, stores the route and renders again. The default isn't stored by itself: it is
 * the model of the route 'rest', so a change made in one place shows in the other too.
 */
import { CHAT_MODELS, CLOUD, MODELS, type Model } from '#data';
import { A, html, type Markup, named, note, panel, prog, sel, setting, stp, tableHTML, tile, toast } from '#kit';
import { guardChange, mayChange } from '#records';
import { refresh } from '#shell';
import { routes, setRoute } from '../agents/routes.ts';
import { LM } from '../model/lm.ts';

/** Lets a model answer something, if the user may decide that. */
function route(id: string, model: string): boolean {
  const may = guardChange('ai');
  if (may) setRoute(id, model);
  // Runs after a refusal too: the browser has already moved the control, while the stored route is
  // unchanged.
  refresh();
  return may;
}

/** The default model is the one for everything that no other route takes. */
const isDefault = ({ n }: Model): boolean => routes().some(({ id, model }) => id === 'rest' && model === n);

/**
 * Without a place in CHAT_MODELS a model gets no radio button. They are compared by identity, so
 * both lists must hold the same objects, not copies.
 */
const choose = (model: Model): Markup | false =>
  CHAT_MODELS.includes(model) &&
  html`<input type="radio" name="defModel" value="${model.n}" data-ch="defModel" aria-label="По умолчанию: ${model.n}"${isDefault(model) && html` checked`}${!mayChange('ai') && html` disabled`}>`;

/**
 * Facts given as a dash are dropped before joining: '—' and '2 с' give '2 с', without a stray
 * comma.
 */
const name = ({ n, p, w, ctx, lat }: Model): Markup =>
  named(
    w === CLOUD ? tile('cloud') : tile('cpu', 'mute'),
    n,
    html`<span class="cut">${p}</span><span class="folded cut">${[ctx, lat].filter((fact) => fact !== '—').join(', ')}</span>`,
  );

const table = (): Markup =>
  tableHTML(
    [
      { l: 'Модель', cls: 'cut', r: name },
      { l: 'Где работает', cls: 'extra', k: 'w' },
      { l: 'Контекст', cls: 'extra', k: 'ctx' },
      { l: 'Задержка', cls: 'extra', k: 'lat' },
      { l: 'Цена за 1 млн токенов', k: 'price' },
      {
        l: 'Доля запросов',
        num: true,
        sort: true,
        // The bar is drawn at twice the share, so 30% fills 60 of it while the number still says
        // 30%. Shares up to 50% fit.
        r: ({ share }) => html`<span class="share">${prog(share * 2)}<span class="num">${share}%</span></span>`,
      },
      { l: 'Статус', r: ({ st }) => stp(st) },
      { l: 'По умолчанию', r: choose },
    ],
    MODELS,
    { cls: 'models roomy acting' },
  );

/**
 * Whoever may not change it, or a fixed route, gets the model's name as plain text instead of a
 * select. The route's id travels in data-route, from which the handler reads it back.
 */
function routing({ id, what, isFixed, model }: ReturnType<typeof routes>[number]): Markup {
  const names = CHAT_MODELS.map(({ n }) => n);
  const use = html`aria-label="${what}" data-ch="aiRoute" data-route="${id}"`;
  return setting(what, '', mayChange('ai') && !isFixed ? sel(`route-${id}`, names, model, use) : model);
}

export const models = (): Markup => html`<div class="stack">
  ${LM.state === 'on' && note('spark', 'В чатах отвечает Claude: быстро или подробно, выбирается рядом с кнопкой отправки. Модели ниже — для AI-агентов.', 'acc')}
  ${panel('Модели', table(), { sub: 'Входные и выходные токены', flush: true })}
  ${panel('Маршрутизация запросов', routes().map(routing), {
    sub: 'Mirel выбирает модель под задачу, стоимость и требования к данным',
  })}
</div>`;

A.defModel = ({ value }: HTMLInputElement) => {
  if (route('rest', value)) toast(`Модель по умолчанию: ${value}`);
};

A.aiRoute = ({ value, dataset }: HTMLSelectElement) => route(dataset.route!, value);
