"""Colours of flat art: one shade and one light for each."""
import colorsys


def rgb(text):
    return tuple(int(text[i:i + 2], 16) / 255 for i in (1, 3, 5))


def hexed(parts):
    return '#' + ''.join(f'{round(max(0, min(1, part)) * 255):02x}' for part in parts)


def mix(one, other, share):
    return hexed(a + (b - a) * share for a, b in zip(rgb(one), rgb(other)))


def shade(colour, amount=0.16):
    hue, light, saturation = colorsys.rgb_to_hls(*rgb(colour))
    return mix(hexed(colorsys.hls_to_rgb(hue, light * (1 - amount), min(1, saturation * 1.1))), '#4a206e', 0.05)


def light(colour, amount=0.3):
    return mix(colour, '#fff6d6', amount)
