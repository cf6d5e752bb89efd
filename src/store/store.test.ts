/*
 * Checks how the store tells of state changes, rebuilds selections and brings actions to their
 * handlers. State, listeners and handlers live in module variables, so each test starts from what
 * the one before left behind. The action tests therefore renew the services first, and the state
 * tests end their subscriptions. Listeners hear of changes only at the end of a turn, so the tests
 * wait for that before they count calls.
 */
import { expect, test, vi } from "vitest";
import { QuietRefusal, Refusal } from "~/base/refusal";
import { currentToast, hideToast } from "~/base/toast";
import { action } from "./event_bus";
import { VamuxContext } from "./records";
import { Selection, subscribe } from "./selection";
import {
  currentState,
  emit,
  listenToStore,
  onStoreReset,
  perform,
  registerReducer,
  renewStoreServices,
  setState,
  updateState,
} from "./store";

/**
 * A timer fires after the promise callbacks already queued, so the rejection handlers in `emit`
 * have run by then too.
 */
const endOfTurn = () => new Promise<void>((done) => setTimeout(done));
const admin = (isAdmin: boolean) => (state: VamuxContext) =>
  state.with({ profile: state.profile.with({ isAdmin }) });

test("a burst of changes is told once, with the last state", async () => {
  const heard: VamuxContext[] = [];
  const stop = listenToStore((state) => heard.push(state));
  setState(new VamuxContext());
  updateState(admin(true));
  updateState(admin(false));
  expect(heard).toEqual([]);
  await endOfTurn();
  expect(heard).toEqual([currentState()]);
  expect(heard[0]).toBe(currentState());

  updateState((state) => state);
  // `isAdmin` is already false, so `with` has to hand back the same object; a fresh equal one
  // would pass the identity check in `setState` and be told.
  updateState(admin(false));
  await endOfTurn();
  expect(heard.length).toBe(1);
  stop();
});

test("a view is rebuilt only when what it shows has changed, whatever fails beside it", async () => {
  const select = vi.fn((state: VamuxContext) => ({ isAdmin: state.profile.isAdmin }));
  // Works at first because the test before left `isAdmin` false, and throws once it turns true.
  const failing = new Selection((state) => {
    if (state.profile.isAdmin) throw new Error("no data");
    return "data";
  });
  const good = new Selection(select);
  const rebuilds = { failing: vi.fn(), good: vi.fn() };
  const stops = [subscribe(failing, rebuilds.failing), subscribe(good, rebuilds.good)];
  const before = good.read();

  setState(currentState().with({ user: currentState().user.with({ onlineDeviceRefreshId: 1n }) }));
  await endOfTurn();
  expect(select).toHaveBeenCalledTimes(1); // it never reads users

  updateState((state) => state.with({ profile: state.profile.with({ userId: "u1" }) }));
  await endOfTurn();
  expect(select).toHaveBeenCalledTimes(2);
  // `select` returned a new object, yet the selection keeps the earlier one, so identity holds.
  expect(good.read()).toBe(before); // computed again, but equal
  expect(rebuilds.good).not.toHaveBeenCalled();

  updateState(admin(true));
  await endOfTurn();
  expect(rebuilds.good).toHaveBeenCalledTimes(1);
  expect(rebuilds.failing).toHaveBeenCalledTimes(1);
  expect(failing.read()).toBeUndefined();
  for (const stop of stops) stop();
});

test("actions reach the handlers of their own class, and after a renewal only the new ones", () => {
  class PingAction extends action<{ text: string }>() {}
  class LoudPingAction extends PingAction {}
  const heard: string[] = [];
  const register = (name: string) => () => {
    registerReducer(PingAction, ({ text }) => void heard.push(`${name} ${text}`));
    // The second renewal runs this disposer; its error is logged, and the new handlers still get
    // registered.
    onStoreReset(() => {
      throw new Error("a timer that doesn't stop must not keep anybody signed in");
    });
  };

  renewStoreServices(register("old"));
  // The old handler is registered for the parent class, so "old loud" must not be heard.
  emit(new LoudPingAction({ text: "loud" }));
  renewStoreServices(register("new"));
  emit(new PingAction({ text: "hi" }));
  expect(heard).toEqual(["new hi"]);
});

test.each([
  [new Refusal("群已解散"), "群已解散", "群已解散"],
  [new Refusal(), "操作失败", undefined],
  [new QuietRefusal("群已解散"), undefined, "群已解散"],
  [new TypeError("a fault of ours"), undefined, undefined],
])(
  "%s: without anybody waiting the screen says %s, or else the reason is %s",
  async (failure, shown, reason) => {
    class LeaveAction extends action<object, number>() {}
    renewStoreServices(() =>
      registerReducer(LeaveAction, async () => {
        throw failure;
      }),
    );
    // A toast left by the row before would fail the rows that expect none.
    hideToast();
    emit(new LeaveAction());
    await endOfTurn();
    expect(currentToast()?.message).toBe(shown);
    expect(await perform(new LeaveAction())).toEqual({ ok: false, reason });
  },
);

test("an action whose handler was never registered isn't taken for done", async () => {
  class ForgottenAction extends action() {}
  renewStoreServices(() => {});
  // `perform` turns an empty list of runs into a failure, where `emit` would pass over it
  // silently.
  expect((await perform(new ForgottenAction())).ok).toBe(false);
});
