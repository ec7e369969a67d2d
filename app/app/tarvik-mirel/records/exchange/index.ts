import './backup.ts';
import './import/import.ts';

export * from './cells.ts';
export * from './csv.ts';
export * from './export.ts';
export * from './save-file.ts';
