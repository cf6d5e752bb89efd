/** The last of the people below has just come, and has never signed in. */
export const newcomer = { phone: "13800138041", name: "秦朗", initialPassword: "welcome1" };

/** The organisation keeps the cloud drive from him. */
export const withoutDrive = "任嘉豪";

/** Who works where. Their phone numbers count up from 13800138000. */
export interface Person {
  readonly name: string;
  /** In Latin letters: the login name and the front of the e-mail address. */
  readonly login: string;
  readonly department: string;
  readonly position: string;
}

interface Departments {
  readonly [name: string]: Departments;
}

export const departments: Departments = {
  产品研发中心: { 产品部: {}, 技术部: { 前端组: {}, 后端组: {} }, 设计部: {}, 测试部: {} },
  市场销售中心: { 市场部: {}, 销售部: {}, 客户成功部: {} },
  客户服务中心: { 客服热线: {} },
  综合管理中心: { 人事行政部: {}, 财务部: {} },
};

export const people: readonly Person[] = `
沈明远 shenmingyuan 综合管理中心 总经理
张三 zhangsan 前端组 前端工程师
李四 lisi 产品部 产品经理
王五 wangwu 测试部 测试工程师
周海涛 zhouhaitao 产品研发中心 研发总监
赵敏 zhaomin 人事行政部 人事经理
陈晓燕 chenxiaoyan 设计部 交互设计师
刘洋 liuyang 后端组 后端工程师
孙丽 sunli 人事行政部 行政专员
黄志强 huangzhiqiang 前端组 前端组长
吴佳怡 wujiayi 前端组 前端工程师
郑凯 zhengkai 后端组 后端组长
何雨桐 heyutong 后端组 后端工程师
罗文博 luowenbo 后端组 运维工程师
林静 linjing 设计部 视觉设计师
谢子轩 xiezixuan 测试部 测试组长
宋婷 songting 产品部 产品助理
唐磊 tanglei 产品部 数据分析师
许梦洁 xumengjie 市场部 市场经理
邓超群 dengchaoqun 市场部 品牌策划
冯一鸣 fengyiming 市场部 内容运营
曹雪 caoxue 市场部 活动运营
彭浩 penghao 销售部 销售总监
曾庆华 zengqinghua 销售部 大客户经理
肖冰 xiaobing 销售部 客户经理
田甜 tiantian 销售部 客户经理
董建国 dongjianguo 销售部 渠道经理
袁媛 yuanyuan 客户成功部 客户成功经理
潘晓东 panxiaodong 客户成功部 实施顾问
于洋洋 yuyangyang 客户成功部 技术支持
蒋欣然 jiangxinran 客户成功部 培训讲师
蔡文静 caiwenjing 财务部 财务经理
余思远 yusiyuan 财务部 会计
杜娟 dujuan 财务部 出纳
叶子青 yeziqing 人事行政部 招聘专员
程一凡 chengyifan 人事行政部 前台
苏晴 suqing 设计部 插画师
魏东来 weidonglai 测试部 测试工程师
吕思思 lvsisi 产品部 用户研究员
丁一 dingyi 前端组 实习生
任嘉豪 renjiahao 后端组 实习生
秦朗 qinlang 产品部 产品实习生
`
  .trim()
  .split("\n")
  .map((line) => {
    const [name = "", login = "", department = "", position = ""] = line.split(" ");
    return { name, login, department, position };
  });

/** Who works with us from outside. */
export const partners = [
  { name: "顾晓峰", orgName: "远山设计", position: "创意总监" },
  { name: "Emma", orgName: "Harbour & Co.", position: "Project Manager" },
];
