/*
 * Follows links through the app's own `openUrl` and compares where each one ends: in a chat, on a
 * page or in a toast. A table pairs links of the app's scheme and of the server's address with
 * their outcomes. One of these links is then followed while the server is suspended and again
 * after it has resumed. Last, the user moves on to another page while a link is still being
 * followed.
 */
import { TestClient } from "../server/testing/client";
import { begin } from "./member";
import { expect, type Phone, test } from "./screenless";

/** Opens a link and tells what shows then: a page, with the chat that is open, or a toast. */
const follow = (phone: Phone, link: string) =>
  phone.lab(async ({ actions, base, store }, link) => {
    // Each link starts on "/home" without a toast. A toast left over from the link before would be
    // taken for the answer to this one.
    base.nav.replaceAll("/home");
    base.hideToast();
    actions.openUrl(link);
    const shown = () => {
      const { name = "" } = base.nav.topPage ?? {};
      const { currentChatId } = store.currentState().uiMessagePage;
      // A toast counts before the page. For a chat the id is added, since the page's name alone
      // wouldn't tell the right chat from a wrong one.
      return base.currentToast()?.message ?? (name === "/chat" ? `/chat ${currentChatId}` : name);
    };
    // `openUrl` isn't awaited, so its effect is polled for. A link without any effect would keep
    // this going until the test times out.
    while (shown() === "/home") await new Promise((resolve) => setTimeout(resolve, 10));
    return shown();
  }, link);

test("links of the organisation lead into the app", async ({ server, ann, bob, cat }) => {
  const her = server.as(ann.phoneNumber);
  const cats = server.as(cat.phoneNumber);
  const { chatId } = await her.groupCreate({ groupName: "午饭" });
  // Made beforehand, so that the id is known to which Bob's card has to lead.
  const withBob = (await her.privateCreateOrGet({ userId: bob.userId })).chat.chatId;
  const foreign = await cats.groupCreate({ groupName: "夜宵" });
  const bobsCard = await server.as(bob.phoneNumber).userShareLinkGet({});
  const group = await her.groupShareLinkGet({ chatId });
  const foreignGroup = await cats.groupShareLinkGet({ chatId: foreign.chatId });
  const desktop = await new TestClient(server.url).call("userLoginQrCodeCreate", {});
  await begin(ann);
  await ann.lab(({ member }) => member.until((state) => state.org.byId.size > 0));

  const open = `lumora://client/v1/chat/open/${chatId}`;
  const failed = "打开网址失败";
  // The way to open a chat is strict: the code "xinghe" or none at all passes, while another code,
  // a slash at the end or another host fails. Ann isn't in Cat's group, so its link asks for
  // confirmation instead of opening the chat.
  for (const [link, place] of [
    [`${open}?orgCode=xinghe`, `/chat ${chatId}`],
    [open, `/chat ${chatId}`],
    [`${open}?orgCode=other`, failed],
    [`${open}/`, failed],
    [open.replace("client", "server"), failed],
    [`lumora://client/v1/user/share-session/${bobsCard.userShareSession}`, `/chat ${withBob}`],
    [server.url + bobsCard.userShareLinkQr, `/chat ${withBob}`],
    [server.url + group.groupShareLink, `/chat ${chatId}`],
    [server.url + foreignGroup.groupShareLink, "/home/message/qrCodeJoinGroupConfirm"],
    [server.url + desktop.qrCodeUrl, "/login/confirm"],
    [`${server.url}/app/v1/share/old?action=qrCode`, "链接已失效"],
  ] as const) {
    expect(await follow(ann, link), link).toBe(place);
  }

  await server.suspend();
  const link = server.url + group.groupShareLink;
  expect(await follow(ann, link)).toBe("连接已断开，请检查当前设备的网络设置");
  await server.resume();
  expect(await follow(ann, link), "another tap").toBe(`/chat ${chatId}`);

  // Whoever goes on before the server has answered isn't taken elsewhere, unless the link has started the app.
  const goOn = (isFromOutside: boolean) =>
    ann.lab(
      async ({ actions, base }, { link, isFromOutside }) => {
        base.nav.replaceAll("/home");
        // The promise is awaited only after the push, so that the user has gone on before the link
        // is done.
        const followed = actions.openUrl(link, { isFromOutside });
        base.nav.push("/searchGlobal");
        await followed;
        return base.nav.topPage?.name;
      },
      { link: server.url + foreignGroup.groupShareLink, isFromOutside },
    );
  expect(await goOn(false)).toBe("/searchGlobal");
  expect(await goOn(true)).toBe("/home/message/qrCodeJoinGroupConfirm");
});
