"""Combines the teams' badges: every shield of parts/badges.svg with every emblem, in changing colours.

In a file named with {badge}, {shield} and {emblem} are the names of the two parts. Teams store their badge's number, so
the lists keep their order and their lengths.
"""

SHIELDS = ["shield", "seal", "pennant", "hexagon", "biscuit"]
EMBLEMS = ["heart", "star", "crown", "cupcake", "cherries", "moon", "bolt", "flower", "paw", "note", "doughnut", "cone",
           "hat", "clover", "gem", "cup", "sweet", "cat", "fish"]
COLOURS = ["#ee5a5a", "#45a9ee", "#67c23a", "#9a68e0", "#ff9a2e", "#f27c9b", "#22b8ab", "#4f6fe0"]


def variants(source):
    """Each badge's name, and what turns the file's text into its drawing."""
    for index in range(len(SHIELDS) * len(EMBLEMS)):
        # No two of the three lengths share a factor, so neighbours differ in all three and no badge comes twice.
        shield, emblem, colour = (each[index % len(each)] for each in (SHIELDS, EMBLEMS, COLOURS))
        yield source.stem.replace("{badge}", f"{index + 1:02}"), filler(shield, emblem, colour)


def filler(shield, emblem, colour):
    return lambda text: text.replace("{shield}", shield).replace("{emblem}", emblem).replace("currentColor", colour)
