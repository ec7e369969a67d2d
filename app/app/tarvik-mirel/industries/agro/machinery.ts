import { type Markup, panel } from '#kit';

export const machinery = (): Markup => panel('Техника', '');
