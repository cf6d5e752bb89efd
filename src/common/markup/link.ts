/** A stretch of text that is a link, or isn't. */
export interface UrlSplitPiece {
  readonly text: string;
  readonly isUrl: boolean;
}

/**
 * Deliberately wide: it takes any run of three or more of these ASCII characters, and isValidLink
 * decides. Chinese text and punctuation end a run, so "看a.com，好" gives "a.com".
 */
const linkCandidate = /(?:(?:ftp|https?):\/\/)?[-a-zA-Z0-9@:%._+~#=&?/()]{3,}/g;

/** Cuts a text at its links. */
export function textUrlSplit(text: string): UrlSplitPiece[] {
  const pieces: UrlSplitPiece[] = [];
  // Gathers rejected candidates together with the text around them, so two plain pieces never
  // stand side by side.
  let plain = "";
  let end = 0;
  const flush = () => {
    if (plain) pieces.push({ text: plain, isUrl: false });
    plain = "";
  };

  // matchAll works on a copy of the expression, so the shared one keeps its lastIndex.
  for (const match of text.matchAll(linkCandidate)) {
    const [candidate] = match;
    plain += text.slice(end, match.index);
    end = match.index + candidate.length;
    if (isValidLink(candidate)) {
      flush();
      pieces.push({ text: candidate, isUrl: true });
    } else plain += candidate;
  }
  plain += text.slice(end);
  flush();
  return pieces;
}

/**
 * Anchored at both ends: the candidate must be a link as a whole, so "a.io." with its last dot
 * stays text.
 */
const linkPattern =
  /^((ftp|https?):\/\/)?(([a-z\d]([a-z\d-]*[a-z\d])?\.)+[a-z]{2,}|((\d{1,3}\.){3}\d{1,3})|localhost)(:\d+)?(\/([a-z\d%_.~+-/]*)?(\?[;&a-z\d%_.~+=-]*)?(#[-a-z\d_]*)?)?$/i;

/** Without a scheme, only a host under a domain that people write in texts makes a link. */
export function isValidLink(candidate?: string): boolean {
  const match = candidate && linkPattern.exec(candidate);
  if (!match) return false;
  // The host comes without its port: "a.io:80/x" gives "a.io", and then "io" is looked up. The
  // lookup minds case, so "A.COM" needs a scheme.
  const [, scheme, , host = ""] = match;
  return scheme !== undefined || topLevelDomains.has(host.slice(host.lastIndexOf(".") + 1));
}

/**
 * Without the trim, the line breaks at both ends would add an empty entry.
 */
const topLevelDomains = new Set(
  `
  net com jp de br it fr cn mx ar au nl pl edu ru ca in tr tw co za se be ch uk eg es fi pt at
  no th cl nz cz hu gr dk il gov sg ro us hr id org uy lt ua mil ie ir ve kz ec rs sk py bg hk
  do eu ee one md is my lv gt pk ni by ph ae kr bo tt su biz info ge vn cr pe cy am ma ke lu io
  bd mg si ao kg sa re mz ba cw na tv pw ci aw ice mu az bn hn nc cc cm sv tz pro nu ye cloud om
  np me gy ky zw ws lb kh ug ly mc ps uz tc int zm xyz fj bm bid ls li cv club jo ad mk tech al
  bt pa ag top fo je online sx site vi mt nr gl to gm pub bh fm sm pg bw lk tj vu tk cu ck
  website sb mh mv bz la vc mo bj shop cd im ng wf gq ml as ga vip st cx mn yu bb tn kw ms cf
  live qa sl sd mw sz dz tl tg ax sh ac mm ai gs bs jm tm dm store gg ltd sn er vg lc af ht bi
  sy rw sc an lr ne gift dev tf fk et pr pm va wtf so team gi dj xxx plus gp blog sr gd bf nf gw
  bio art kn yt hm iq love cg aq gu gb mq mr bv td gf tp ki gn km pn
`
    .trim()
    .split(/\s+/),
);
