import './frame.ts';

export * from './creatable.ts';
export * from './module-rights.ts';
export * from './record-commands.ts';
export * from './top-commands.ts';
