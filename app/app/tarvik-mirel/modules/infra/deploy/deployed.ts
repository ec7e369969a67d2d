import { type Deploy, ME } from '#data';
import { nowT } from '#kit';
import { xCreate } from '#records';

/** Enters a finished deploy into the list and the audit log. */
export function deployed(svc: string, env: Deploy['env'], dur: string): void {
  const deploy: Omit<Deploy, 'id'> = {
    svc,
    env,
    ver: '2.41.1',
    c: 'b7d1e02',
    who: ME.name,
    st: 'ok',
    dur,
    t: nowT(),
    str: 'Канареечный',
  };
  xCreate('deploy', deploy, { deed: env === 'prod' ? 'Деплой в прод' : 'Деплой в тест' });
}
