import { nextChange, noteChange } from './kept.ts';

/** What the windows on this computer tell each other. */
type Message = { changes: string } | { reset: true } | { persist: boolean } | { sizes: [number, number][] };

const channel = new BroadcastChannel('kolmo.db');

let told = false;

/** Whether this window is doing what another one has told it. That isn't told on, and the other one sees to the storage. */
export const isFollowing = (): boolean => told;

export function tellOthers(message: Message): void {
  if (!told) channel.postMessage({ ...message, n: nextChange() });
}

export function hear(act: (message: Message) => void): void {
  channel.onmessage = ({ data }: MessageEvent<Message & { n: number }>) => {
    noteChange(data.n);
    told = true;
    try {
      act(data);
    } finally {
      told = false;
    }
  };
}
