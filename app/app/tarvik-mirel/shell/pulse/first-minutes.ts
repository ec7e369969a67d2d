import { deal } from '#data';
import { PULSE, pulseSpike, pulseStep } from './pulse.ts';

/** What the traces show at the start: at which sample which channel was struck. */
const EVENTS: [at: number, ...Parameters<typeof pulseSpike>][] = [
  [300, 'trade', 0.9],
  [420, 'sales', 1, 'Заказ из Яндекс Маркета, 184 000 ₽', 'erp'],
  [520, 'ai', 0.8],
  [640, 'fin', 1.1],
  [700, 'ops', 0.9],
  [760, 'infra', 1, 'Деплой api 2.41.0', 'infra'],
  [820, 'trade', 1.2],
  [900, 'sales', 0.9],
  [960, 'ai', 1, 'Агент продаж подготовил КП', 'ai'],
  [1010, 'fin', 1.2, `Поступление от ${deal('D-1052').co}, 12,2 млн ₽`, 'finance'],
  [1050, 'trade', 0.8],
];

/** Fills the traces, so that the pulse begins in full swing. */
export function firstMinutes(): void {
  for (const [at, ...event] of EVENTS) {
    while (PULSE.count < at) pulseStep();
    pulseSpike(...event);
  }
  while (PULSE.count < 1100) pulseStep();
}
