"""Shows that the layer check refuses each way of reaching upward."""
import pathlib
import subprocess
import sys
import tempfile
import unittest

TABLE = "low low\nmiddle middle low\nhigh high middle\nview low/view middle\n"


def check(file, line, table=TABLE):
    with tempfile.TemporaryDirectory() as folder:
        root = pathlib.Path(folder)
        for name in ("low/a.h", "low/view/a.h", "middle/a.h", "high/a.h", "loose/a.h", "screens/first/a.h",
                     "screens/second/a.h", file):
            (root / name).parent.mkdir(parents=True, exist_ok=True)
            (root / name).write_text(line if name == file else "")
        (root / "table").write_text(table)
        script = pathlib.Path(__file__).with_name("layers.py")
        return subprocess.run([sys.executable, script, root / "table", root], capture_output=True, text=True)


class LayersTest(unittest.TestCase):
    def test_lets_a_module_include_what_is_below_it(self):
        self.assertEqual(check("high/b.cpp", '#include "low/a.h"\n#include "a.h"\n#include <vector>').returncode, 0)

    def test_refuses_what_is_above_it(self):
        for include in ('"high/a.h"', "<high/a.h>", '"../high/a.h"', '"low/view/a.h"', '"view/a.h"', '"loose/a.h"'):
            with self.subTest(include):
                result = check("low/b.cpp", f"#include {include}")
                self.assertEqual(result.returncode, 1)
                self.assertIn(f"src/low/b.cpp: low may not include {include[1:-1]}", result.stdout)

    def test_holds_headers_to_the_order_of_a_modules_folders(self):
        table = TABLE + "screens screens low | first second\n"
        for file, include, complaint in (("second/b.h", "first/a.h", ""), ("first/b.cpp", "second/a.h", ""),
                                         ("first/b.h", "second/a.h", "of a later folder"),
                                         ("third/b.cpp", "first/a.h", "has no place in the order")):
            with self.subTest(file):
                result = check(f"screens/{file}", f'#include "screens/{include}"', table)
                self.assertEqual(result.returncode, 1 if complaint else 0)
                self.assertIn(complaint, result.stdout)

    def test_refuses_modules_that_stand_on_each_other(self):
        result = check("low/b.cpp", "", TABLE.replace("low low", "low low high"))
        self.assertEqual(result.returncode, 1)
        self.assertIn("low may not use high", result.stdout)


unittest.main()
