/*
 * Asks for the industry, name, city, state numbers, head and tax regime of a new business and
 * decides whether they can stand. The body is drawn from WZ, the state that the wizard's steps
 * share. Typed and chosen values come back through the wzIn action, an industry through wzTpl, and
 * both redraw the step. The check leaves its first fault in WZ.wrong, from where the next drawing
 * puts the message at the field concerned.
 */
import { BIZ, PEOPLE } from '#data';
import { $, A, html, ic, type Markup } from '#kit';
import { ENT, shake } from '#records';
import { taken } from '#records/engine/taken.ts';
import { type Template, TPL, TPL_BY } from '../sets/templates.ts';
import { choice, required } from './fields.ts';
import { NUMBERS, numberHint } from './numbers.ts';
import { regimes, wzRegHint } from './regimes.ts';
import { cities, switchTemplate, WZ, wzRegOn } from './state.ts';
import { drawStep, type Step, showStep, stepForm, wizard } from './steps.ts';

const industry = ({ id, icon, n }: Template): Markup =>
  html`<label class="chip"><input type="radio" name="wzTpl" value="${id}" data-ch="wzTpl"${id === WZ.tpl.id && html` checked`}>${ic(icon, 14)}${n}</label>`;

function number(k: keyof typeof NUMBERS): Markup {
  const about = NUMBERS[k];
  // numberHint shows this text while the field is empty; once something is typed, progress or the
  // result of the check takes its place.
  const hint = k === 'kpp' && !wzRegOn() ? 'Для обособленного подразделения — КПП по месту учёта' : about.hint;
  // A КПП may hold letters in its fifth and sixth places, so a keyboard of digits alone would not
  // do for it.
  const keys = k !== 'kpp' && html`inputmode="numeric"`;
  return required(k, about.l, about.ph, html`maxlength="20" ${keys}`, 'number', numberHint({ ...about, hint }, WZ[k]));
}

const body = (): Markup => {
  const people = PEOPLE.map(({ name }) => name);
  return stepForm(html`
    <div class="field">
      <span class="fl">Отрасль</span>
      <div class="chips" role="radiogroup" aria-label="Отрасль">${TPL.map(industry)}</div>
    </div>
    <div class="fields">
      ${required('name', 'Название бизнеса', 'Например, Tarvik Fitness', html`maxlength="40"`, 'long')}
      ${choice('city', 'Город', cities())}
      ${number('inn')}${number('kpp')}${number('ogrn')}
      ${choice('lead', 'Руководитель', people)}
      ${wzRegOn() && choice('reg', 'Налоговый режим', regimes(), 'long', wzRegHint(WZ.reg))}
    </div>`);
};

/** The first thing that is wrong, with its field. */
function fault(): typeof WZ.wrong {
  const { name, inn, kpp, ogrn } = WZ;
  if (!name) return ['name', 'Введите название бизнеса'];
  if (BIZ.some((biz) => biz.name.toLowerCase() === name.toLowerCase()))
    return ['name', `Бизнес «${name}» уже есть в холдинге`];
  if (!inn) return ['inn', 'Введите ИНН'];
  // The input accepts up to 12 digits, so 11 or 12 can arrive here. They are refused for their
  // length before the check digit is looked at.
  if (inn.length !== 10) return ['inn', 'ИНН организации — 10 цифр'];
  if (!NUMBERS.inn.isRight(inn)) return ['inn', 'Контрольная цифра ИНН не сходится'];
  const other = taken(ENT.rulegal!.F.inn!, inn, 'rulegal');
  if (other) return ['inn', other];
  if (!NUMBERS.kpp.isRight(kpp)) return ['kpp', 'КПП — 9 знаков: 4 цифры, 2 знака, 3 цифры'];
  if (!NUMBERS.ogrn.isRight(ogrn)) return ['ogrn', 'ОГРН — 13 цифр с верной контрольной цифрой'];
}

export const business = {
  name: 'Бизнес',
  body,
  /** The launch asks it once more, from the last step. */
  isComplete() {
    // Trimming comes first, so a name of mere spaces counts as empty and a trailing space can't
    // hide a duplicate.
    WZ.name = WZ.name.trim();
    WZ.wrong = fault();
    if (!WZ.wrong) return true;
    // The field to be focused exists only while the first step is drawn. From a later step
    // showStep(0) leads back to it; on the first step a redraw is enough to bring up the message.
    if (WZ.i) showStep(0);
    else drawStep();
    $(`#wz-${WZ.wrong[0]}`)!.focus();
    shake(wizard()!);
    return false;
  },
} satisfies Step;

A.wzTpl = ({ value }: HTMLInputElement) => {
  // This also replaces the modules, roles and connections, and it has to precede the redraw
  // because the list of cities and the presence of the regime field depend on the template.
  switchTemplate(TPL_BY[value]!);
  drawStep();
};
