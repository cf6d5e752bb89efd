import { oncePerTurn } from "./debouncer";
import { newClientId } from "./id";
import { Listeners } from "./listeners";
import { sameValue } from "./value";

export type NavKind = "page" | "dialog" | "sheet" | "popup";
export type NavArgs = Readonly<Record<string, unknown>>;

/** The properties of every page by its name. The route table fills it in (`src/pages/routes.ts`). */
// biome-ignore lint/suspicious/noEmptyInterface: this room can't know the pages
export interface Pages {}

type PageName<P> = keyof P & string;
/** What a page is opened with; `answer` comes from the navigator. A page without properties takes nothing. */
export type PageArgs<Props> = unknown extends Props
  ? Readonly<Record<string, never>>
  : Omit<Props, "answer">;
type PageAnswer<Props> = Props extends { answer: (result: infer R) => void } ? R : undefined;
type PushArgs<Props> =
  Record<never, never> extends PageArgs<Props>
    ? [args?: PageArgs<Props>, options?: PushOptions]
    : [args: PageArgs<Props>, options?: PushOptions];

interface PushOptions {
  /** Also when the page is already the highest, but shows something else. */
  readonly again?: boolean;
}

interface NavOptions {
  /** What a dialog, sheet or popup draws. Pages are drawn by their name. */
  readonly view?: unknown;
  /** What the device's back key does while this lies on top, instead of closing it. */
  readonly onBack?: () => void;
}

interface Controller {
  dispose?(): void;
}

/** Something that lies open. */
export class NavEntry<R = unknown> {
  readonly id = newClientId();
  readonly view: unknown;
  onBack: (() => void) | undefined;
  /** What it was closed with, or `undefined` when it was left without an answer. Never fails. */
  readonly result: Promise<R | undefined>;

  private settle!: (result: R | undefined) => void;
  private readonly controllers = new Map<unknown, Controller>();

  constructor(
    readonly kind: NavKind,
    readonly name: string,
    readonly args: NavArgs,
    { view, onBack }: NavOptions = {},
  ) {
    this.view = view;
    this.onBack = onBack;
    this.result = new Promise((resolve) => {
      this.settle = resolve;
    });
  }

  /**
   * State that a page shares with the pages above it: its one controller of this type, made from what
   * the page was opened with when it is first asked for. `dispose`, if it has that, is called when the
   * page closes.
   */
  controller<C extends object>(type: new (args: never) => C): C {
    const existing = this.controllers.get(type);
    if (existing) return existing as C;
    const created = new type(this.args as never);
    this.controllers.set(type, created);
    return created;
  }

  /** For the stack alone, which takes the entry away at the same time. */
  end(result?: R): void {
    this.settle(result);
    for (const controller of this.controllers.values()) controller.dispose?.();
  }
}

/**
 * Everything that lies open, from the first page up. It holds data and operations only, so that
 * actions can use it; the navigator view draws it.
 */
export class NavStack<P = Pages> {
  private stack: readonly NavEntry[] = [];
  private readonly listeners = new Listeners();
  /** Tells once after each turn that changed the stack. */
  readonly listen = this.listeners.add;

  /** Lowest first; another array after each change. */
  get entries(): readonly NavEntry[] {
    return this.stack;
  }

  get top(): NavEntry | undefined {
    return this.stack.at(-1);
  }

  /** The highest page, whatever dialogs lie above it. */
  get topPage(): NavEntry | undefined {
    return this.stack.findLast((entry) => entry.kind === "page");
  }

  /** The highest page of this name. */
  find(name: PageName<P>): NavEntry | undefined {
    return this.stack.findLast((entry) => entry.kind === "page" && entry.name === name);
  }

  /**
   * Opens a page. A second tap must not open it twice, so a page that is already the highest stays
   * alone and the caller gets an entry that was never opened. `again` opens it with other arguments.
   */
  push<N extends PageName<P>>(
    name: N,
    ...[args, { again = false } = {}]: PushArgs<P[N]>
  ): NavEntry<PageAnswer<P[N]>> {
    const entry = new NavEntry<PageAnswer<P[N]>>("page", name, { ...args });
    const { topPage } = this;
    const isOpen = topPage?.name === name && (!again || sameValue(topPage.args, entry.args));
    if (isOpen) entry.end();
    else this.change([...this.stack, entry as NavEntry]);
    return entry;
  }

  /** Lays a dialog, sheet or popup over the page. */
  show<R = unknown>(kind: Exclude<NavKind, "page">, options: NavOptions): NavEntry<R> {
    const entry = new NavEntry<R>(kind, kind, {}, options);
    this.change([...this.stack, entry as NavEntry]);
    return entry;
  }

  /**
   * Closes this entry wherever it lies, and nothing else: after a wait something else may be on
   * top. The first page has nothing below it and stays.
   */
  close(id: string, result?: unknown): void {
    this.keep((entry) => entry.id !== id, result);
  }

  /** Closes all that lies above the highest page of this name. Without such a page nothing closes. */
  popUntil(name: PageName<P>): void {
    const page = this.find(name);
    if (!page) return;
    const kept = new Set(this.stack.slice(0, this.stack.indexOf(page) + 1));
    this.keep((entry) => kept.has(entry));
  }

  /** Closes everything and starts again from this page. */
  replaceAll<N extends PageName<P>>(name: N, ...[args]: PushArgs<P[N]>): void {
    const closed = this.stack;
    this.change([new NavEntry("page", name, { ...args })]);
    for (const entry of closed) entry.end();
  }

  /** What the device's back key does: the rule of what lies on top, or else it closes. */
  back(): void {
    const { top } = this;
    if (top?.onBack) top.onBack();
    else if (top) this.close(top.id);
  }

  private keep(stays: (entry: NavEntry) => boolean, result?: unknown): void {
    const closed = this.stack.filter((entry, index) => index > 0 && !stays(entry));
    if (closed.length === 0) return;
    this.change(this.stack.filter((entry) => !closed.includes(entry)));
    for (const entry of closed) entry.end(result);
  }

  private change(stack: readonly NavEntry[]): void {
    this.stack = stack;
    this.notify();
  }

  private readonly notify = oncePerTurn(() => this.listeners.tell());
}

export const nav = new NavStack();
