import { PER } from '#records';
import type { Persona } from '#roles/personas/persona.ts';
import { PER_BY } from '#roles/personas/personas.ts';
import { MAPPS } from '../../shell/apps.ts';

/** As whom the app of the heads shows the day: the user or, in a picture of it, the persona that stands for all heads. */
export const aHead = (): Persona => PER() ?? PER_BY()[MAPPS.head.persona]!;
