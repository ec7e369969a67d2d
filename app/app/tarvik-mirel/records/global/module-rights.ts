import type { Level } from '#data';
import { open } from '#kit';
import { sectionLevel } from '../engine/rights.ts';

/** The section of the rights table that decides about a module; modules that aren't here are open to all. */
export const MOD_PERM: Record<string, string | undefined> = {
  crm: 'CRM',
  marketing: 'CRM',
  support: 'CRM',
  erp: 'ERP',
  finance: 'Финансы',
  hr: 'HR',
  trading: 'Трейдинг',
  infra: 'Серверы',
  apps: 'Серверы',
  ai: 'AI-агенты',
  integrations: 'Интеграции',
  automation: 'Интеграции',
  security: 'Безопасность',
  holding: 'Командный центр',
  dashboard: 'Командный центр',
};

/** What the user may do in a module. */
export const xModPerm = open((id: string): Level => sectionLevel(MOD_PERM[id]));

export const xModDenied = (id: string): boolean => xModPerm(id) === 'none';
