#!/usr/bin/env python3
"""Fails for what a page of the documentation names and the project doesn't have: docs.py FOLDER

Checked are links with their headings, and between backticks the paths of the project and names such as `PlayPage`. In a
path N, NN and NAME stand for anything.
"""
import re
import sys
from pathlib import Path

FOLDERS = ("assets", "bench", "checks", "cmake", "docs", "src", "tests")
CODE = {".cpp", ".h", ".json", ".py"}


def anchor(heading):
    return re.sub(r"[^\w\- ]", "", heading.strip().lower()).replace(" ", "-")


def broken_links(page, line):
    for target in re.findall(r"\]\(([^)]+)\)", line):
        path, _, heading = target.partition("#")
        linked = page.parent / path if path else page
        if not linked.exists():
            yield target
        elif heading and heading not in map(anchor, re.findall(r"^#+ (.*)$", linked.read_text(), re.M)):
            yield target


class Project:
    def __init__(self, root):
        files = [path for folder in FOLDERS for path in (root / folder).rglob("*") if path.is_file()]
        self.paths = "\n".join(f"/{path.relative_to(root)}/" for path in files)
        self.words = {word for path in files if path.suffix in CODE for word in re.findall(r"\w+", path.read_text())}
        self.tops = {*FOLDERS, *(path.name for path in (root / "src").iterdir() if path.is_dir())}

    def is_own_path(self, text):
        if text.endswith((".cpp", ".h", ".py")):
            return True
        # What the game writes lies in a folder that is called as one of the sources is.
        return "/" in text and text.split("/")[0] in self.tops and not re.match(r"backend/.*\.json", text)

    def has_path(self, text):
        parts = ("[^/\n]*".join(map(re.escape, re.split(r"NAME|NN?\b|\*", part))) for part in text.strip("/").split("/"))
        return re.search("/" + "/".join(parts) + "/", self.paths)

    def missing(self, line):
        for text in re.findall(r"[^\s`,:]+", " ".join(re.findall(r"`[^`]+`", line))):
            if self.is_own_path(text):
                if not self.has_path(text):
                    yield text
            elif "/" not in text:
                yield from (name for name in re.findall(r"\b(?:[A-Z][a-z]+){2,}\b", text) if name not in self.words)


def problems(root):
    project = Project(root)
    for page in (*root.glob("*.md"), *sorted((root / "docs").glob("*.md"))):
        for number, line in enumerate(page.read_text().splitlines(), 1):
            for name in (*broken_links(page, line), *project.missing(line)):
                yield f"{page.relative_to(root)}:{number}: there is no {name}"


if __name__ == "__main__":
    sys.exit("\n".join(problems(Path(sys.argv[1]))) or None)
