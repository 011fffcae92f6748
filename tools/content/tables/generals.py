"""The generals' register: number n -> name, country (1 Qin, 2 Chu, 3 the three Jin: Zhao, Wei and Han, 4 Qi and Yan),
quality, favoured arm (1 infantry, 2 cavalry, 3 archers, 4 chariots) and signature weapon. Everything that carries a
general's number is made from it: pieces 40000+n, tokens 41000+n, souls 61000+n, weapons (series 10000+n, its red form
11000+n). Every general of quality 5 also has a god form."""

_REGISTER = """
1 王翦 1 5 1 频阳剑          2 司马错 1 4 1 伐蜀戈        3 蒙骜 1 4 3 三川弩          4 蒙武 1 3 2 破楚矛
5 王龁 1 3 1 上党戟          6 商鞅 1 5 4 徙木尺          7 樗里疾 1 4 4 智囊策        8 甘茂 1 3 1 宜阳斧
9 魏冉 1 4 2 穰侯剑          10 李信 1 4 2 逐燕矛         11 桓齮 1 3 1 平阳戈         12 杨端和 1 3 3 邺城弩
13 内史腾 1 2 1 灭韩殳       14 麃公 1 2 2 卷城矛         15 辛胜 1 2 1 易水戈         16 王陵 1 2 1 围邯钺
17 蒙恬 1 5 2 逐胡戟         18 尉缭 1 4 4 兵经简         19 吕不韦 1 4 4 奇货印       20 李斯 1 4 4 逐客书
21 嬴稷 1 4 1 昭襄剑         22 司马靳 1 2 1 杜邮剑       23 嬴政 1 5 1 太阿剑         24 芈八子 1 3 3 甘泉弓
25 羌瘣 1 2 2 代北矛         26 张唐 1 1 1 宁新戈         27 胡阳 1 1 2 攻阏矛         28 甘罗 1 3 4 使赵节
29 李冰 1 3 4 镇水石犀       30 乌获 1 2 1 千钧锤         31 屈原 2 5 3 九歌弓         32 项燕 2 5 1 项氏长戟
33 黄歇 2 4 4 春申剑         34 昭阳 2 4 1 柱国钺         35 景阳 2 3 2 救燕矛         36 景翠 2 3 1 雍氏戈
37 唐昧 2 2 1 垂沙戟         38 庄蹻 2 4 3 滇池弩         39 屈丐 2 2 1 丹阳戈         40 昭雎 2 2 4 止王策
41 昭奚恤 2 3 2 镇北剑       42 陈轸 2 3 4 画蛇策         43 庄辛 2 2 4 补牢简         44 宋玉 2 2 3 风赋弓
45 熊槐 2 3 1 章华剑         46 郑袖 2 2 3 掩袖扇         47 李园 2 1 1 棘门匕         48 公输班 2 5 4 九攻云梯
49 孟胜 2 3 1 墨者剑         50 李牧 3 5 2 雁门枪         51 墨翟 2 5 3 转射机          52 无彊 2 2 1 越王剑
53 苏秦 4 5 4 六国相印       54 剧辛 4 2 2 伐赵矛         55 庞煖 3 4 2 合纵矛         56 赵括 3 3 1 马服剑
57 乐乘 3 3 2 武襄矛         58 蔺相如 3 5 4 和氏璧       59 赵雍 3 5 2 胡服弯刀       60 赵胜 3 4 3 平原弓
61 李悝 3 4 4 法经           62 西门豹 3 3 4 治漳锸       63 乐羊 3 4 1 中山戈         64 庞涓 3 5 1 武卒重戟
65 聂政 3 5 1 白虹剑         66 魏无忌 3 5 2 信陵剑       67 朱亥 3 3 1 四十斤锤       68 侯嬴 3 3 4 夷门钥
69 申不害 3 4 4 驭臣简       70 韩非 3 4 4 孤愤书         71 暴鸢 3 2 3 劲韩弩         72 张仪 1 5 4 连横策
73 公孙衍 3 4 2 犀首矛       74 冯亭 3 2 1 守道戈         75 郭隗 4 2 4 千金骨         76 龙贾 3 2 1 雕阴戈
77 晋鄙 3 2 1 半面虎符       78 司马尚 3 3 3 代郡弓       79 姬丹 4 3 1 督亢图         80 许历 3 2 1 北山戈
81 虞卿 3 3 4 双白璧         82 豫让 3 4 1 国士剑         83 惠施 3 2 4 五车书         84 公叔痤 3 3 1 浍水剑
85 赵无恤 3 3 3 晋阳铜箭     86 高渐离 4 3 3 击秦筑       87 骑劫 4 1 2 代将矛         88 聂嫈 3 2 3 轵里弓
89 白起 1 5 1 武安剑         90 李谈 3 1 1 敢死短戈       91 如姬 3 3 3 窃符簪         92 淳于髡 4 3 4 隐语简
93 荆轲 4 5 1 徐夫人匕       94 田忌 4 4 2 上驷鞭         95 匡章 4 4 1 函谷戟         96 田文 4 4 2 狐白剑
97 吴起 3 5 1 西河剑         98 田单 4 5 4 火牛角刃       99 邹忌 4 3 3 谏齐弓         100 冯谖 4 3 1 长铗
101 乐毅 4 5 2 济西枪        102 秦开 4 4 2 却胡刀        103 毛遂 3 3 1 脱颖剑        104 钟离春 4 4 1 无盐戟
105 王贲 1 5 4 决河铲        106 廉颇 3 5 1 负荆长刀      107 鲁仲连 4 3 3 聊城箭      108 赵奢 3 4 2 狭路矛
109 范雎 1 5 4 远交策        110 孙膑 4 5 4 减灶车        111 鬼谷子 4 5 3 捭阖弓
"""


class Entry:
    def __init__(self, n, name, country, quality, arm, weapon):
        self.n, self.country, self.quality, self.arm = int(n), int(country), int(quality), int(arm)
        self.name, self.weapon = name, weapon


_words = _REGISTER.split()
GENERALS = {int(_words[i]): Entry(*_words[i:i + 6]) for i in range(0, len(_words), 6)}
assert list(GENERALS) == list(range(1, 112))


def monster(general):
    """The monster that has the general's pieces: levels 1 to 5, 6 to 15 or 16 to 30, by quality."""
    first, count = {1: (1, 5), 2: (6, 10), 3: (16, 15)}[general.quality]
    return 10000 + first + general.n % count
