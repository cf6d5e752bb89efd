import satisfies from "semver/functions/satisfies";
import validRange from "semver/ranges/valid";

/** Whether a server that names these versions gets on with this one. One that names none does. */
export function isCompatible(version: string, compatibleVersions: string): boolean {
  const isKnown = compatibleVersions !== "any" && validRange(compatibleVersions) !== null;
  return !isKnown || satisfies(version, compatibleVersions);
}
