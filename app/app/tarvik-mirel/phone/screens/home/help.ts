/*
 * Provides the help sheet, which groups the screens by topic and leads to each of them. Screens
 * that aren't open to the user are dropped before their rows are built.
 */
import { A, html, openModal } from '#kit';
import { MAPPS } from '../../shell/apps.ts';
import { mRow, mSec } from '../../shell/parts.ts';
import { aboutScreen, isOpen, MS, toScreen } from '../../shell/screens.ts';
import { SECTIONS } from './sections.ts';

/**
 * The tabs come from the owner's app, so a new tab appears here by itself. Each id listed needs an
 * entry in MS, whose title is read unchecked.
 */
const TOPICS: [title: string, screens: string[]][] = [
  ['Основные', [...MAPPS.owner.tabs.map(([id]) => id), 'notifs', 'scan', 'settings']],
  ['Модули', Object.keys(SECTIONS)],
];

/** Tells what each screen is for, and leads there. */
A.mHelp = () =>
  openModal({
    title: 'Помощь и обучение',
    sub: 'Что есть в приложении. Нажмите на раздел, чтобы открыть его',
    noFocus: true,
    body: html`<div class="stack">${TOPICS.map(([title, screens]) => {
      const line = (id: string) => mRow({ title: MS[id]!.title, sub: aboutScreen(id).desc, use: toScreen(id) });
      return mSec(title, screens.filter(isOpen).map(line));
    })}</div>`,
  });
