/*
 * Lets the person choose which services and which bank the new business starts with. A switch
 * reports its place in WZ.integ to wzInteg, while the bank goes through the common wzIn action
 * into WZ.bank.
 */
import { FN, html, type Markup, sel, setting, sw } from '#kit';
import { tells } from './fields.ts';
import { NO_BANK, WZ, WZ_BANKS } from './state.ts';
import { drawStep, type Step, stepForm } from './steps.ts';

const line = ({ n, on }: { n: string; on: boolean }, i: number): Markup =>
  setting(n, on ? 'Подключим при запуске' : 'Подключите позже', sw(on, 'sw', { fn: 'wzInteg', i }, n));

export const connections: Step = {
  name: 'Подключения',
  body: () => html`
    <p>Подключения настроятся по OAuth или API-ключу, данные начнут загружаться в первый час. Пропущенные подключите позже в разделе «API и интеграции».</p>
    ${stepForm(
      html`<div>
        ${WZ.integ.map(line)}
        ${setting('Банк', 'Выписки и платежи по API', sel('wz-bank', [...WZ_BANKS, NO_BANK], WZ.bank, html`aria-label="Банк" ${tells('bank')}`))}
      </div>`,
    )}`,
};

FN.wzInteg = (on: boolean, { dataset }) => {
  // The index comes from the drawn row, so the order of WZ.integ must stay the same between
  // drawing and switching.
  WZ.integ[Number(dataset.i)].on = on;
  drawStep();
};
