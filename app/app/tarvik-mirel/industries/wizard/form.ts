import { late } from '#kit';
import { ENT } from '#records';

const { bizWizard } = late(() => import('./wizard.ts'));

// Whatever creates a business leads through the wizard.
ENT.biz!.form = { custom: ({ preset }) => bizWizard(undefined, String(preset?.name ?? '')) };
