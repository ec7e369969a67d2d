import { A, btn, EMPTY, html, ic, item, type Markup, open, panel, prog, store } from '#kit';
import { PER } from '#records';
import { refresh } from '#shell';

/** Something that whoever is new in a persona does first, and where that is done. */
export type Step = readonly [title: string, hint: string, start?: () => void];

/** The first steps of the active persona, and the block with its figures above the day. The personas' section fills both. */
export const personaSteps = open((): readonly Step[] => []);
export const personaHero = open((): Markup => EMPTY);

const key = (): string => `steps.${PER()?.id ?? 'owner'}`;

/** Which of the steps are done, by their places. */
export const stepsOf = (): Record<number, true> => store.get(key(), {});

const mark = (i: number, isDone: boolean): Markup =>
  html`<span class="tile ${isDone ? 'ok' : 'mute'}">${isDone ? ic('check') : i + 1}</span>`;

export function firstSteps(): Markup | false {
  const steps = personaSteps();
  const marks = stepsOf();
  const done = steps.filter((_, i) => marks[i]).length;
  return (
    steps.length > 0 &&
    panel(
      'Первые шаги',
      steps.map(([title, hint], i) =>
        item(html`${mark(i, marks[i])}<div><b>${title}</b><small>${hint}</small></div>`, { a: 'ptlStep', i }),
      ),
      {
        sub: `${done} из ${steps.length} готово`,
        acts: A.tourStart && btn('Обзор', { cls: 'ghost sm', icon: 'play', a: 'tourStart' }),
        flush: true,
        foot: prog((done / steps.length) * 100, 'acc', true),
      },
    )
  );
}

A.ptlStep = ({ dataset: { i } }) => {
  store.set(key(), { ...stepsOf(), [Number(i)]: true });
  refresh();
  personaSteps()[Number(i)]?.[2]?.();
};
