"""How costs, times and outputs grow with the level of the main building. Everything in the city follows these curves.

Gold and food come from the start, wood from level 10 of the main building, stone from 20, iron from 35; a unit of wood is
worth two of gold, stone three, iron five."""

GOLD, FOOD, WOOD, STONE, IRON = 1, 2, 3, 4, 5
WORTH = {GOLD: 1.0, FOOD: 1.0, WOOD: 0.5, STONE: 0.33, IRON: 0.2}
FROM = {GOLD: 1, FOOD: 1, WOOD: 11, STONE: 21, IRON: 36}


def tidy(number):
    """Rounds to a number that looks natural in a price list. A rising series never falls after rounding."""
    number = int(number)
    step = 1
    while number // step >= 1000: step *= 10
    if step == 1: step = 10 if number >= 200 else 5 if number >= 20 else 1
    return max(1, number // step * step)


def hourly(level):
    """Gold an hour from one mine."""
    return 1350 * 1.13 ** (level - 1)


def seconds(level):
    """Seconds for each level of the main building: minutes at first, a day at 30, twelve days at 50."""
    first = {1: 0, 2: 60, 3: 180, 4: 420, 5: 900, 6: 1500, 7: 2400, 8: 3600, 9: 5400, 10: 7200}
    return first[level] if level in first else 7200 * 1.132 ** (level - 10)


def price(level, share, without=()):
    """Cost pairs of a level, as a share of the main building's cost at that level."""
    hours = 0.25 + (seconds(level) / 3600) ** 0.75
    gold = 5 * hourly(max(level - 1, 1)) * hours * share
    return [[kind, tidy(gold * WORTH[kind])] for kind in WORTH if level >= FROM[kind] and kind not in without]


def spared(share, level):
    """A tenth of the gems that the resources cost when a level is finished at once."""
    return (66 + level ** 1.4) * share


def gems(duration, share, level):
    """A tenth of the price in gems for finishing a building at once."""
    return round(spared(share, level) + duration / 60)
