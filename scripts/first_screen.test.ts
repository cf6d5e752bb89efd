/*
 * Builds the app without writing files, with a plugin that puts a protocol import into the login
 * page, and expects a failure whose message shows the chain of imports from that page to the
 * schema.
 */
import { build, type Plugin } from "vite";
import { expect, test } from "vitest";

test("a protocol import in the login page fails the build, which names the way it came", async () => {
  const careless: Plugin = {
    name: "careless",
    transform: (code, id) =>
      id.endsWith("/LoginPage.tsx")
        ? `import { file_schema } from "~/dto"; console.log(file_schema); ${code}`
        : undefined,
  };
  const result = build({ plugins: [careless], build: { write: false }, logLevel: "silent" });
  await expect(result).rejects.toThrow(
    "src/pages/login/LoginPage.tsx → src/dto/index.ts → src/dto/schema_pb.ts",
  );
});
