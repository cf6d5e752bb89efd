/*
 * Renames the organisation on the server and waits for the app to notice; at speed 60 the phone's
 * minute takes a second.
 */
import * as dto from "~/dto";
import { setClock } from "./clock";
import { begin } from "./member";
import { test } from "./screenless";

test("a new name of the organisation reaches the app within a minute", async ({ server, ann }) => {
  await setClock(ann, { speed: 60 });
  await begin(ann);

  const { orgBase } = server.world.org;
  // The version rises along with the name, marking the organisation as changed.
  server.world.org = dto.change(server.world.org, {
    orgBase: dto.change(orgBase, {
      orgBaseVersion: orgBase.orgBaseVersion + 1n,
      orgName: "新名字",
      orgNameI18n: {},
    }),
  });
  await ann.lab(({ member }) =>
    member.until((state) => state.org.byId.some((org) => org.orgBase?.orgName === "新名字")),
  );
});
