import { oncePerTurn } from "./debouncer";
import { newClientId } from "./id";
import { Listeners } from "./listeners";
import { sameValue } from "./value";

/**
 * In the "lobby" of a meeting one gets ready for it. One is "calling" someone, then in a "call", and a
 * "ring" asks to be answered.
 */
export type NavKind = "page" | "dialog" | "sheet" | "popup" | "lobby" | "calling" | "call" | "ring";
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

/** Each lies above those before it, whichever opens first. */
const floors: readonly NavKind[] = ["page", "lobby", "calling", "call", "ring"];
const floorOf = ({ kind }: NavEntry) => floors.indexOf(kind);
export const liesAbovePages = (entry: NavEntry) => floorOf(entry) > 0;

interface Controller {
  dispose?(): void;
}

/** Something that lies open. */
export class NavEntry<R = unknown> {
  readonly id = newClientId();
  readonly view: unknown;
  onBack: (() => void) | undefined;
  /** It covers only a part of the screen, and one goes on using what lies beneath it. */
  isFloating = false;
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

  /** What one uses now. */
  get top(): NavEntry | undefined {
    return this.stack.findLast((entry) => !entry.isFloating);
  }

  /** The highest page, whatever dialogs lie above it. */
  get topPage(): NavEntry | undefined {
    return this.stack.findLast((entry) => entry.kind === "page");
  }

  /** The page or call that fills the screen, whatever asks something above it. */
  get screen(): NavEntry | undefined {
    const fills = (entry: NavEntry) => floorOf(entry) >= 0 && entry.kind !== "ring";
    return this.stack.findLast((entry) => fills(entry) && !entry.isFloating);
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
    else this.add(entry as NavEntry);
    return entry;
  }

  /** Lays a dialog, sheet or popup over what one uses now, and a call over all pages. */
  show<R = unknown>(kind: Exclude<NavKind, "page">, options: NavOptions): NavEntry<R> {
    const entry = new NavEntry<R>(kind, kind, {}, options);
    this.add(entry as NavEntry);
    return entry;
  }

  float(entry: NavEntry, isFloating: boolean): void {
    if (entry.isFloating === isFloating) return;
    entry.isFloating = isFloating;
    this.change([...this.stack]);
  }

  /**
   * Closes this entry wherever it lies, and nothing else: after a wait something else may be on
   * top. The first page has nothing below it and stays.
   */
  close(id: string, result?: unknown): void {
    this.keep((entry) => entry.id !== id, result);
  }

  /** Ends a call's place, or a page that belongs to the call, and with it the questions that it has asked. */
  closeCall(call: NavEntry): void {
    const above = this.stack.slice(this.stack.indexOf(call) + 1);
    const next = above.findIndex((entry) => floorOf(entry) >= 0);
    const asked = next < 0 ? above : above.slice(0, next);
    this.keep((entry) => entry !== call && !asked.includes(entry));
  }

  /** Closes all pages above the highest of this name, with what lies on them. Without such a page nothing closes. */
  popUntil(name: PageName<P>): void {
    const page = this.find(name);
    if (!page) return;
    const kept = new Set([...this.stack.slice(0, this.stack.indexOf(page) + 1), ...this.calls]);
    this.keep((entry) => kept.has(entry));
  }

  /** Closes all pages, with what lies on them, and starts again from this one. */
  replaceAll<N extends PageName<P>>(name: N, ...[args]: PushArgs<P[N]>): void {
    const { calls } = this;
    const closed = this.stack.filter((entry) => !calls.includes(entry));
    this.change([new NavEntry("page", name, { ...args }), ...calls]);
    for (const entry of closed) entry.end();
  }

  /** What the device's back key does: the rule of what lies on top, or else it closes. */
  back(): void {
    const { top } = this;
    if (top?.onBack) top.onBack();
    else if (top) this.close(top.id);
  }

  /** Calls, and what lies on them: they are open for as long as the state says so. */
  private get calls(): readonly NavEntry[] {
    const first = this.stack.findIndex(liesAbovePages);
    return first < 0 ? [] : this.stack.slice(first);
  }

  private add(entry: NavEntry): void {
    const { stack, top } = this;
    const floor = floorOf(entry);
    const above =
      floor < 0
        ? (top ? stack.indexOf(top) : -1) + 1
        : stack.findIndex((other) => floorOf(other) > floor);
    this.change(above < 0 ? [...stack, entry] : stack.toSpliced(above, 0, entry));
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
