/** What the windows on this computer tell each other. */
type Message = { changes: string } | { reset: true } | { persist: boolean };

const channel = new BroadcastChannel('kolmo.db');

/** Set while this window does what another one has told it: that isn't told on. */
let told = false;

/** Tells the other windows. Returns false when it was one of them that has told it. */
export function tell(message: Message): boolean {
  if (!told) channel.postMessage(message);
  return !told;
}

export function hear(act: (message: Message) => void): void {
  channel.onmessage = ({ data }) => {
    told = true;
    try {
      act(data);
    } finally {
      told = false;
    }
  };
}
