/*
 * Tests moving and sharing through the actions alone, and reads the outcome from the server's own
 * data. Moving takes two rounds: without consent move returns what would change for each item, and
 * the next call hands that list back as agreed. The tests alter grants between such calls and drop
 * answers, to see that nothing moves on outdated consent and that a repeated call does no harm.
 * onServer and grantsOf look at the server anew each time, so they show the state after the last
 * step.
 */
import type { AccessAfterMove } from "~/actions/drive/drive_move";
import * as dto from "~/dto";
import type { LocalServer } from "../server";
import { nameOf } from "../server/world/drive";
import { begin } from "./member";
import { expect, type Phone, test } from "./screenless";

const {
  DRIVE_ACCESS_READ: read,
  DRIVE_ACCESS_WRITE: write,
  DRIVE_ACCESS_MANAGE: manage,
} = dto.DriveAccess;
const { USER } = dto.DriveAccessSubjectType;

/** The folder or file of this name, as it is on the server now. */
function onServer({ world }: LocalServer, name: string) {
  const node = [...world.driveNodes.values()].find((each) => nameOf(each) === name);
  // Fails at once on a wrong name, instead of letting an undefined id travel on into a request.
  if (!node) throw new Error(`nothing has the name ${name}`);
  return node;
}

/** What each of them was given, by their ids. */
const grantsOf = (server: LocalServer, name: string) =>
  Object.fromEntries(onServer(server, name).grants.map(({ id, access }) => [id, access]));

/** Moves things of this name, and gives what there is to agree to before that. */
async function move(
  phone: Phone,
  names: readonly string[],
  folder: string,
  agreed?: readonly AccessAfterMove[],
) {
  // The folder is put first so that one lookup serves for all: its id is split off, and the rest
  // stay in the order of the names.
  const [driveParentNodeId = "", ...ids] = [folder, ...names].map(
    (name) => onServer(phone.server, name).id,
  );
  return phone.lab(
    async ({ actions, store }, { ids, driveParentNodeId, agreed }) => {
      // The move takes whole nodes, so each is fetched by its id first. One that can't be fetched
      // drops out of the list below without an error.
      const known = ids.map((driveNodeId) =>
        store.perform(new actions.DriveNodeAccessGetAction({ driveNodeId })),
      );
      const nodes = (await Promise.all(known)).flatMap(({ value }) => value?.driveNode ?? []);
      const { value } = await store.perform(
        new actions.DriveNodesMoveAction({ nodes, driveParentNodeId, agreed }),
      );
      // Undefined means that the move failed, an empty list that nothing is left to agree to, and
      // a filled one what still needs consent.
      return value;
    },
    { ids, driveParentNodeId, agreed },
  );
}

test("things move once it is agreed who gets access, also when that changes meanwhile and an answer gets lost", async ({
  server,
  ann,
  bob,
}) => {
  await begin(ann);
  const names = ["API v3 documentation.pdf", "体检报告.pdf"];
  const folder = onServer(server, "新版界面截图");
  const anns = server.as(ann.phoneNumber);
  const [group] = folder.grants;
  // The first is open to the folder's group by itself, so that nothing changes for it.
  const driveNodeId = onServer(server, "API v3 documentation.pdf").id;
  await anns.driveNodeAccessUpdate({ driveNodeId, accessList: [...folder.grants] });

  const asked = await move(ann, names, "新版界面截图");
  const changes = asked?.map((each) => each.changes.map(({ id, access }) => [id, access]));
  // One list for each item, in the order of the names. The first already has the folder's grant,
  // so nothing changes; the second gains the group with the right to write.
  expect(changes).toEqual([[], [[group?.id, write]]]);
  // The final list also holds the owner, who isn't among the changes.
  expect(asked?.[1]?.final.map(({ id }) => id)).toEqual([ann.userId, group?.id]);
  expect(server.asked("driveNodeMove")).toEqual([]);

  // Someone else opens the folder to Bob while Ann reads the list.
  const accessList = [{ type: USER, id: bob.userId, access: read }];
  await anns.driveNodeAccessUpdate({ driveNodeId: folder.id, accessList });
  // Consent was given to 0 and 1 changes. With Bob added there are 1 and 2, so the phone asks
  // again instead of moving. The update named only Bob, yet the group's grant has stayed.
  const askedAgain = await move(ann, names, "新版界面截图", asked);
  expect(askedAgain?.map(({ changes }) => changes.length)).toEqual([1, 2]);
  expect(server.asked("driveNodeMove")).toEqual([]);

  server.interfere("driveNodeMove", { drop: true, times: 1 });
  // This consent is up to date, but the answer gets lost, so the caller can't tell whether the
  // things have moved. Repeating the call must end well, with both in the folder.
  expect(await move(ann, names, "新版界面截图", askedAgain)).toBeUndefined();
  expect(await move(ann, names, "新版界面截图", askedAgain)).toEqual([]);
  expect(names.map((name) => onServer(server, name).parent)).toEqual([folder, folder]);
  // Into a folder that lies in what is to be moved.
  expect(await move(ann, ["新版界面截图"], "深色")).toBeUndefined();
});

test("nobody loses access by being shared with", async ({ server, ann, bob, cat }) => {
  await begin(ann);
  const driveNodeId = onServer(server, "照片").id;
  // Fetches the folder anew in each call, then grants the same access to both users in one action.
  const share = (access: dto.DriveAccess) =>
    ann.lab(
      async ({ actions, dto, store }, { driveNodeId, userIds, access }) => {
        const { value } = await store.perform(
          new actions.DriveNodeAccessGetAction({ driveNodeId }),
        );
        if (!value) throw new Error("there is no such folder");
        const entries = userIds.map((id) => dto.make(dto.DriveNodeAccessSchema, { id, access }));
        const { ok } = await store.perform(
          new actions.DriveAccessGrantAction({ node: value.driveNode, entries }),
        );
        return ok;
      },
      { driveNodeId, userIds: [bob.userId, cat.userId], access },
    );

  // Bob has become a manager since Ann chose him.
  const accessList = [{ type: USER, id: bob.userId, access: manage }];
  await server.as(ann.phoneNumber).driveNodeAccessUpdate({ driveNodeId, accessList });
  server.interfere("driveNodeAccessUpdate", { drop: true, times: 1 });
  expect(await share(read)).toBe(false);
  // Once the answer is lost, the same call has to succeed without spoiling anything.
  expect(await share(read)).toBe(true);
  // Bob was to get read but keeps manage, while Cat, who had nothing, gets read. Sharing raises
  // access and doesn't lower it.
  expect(grantsOf(server, "照片")).toEqual({ [bob.userId]: manage, [cat.userId]: read });
  expect(await share(write)).toBe(true);
  // Write is more than Cat's read and less than Bob's manage, so only hers changes.
  expect(grantsOf(server, "照片")).toEqual({ [bob.userId]: manage, [cat.userId]: write });
  // Three calls of share, but two updates: the repeated one finds everything granted already and
  // has nothing to send.
  expect(server.asked("driveNodeAccessUpdate")).toHaveLength(2);
});
