"""Refuses an #include that breaks the order of the layers.

Usage: layers.py TABLE SOURCE_FOLDER. Each line of TABLE: a module's name, its folder, the modules it uses.
"""
import os
import pathlib
import re
import sys

INCLUDE = re.compile(r'^\s*#\s*include\s*["<]([^">]+)[">]', re.M)


def read_table(path):
    folders, uses = {}, {}
    for line in pathlib.Path(path).read_text().splitlines():
        if line.strip():
            name, folder, *used = line.replace(";", " ").split()
            folders[name], uses[name] = folder, used
    return folders, uses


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
    folders, uses = read_table(sys.argv[1])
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
        for include in INCLUDE.findall(file.read_text(encoding="utf-8")):
            place = place_of(include, file, source)
            if owner and place and module_of(place) not in allowed[owner]:
                wrong.append(f"src/{path}: {owner} may not include {include} ({module_of(place) or 'of no module'})")
    for line in wrong:
        print(line)
    return 1 if wrong else 0


sys.exit(main())
