"""Rows made of dicts and lists, written as the sources described in content/tables/README.md."""
import csv
import io


def number(value):
    """Numbers as a designer would write them: five digits are enough, whole numbers stay whole."""
    if isinstance(value, int):
        return str(value)
    text = f'{float(f"{value:.5g}"):.4f}'
    return text.rstrip('0').rstrip('.')


class Table:
    """One table. Its key is the first column; what stands under `listed` takes one line for each element.

    usual: what a field holds when a row says nothing, by its path without places: {'rewards.reward_rate': 100}."""

    def __init__(self, name, key, listed=None, usual=()):
        self.name, self.key, self.listed, self.usual = name, key, listed, dict(usual)
        self.rows, self.keys = [], set()
        self.order = {key: 0}     # of columns: a name comes where it first appeared, places by their number

    def add(self, **row):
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

    def write(self, folder):
        lines = [line for row in self.rows for line in self.lines(row)]
        columns = sorted({path for line in lines for path in line}, key=self.rank)
        text = io.StringIO()
        writer = csv.writer(text, lineterminator='\n')
        writer.writerow('.'.join(name + ('' if place is None else f'[{place}]') for name, place in path)
                        for path in columns)
        writer.writerows([line.get(path, '') for path in columns] for line in lines)
        (folder / f'{self.name}.csv').write_text(text.getvalue(), encoding='utf-8')
