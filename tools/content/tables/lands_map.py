"""Everything that stands on the world map and on the battle maps, with its ring menus."""
import rows
from lands_monsters import BEASTS, monster_portrait, npcs

ONE = [[0, 0]]
FOUR = [[0, 0], [-1, -1], [-1, 0], [0, -1]]


def square(side):
    return [[-x, -y] for x in range(side) for y in range(side)]


RESOURCES = ["gold", "food", "wood", "stone", "iron"]
CASTLES = MONSTERS = 50

_elements = []
_sprites = {}


def picture(path):
    if path not in _sprites:
        _sprites[path] = rows.sprite(1700001 + len(_sprites), path)
    return _sprites[path]


def pieces(look, tiles, variant=""):
    """A sprite for each tile."""
    return [picture(f"map/{look}/{cell}{variant}.png") for cell in range(1, len(tiles) + 1)]


def element(id, name, kind, level=1, tiles=ONE, **fields):
    row = {"id": id, "name": name, "origin_id": kind, "level": level, "max_count": 0, "alliance_type": 0,
           "lattice": len(tiles), "need_level": 0, "x_y": tiles, "range": 0, "img": [], "img_self": [], "img_enemy": [],
           "img_atk": 0, "img_death": 0, "alliance_death": [], "image_lv_back": 0, "element_lv_show": "",
           "lv_xy": [0, 0], "alliance_img": 0, "img_mail": 0, "imy_help": [], "desc_help": [], "help_type_id": 0,
           "img_boss_head": 0, "starting_num": 0, "max_num": 0, "max_res": 0, "collection": 0, "description": 0,
           "max_stationed": 0, "max_construction": 0, "build_atk": 0, "build_skill": [], "npc_id": 0,
           "build_zoom": "1", "anim_time": 0, "anim_reversal": 0, "anim_reversal_name": ""}
    assert not fields.keys() - row.keys(), fields
    assert len(fields["img"]) in (1, len(tiles))
    _elements.append(row | fields)


# Pictures that screens also request by their number, and those of the first alliance buildings.
_KNOWN = {
    "map/fort/": (1990009, 4), "map/fort_broken/": (1990103, 4),
    "map/tower/": (1990029, 1), "map/guild_gold/": (1990021, 4),
    "map/mail/fort": (1018001, 1), "map/guild/fort": (1018013, 1),
    "map/guild/tower": (1018007, 1), "map/guild/guild_gold": (1018008, 1),
    "camp/flag_1": (1081001, 1), "camp/flag_2": (1081002, 1),
    "camp/flag_3": (1081003, 1), "camp/flag_4": (1081007, 1)}


def _known_pictures():
    for place, (first, count) in _KNOWN.items():
        for i in range(count):
            path = f"{place}{i + 1}.png" if place.endswith("/") else place + ".png"
            _sprites[path] = rows.sprite(first + i, path)


def _alliance():
    def building(id, kind, page, name, look, tiles, description, **more):
        element(id, rows.text(1710000 + kind, name), kind, tiles=tiles, alliance_type=page,
                img=pieces(look, tiles), alliance_img=picture(f"map/guild/{look}.png"),
                img_mail=picture(f"map/mail/{look}.png"),
                description=rows.text(1710050 + kind, description), max_construction=20, **more)

    building(101, 1, 1, "联盟要塞", "fort", FOUR,
             "联盟的根基。要塞周围是联盟领地，在领地内行军与采集都更快，其他联盟建筑也只能建在领地之内。", range=10, max_stationed=20,
             alliance_death=pieces("fort_broken", FOUR))
    building(201, 2, 2, "联盟箭塔", "tower", ONE, "守望四方，射击闯入联盟领地的敌军。", range=6)
    for i, (resource, name) in enumerate(zip(RESOURCES, ["联盟金矿", "联盟农场", "联盟林场", "联盟石场", "联盟铁矿"])):
        building(301 + i * 100, 3 + i, 3, name, "guild_" + resource, FOUR,
                 "只有本盟成员能够采集，储量不会枯竭，也不会被他人抢夺。")
    building(801, 8, 4, "联盟仓库", "cache", FOUR, "盟友可以把资源存入仓库，需要时再取回，不会被敌人抢走。",
             max_stationed=20)


# The amount in a field of each level. Stone is worth twice as much as gold, iron four times.
_FIELD = [10000, 25000, 60000, 120000, 250000, 500000, 900000, 1500000]


def _fields():
    names = ["金矿", "农田", "林地", "石山", "铁矿"]
    plates = [picture(f"map/plate/field_{state}.png") for state in ("low", "half", "full")]
    plain = picture("map/plate/field.png")
    for i, resource in enumerate(RESOURCES):
        name = rows.text(1710009 + i, names[i])
        about = [rows.text(1710020 + i * 2, f"派兵前往{names[i]}即可采集，等级越高，储量越多。"),
                 rows.text(1710021 + i * 2, "采集需要时间，其间可能遭到他人攻击。召回之后，已采的资源随军归来。")]
        pictures = [picture(f"map/help/{resource}.png"),
                    picture("map/help/collect.png")]
        for level, most in enumerate(_FIELD, 1):
            most //= 1 if i < 3 else 2 if i == 3 else 4
            bands = [0, most // 3, plates[0], most // 3 + 1, most * 2 // 3, plates[1], most * 2 // 3 + 1, most, plates[2]]
            look = 1 if level < 4 else 2 if level < 7 else 3
            element(901 + i * 100 + level - 1, name, 9 + i, level, max_res=most, collection=60 * (level + 4),
                    img=[picture(f"map/field/{resource}_{look}.png")], image_lv_back=plain,
                    element_lv_show=",".join(map(str, bands)), lv_xy=[70, -30], imy_help=pictures, desc_help=about,
                    img_mail=picture(f"map/mail/{resource}.png"))


def _castles():
    name, camp = rows.text(1710015, "主城"), rows.text(1710406, "营寨")
    plate = picture("map/plate/castle.png")
    for level in range(1, CASTLES + 1):
        look = f"_{min((level - 1) // 5 + 1, 8)}"  # a castle has a larger look every five levels, up to the eighth
        castle = {"img": pieces("castle", FOUR, look),
                  "img_self": pieces("camp_own", FOUR),
                  "img_enemy": pieces("camp_enemy", FOUR), "image_lv_back": plate, "lv_xy": [90, -50],
                  "img_mail": picture("map/mail/castle.png")}
        element(1500 + level, name, 15, level, FOUR, help_type_id=37, **castle)
        element(40600 + level, camp, 406, level, FOUR, help_type_id=67, **castle)


# The number of strikes of a band and of a beast before they fall. They fill the five seconds for which the map shows a
# fight.
STROKES, BLOWS = 8, 5


def _monsters():
    small, great = picture("map/plate/monster.png"), picture("map/plate/boss.png")
    for level in range(1, MONSTERS + 1):
        tribe = (level - 1) // 5 + 1
        frames = [picture(f"map/monster/{tribe}_{move}_") for move in ("stand", "attack", "death")]
        element(1400 + level, 1720000 + level, 14, level, alliance_type=6, img=frames[:1], img_atk=frames[1],
                img_death=frames[2], image_lv_back=small, npc_id=10000 + level, anim_time=STROKES,
                img_mail=monster_portrait(level, picture))
    for level, beast in enumerate(BEASTS, 1):
        frames = [picture(f"map/boss/{level}_{move}_") for move in ("stand", "attack", "death")]
        element(1700 + level, 1720100 + level, 17, level, alliance_type=12, img=frames[:1], img_atk=frames[1],
                img_death=frames[2], image_lv_back=great, npc_id=40000 + level, anim_time=BLOWS,
                img_boss_head=picture(f"map/boss/head_{level}.png"),
                img_mail=picture(f"map/mail/boss_{level}.png"))


def _sights():
    element(1601, rows.text(1710016, "王城"), 16, tiles=square(4), img=pieces("king", square(4)),
            img_mail=picture("map/mail/king.png"))
    for id, kind, name, look in ((1801, 18, "大营", "camp_middle"), (1802, 19, "小营", "camp_low")):
        element(id, rows.text(1710000 + kind, name), kind, tiles=FOUR, img=pieces(look, FOUR),
                img_mail=picture(f"map/mail/{look}.png"), max_stationed=10)
    for i, name in enumerate(("古木", "怪石", "荒冢", "残碑", "枯井")):
        element(2101 + i, rows.text(1710060 + i, name), 20, img=[picture(f"map/scenery/{i + 1}.png")])
    jade = [picture(f"map/jade/{move}_") for move in ("stand", "attack", "death")]
    element(1901, rows.text(1710017, "和氏璧"), 21, alliance_type=13, img=jade[:1], img_atk=jade[1], img_death=jade[2],
            img_mail=picture("map/mail/jade.png"), npc_id=60001, anim_time=1)
    element(2001, rows.text(1710014, "据点"), 22, tiles=FOUR, img=pieces("stronghold", FOUR),
            img_mail=picture("map/mail/stronghold.png"),
            imy_help=[picture("map/help/stronghold.png"), picture("map/help/hold.png")],
            desc_help=[rows.text(1710030, "活动期间出现的据点，占领之后持续为联盟积分。"),
                       rows.text(1710031, "驻守的军队越强，守得越久。据点可以被他人夺走。")])


# First id, kind, look, side of its square in tiles, help page, range, names.
_SIEGE = [
    (30101, 301, "ram", 3, 26, 0, ["甲门攻城锤", "乙门攻城锤", "丙门攻城锤"]),
    (30201, 302, "gate", 3, 27, 0, ["甲门", "乙门", "丙门"]),
    (30301, 303, "crossbow", 2, 30, 0, ["床弩一", "床弩二", "床弩三", "床弩四"]),
    (30401, 304, "ladder", 2, 32, 0, ["云梯"]),
    (30501, 305, "catapult", 2, 33, 12, ["投石车一", "投石车二", "投石车三", "投石车四"]),
    (30601, 306, "base", 3, 34, 0, ["大本营"]),
    (30701, 307, "wall", 1, 35, 0, ["城墙"]),
    (30801, 308, "respawn", 3, 36, 0, ["区域1营地", "区域2营地", "区域3营地", "区域4营地", "区域5营地"]),
    (40101, 401, "gate", 3, 59, 0, ["西门", "南门", "东门"]),
    (40201, 402, "ram", 3, 60, 0, ["西门攻城锤", "南门攻城锤", "东门攻城锤"]),
    (40301, 403, "ladder", 2, 61, 0, ["西墙云梯", "南墙云梯", "东墙云梯"]),
    (40401, 404, "catapult", 2, 62, 12, ["西投石车", "南投石车", "东投石车", "城中投石车"]),
    (40501, 405, "crossbow", 2, 63, 0, ["西门左弩", "西门右弩", "南门左弩", "南门右弩", "东门左弩", "东门右弩"]),
]


# Engines with fewer sprites than tiles. Their tiles lie below the whole visible picture, so that a tap on it finds
# them.
_SPRITES = {"ram": 4, "crossbow": 1}

# The direction that each engine of a kind faces, and the direction of each gate's wall.
_FACINGS = {301: "-y -y +x", 302: "x x y", 303: "+y +y +x +x", 304: "-x", 305: "-y -x +y +y",
            401: "y x y", 402: "+x -y -x", 403: "+x -y -x", 404: "-x +y +x +x", 405: "-x -x +y +y +x +x"}
# The second animation of an engine, and the directions for the anim_reversal values 0, 2, 3 and 4.
_FIGURES = {"ram": ("chongcheB", "-y -x +x +y"), "ladder": ("yuncheB", "-y -x +x +y"),
            "crossbow": ("nucheB", "+x +y -y -x"), "catapult": ("toushicheB", "+x +y -y -x")}


def _turned(look, facing, img):
    if look == "gate":
        name, first = ("gate", 1799001) if facing == "x" else ("gate_y", 1799003)
        return {"img": [rows.sprite(first, f"map/{name}/1.png"), *img[1:]],
                "alliance_death": [rows.sprite(first + 1, f"map/{name}_broken/1.png"), *img[1:]]}
    if look not in _FIGURES:
        return {"img": img}
    other, ways = _FIGURES[look]
    reversal = (0, 2, 3, 4)[ways.split().index(facing)]
    return {"img": img, "anim_reversal": reversal, "anim_reversal_name": other if reversal > 2 else ""}


def _siege():
    for first, kind, look, side, page, reach, names in _SIEGE:
        tiles = FOUR if side == 2 else square(side)
        img = pieces(look, tiles[:_SPRITES.get(look)])
        img += [0] * (len(tiles) - len(img))
        for i, name in enumerate(names):
            facing = _FACINGS[kind].split()[i] if kind in _FACINGS else ""
            own_page = page + i if look == "gate" and kind == 302 else page + (look == "crossbow" and kind == 303 and i > 1)
            element(first + i, rows.text(1711000 + (kind - 300) * 10 + i, name), kind, tiles=tiles, range=reach,
                    **_turned(look, facing, img), help_type_id=own_page,
                    img_mail=picture(f"map/mail/{look}.png"))


# The buttons of each menu key, by element kind.
_MENUS = {
    1: [[109, 110, 111], [107, 109, 110], [107, 109, 110, 125], [109, 110, 111, 125], [109, 110, 126],
        [109, 110, 125, 126], [110, 113, 114, 115], [110, 113, 114], [110, 113]],
    2: [[109, 110], [107, 109, 110], [110], [107, 109, 110, 125]],
    **{3 + i: [[109, 120 + i], [107, 109], [107, 109, 125], [109, 125], [110]] for i in range(5)},
    8: [[109, 127, 128], [107, 109], [110], [107, 109, 125]],
    # a field: free, an ally gathers, the player gathers, somebody else gathers
    **{9 + i: [[101, 102 + i], [101], [101, 158, 125], [101, 113, 138]] for i in range(5)},
    # a castle: the own, an ally's, another with and without a war hall, an ally's with the own reinforcement
    15: [[117, 118, 116], [112, 119], [112, 113, 114, 115], [112, 113, 114], [112, 119, 125]],
    16: [[154], [154], [154, 155], [156], [154]],
    18: [[149], [147, 148, 149, 152], [149, 150], [149, 150, 151], [147, 148, 149, 152], [149]],
    19: [[143], [141, 142, 143, 146], [143, 144], [143, 144, 145], [141, 142, 143, 146], [143]],
    22: [[159, 161], [161, 163], [160, 161, 164], [159, 161, 162, 163]],
    # siege engines: free, an ally's, the player's, out of reach; a catapult also: the enemy's
    **{kind: [[first, first + 3], [first + 1, first + 3], [first + 1, first + 2, first + 3], [first + 3]]
       for kind, first in ((303, 174), (405, 174))},
    # rams and ladders have room for allies
    **{kind: [[first, first + 3], [first, first + 1, first + 3], [first + 1, first + 2, first + 3], [first + 3]]
       for kind, first in ((301, 168), (304, 178), (402, 168), (403, 178))},
    **{kind: [[182, 185], [183, 185], [183, 184, 185], [185], [185, 186]] for kind in (305, 404)},
    **{kind: [[172, 173], [173]] for kind in (302, 401)},
    306: [[187, 188], [188]],
    307: [[190]],
    308: [[190]],
    99999: [[118, 190, 191, 192], [112, 190], [114, 189, 190], [114, 189, 190]],
}
_MARCH_MENUS = {
    1: [[133], [133, 137, 157]],
    2: [[134, 136, 135], [134, 136], [135, 136], [], [134, 136, 153], [153], [134, 136, 153], [135], [136], [134, 136],
        [134, 136], [134, 136], [136]],
}


def _menus():
    for table, menus, keys in (("Map_build_menu", _MENUS, 10), ("Marching_troops_menu", _MARCH_MENUS, 13)):
        for lists in menus.values():
            assert all(len(buttons) <= 5 for buttons in lists)  # a ring has room for five buttons
        rows.write(table, [{"id": id} | {f"build_menu_{key}": lists[key - 1] if key <= len(lists) else []
                                         for key in range(1, keys + 1)} for id, lists in sorted(menus.items())])


def write():
    _known_pictures()
    for part in (_alliance, _fields, _castles, _monsters, _sights, _siege):
        part()
    rows.write("Map_Element", sorted(_elements, key=lambda row: row["id"]))
    _menus()
    npcs(picture)
