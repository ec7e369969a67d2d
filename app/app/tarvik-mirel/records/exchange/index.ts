/*
 * Re-exports cells, CSV, export and saving, runs the backup module for its side effects, and hands
 * the import to `late` as a dynamic import.
 */
import { late } from '#kit';
import './backup.ts';

export * from './cells.ts';
export * from './csv.ts';
export * from './export.ts';
export * from './save-file.ts';

late(() => import('./import/import.ts'));
