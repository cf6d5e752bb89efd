/*
 * Shows which links open, and as what address.
 */
import { expect, test } from "vitest";
import { linkAddress } from "./link_address";

test.each([
  ["a.io", "http://a.io/"],
  ["a.io:80/x", "http://a.io/x"],
  ["localhost:5000", "http://localhost:5000/"],
  ["HTTPS://a.io/B?c=%20#d", "https://a.io/B?c=%20#d"],
  ["ftp://a.com", "ftp://a.com/"],
  ["mailto:ann@a.io", "mailto:ann@a.io"],
  ["tel:10086", "tel:10086"],
  ["javascript:alert(1)", undefined],
  [" Java\nScript:alert(1)", undefined],
  ["data:text/html,<script>", undefined],
  ["blob:https://a.io/1", undefined],
  ["file:///etc/hosts", undefined],
  ["content://sms", undefined],
  ["intent://x#Intent;end", undefined],
  ["", undefined],
  ["a b", undefined],
])("%j leads to %s", (link, address) => {
  expect(linkAddress(link)).toBe(address);
});
