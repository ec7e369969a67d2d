import { A } from '#kit';
import { mgo } from './navigation.ts';

/** The phone's screen for each section of the desktop that has one, or for one of its tabs. */
export const MODMAP: Record<string, string | undefined> = {
  dashboard: 'home',
  ai: 'ai',
  trading: 'markets',
  crm: 'crm',
  erp: 'erp',
  finance: 'finance',
  hr: 'hr',
  marketing: 'marketing',
  support: 'support',
  'support.inbox': 'ticket',
  projects: 'projects',
  apps: 'apps',
  infra: 'servers',
  cms: 'cms',
  integrations: 'integrations',
  automation: 'automation',
  bi: 'bi',
  holding: 'holding',
  security: 'security',
  settings: 'settings',
  map: 'more',
};

/** Shows the phone's screen for a section of the desktop. */
export const mGoModule = (route: string, tab?: string | null): void =>
  mgo(MODMAP[`${route}.${tab}`] ?? MODMAP[route] ?? 'home');

A.mGoMod = ({ dataset: { v = '' } }) => mGoModule(v);
