/**
 * `npm run bench` runs all benchmarks, `npm run bench -- NAME` one; `--json` prints JSON. A benchmark is
 * a file beside this one: its default export, a `Benchmark`, yields figures.
 */
import { parseArgs } from "node:util";
import { Bench, type Benchmark } from "./tools/bench";

const files = import.meta.glob<Benchmark>(["./*.ts", "!./run.ts"], { import: "default" });
const all = Object.keys(files).map((path) => path.slice("./".length, -".ts".length));

const { values: options, positionals } = parseArgs({
  allowPositionals: true,
  options: { json: { type: "boolean" } },
});
const unknown = positionals.find((name) => !all.includes(name));
if (unknown) {
  console.error(`There is no benchmark "${unknown}". There are: ${all.join(", ")}.`);
  process.exit(1);
}

const lines: Line[] = [];
const bench = new Bench();
try {
  for (const benchmark of positionals.length > 0 ? positionals : all) {
    const run = await files[`./${benchmark}.ts`]?.();
    for await (const { name, value, unit, floor } of run?.(bench) ?? []) {
      const ratio = floor && round(value / floor);
      const line = { benchmark, name, value: round(value), unit, ratio };
      lines.push(line);
      if (!options.json) console.log(textOf(line));
    }
  }
} finally {
  await bench.end();
}
if (options.json) console.log(JSON.stringify(lines, null, 2));

interface Line {
  readonly benchmark: string;
  readonly name: string;
  readonly value: number;
  readonly unit: string;
  readonly ratio: number | undefined;
}

function textOf({ benchmark, name, value, unit, ratio }: Line): string {
  const text = `${`${benchmark}: ${name}`.padEnd(50)} ${String(value).padStart(8)} ${unit}`;
  return ratio ? `${text.padEnd(66)} ${ratio} x floor` : text;
}

/** Three digits say all that a measurement knows. */
function round(value: number): number {
  return Number(value.toPrecision(3));
}
