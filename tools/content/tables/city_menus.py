"""The buttons of the ring menus: of the city's buildings, and of the maps. Their ids name their actions."""
import rows

# Starts at 101; the buttons up to 128 have pictures of their own.
_HOME = """详情 升级 驻守 道具加速 立即完成 制造 训练 进阶 重铸 研究 帮助 援军 进修 招募 编队 治疗 军情 武将 城防 增产 元宝增产
收取 收取 收取 收取 收取 增产中 集结 道具加速 立即完成 道具加速 立即完成 道具加速 立即完成 道具加速 立即完成 道具加速 立即完成
道具加速 立即完成 道具加速 立即完成""".split()

# Labels on the maps; the index is the text id minus 175000.
_MAP = dict(enumerate("""说明 采集 采集 采集 采集 采集 建造 查看 详情 领地 驻守 主公 侦察 攻击 集结 主公 增益 回城 增援 采集 采集 采集 采集 采集
召回 修理 存入 取出 详情 详情 详情 详情 迁城 召回 详情 加速 放置 攻占 攻击 攻击 攻击 集结 王城 驻守 召回 侦察 攻击 集结 查看 驻守 召回 侦察
推举 邀请 占领 状态 状态 查看 驻守 守军 召回 说明 攻击 说明 驻守 守军 召回 说明 驻守 守军 召回 说明 驻守 守军 召回 说明 攻击 攻击 说明
我军 迁营""".split(), 1))

# The maps' buttons from 137 on share pictures and labels: picture id minus 1070000, label id minus 175000.
_SHARED = """7/37 14/38 14/39 14/40 14/41 15/42 31/58 11/44 25/45 13/46 14/47 15/48 9/58 11/50 25/51 13/52 35/35 31/43 35/53 9/9 33/54 9/9 14/55
25/25 1/1 13/13 12/12 9/9 1/56 1/57 1/57 11/59 9/60 34/61 1/62 14/63 1/64 11/65 9/66 34/67 1/68 11/69 9/70 34/71 1/72 11/73 9/74 34/75 1/76
14/77 14/78 1/79 13/13 1/62 35/80 33/81""".split()


def _picture(number):
    return rows.sprite(1070000 + number, f"menu/{number}.png")


def _home_picture(id):
    if id <= 128: return _picture(id - 64)
    if id <= 142: return 1070040 if id % 2 else 1070041
    return _picture(id - 77)


def write():
    home = [dict(id=id, img=_home_picture(id), name=rows.text(100000 + id - 100, _HOME[id - 101])) for id in range(101, 143)]
    home += [dict(id=id, img=_home_picture(id), name=100020) for id in range(143, 147)]
    rows.write("Build_menu", home)

    own = [(i, i) for i in range(1, 37)]
    shared = [tuple(map(int, pair.split("/"))) for pair in _SHARED]
    for picture in range(1, 41): _picture(picture)
    rows.write("Build_menu_type", [dict(id=id, img=1070000 + picture, name=rows.text(175000 + label, _MAP[label]))
                                   for id, (picture, label) in enumerate(own + shared, 101)])
