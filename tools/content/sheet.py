"""Rows made of dicts and lists, written as the sources described in content/tables/README.md."""
import csv
import io
import pathlib
import re
import subprocess

FOLDER = pathlib.Path(__file__).resolve().parents[2] / 'content/tables'


def number(value):
    """Numbers as a designer would write them: five digits are enough, whole numbers stay whole."""
    if isinstance(value, int):
        return str(value)
    text = f'{float(f"{value:.5g}"):.4f}'
    return text.rstrip('0').rstrip('.')


def committed(table):
    """Its rows as dicts of texts."""
    text = subprocess.check_output(['git', 'show', f'HEAD:./{table}.csv'], cwd=FOLDER, text=True)
    return csv.DictReader(io.StringIO(text))


class Numbers:
    """Saved games know rows by their numbers, and rankings know items by their codes. So a name keeps those of the
    committed table, and a new name follows the last one of its kind: a gap belongs to somebody who has left.

    Rows come with the first number of their kind (1 unless they say so), and items with the letter of that kind."""

    def __init__(self, table, named):
        self.named, self.known, self.last = named, {}, {}
        owners = {}
        for row in committed(table):
            name = row[named]
            if name and owners.setdefault(row['index_num'], name) != name:   # both came at once, from two branches
                print(f'{table}: {name} had the number of {owners[row["index_num"]]} and gets a new one')
            elif name:
                self.keep(name, int(row['index_num']), row.get('index_utf', ''))

    def keep(self, name, number, code):
        kind, place = re.match(r'(\D*)(\d*)', code).groups()
        last_number, last_place = self.last.get(kind, (0, 0))
        self.last[kind] = max(last_number, number), max(last_place, int(place or 0))
        self.known[name] = dict(index_num=number) | (dict(index_utf=code) if code else {})

    def of(self, row):
        name, kind = row[self.named], row.get('index_utf', '')
        if name not in self.known:
            number, place = self.last.get(kind, (row.get('index_num', 1) - 1, 0))
            self.keep(name, number + 1, kind and f'{kind}{place + 1:02}')
        return self.known[name]


class Table:
    """One table. Its key is the first column; what stands under `listed` takes one line for each element.

    usual: what a field holds when a row says nothing, by its path without places: {'rewards.reward_rate': 100}.
    named: the column by which rows keep their numbers."""

    def __init__(self, name, key, listed=None, usual=(), named=None):
        self.name, self.key, self.listed, self.usual = name, key, listed, dict(usual)
        self.rows, self.keys = [], set()
        self.order = {key: 0}     # of columns: a name comes where it first appeared, places by their number
        self.numbers = Numbers(name, named) if named else None

    def add(self, **row):
        if self.numbers:
            row |= self.numbers.of(row)
        if row[self.key] in self.keys:
            raise KeyError(f'{self.name} has two rows {row[self.key]}')
        self.keys.add(row[self.key])
        self.rows.append(row)

    def flatten(self, value, path=(), plain=''):
        """{(('rewards', 0), ('reward_rate', None)): '100'} for everything below a value."""
        if isinstance(value, dict):
            start = f'{plain}.' if plain else ''
            missing = {path.removeprefix(start): usual for path, usual in self.usual.items()
                       if path.startswith(start) and '.' not in path.removeprefix(start)}
            cells = {}
            for name, part in (missing | value).items():
                below = start + name
                self.order.setdefault(below, len(self.order))
                places = enumerate(part) if isinstance(part, list) and below != self.listed else [(None, part)]
                for place, element in places:
                    if below != self.listed:
                        cells |= self.flatten(element, (*path, (name, place)), below)
            return cells
        return {path: value if isinstance(value, str) else number(value)}

    def lines(self, row):
        first = self.flatten({self.key: row[self.key]} | row)
        if not self.listed:
            return [first]
        elements = [self.flatten(element, ((self.listed, None),), self.listed) for element in row[self.listed]]
        if not elements:
            raise ValueError(f'{self.name} {row[self.key]} needs something in {self.listed}')
        return [first | elements[0], *elements[1:]]

    def rank(self, path):
        names = [name for name, _ in path]
        return [(self.order.get('.'.join(names[:i + 1]), -1), place or 0) for i, (_, place) in enumerate(path)]

    def text(self):
        lines = [line for row in self.rows for line in self.lines(row)]
        columns = sorted({path for line in lines for path in line}, key=self.rank)
        text = io.StringIO()
        writer = csv.writer(text, lineterminator='\n')
        writer.writerow('.'.join(name + ('' if place is None else f'[{place}]') for name, place in path)
                        for path in columns)
        writer.writerows([line.get(path, '') for path in columns] for line in lines)
        return text.getvalue()
