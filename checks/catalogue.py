#!/usr/bin/env python3
"""Refuses a catalogue that would sell or give the wrong thing: catalogue.py FILE"""
import json
import re
import sys


def row_problems(table, row, item_ids):
    if table != "shopItems":
        return
    price = row.get("price")
    if row.get("type") != "Action2Item" and not (isinstance(price, str) and re.fullmatch(r"\d+(\.\d+)?", price)):
        yield f'the price {json.dumps(price)} is no number such as "0.99"'
    # The piggy bank pays what is in it.
    if not row.get("rewards") and row.get("id") != "piggybank":
        yield "it has no rewards"
    for package in row.get("rewards", []):
        if package.get("itemId") not in item_ids:
            yield f"a package holds the unknown item {json.dumps(package.get('itemId'))}"
        if type(package.get("count")) is not int:
            yield f"the count of {json.dumps(package.get('itemId'))} is no whole number"


def problems(catalogue):
    item_ids = {row.get("id") for row in catalogue["inventoryItems"]}
    for table in ("inventoryItems", "shopItems"):
        seen = set()
        for number, row in enumerate(catalogue[table]):
            place = f"{table}[{number}] {json.dumps(row.get('id'))}"
            if not row.get("id") or row["id"] in seen:
                yield f"{place}: the id is missing or was used before"
            seen.add(row.get("id"))
            yield from (f"{place}: {problem}" for problem in row_problems(table, row, item_ids))


if __name__ == "__main__":
    path = sys.argv[1]
    try:
        with open(path, encoding="utf-8") as file:
            found = list(problems(json.load(file)))
    except json.JSONDecodeError as error:
        found = [str(error)]
    except KeyError as table:
        found = [f"the list {table} is missing"]
    sys.exit("\n".join(f"{path}: {problem}" for problem in found) or None)
