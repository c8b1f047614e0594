"""Refuses an #include that breaks the order of the layers.

Usage: layers.py TABLE SOURCE_FOLDER. Each line of TABLE: a module's name, its folder, the modules it uses,
and after a bar the order of its own folders, if they have one.
"""
import os
import pathlib
import re
import sys

INCLUDE = re.compile(r'^\s*#\s*include\s*["<]([^">]+)[">]', re.M)


def read_table(path):
    folders, uses, orders = {}, {}, {}
    for line in pathlib.Path(path).read_text().splitlines():
        if line.strip():
            module, _, order = line.partition("|")
            name, folder, *used = module.split()
            folders[name], uses[name] = folder, used
            orders[name] = [f"{folder}/{part}/" for part in order.split()]
    return folders, uses, orders


def rank(path, order):
    """The place of a file's folder in its module's order; None if it has none."""
    return next((place for place, folder in enumerate(order) if path.startswith(folder)), None)


def reachable(name, uses):
    seen, waiting = set(), [name]
    while waiting:
        module = waiting.pop()
        if module not in seen:
            seen.add(module)
            waiting += uses.get(module, [])
    return seen


def place_of(include, file, source):
    """The path below the source folder at which the compiler finds it; None for a library's header."""
    for folder in (file.parent, source):
        if (folder / include).is_file():
            return os.path.relpath(folder / include, source)
    return None


def main():
    folders, uses, orders = read_table(sys.argv[1])
    source = pathlib.Path(sys.argv[2])
    # The longest folder that holds a file is its module: engine/core before engine.
    by_length = sorted(folders, key=lambda name: -len(folders[name]))

    def module_of(path):
        return next((name for name in by_length if path.startswith(folders[name] + "/")), None)

    allowed = {name: reachable(name, uses) for name in folders}
    wrong = [f"{name} may not use {used}, which stands on it"
             for name in folders for used in uses[name] if name in allowed.get(used, ())]
    for file in sorted(source.rglob("*")):
        if file.suffix not in (".h", ".cpp"):
            continue
        path = file.relative_to(source).as_posix()
        owner = module_of(path)
        order = orders.get(owner)
        if order and rank(path, order) is None:
            wrong.append(f"src/{path}: its folder has no place in the order of {owner}")
            continue
        for include in INCLUDE.findall(file.read_text(encoding="utf-8")):
            place = place_of(include, file, source)
            if owner and place and module_of(place) not in allowed[owner]:
                wrong.append(f"src/{path}: {owner} may not include {include} ({module_of(place) or 'of no module'})")
            elif order and place and file.suffix == ".h" and (rank(place, order) or 0) > rank(path, order) \
                    and module_of(place) == owner:
                wrong.append(f"src/{path}: a header may not include {include}, of a later folder of {owner}")
    for line in wrong:
        print(line)
    return 1 if wrong else 0


sys.exit(main())
