/*
 * Ties each delivery status to the one step that follows it, draws that step's button and runs it
 * when pressed. Label, icon and handler share a row of one table, so a button cannot offer one
 * step and run another. A status with no row gets no button, and a press then does nothing.
 */
import type { Delivery } from '#data';
import { hhmm, type Markup } from '#kit';
import { mBtn } from '../../shell/parts.ts';
import { advance } from './advance.ts';
import { crHandover } from './hand-over.ts';
import { onDelivery } from './own.ts';
import { pickUp } from './pick-up.ts';

/** So many minutes after setting out, the courier is there. */
const WAY = 25;

/**
 * The time is worked out once, so the message, the SMS text and the stored eta agree: setting out
 * at 14:50 gives 15:15.
 */
function setOut(r: Delivery): void {
  const eta = hhmm(new Date(Date.now() + WAY * 60_000));
  advance(r, 'route', `Курьер выехал, прибытие около ${eta}`, {
    extra: { eta },
    said: [`Клиент получил SMS: курьер в пути, прибытие около ${eta}`],
  });
}

/** What is done next with a delivery, by its status. */
const STEPS: Partial<Record<Delivery['st'], readonly [label: string, icon: string, run: (r: Delivery) => void]>> = {
  assigned: ['Забрал на складе', 'package', pickUp],
  picked: ['Выехал к клиенту', 'nav', setOut],
  route: ['Вручить заказ', 'pkgcheck', crHandover],
};

export function nextStep({ id, st }: Delivery): Markup | undefined {
  const [label, icon] = STEPS[st] ?? [];
  if (label) return mBtn(label, { a: 'crStep', id, once: 1 }, st === 'route' ? 'okfill' : 'pri', icon);
}

// The step is picked by the status at the time of the press, not by the one the button was drawn
// for.
onDelivery('crStep', (r) => STEPS[r.st]?.[2](r));
