import { BIZ, PEOPLE } from '#data';
import { $, A, data, field, html, ic, inp, type Markup, type Piece, sel } from '#kit';
import { shake } from '#records';
import { remask } from '#records/editing/mask.ts';
import { type Template, TPL, TPL_BY } from '../sets/templates.ts';
import { NUMBERS, numberHint } from './numbers.ts';
import { regimes, wzRegHint } from './regimes.ts';
import { cities, switchTemplate, WZ, wzRegOn } from './state.ts';
import { drawStep, type Step, stepForm, wizard } from './steps.ts';

type Typed = 'name' | 'city' | 'lead' | 'reg' | 'newRole' | 'bank' | keyof typeof NUMBERS;

/** The way by which a field tells what stands in it. */
export const tells = (k: Typed): Markup => data({ in: 'wzIn', k });

function text(k: Typed, label: string, ph: string, attrs: Markup, hint?: Piece, cls = ''): Markup {
  const [at, message] = WZ.wrong ?? [];
  const wrong = at === k && message;
  return field(
    html`${label} <i>*</i>`,
    inp(
      `wz-${k}`,
      ph,
      WZ[k],
      'text',
      html`autocomplete="off" ${attrs}${tells(k)}${wrong && html` aria-invalid="true"`}`,
    ),
    wrong || hint,
    wrong ? `${cls} err` : cls,
  );
}

const choice = (k: Typed, label: string, options: Parameters<typeof sel>[1], hint?: Piece): Markup =>
  field(label, sel(`wz-${k}`, options, WZ[k], tells(k)), hint);

function number(k: keyof typeof NUMBERS): Markup {
  const about = NUMBERS[k];
  const hint = k === 'kpp' && !wzRegOn() ? 'Для обособленного подразделения — КПП по месту учёта' : about.hint;
  const keys = k !== 'kpp' && html`inputmode="numeric"`;
  return text(k, about.l, about.ph, html`maxlength="20" ${keys}`, numberHint({ ...about, hint }, WZ[k]), 'number');
}

const industry = ({ id, icon, n }: Template): Markup =>
  html`<label class="chip"><input type="radio" name="wzTpl" value="${id}" data-ch="wzTpl"${id === WZ.tpl.id && html` checked`}>${ic(icon, 14)}${n}</label>`;

const body = (): Markup =>
  stepForm(html`
    <div class="field">
      <span class="fl">Отрасль</span>
      <div class="chips" role="radiogroup" aria-label="Отрасль">${TPL.map(industry)}</div>
    </div>
    <div class="fields">
      ${text('name', 'Название бизнеса', 'Например, Tarvik Fitness', html`maxlength="40"`)}
      ${choice('city', 'Город', cities())}
      ${number('inn')}${number('kpp')}${number('ogrn')}
      ${choice(
        'lead',
        'Руководитель',
        PEOPLE.map(({ name }) => name),
      )}
      ${wzRegOn() && choice('reg', 'Налоговый режим', regimes(), wzRegHint(WZ.reg))}
    </div>`);

/** The first thing that is wrong, with its field. */
export function fault(): typeof WZ.wrong {
  const { name, inn, kpp, ogrn } = WZ;
  if (!name) return ['name', 'Введите название бизнеса'];
  if (BIZ.some((biz) => biz.name.toLowerCase() === name.toLowerCase()))
    return ['name', `Бизнес «${name}» уже есть в холдинге`];
  if (!inn) return ['inn', 'Введите ИНН'];
  if (inn.length !== 10) return ['inn', 'ИНН организации — 10 цифр'];
  if (!NUMBERS.inn.isRight(inn)) return ['inn', 'Контрольная цифра ИНН не сходится'];
  if (!NUMBERS.kpp.isRight(kpp)) return ['kpp', 'КПП — 9 знаков: 4 цифры, 2 знака, 3 цифры'];
  if (!NUMBERS.ogrn.isRight(ogrn)) return ['ogrn', 'ОГРН — 13 цифр с верной контрольной цифрой'];
}

export const business: Step = {
  name: 'Бизнес',
  body,
  isComplete() {
    WZ.name = WZ.name.trim();
    WZ.wrong = fault();
    if (!WZ.wrong) return true;
    drawStep();
    $(`#wz-${WZ.wrong[0]}`)!.focus();
    shake(wizard()!);
    return false;
  },
};

A.wzTpl = ({ value }: HTMLInputElement) => {
  switchTemplate(TPL_BY[value]!);
  drawStep();
};

A.wzIn = (control: HTMLInputElement) => {
  const k = control.dataset.k as Typed;
  if (k in NUMBERS) remask(control, NUMBERS[k as keyof typeof NUMBERS].clean);
  WZ[k] = control.value;
  if (k === 'reg') WZ.regSet = true;
  if (k === 'name' || k in NUMBERS) WZ.wrong = undefined;
  drawStep();
};
