/*
 * Registers the screen of one server, with a live CPU chart, its resources and the actions the
 * user may take. The id comes in as what the screen is about, and the record is looked up at each
 * drawing. Scaling goes through `mScaleGpu`, which asks for confirmation before it calls the
 * shell's `DO.scaleGpu`.
 */
import { HOST, type Server } from '#data';
import { A, btn, confirmBox, facts, html, type Markup, note, stp } from '#kit';
import { overloaded } from '#modules/infra/inference.ts';
import { can, xSeen } from '#records';
import { cpuHist, DO, does, liveChart, liveMetric } from '#shell';
import { goWith } from '../../records/go-with.ts';
import { mCard, mGone, mNav, mxAllRow, mxNavBtns } from '../../shell/parts.ts';
import { MS } from '../../shell/screens.ts';

const percent = (value: number): string => `${Math.round(value)}%`;

/**
 * Gives the chart a function, not the values, so that each call reads the history anew. Labels are
 * mere positions: three values get 0, 1 and 2.
 */
const load = (r: Server) => () => {
  const values = [...cpuHist(r)];
  return { labels: values.map((_, i) => i), series: [{ name: 'CPU', values }] };
};

/**
 * An uptime of 0 shows as a dash, like a missing one.
 */
const resources = ({ cores, mem, ram, disk, up }: Server): Markup =>
  facts([
    ['Процессор', `${cores} vCPU`],
    ['Память', `${mem} ГБ, занято ${percent(ram)}`],
    ['Диск', `${disk}%`],
    ['Аптайм', up ? `${up} дн.` : '—'],
  ]);

MS.server = {
  title: 'Сервер',
  desc: 'Метрики сервера в реальном времени и действия с подтверждением.',
  hints: ['Живой график', 'Перезагрузка', 'Масштабирование'],
  mod: 'infra',
  render(p) {
    // Opened without an id, the screen falls back to `HOST.gpu2`.
    const r = xSeen('server', p || HOST.gpu2);
    if (!r) return html`${mNav('Сервер')}${mGone('server')}`;
    // Moves the emphasis between the two buttons: to the reboot when the server is down, otherwise
    // to scaling.
    const isDown = r.st === 'err';
    // The note about memory compares objects, not ids, so `xSeen` and `overloaded` have to give
    // the very same record for it to appear.
    return html`
      ${mNav(html`<code>${r.id}</code>`, mxNavBtns('server', r.id))}
      <div class="row">${stp(r.st)}<span class="muted">${r.prov}, ${r.region}</span></div>
      ${mCard(
        'CPU',
        liveChart('line', load(r), { h: 150, area: true, max: 100, noX: true, yfmt: percent }),
        liveMetric(r, 'cpu'),
      )}
      ${mCard('Ресурсы', resources(r))}
      ${r === overloaded() && note('bot', `Память ${percent(r.ram)}. DevOps-агент предлагает вторую реплику.`, 'warn')}
      <div class="m-pair">
        ${does('scaleGpu') && btn('Масштабировать', { cls: isDown ? '' : 'pri', icon: 'layers', a: 'mScaleGpu' })}
        ${can('server', 'edit', r) && btn('Перезагрузить', { cls: isDown ? 'pri' : '', icon: 'refresh', a: 'srvReboot', data: { id: r.id } })}
      </div>
      ${mxAllRow('server', r.id, 'Инциденты, деплои, история')}`;
  },
  mount: (_, id) => goWith('server', id),
};

A.mScaleGpu = () =>
  confirmBox({
    title: 'Добавить реплику инференса?',
    text: `Вторая реплика запустится на ${HOST.gpu1}. Стоимость не изменится — свои GPU.`,
    ok: 'Масштабировать',
    // Does nothing where the shell has no such action; the button is hidden then, too.
    onOk: () => DO.scaleGpu?.(),
  });
