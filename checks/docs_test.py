"""Shows that the documentation's check finds what has gone, and knows what is there."""
import pathlib
import tempfile
import unittest

from docs import problems

THERE = ["[page](docs/page.md#the-second-part)", "`src/game/play_page.h` `play_page.h` `game/`", "`PlayPage::Open()`",
         "`docs/NAME.md`", "`backend/teams.json`", "`build/test`, `./play --drive`, `score`"]
GONE = {"[page](docs/gone.md)": "docs/gone.md", "[page](docs/page.md#gone)": "docs/page.md#gone",
        "`src/game/gone`": "src/game/gone", "see `gone.h`": "gone.h", "`game/gone/`": "game/gone/",
        "`PlayPage::OpenGone()`": "OpenGone"}


class DocsTest(unittest.TestCase):
    def test_names_what_the_project_lacks(self):
        with tempfile.TemporaryDirectory() as folder:
            root = pathlib.Path(folder)
            for path, text in {"docs/page.md": "# Page\n## The `second` part\n", "src/backend/a.h": "",
                               "src/game/play_page.h": "class PlayPage { void Open(); };",
                               "README.md": "\n".join([*THERE, *GONE])}.items():
                (root / path).parent.mkdir(parents=True, exist_ok=True)
                (root / path).write_text(text)
            expected = [f"README.md:{line}: there is no {name}" for line, name in enumerate(GONE.values(), len(THERE) + 1)]
            self.assertEqual(list(problems(root)), expected)


unittest.main()
