/*
 * Checks how typed text becomes a server address: trimming, the default scheme, and input that
 * gives "".
 */
import { expect, test } from "vitest";
import { normalizeBackendUrl } from "./backend_url";

// In the third row the scheme is lowercased, while the host keeps its capitals.
test.each([
  ["  chat.example.com//  ", "http://chat.example.com"],
  ["https://chat.example.com/", "https://chat.example.com"],
  ["Https://Chat.example.com:8443/im", "https://Chat.example.com:8443/im"],
  ["HTTP://10.0.0.8", "http://10.0.0.8"],
  ["ab", ""],
  ["chat example.com", ""],
  ["聊天.公司", ""],
  ["", ""],
])("%j is the server %j", (typed, address) => expect(normalizeBackendUrl(typed)).toBe(address));
