"""Rows with named fields, written as the comma-separated sources that the table bundler reads.

A column list names the fields of one row in file order:
  name            a field that every row must give
  name=value      a field with a default
  name*4=value    four cells: name_1 to name_4, given as a list, filled up with the default
  name*4(...)     four records after one another, given as a list of dicts, filled up with the defaults inside
  name(...)       one record in place, given as a dict
  name@(...)      the row's list, the last brackets of its kind: one line of the file for each record
"""
import csv
import io
import re


def number(value):
    """Numbers as a designer would write them: five digits are enough, whole numbers stay whole."""
    if isinstance(value, int):
        return str(value)
    digits = 5 if abs(value) >= 1 else 4
    text = f'{float(f"{value:.{digits}g}"):.4f}' if abs(value) < 1e6 else str(round(value))
    return text.rstrip('0').rstrip('.') if '.' in text else text


class Field:
    def __init__(self, name, count, inner, is_list, default):
        self.name, self.count, self.inner, self.is_list, self.default = name, count, inner, is_list, default


def parse(text):
    tokens = re.findall(r'[()]|[^\s()]+', text)

    def fields(position):
        found = []
        while position < len(tokens) and tokens[position] != ')':
            head = re.fullmatch(r'(\w+)(?:\*(\d+))?(@)?(?:=(.*))?', tokens[position])
            name, count, is_list, default = head.groups()
            position += 1
            inner = None
            if position < len(tokens) and tokens[position] == '(':
                inner, position = fields(position + 1)
                position += 1
            found.append(Field(name, int(count) if count else None, inner, bool(is_list), default))
        return found, position

    return fields(0)[0]


class Table:
    def __init__(self, name, columns):
        self.name, self.fields, self.rows, self.keys = name, parse(columns), [], set()

    def add(self, **values):
        """Adds a row. The first field is its key, which no other row of the table may have."""
        key = values[self.fields[0].name]
        if key in self.keys:
            raise KeyError(f'{self.name} has two rows {key}')
        self.keys.add(key)
        self.rows.append(values)

    def header(self, fields=None, ending=''):
        names = []
        for field in fields or self.fields:
            for i in range(field.count or 1):
                end = ending + (f'_{i + 1}' if field.count else '')
                names += self.header(field.inner, end) if field.inner else [field.name + end]
        return names

    def cells(self, fields, values, where):
        unknown = set(values) - {field.name for field in fields}
        if unknown:
            raise KeyError(f'{where}: no column {", ".join(sorted(unknown))}')
        cells = []
        for field in fields:
            if field.name not in values and field.default is None and not field.inner:
                raise KeyError(f'{where}: {field.name} is missing')
            value = values.get(field.name, {} if field.inner else field.default)
            parts = [value] if field.count is None else list(values.get(field.name, []))
            if field.count is not None:
                if len(parts) > field.count:
                    raise ValueError(f'{where}: {field.name} holds {field.count}, not {len(parts)}')
                parts += [{} if field.inner else field.default] * (field.count - len(parts))
            for part in parts:
                if field.inner:
                    cells += self.cells(field.inner, part, f'{where} {field.name}')
                else:
                    cells.append(part if isinstance(part, str) else number(part))
        return cells

    def records(self, row):
        """The lines of one row: single fields on the first, one record of the list on each."""
        at = next((i for i, field in enumerate(self.fields) if field.is_list), None)
        where = f'{self.name} {row[self.fields[0].name]}'
        if at is None:
            return [self.cells(self.fields, row, where)]
        listed = self.fields[at]
        before, after = self.fields[:at], self.fields[at + 1:]
        single = {name: value for name, value in row.items() if name != listed.name}
        first = self.cells(before + after, single, where)
        width = len(self.header(before))
        elements = row[listed.name]
        if not elements:
            raise ValueError(f'{where}: {listed.name} is empty')
        return [(first[:width] if i == 0 else [''] * width) + self.cells(listed.inner, element, f'{where} {i}') +
                (first[width:] if i == 0 else [''] * (len(first) - width)) for i, element in enumerate(elements)]

    def write(self, folder):
        text = io.StringIO()
        writer = csv.writer(text, lineterminator='\n')
        writer.writerow(self.header())
        for row in self.rows:
            writer.writerows(self.records(row))
        (folder / f'{self.name}.csv').write_text(text.getvalue(), encoding='utf-8')
