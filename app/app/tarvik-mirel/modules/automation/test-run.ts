import { $, A, count, S, toast } from '#kit';
import { refresh } from '#shell';
import { type Scheme, theScheme } from './scheme.ts';

let waiting: ReturnType<typeof setTimeout>;

/** Comes to a step, and a moment later to the one behind it. Where the scheme divides, that is the first answer's. */
function comeTo(scheme: Scheme, id: string | undefined): void {
  // Nobody sees it any longer.
  if (scheme !== S.wf || !$('.canvas')) {
    scheme.ran = [];
    return;
  }
  scheme.runs = !!id;
  if (id) scheme.ran.push(id);
  refresh();
  if (id) waiting = setTimeout(() => comeTo(scheme, scheme.edges.find(([from]) => from === id)?.[1]), 650);
  else {
    const agreed = scheme.edges.some(([, to, answer]) => answer === 'да' && scheme.ran.includes(to));
    const steps = count(scheme.ran.length, 'шаг', 'шага', 'шагов');
    toast(`Тестовый запуск успешен: ${steps} за 1,8 с${agreed ? '. Ветка «да»: сумма 612 000 ₽' : ''}`);
  }
}

A.wfRun = () => {
  const scheme = theScheme();
  clearTimeout(waiting);
  scheme.ran = [];
  comeTo(scheme, scheme.nodes[0]?.id);
};
