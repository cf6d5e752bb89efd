/** What lies in the cloud drive: `-5   名称` lies there for five days, in the folder above. */

export interface Shelf {
  readonly owner: string;
  /**
   * Folders end with a "/". Behind an arrow stands who else has access, and of a picture or a video
   * which one it is: `猫.png = 喵`.
   */
  readonly lines: string;
  /** What the owner has thrown away. */
  readonly deleted?: readonly string[];
  /** What the owner opens often, be it his own or somebody else's. */
  readonly quickAccess?: readonly string[];
}

export const shelves: readonly Shelf[] = [
  {
    owner: "张三",
    lines: `
-40 工作资料/
-26   2.8 重构/
-26     重构方案.pdf
-19     性能对比.csv
-3     剩余任务.csv
-21   技术分享/ → 前端组 可编辑
-21     本地优先的数据同步.pdf
-13     长列表为什么会掉帧：从一次线上反馈说起，附完整的测量数据和改进前后的对比.pdf
-9     参考资料/
-9       Browser rendering pipeline.pdf
-9       本地数据库选型.csv
-35   周报/
-35     第 9 周.txt
-28     第 10 周.txt
-21     第 11 周.txt
-4 新版界面截图/ → 官网改版 × 远山设计 可编辑
-4   浅色/
-4     首页.jpeg = morning
-4   深色/
-4     首页.jpeg = night
-30 照片/
-7   湖边清晨.jpeg = morning
-7   湖边傍晚.jpeg = evening
-7   湖边深夜.jpeg = night
-7   海浪.mp4 = waves
-7 API v3 documentation.pdf → Emma 可阅读
-12 体检报告.pdf
-15 旧版截图/
-15   登录页.jpeg = evening
-33 会议记录草稿.txt`,
    deleted: ["旧版截图", "会议记录草稿.txt"],
    quickAccess: ["2.8 重构", "设计盘"],
  },
  {
    owner: "陈晓燕",
    lines: `
-60 设计盘/ → 设计部 可管理，产品研发中心 可阅读
-18   图标/
-18     标志.png = 标志
-17     图标清单.csv
-30   插画/ → 苏晴 可管理
-30     小橘/
-30       喵.png = 喵
-30       包在我身上.png = 包在我身上
-30       晚安.png = 晚安
-12   2.8/
-2     启动页/
-2       启动页（浅色）.jpeg = morning
-2       启动页（深色）.jpeg = night
-2     空状态/
-5   设计规范.pdf
-8 作品集.pdf`,
  },
  {
    owner: "许梦洁",
    lines: `
-12 2.8 发布会/ → 2.8 发布筹备 可管理
-7   主视觉草图/
-7     方向一.jpeg = morning
-7     方向二.jpeg = evening
-7     方向三.jpeg = night
-1   议程初稿.pdf
-1   嘉宾名单.csv
-1   开场视频.mp4 = waves
-9 市场预算.csv → 沈明远 可阅读，蔡文静 可编辑`,
  },
  {
    owner: "赵敏",
    lines: `
-90 公司制度/ → 全体成员 可阅读，人事行政部 可管理
-90   员工手册.pdf
-90   Employee handbook.pdf
-75   考勤与休假.pdf
-44   报销流程.pdf
-16   体检医院名单.csv
-50 招聘/ → 叶子青 可管理
-50   面试安排.csv`,
  },
  {
    owner: "周海涛",
    lines: `
-70 技术部资料/ → 技术部 可编辑
-70   新人入门.pdf
-55   代码规范.pdf
-11   数据库切换演练.pdf
-20   值班表.csv
-6 明年的技术规划.pdf`,
  },
  {
    owner: "李四",
    lines: `
-32 2.8 需求/ → 新版本小分队 可管理
-32   需求说明.pdf
-5   验收标准.csv
-14   原型/
-14     首页原型.jpeg = evening
-20 用户访谈/ → 宋婷 可管理，唐磊 可阅读
-20   访谈提纲.pdf`,
    quickAccess: ["2.8 需求"],
  },
  {
    owner: "王五",
    lines: `
-10 2.8 测试报告/ → 张三 可阅读，李四 可编辑
-10   回归结果.csv
-4   弱网场景.csv
-25 羽毛球场地.csv`,
  },
  { owner: "顾晓峰", lines: "-6 首屏动效参数.csv → 张三 可管理" },
];
