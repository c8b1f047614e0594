"""Refuses an #include that breaks the order of the layers.

Usage: layers.py TABLE SOURCE_FOLDER. Each line of TABLE: a module's name, its folder, the modules it uses.
"""
import pathlib
import re
import sys

INCLUDE = re.compile(r'^\s*#\s*include\s+"([^"]+)"', re.M)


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


def main():
    folders, uses = read_table(sys.argv[1])
    source = pathlib.Path(sys.argv[2])
    # The longest folder that holds a file is its module: engine/core before engine.
    by_length = sorted(folders, key=lambda name: -len(folders[name]))

    def module_of(path):
        return next((name for name in by_length if path.startswith(folders[name] + "/")), None)

    wrong = []
    allowed = {name: reachable(name, uses) for name in folders}
    for file in sorted(source.rglob("*")):
        if file.suffix not in (".h", ".cpp"):
            continue
        path = file.relative_to(source).as_posix()
        owner = module_of(path)
        for include in INCLUDE.findall(file.read_text(encoding="utf-8")):
            target = module_of(include)
            if owner and target and target not in allowed[owner]:
                wrong.append(f"src/{path}: {owner} may not include {include} ({target})")
    for line in wrong:
        print(line)
    return 1 if wrong else 0


sys.exit(main())
