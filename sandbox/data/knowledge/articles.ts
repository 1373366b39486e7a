/*
 * Builds the two tables of the knowledge base, a tree of groups and the articles that hang in it.
 * Small local builders turn running numbers into ids and days relative to the calendar into
 * timestamps, while others put together the HTML of the bodies. Articles find their group, and
 * groups their parent, only by these numbers, so a number that changes in one place must change in
 * the other too.
 */
import { text } from '../texts'
import { id, words, type Calendar, type Words } from '../values'

export interface Article {
  id: string
  /**
   * May be a group at the top as well as one below it: article 3 sits in group 1, which also has
   * groups 4 and 5 under it.
   */
  groupId: string
  name: string
  /**
   * A plain name and not the id of a person; it can be empty, as in article 2.
   */
  creator: string
  createtime: string
  readercount: number
  /** HTML; addresses of pictures begin at the data centre's own address. */
  body: string
  /** What the article is about, by asset number; an empty list for general advice. */
  assets: string[]
}

export interface ArticleGroup {
  id: string
  /**
   * "0" for a group at the top, otherwise the id of another group in the same list.
   */
  parentId: string
  name: Words
  /** The section of the knowledge base; only groups at the top have one, and not all of them. */
  board: string
  createtime: string
}

export const seedArticles = ({ at }: Calendar) => {
  // A parent of 0 stands for none and becomes "0" instead of an id: group(4, 1, …) lands below
  // group 1, group(1, 0, …) at the top.
  const group = (n: number, parent: number, name: Words, board: string, day: number): ArticleGroup => ({
    id: id('groups', n),
    parentId: parent ? id('groups', parent) : '0',
    name,
    board,
    createtime: at(day, '10:00'),
  })
  // The assets come last and may be left out, which gives the empty list of general advice.
  const article = (
    n: number,
    groupNumber: number,
    name: string,
    creator: string,
    day: number,
    readercount: number,
    body: string,
    assets: string[] = [],
  ): Article => ({
    id: id('articles', n),
    groupId: id('groups', groupNumber),
    name,
    creator,
    createtime: at(day, '14:30'),
    readercount,
    body,
    assets,
  })

  // Each step goes into the list as it stands, without escaping, so a "<" or "&" in a step would
  // be read as HTML.
  const steps = (...list: string[]) => `<ol>${list.map((step) => `<li>${step}</li>`).join('')}</ol>`
  // The address starts with a slash and so resolves against the host that serves it; the name must
  // be that of an attachment there.
  const picture = (name: string) => `<p><img src="/attachment/${name}" alt="" style="max-width:100%"></p>`

  const [fang, jing, min] = [text('王芳', 'Fang Wang'), text('陈静', 'Jing Chen'), text('周敏', 'Min Zhou')]
  // Groups 2 and 3 share one section by carrying the same string, so it is written only once.
  const [maintenance, safety] = [text('设备维修', 'Maintenance'), text('安全', 'Safety')]

  /** With what a careless editor pastes along: it must never run. */
  const torques = (bolt: string, more: string) =>
    `<table><tr><th>${bolt}</th><th>N·m</th></tr><tr><td>M8</td><td>25</td></tr><tr><td>M12</td><td>85</td></tr></table>` +
    '<script>document.title = "script"</script><img src="x" onerror="document.title = \'picture\'">' +
    `<a href="javascript:document.title = 1">${more}</a>`

  // The order of the rows is independent of their numbers: group 6 stands before group 4, and
  // article 6 before article 5. Ids come from the number passed in, so rows can move without
  // breaking a reference.
  return {
    articleGroups: [
      group(1, 0, words('泵类设备', 'Pumps'), maintenance, -40),
      group(2, 0, words('电气安全', 'Electrical Safety'), safety, -30),
      group(3, 0, words('新员工入门', 'For Newcomers'), safety, -10),
      group(6, 0, words('通用资料', 'General'), '', -50),
      group(7, 0, words('待整理', 'To be sorted'), '', -60),
      group(4, 1, words('离心泵', 'Centrifugal Pumps'), '', -35),
      group(5, 1, words('真空泵', 'Vacuum Pumps'), '', -34),
    ],
    articles: [
      article(
        1,
        4,
        text('循环水泵轴承更换步骤', 'How to replace the bearings of a circulation pump'),
        fang,
        -20,
        128,
        text(
          `<h3>准备</h3>${steps('关闭进出口阀门并挂牌', '放空泵体', '拆下联轴器护罩')}${picture('pump-section.svg')}` +
            `<h3>拆装</h3>${steps('拉出旧轴承，检查轴颈', '新轴承加热到 110 ℃ 后装入', '手动盘车，确认无卡滞')}` +
            '<p>装配后运行 30 分钟，轴承温度不应超过 75 ℃，振动不应超过 4.5 mm/s。超过时先检查对中，再检查基础螺栓。</p>'.repeat(
              6,
            ),
          `<h3>Before</h3>${steps('Close and tag the valves on both sides', 'Drain the pump', "Take off the coupling's guard")}` +
            picture('pump-section.svg') +
            `<h3>Exchange</h3>${steps('Pull the old bearing and look at the shaft', 'Heat the new one to 110 ℃ and slide it on', 'Turn the shaft by hand: it must run freely')}` +
            '<p>Let the pump run for 30 minutes. The bearing must stay below 75 ℃ and 4.5 mm/s. If it does not, check the alignment first, then the foundation bolts.</p>'.repeat(
              6,
            ),
        ),
        ['A-2003', 'A-2004'],
      ),
      article(
        2,
        4,
        'Alignment of pump and motor',
        '',
        -15,
        64,
        `<p>Check the alignment with the coupling cold.</p>${picture('alignment.svg')}`,
        ['A-2003'],
      ),
      article(3, 1, text('泵类设备点检标准', 'What to look for on a pump'), jing, -12, 305, ''),
      article(
        4,
        2,
        text('上锁挂牌操作规程', 'How to lock and tag'),
        jing,
        -28,
        512,
        text(
          steps('通知受影响的人员', '断开电源并上锁', '验电', '作业完成后由上锁人解锁'),
          steps(
            'Tell everybody concerned',
            'Cut the power and lock the switch',
            'Test that there is no voltage',
            'After the work, whoever has locked it unlocks it',
          ),
        ),
        ['A-2006'],
      ),
      article(
        6,
        6,
        text('常用扭矩表', 'Usual torques'),
        fang,
        -48,
        19,
        text(torques('螺栓', '更多'), torques('Bolt', 'More')),
      ),
      article(
        5,
        3,
        text('第一天需要知道的事', 'What to know on the first day'),
        min,
        -9,
        77,
        text(
          '<p>集合点在办公楼南侧。劳保用品在一号厂房入口领取。</p>',
          '<p>The assembly point is south of the office building. Protective gear is handed out at the door of hall 1.</p>',
        ),
      ),
    ],
  }
}
