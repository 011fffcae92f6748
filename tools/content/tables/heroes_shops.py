"""The goods of the shops and the market, the quick-buy lists, and the boards and pools of the draws."""
import rows
from generals import GENERALS

GEM, MERIT, STRATEGY, SUPPLIES = 7, 20, 13, 23  # currencies
SPEED, WAR, BOOST, RESOURCES, MERITS, STRATAGEMS = range(1, 7)  # tabs of the shop window
EVER = 999999

_goods, _market = [], []


def good(id, tab, gives, price, *, levels=(1, 50), currency=GEM, then=None, cost=None, on_sale=1, name=""):
    """A good with its price in tens. `then`: the price from the sixth purchase of a day on."""
    group = id + 3000 if 2100 < id < 2400 else id  # the groups with these numbers belong to the alliance's shop
    steps = [[currency, price, 1, 5], [currency, then, 6, EVER]] if then else [[currency, price, 0, EVER]]
    _goods.append(dict(id=id, shop_type=1, type=tab, priority=id, commodity_data=rows.drop(9010000 + id, [gives], name or f"商店 {id}"), buy_daily_limit=-1,
                       cost_id=cost or rows.cost(group, steps), show_price=price, if_onsale=on_sale, min_level=levels[0], max_level=levels[1], city_id=0))


def resources():
    for i, amount in enumerate((10000, 30000, 50000, 100000, 200000, 300000, 500000, 1000000, 2000000)):
        good(1001 + i, RESOURCES, [1, 10600, amount], 5 * amount // 10000, on_sale=int(i == 0), name="白银")
    for first, family, opens in ((1032, 201, 1), (1044, 202, 1), (1056, 203, 10), (1068, 204, 20), (1080, 205, 35)):
        for size, price in enumerate((1, 2, 5, 8, 22, 70)):
            good(first + size, RESOURCES, [2, family * 100 + size + 1, 1], price, levels=(opens, 50), name="资源")


def tools():
    for i, (item, price, then) in enumerate(((20701, 1, 2), (20702, 11, 13), (20803, 5, 6), (20804, 9, 11), (20806, 60, 70), (20903, 5, 6), (20904, 9, 11),
                                             (20906, 60, 70), (21003, 4, 5), (21004, 8, 10), (21103, 5, 6), (21104, 9, 11), (21109, 4, 5), (21110, 8, 10))):
        good(1101 + i, SPEED, [2, item, 1], price, then=then, name="加速")
    good(1121, SPEED, [2, 22501, 1], 3, then=6, name="体力")
    good(1122, SPEED, [2, 22502, 1], 15, then=30, name="体力")
    for id, tab, item, price in ((2001, WAR, 21500, 5), (2002, WAR, 21600, 10), (2003, WAR, 21701, 5), (2004, WAR, 21702, 8), (2008, BOOST, 21900, 20),
                                 (2009, BOOST, 22001, 10), (2010, BOOST, 22002, 25), (2011, BOOST, 22101, 10), (2012, BOOST, 22102, 25), (2013, BOOST, 22201, 10),
                                 (2014, BOOST, 22202, 25), (2015, BOOST, 22300, 15), (2021, BOOST, 22401, 10), (2022, BOOST, 22402, 25), (2023, WAR, 21200, 10),
                                 (2024, WAR, 21300, 50), (2025, WAR, 21400, 30), (2029, BOOST, 23001, 10), (2030, BOOST, 23002, 50), (2031, BOOST, 23003, 180),
                                 (2032, BOOST, 23101, 10), (2033, BOOST, 23102, 48), (2034, BOOST, 23103, 90), (2035, BOOST, 23104, 430), (2040, SPEED, 22700, 20),
                                 (2041, SPEED, 23601, 100), (2077, WAR, 21703, 10), (2090, WAR, 52128, 50), (2091, WAR, 52129, 100)):
        good(id, tab, [2, item, 1], price, name="道具")
    # The client multiplies the price of the first shield of a day by three. So the player pays 90, 240 and 600 gems
    # each time.
    for id, item, price in ((2005, 21802, 3), (2006, 21803, 8), (2007, 21804, 20)):
        good(id, BOOST, [2, item, 1], price, cost=rows.cost(id, [[GEM, price, 1, 1], [GEM, price * 3, 2, EVER]]), name="免战")
    good(2063, WAR, [2, 22203, 1], 5, cost=2063, name="修城")
    for first, item, prices in ((2050, 11400, ((100, 10), (500, 45), (2000, 160))), (2053, 11500, ((10, 5), (50, 24), (100, 45), (500, 210), (1000, 400)))):
        for i, (amount, price) in enumerate(prices): good(first + i, SPEED, [1, item, amount], price, name="货币")


def for_other_currencies():
    """The merit shop sells what god generals need; the strategy shop sells pieces of generals and the lord's
    treasures."""
    for i, (item, price) in enumerate(((51011, 50), (51012, 100), (51021, 20), (51022, 90), (52002, 150), (53001, 300), (53002, 300), (53003, 300), (53004, 300))):
        good(2101 + i, MERITS, [2, item, 1], price, currency=MERIT, levels=(8, 50), name="战勋")
    for n, general in GENERALS.items():
        if general.quality == 4: good(2200 + n, STRATAGEMS, [2, 40000 + n, 1], 8, currency=STRATEGY, levels=(5, 50), name=general.name + "信物")
    for i in range(24): good(2401 + i, STRATAGEMS, [7, 4000101 + 100 * i, 1], 60 + 20 * i, currency=STRATEGY, levels=(10, 50), name="主公宝物")


def city_shops():
    """Goods of the contested cities; no other shop lists them. Their price is not in tens, and the good names its row, whose id
    is the cost's number + 10000; the same price stands as a cost of that number too, so that both ways of reading agree."""
    wares = {2001: (21803, 20806, 51011, 61097), 2002: (20702, 20906, 51012, 61050), 2003: (21702, 21006, 51022, 61106), 2004: (21300, 21106, 52002, 61089)}
    id = 3001
    for city, items in wares.items():
        for item, price in zip(items, (200, 300, 400, 800)):
            for cost in (77000 + id, 87000 + id): rows.cost(cost, [[SUPPLIES, price, 0, 0]])
            _goods.append(dict(id=id, shop_type=3, type=0, priority=id, commodity_data=rows.drop(9010000 + id, [[2, item, 1]], f"城池商店 {city}"), buy_daily_limit=10,
                               cost_id=87000 + id, show_price=price, if_onsale=0, min_level=1, max_level=50, city_id=city))
            id += 1


def market():
    """Each good appears at its normal price, and again at a lower price as the day's special. Some are paid in gold or
    food."""
    wares = [([2, 20702, 5], 65), ([2, 20804, 5], 55), ([2, 20806, 1], 70), ([2, 20904, 5], 55), ([2, 20906, 1], 70), ([2, 21104, 5], 55), ([2, 21106, 1], 70),
             ([2, 21004, 5], 50), ([2, 20105, 3], 66), ([2, 20205, 3], 66), ([2, 20305, 3], 66), ([2, 20405, 3], 66), ([2, 22502, 2], 60), ([2, 51021, 10], 100),
             ([2, 51011, 2], 120), ([2, 40103, 10], 60), ([2, 40022, 10], 40), ([2, 52002, 1], 130), ([2, 30102, 10], 40), ([2, 30502, 10], 40)]
    for frame, share in ((1, 0.8), (2, 0.5)):  # blue, violet
        for gives, full in wares: offer(1, frame, gives, GEM, int(full * share), full)
    for gives, full in wares: offer(2, 2, gives, GEM, int(full * 0.3), full)
    for currency in (1, 2):
        for gives, price in (([2, 20701, 3], 3000), ([2, 20801, 5], 4000), ([2, 20901, 5], 4000), ([2, 30101, 5], 2000), ([2, 22501, 1], 5000)):
            offer(1, 0, gives, currency, price, 0)


def offer(type, frame, gives, currency, price, full):
    id = len(_market) + 1
    _market.append(dict(id=id, type=type, type_chance=100, commodity_data=rows.drop(3430000 + id, [gives], "市集"), if_onsale=frame,
                        cost_id=rows.cost(81000 + id, [[currency, price, 0, 0]]), show_price=full, min_level=0, max_level=0, refresh_control_id=0))


def quick_buy():
    lists = [(1, range(1032, 1038), 1), (2, range(1044, 1050), 1), (3, range(1056, 1062), 10), (4, range(1068, 1074), 20), (5, range(1080, 1086), 35),
             (217, (2003, 2004), 1), (14, range(2050, 2053), 1), (15, range(2053, 2058), 1), (218, (2077,), 1)]
    return [dict(id=id, type=type, shop_id=list(goods), min_level=level, max_level=50) for id, (type, goods, level) in enumerate(lists, 1)]


def lucky_draws():
    rows.cost(501, [[GEM, 10 * n, n, n] for n in range(1, 11)])
    for n in range(1, 11):
        prizes = [[1, 10100, 20000 * n], [1, 10200, 20000 * n], [2, 20702, n], [1, 10700, 20 * n]]
        yield dict(id=n, drop=rows.drop(1100000 + n, prizes, "财神"), cost_id=501)


def board():
    """The cells 1 to 16: rewards that depend on the level, rewards for all levels, and cells that lead to the cards."""
    for sprite, path in ((1019013, "wheel/card"), (1019014, "wheel/gift"), (1019015, "wheel/chest")): rows.sprite(sprite, path + ".png")
    for drop in range(1, 11): rows.drop(1300000 + drop, [[1, 10100, 5000 * drop], [2, 20701, drop], [1, 11400, 10 * drop]], "棋盘")
    plain = iter(range(1300005, 1300011))
    for cell in range(1, 17):
        following = {13: 14, 14: 1, 15: 16, 16: 1}.get(cell, cell + 1)
        if cell in (2, 4, 9, 11): cells = [(0, 1300001 + i, *band, 1019015) for i, band in enumerate(((1, 9), (10, 19), (20, 34), (35, 50)))]
        elif cell in (5, 8, 13, 14, 15, 16): cells = [(1, 0, 1, 50, 1019013)]
        else: cells = [(2, next(plain), 1, 50, 1019014)]
        for type, drop, low, high, picture in cells:
            yield dict(grid_id=cell, next_grid_id=following, type=type, drop=drop, lv_min=low, lv_max=high, res_icon=picture)


def astrology():
    """Group 1 depends on the number of draws. Group 12 has the gods' tokens; its chance grows until a token is
    drawn."""
    for count in range(1, 31):
        yield dict(type=1, drop_group=1, drop_id=230001, min_count=count, max_count=count, chance=5 + 5 * count, Special_next_drop_group=0, next_drop_group=2)
    for low, high, chance in ((0, 9, 10), (10, 29, 100), (30, 59, 1000), (60, EVER, 10000)):
        yield dict(type=2, drop_group=12, drop_id=230006, min_count=low, max_count=high, chance=chance, Special_next_drop_group=0, next_drop_group=0)


for tab, label in enumerate(("加速", "战争", "增益", "资源", "战勋", "锦囊"), 1): rows.text(f"goodsType{tab}", label)
for part in (resources, tools, for_other_currencies, city_shops, market): part()
rows.write("Shop", sorted(_goods, key=lambda row: row["id"]))
rows.write("market", _market)
rows.write("Quick_bug", quick_buy())
rows.write("Quick_money", list(lucky_draws()))
rows.write("Wheel", [dict(id=id) | cell for id, cell in enumerate(board(), 1)])
rows.write("Astrology", [dict(id=id) | row for id, row in enumerate(astrology(), 1)])
