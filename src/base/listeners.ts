/** Those who want to hear of something. */
export class Listeners<News extends unknown[] = []> {
  private readonly listeners = new Set<(...news: News) => void>();

  /** Calls `listener` each time, until the returned function is called. */
  readonly add = (listener: (...news: News) => void): (() => void) => {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  };

  tell(...news: News): void {
    for (const listener of this.listeners) listener(...news);
  }
}
