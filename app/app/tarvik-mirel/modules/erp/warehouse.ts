import { S } from '#kit';

declare module '#kit/state/state.ts' {
  interface State {
    /** "all" or the one warehouse that is shown. */
    wh: string;
  }
}
S.wh = 'all';

/** Whether something belongs to what is shown. */
export const isOfWarehouse = ({ wh }: { wh: string }): boolean => S.wh === 'all' || wh === S.wh;

/** What a new record of a list begins with. */
export const presetWh = () => (S.wh === 'all' ? {} : { wh: S.wh });

/** The warehouse whose cells are shown: that is always one. */
export const cellsWh = (): string => (S.wh === 'all' ? 'Москва' : S.wh);
