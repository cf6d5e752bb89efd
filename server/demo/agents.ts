import type { Person } from "./people";

const surnames = namesIn(`
  王wang 李li 张zhang 刘liu 陈chen 杨yang 赵zhao 黄huang 周zhou 吴wu 徐xu 孙sun 胡hu
  朱zhu 高gao 林lin 何he 郭guo 马ma 罗luo 梁liang 宋song 郑zheng 谢xie 韩han`);
const givenNames = namesIn(`
  建华jianhua 丽娟lijuan 志伟zhiwei 婷婷tingting 国强guoqiang 雪琳xuelin 俊杰junjie 佳慧jiahui
  文斌wenbin 海霞haixia 浩宇haoyu 梦瑶mengyao 立军lijun 诗雨shiyu 子豪zihao 春艳chunyan
  明辉minghui 玉玲yuling 宏伟hongwei 美娜meina`);
/** How many there are of each. */
const positions = { 客服主管: 2, 班组长: 8, 质检专员: 5, 客服专员: 85 };

/** The hundred who answer the customers' calls, all in one department. */
export const agents: readonly Person[] = Object.entries(positions)
  .flatMap(([position, count]) => Array<string>(count).fill(position))
  .map((position, index) => {
    const family = surnames[index % surnames.length];
    // Those with the same surname have different ones.
    const given = givenNames[(index * 3 + Math.floor(index / 25)) % givenNames.length];
    return {
      name: `${family?.name}${given?.name}`,
      login: `${family?.latin}${given?.latin}`,
      department: "客服热线",
      position,
    };
  });

function namesIn(text: string) {
  return Array.from(text.matchAll(/([^\sa-z]+)([a-z]+)/g), ([, name, latin]) => ({ name, latin }));
}
