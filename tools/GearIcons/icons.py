#!/usr/bin/env python3
"""Paints the icons of gear: one drawing for each kind of piece, in the colours that the piece is worn in.

Run it after adding a line below or an outfit; it writes content/pictures/gear.
"""
import pathlib
import re

PICTURES = pathlib.Path(__file__).resolve().parents[2] / "content/pictures"
PAINTS = {
    "white": "ffffff fbf6ea ddd5c6", "sun": "fff0a6 ffcb34 f2a213", "sky": "b4e1ff 53a9f3 2d7fd6", "red": "ff9f90 f2554c cf3a43",
    "orange": "ffc487 fa8f30 de6d16", "grey": "f3f7fc c2cfe1 93a6c1", "green": "a6f0ae 45c470 249c57", "violet": "dccaff a67eee 7f56d2",
    "pink": "ffcfe2 f98ab7 e05f97", "navy": "8fa6d8 41609f 283f74", "teal": "a9ece2 3fb5a8 248a80", "mint": "d2f9e3 7fdcb0 49b58c",
}
# drawing: the gradients that are painted anew, the main one first
DRAWINGS = {
    "gear/cap-red": "rw", "gear/beanie": "gw", "gear/crown": "yr", "gear/helmet": "vw", "gear/straw": "y", "gear/party": "py", "gear/band": "ry",
    "gear/boots": "rw", "gear/high-tops": "pw", "gear/rocket": "wr", "gear/shell": "gm",
    "icons/shoes": "rw", "icons/backpack": "oy", "icons/juice": "or",
}
PIECES = {
    "gear/cap-red": {"cap-violet": "violet sun", "cap-mint": "mint white", "cap-night": "navy red"},
    "gear/beanie": {"beanie-red": "red white", "beanie-sky": "sky navy", "beanie-sun": "sun orange"},
    "gear/crown": {"crown-moon": "grey violet"},
    "gear/helmet": {"helmet-sun": "sun red", "helmet-night": "navy sun"},
    "gear/straw": {"straw-rose": "pink"},
    "gear/party": {"party-sky": "sky pink"},
    "gear/band": {"band-moon": "sky white", "band-leaf": "green white"},
    "gear/boots": {"boots-teal": "teal sun", "boots-sun": "sun sky", "boots-night": "navy sun", "boots-rose": "pink white"},
    "gear/high-tops": {"high-tops-sky": "sky sun", "high-tops-violet": "violet sun", "high-tops-gold": "sun red", "high-tops-mint": "mint white"},
    "gear/rocket": {"rocket-gold": "sun violet", "rocket-night": "navy sun", "rocket-mint": "mint white"},
    "gear/shell": {"shell-coral": "orange sun", "shell-night": "navy sun"},
    "icons/juice": {"juice-berry": "violet pink", "juice-mint": "green sun"},
    "icons/shoes": {f"shoes-{n}": p for n, p in {
        "sun": "sun white", "red": "red white", "green": "green white", "sky": "sky sun", "mint": "mint violet", "night": "navy sun"}.items()},
    "icons/backpack": {f"bag-{n}": p for n, p in {
        "green": "green sun", "red": "red white", "violet": "violet pink", "sky": "sky sun", "sun": "sun orange"}.items()},
}


def paint(drawing, name, gradients, paints):
    svg = (PICTURES / f"{drawing}.svg").read_text()
    for gradient, colour in zip(gradients, paints):
        stops = iter(colour.split())
        svg = re.sub(
            rf'(<linearGradient id="{gradient}".*?</linearGradient>)',
            lambda found: re.sub(r'stop-color="#\w+"', lambda _: f'stop-color="#{next(stops)}"', found[1]), svg, count=1)
    (PICTURES / f"gear/{name}.svg").write_text(svg)


def tones(tint):
    """A material's colour with its light and its shade."""
    channels = [value / 255 for value in bytes.fromhex(tint)]
    return " ".join(
        "".join(f"{round(tone(value) * 255):02x}" for value in channels)
        for tone in (lambda value: (value + 1) / 2, lambda value: value ** 0.8, lambda value: value ** 1.2 * 0.95))


for drawing, pieces in PIECES.items():
    for name, colours in pieces.items():
        paint(drawing, name, DRAWINGS[drawing], [PAINTS[colour] for colour in colours.split()])

# Outfits take the colours of their materials, in gradients a, b and c. The first of each form is the drawing for the others.
GEAR = PICTURES.parent / "settings/gear"
tints = dict(re.findall(r"(\w+): { Tint: '#(\w+)'", (GEAR / "Materials.yaml").read_text()))
models = "".join((GEAR / f"{season}OutfitModels.yaml").read_text() for season in ("", "Winter"))
drawings = {}
for outfit, form, materials in re.findall(r"(\w+)Model: { Model: figures/outfits/(\w+), Materials: \[(.*?)\]", models):
    name = re.sub(r"\B([A-Z])", r"-\1", outfit).lower()
    paint(drawings.setdefault(form, f"gear/{name}"), name, "abc", [tones(tints[material]) for material in materials.split(", ")])
