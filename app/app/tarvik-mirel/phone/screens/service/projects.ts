/*
 * Lists the projects with a progress ring, the business and the due date. longList splits the
 * work: render places its frame, and mount has drawRuns fill it from a second call of projects().
 */
import { PH, type Project } from '#data';
import { fmtD, html, type Markup, pillOf, ring } from '#kit';
import { bizOf } from '#record-types/projects/project.ts';
import { drawRuns, longList, opens, xShown } from '#records';
import { mNav, mNew, mNone, mRow, mSec, mxLinks } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

/**
 * The keys are the values of a project's health, which also picks the label from PH, so a new
 * value needs an entry in both.
 */
const COLOR = { ok: 'var(--accent)', warn: 'var(--warn-mark)', err: 'var(--bad-mark)' };

/**
 * The ring's length shows progress and its colour shows health. A project without a due date gets
 * no date, nor the comma before it.
 */
const row = (r: Project): Markup =>
  mRow({
    lead: ring(r.prog, 36, 4, COLOR[r.health]),
    title: r.n,
    sub: `${bizOf(r).name}${r.due ? `, срок ${fmtD(r.due)}` : ''}`,
    status: pillOf(PH, r.health),
    use: opens('project', r.id),
  });

const projects = () => longList(xShown('project'), row);

MS.projects = {
  title: 'Проекты',
  desc: 'Все проекты с прогрессом и рисками.',
  hints: ['Прогресс', 'Статус'],
  mod: 'projects',
  render() {
    const { items, frame } = projects();
    return html`
      ${mNav('Проекты', mNew('project', 'Новый проект'))}
      ${mSec(null, items.length ? frame : mNone('project'))}
      ${mxLinks(['task', 'project'])}`;
  },
  mount: (body) => drawRuns(body, projects()),
};
