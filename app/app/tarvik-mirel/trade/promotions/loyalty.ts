import { LOYAL } from '#data';
import { demoValue } from '#records';

type Changed = Partial<Pick<typeof LOYAL, 'acc' | 'pay' | 'burn'>> & { issued?: number };

const changed = demoValue<Changed>('loyalty', {});

/** The rules of the bonus programme and the certificates, as people have changed them. */
export const loyalty = () => {
  const { issued = LOYAL.certs.issued, ...rules } = changed.get();
  return { ...LOYAL, ...rules, certs: { ...LOYAL.certs, issued } };
};

export const changeLoyalty = (values: Changed): void => changed.set({ ...changed.get(), ...values });
