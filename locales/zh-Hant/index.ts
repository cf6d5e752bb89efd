/**
 * Merges the JSON files beside it into one table of texts.
 */
const files = import.meta.glob<Readonly<Record<string, string>>>("./*.json", {
  eager: true,
  import: "default",
});

export default Object.assign({}, ...Object.values(files)) as Readonly<Record<string, string>>;
