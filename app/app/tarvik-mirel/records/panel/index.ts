import './actions.ts';
import './files/actions.ts';
import './panel.ts';

export * from './activity/comments.ts';
export * from './activity/mentions.ts';
export * from './files/documents.ts';
export * from './files/files.ts';
export * from './files/upload.ts';
export * from './shown.ts';
