import * as dto from "~/dto";
import type { LocalServer } from "../server";
import { passwordHashOf } from "../server/world/password";
import type { Lab } from "./lab/main";

export const people = {
  ann: { name: "张三", phoneNumber: "13800138001" },
  bob: { name: "李四", phoneNumber: "13800138002" },
  cat: { name: "王五", phoneNumber: "13800138003" },
};

export type Owner = keyof typeof people;
export type LabRun<R, A> = (lab: Lab, arg: A) => R | Promise<R>;

/** Someone of the demo organisation with a phone, whether it has a screen or not. */
export abstract class Person {
  readonly name: string;
  readonly phoneNumber: string;
  readonly userId: string;
  readonly password = "demo1234";
  /** What the phone wrote to its console; shown when the test fails. */
  readonly log: string[] = [];
  /** What nobody caught; one of them fails the test. */
  readonly uncaughtErrors: Error[] = [];

  constructor(
    owner: Owner,
    readonly server: LocalServer,
  ) {
    const { name, phoneNumber } = people[owner];
    this.name = name;
    this.phoneNumber = phoneNumber;
    this.userId = server.as(phoneNumber).userId;
  }

  /** With what the owner signs in where there is no login page. */
  get account() {
    return { handle: `+86${this.phoneNumber}`, password: this.password };
  }

  /** The encoded credentials of a new sign-in. It takes the phone no time. */
  async credentials(): Promise<Uint8Array> {
    const { userAuthInfo } = await this.server.as(this.phoneNumber).userLoginPasswordConfirm({
      handle: this.phoneNumber,
      passwordHash: passwordHashOf(this.password, this.server.world.settings),
      isAutoLogin: true,
    });
    return dto.encode(userAuthInfo);
  }

  /** Has each thread of the phone run this script first. Call it before any of them begins. */
  abstract prepare(script: string): Promise<void>;

  /**
   * Runs a function in the lab, where the real rooms are. It sees nothing of the test but `arg`, and
   * its result is copied without defaults and classes: pick in there what the test looks at.
   */
  abstract lab<R, A = undefined>(run: LabRun<R, A>, arg?: A): Promise<R>;
}
