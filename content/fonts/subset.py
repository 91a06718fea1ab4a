#!/usr/bin/python3
"""Cuts a font down to what the game writes: subset.py FULL.ttf OUT.ttf [latin]

Keeps Latin, kana, signs and the kanji of JIS levels 1 and 2 (with "latin": Latin alone), and writes
the kerning of Latin pairs as a plain "kern" table, which is the kind that the engine reads.
"""
import sys
from fontTools import subset
from fontTools.ttLib import TTFont, newTable
from fontTools.ttLib.tables._k_e_r_n import KernTable_format_0

source, target = sys.argv[1:3]
chars = set(range(0x20, 0x7F)) | set(range(0xA0, 0x180)) | set(range(0x2010, 0x2040)) | {0x20AC, 0x2122, 0x2212}
if "latin" not in sys.argv:
    chars |= set(range(0x2460, 0x2474)) | set(range(0x3000, 0x3100)) | set(range(0xFF00, 0xFFE7))
    for row in range(0xA1, 0xF5):
        for cell in range(0xA1, 0xFF):
            chars.update(map(ord, bytes([row, cell]).decode("euc_jp", "ignore")))

options = subset.Options(layout_features=["kern"], hinting=False, name_IDs=["*"])
font = subset.load_font(source, options)
subsetter = subset.Subsetter(options)
subsetter.populate(unicodes=chars)
subsetter.subset(font)

latin = {glyph for code, glyph in font.getBestCmap().items() if code < 0x180 or 0x2010 <= code < 0x2040}
pairs = {}
for lookup in font["GPOS"].table.LookupList.Lookup:
    for table in lookup.SubTable:
        table = getattr(table, "ExtSubTable", table)
        if type(table).__name__ != "PairPos":
            continue
        for index, first in enumerate(table.Coverage.glyphs):
            if first not in latin:
                continue
            if table.Format == 1:
                found = [(r.SecondGlyph, r.Value1) for r in table.PairSet[index].PairValueRecord]
            else:
                row = table.Class1Record[table.ClassDef1.classDefs.get(first, 0)].Class2Record
                found = [(second, row[table.ClassDef2.classDefs.get(second, 0)].Value1) for second in latin]
            for second, value in found:
                if second in latin and value is not None:
                    pairs.setdefault((first, second), getattr(value, "XAdvance", 0) or 0)

kern = KernTable_format_0()
kern.coverage, kern.tupleIndex = 1, None
# The table counts its pairs in 16 bits: the widest ones matter most.
kern.kernTable = dict(sorted(((k, v) for k, v in pairs.items() if v), key=lambda p: -abs(p[1]))[:10000])
font["kern"] = newTable("kern")
font["kern"].version, font["kern"].kernTables = 0, [kern]
for name in ("GPOS", "GSUB", "STAT", "vhea", "vmtx"):
    if name in font:
        del font[name]
font.save(target)
print(f"{target}: {len(font.getBestCmap())} characters, {len(kern.kernTable)} kerning pairs")
