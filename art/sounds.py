#!/usr/bin/env python3
"""Plays every sound of the game into a file: art/sounds.py [NAME...]

Nothing is recorded: strings, bells and wood are fading sine waves, the concertina is a table of one wave,
wind and cloth are filtered noise. The files land in content/builtin/Sounds and Music; `oggenc` packs them.
A sound is a list of samples between -1 and 1. An effect is a list of (start in seconds, sound, loudness).
"""
import math
import random
import shutil
import subprocess
import sys
import wave
from array import array
from io import BytesIO
from pathlib import Path

RATE = 44100                        # that of the game's mixer, which would cut the end off anything else
BUILTIN = Path(__file__).resolve().parent.parent / 'content' / 'builtin'
chance = random.Random(7)           # the same noise every time


# ---------------------------------------------------------------- instruments

def pitch(name):
    """The frequency of a note: 'A4' is 440, 'F#5' a sharp one."""
    steps = {'C': -9, 'D': -7, 'E': -5, 'F': -4, 'G': -2, 'A': 0, 'B': 2}[name[0]] + name.count('#')
    return 440 * 2 ** (steps / 12 + int(name[-1]) - 4)


def ping(frequency, fade, level=1.0):
    """One sine wave that fades to a thousandth in `fade` seconds."""
    shrink = .001 ** (1 / (fade * RATE))
    angle = 2 * math.pi * frequency / RATE
    turn, damp = 2 * shrink * math.cos(angle), shrink * shrink
    before, now, out = 0.0, level * math.sin(angle), []
    for _ in range(int(fade * RATE)):
        out.append(now)
        before, now = now, turn * now - damp * before
    return out


def together(*sounds):
    return blend([(0, sound, 1) for sound in sounds])


def pluck(frequency, fade=1.2, warm=1.5):
    """A string: the higher a partial, the softer it starts and the sooner it is gone."""
    return together(*(ping(frequency * k, fade / k ** .8, math.sin(k * .7) / k ** warm)
        for k in range(1, 8) if frequency * k < RATE * .4))


def bell(frequency, fade=1.5):
    return together(*(ping(frequency * k, fade * share, share) for k,
        share in ((1, 1), (2.01, .6), (2.76, .42), (5.4, .22)) if frequency * k < RATE * .45))


def wood(frequency, fade=.12):
    return together(ping(frequency, fade), ping(frequency * 2.7, fade * .45, .5),
        ping(frequency * 5.2, fade * .2, .25))


def drum(frequency=75, fade=.3):
    """A skin that is a little higher at the first moment."""
    out, angle = [], 0.0
    for i in range(int(fade * RATE)):
        time = i / RATE
        angle += 2 * math.pi * frequency * (1 + 1.4 * math.exp(-time * 45)) / RATE
        out.append(math.sin(angle) * math.exp(-time * 6 / fade))
    return out


REED = [sum(math.sin(2 * math.pi * k * i / 512) * level for k,
    level in enumerate((1, .62, .4, .3, .16, .12, .07, .05), 1)) / 2 for i in range(512)]


def reed(frequency, seconds, swell=.05):
    """A concertina: two reeds that are not quite in tune."""
    step, other = 512 * frequency * .9985 / RATE, 512 * frequency * 1.0018 / RATE
    count, end = int(seconds * RATE), .09 * RATE
    return [(REED[int(i * step) & 511] + REED[int(i * other) & 511]) * .5 * min(1, i / (swell * RATE),
        (count - i) / end) for i in range(count)]


def wind(seconds, low, high, sharp=.35, peak=.5):
    """Noise through a narrow window that moves from one pitch to the other; loudest at `peak`."""
    count, band, smooth, out = int(seconds * RATE), 0.0, 0.0, []
    for i in range(count):
        share = i / count
        cut = 2 * math.sin(math.pi * low * (high / low) ** share / RATE)
        smooth += cut * band
        band += cut * (chance.uniform(-1, 1) - smooth - sharp * band)
        out.append(band * (share / peak if share < peak else (1 - share) / (1 - peak)) ** 1.6)
    return out


def slide(start, end, seconds, fade=5.0):
    """A sine wave on its way from one pitch to another: bubbles, springs."""
    out, angle, count = [], 0.0, int(seconds * RATE)
    for i in range(count):
        angle += 2 * math.pi * start * (end / start) ** (i / count) / RATE
        out.append(math.sin(angle) * math.exp(-fade * i / count) * min(1, i / 60))
    return out


def slap(frequency):
    """Leather on leather: the part of a blow that a phone's speaker can play."""
    return blend([(0, wood(frequency, .16), .9), (0, wind(.11, 4 * frequency, 1.5 * frequency, .7, .04), 1.2),
        (0, slide(2.2 * frequency, frequency, .07, 3), .5)])


def rounded(sound, drive):
    """The sound with its peaks rounded off: louder to the ear, though its loudest moment is the same."""
    top = max(map(abs, sound))
    return [math.tanh(drive * value / top) for value in sound]


def pressed(events, drive):
    return [(0, rounded(blend(events), drive), 1)]


def blend(events):
    """Lays sounds over each other."""
    out = [0.0] * max(int(at * RATE) + len(sound) for at, sound, _ in events)
    for at, sound, level in events:
        first = int(at * RATE)
        out[first:first + len(sound)] = [a + b * level for a, b in zip(out[first:first + len(sound)], sound)]
    return out


def notes(names, gap, play=pluck, level=1.0, **how):
    """Notes one after another."""
    return [(i * gap, play(pitch(name), **how), level) for i, name in enumerate(names.split())]


def scatter(count, seconds, play, level=.5):
    """The same kind of sound again and again at odd moments, softer towards the end."""
    moments = sorted(chance.uniform(0, seconds) for _ in range(count))
    return [(at, play(), level * (1 - .6 * at / seconds)) for at in moments]


# ---------------------------------------------------------------- effects

EFFECTS = {
    'Button_click': lambda: [(0, wood(430, .09), .8), (.012, wood(820, .05), .3)],
    'Popup_win': lambda: [*notes('G4 B4 D5 G5', .11, level=.7), (.44, reed(pitch('G4'), .9), .22),
        (.44, reed(pitch('B4'), .9), .2), (.44, reed(pitch('D5'), .9), .2), (.44, pluck(pitch('B5')), .5),
        (.44, drum(), .6), (.62, bell(pitch('G6'), .9), .16)],
    'Popup_lose': lambda: [*notes('E5 D5 C5', .22, play=reed, level=.3, seconds=.26),
        (.66, reed(pitch('A4'), .8, .1), .32), (.66, pluck(pitch('A4'), 1.2), .4), (.66, pluck(pitch('A3'), 1.2), .25)],
    'You_lose': lambda: [(0, drum(60, .5), .4), (0, slap(520), .8), (.1, slide(990, 440, .7, 2), .4), (.75, drum(55, .5), .3),
        (.75, slap(440), .7), *[(.75 + at, sound, level) for at, sound, level in notes('A4 E4', .16, level=.6)]],
    'Start_Fight': lambda: [(0, bell(880, 1.3), .5), (.2, bell(880, 1.6), .6), (0, wood(300), .4),
        (.2, wood(300), .4), (.2, drum(), .5)],
    'Hint_knockout': lambda: [(0, drum(58, .45), .45), (0, slap(450), .9), (.02, bell(880, .9), .35), (.05, wind(.3, 1100, 400), .5),
        *[(.35 + .17 * i, wood(620 - 60 * i, .12), .5) for i in range(3)]],
    'Booster_shield': lambda: [(0, bell(523, 1.1), .6), (0, wood(380, .2), .7), (.02, bell(820, .6), .25)],
    'Booster_rage': lambda: [(0, wind(.55, 300, 2400, peak=.8), .7), *notes('E4 G4 B4 E5', .09, level=.5, fade=.5),
        (.42, drum(85, .35), .9)],
    'Timer': lambda: [(.25 * i, wood((900, 680)[i % 2], .07), .7) for i in range(4)] + [(1, bell(1320, .7), .35)],
    'Synth_Whoosh': lambda: [(0, wind(.7, 250, 1500, .25), .9), (.12, wind(.6, 900, 300, .3), .5)],
    'Paint': lambda: [(0, wind(.16, 900, 250, .6, .1), .9),
        *scatter(7, .35, lambda: slide(chance.uniform(260, 420), chance.uniform(600, 900), .07, 2), .5)],
    'Tokens_tick': lambda: [(0, wood(1150, .045), .6)],
    'Bonus_Reveal': lambda: [*notes('D5 G5 B5 D6', .065, play=bell, level=.35, fade=.8),
        (0, wind(.4, 700, 2600), .35)],
    'Coins_prize': lambda: scatter(9, .4, lambda: bell(chance.choice((1568, 1760, 2093, 2349)), .35), .4),
    'Rubies_prize': lambda: [*notes('E6 B6', .09, play=bell, level=.4, fade=.9), (0, pluck(pitch('E5')), .4)],
    'Tokens_prize': lambda: [*scatter(6, .28, lambda: wood(chance.uniform(600, 1000), .08), .6),
        (.1, pluck(pitch('D5'), .8), .5), (.2, pluck(pitch('G5'), .8), .5)],
    'Stars_prize': lambda: notes('G5 B5 D6 G6', .08, play=bell, level=.35, fade=1.0),
    'Items_prize': lambda: [*notes('G4 D5 G5', .07, level=.6), (.2, reed(pitch('B4'), .55), .2),
        (.2, reed(pitch('D5'), .55), .2), (.2, wood(330, .15), .5)],
    'Crystal_Fall_Sequence_01': lambda: [(0, pluck(pitch('G4'), .5, .8), .7), (0, wood(500, .05), .3)],
    'Crystal_Fall_Sequence_02': lambda: [(0, pluck(pitch('A4'), .5, .8), .7), (0, wood(560, .05), .3)],
    'Crystal_Fall_Sequence_03': lambda: [(0, pluck(pitch('B4'), .5, .8), .7), (0, wood(630, .05), .3)],
    'Crystal_Fall_Sequence_04': lambda: [(0, pluck(pitch('D5'), .5, .8), .7), (0, wood(750, .05), .3)],
    'Crystal_Fall_Basic': lambda: [(0, wood(470, .1), .7), (.03, wood(590, .08), .4)],
    'Crate_hit': lambda: [(0, wood(440, .1), .8), (.02, wood(690, .06), .4)],
    'Crate_break': lambda: [(0, wood(380, .14), .8), (0, wind(.2, 2200, 700, .7, .1), .7),
        *scatter(6, .25, lambda: wood(chance.uniform(500, 1100), .06), .5)],
    'Stone_break': lambda: [(0, drum(130, .15), .6), (0, wind(.25, 1400, 500, .9, .05), .8),
        *scatter(8, .3, lambda: wood(chance.uniform(900, 1900), .035), .5)],
    'Glass_break': lambda: [(0, wood(900, .05), .6), *scatter(9, .25, lambda: bell(chance.uniform(2200, 4200), .2), .3)],
    'Freeze': lambda: [(0, wind(.45, 1800, 4200, .2, .7), .4), *notes('B6 G6 D7', .1, play=bell, level=.2, fade=.5)],
    'Blast': lambda: [(0, drum(90, .35), .8), (0, wind(.5, 2000, 350, .8, .04), 1),
        *scatter(10, .5, lambda: wood(chance.uniform(1000, 2400), .03), .35)],
    'Alarm_bell': lambda: [(.22 * i, bell((1046, 988)[i % 2], .6), .45) for i in range(6)],
    'Crystal_to_Hero': lambda: [(0, pluck(pitch('D6'), .35), .45), (0, wind(.16, 2200, 700, peak=.1), .4)],
    'Hero_Healing': lambda: [*notes('C5 E5 G5 C6', .1, level=.45, fade=1.0), (0, wind(.8, 500, 1100, .3), .35),
        (.3, reed(pitch('E5'), .5, .15), .12)],
    'Swing': lambda: [(0, wind(.13, 700, 1900, .5, .7), .9)],
    'Block': lambda: [(0, wood(170, .16), .4), (0, wood(610, .1), .7), (0, bell(520, .35), .5), (0, wind(.06, 1500, 500, .8, .1), .6)],
    'Dodge': lambda: [(0, wind(.24, 500, 2000, .3, .4), .9)],
    'Damage_Fire': lambda: [(0, wind(.45, 1100, 180, .5, .12), 1), (0, drum(70, .25), .6),
        *scatter(8, .35, lambda: wood(chance.uniform(700, 1700), .03), .35)],
    'Damage_Poison': lambda: pressed([(0, drum(80, .2), .3), (0, slap(480), .7), *scatter(9, .4, lambda: slide(chance.uniform(420, 600),
        chance.uniform(850, 1400), .08, 2), .5)], 1.6),
    'Damage_Ice': lambda: [(0, wood(300, .1), .7), *scatter(10, .3, lambda: bell(chance.uniform(1700, 3400), .3),
        .3)],
    'Damage_Electric': lambda: [(0, drum(90, .2), .5), *[(.05 * i, slide(1500 - 150 * i, 240, .055, 1), .5)
        for i in range(6)], (0, wind(.3, 3000, 1200, .6, .1), .5)],
    'Damage_Physic': lambda: pressed([(0, drum(85, .25), .45), (0, slap(560), 1), (.02, wind(.16, 2600, 900, .5, .15), .4)], 1.8),
    'Damage_Taken': lambda: pressed([(0, drum(65, .28), .45), (0, slap(460), 1), (.03, wood(690, .1), .3)], 2),
    'Charge_ready': lambda: [*notes('A5 E6', .08, level=.5, fade=.7), (.08, bell(pitch('E6'), .7), .2),
        (0, wind(.25, 800, 3000), .3)],
    'Gadget_Popup': lambda: [(0, slide(180, 620, .16, 1.2), .6), (.14, slide(620, 300, .14, 2.5), .4),
        *[(.05 * i, wood(900, .04), .3) for i in range(4)], (.28, pluck(pitch('G5'), .6), .4)],
    'Hit_Strong': lambda: pressed([(0, drum(62, .45), .55), (0, slap(430), 1), (.035, slap(640), .8), (0, wind(.4, 3200, 500, .6, .04), .7),
        (.02, bell(784, .6), .3)], 2.6),
    'Gadget_Flare': lambda: [(0, wood(900, .05), .6), (.05, wind(.8, 700, 2000, .5, .15), 1)],
    'Gadget_Windup': lambda: [(.42 * (i / 9) ** .7, wood(600 + 70 * i, .04), .6) for i in range(10)],
    'Gadget_Spring': lambda: [(.06 * i, slide(420 + 30 * i, 900, .06, 1), .7 * .75 ** i) for i in range(8)],
    'Gadget_Twang': lambda: [(0, pluck(pitch('A4'), .3, .8), .7), (.02, wind(.2, 900, 2400, peak=.3), .6)],
    'Gadget_Fuse': lambda: [(0, wind(.45, 4500, 6000, .9), .6), *scatter(10, .4, lambda: wood(chance.uniform(1400, 2600), .02), .5)],
    'Gadget_Bang': lambda: [(0, slap(620), 1), (0, wind(.22, 2600, 700, .8, .03), .7)],
    'Gadget_Gale': lambda: [(0, wind(1.3, 500, 1500, .12, .5), .6), (.2, wind(1.1, 1800, 800, .15, .4), .4)],
    'Gadget_Bell': lambda: [(0, bell(1047, 1), .6), (0, bell(1568, .6), .3)],
    'Gadget_Bubble': lambda: scatter(10, .45, lambda: slide(chance.uniform(400, 600), chance.uniform(800, 1300), .07, 2), .6),
    'Gadget_Puff': lambda: [(0, wind(.3, 2400, 700, .7, .12), 1)],
    'Gadget_Hum': lambda: [(.06 * i, reed(220 * 1.09 ** i, .13, .02), .3 + .03 * i) for i in range(11)],
    'Gadget_Zap': lambda: [(.025 * i, slide(2600 - 200 * i, 500, .03, 1), .6) for i in range(6)] + [(0, wind(.16, 5000, 2000, .8, .1), .6)],
    'Gadget_Thunder': lambda: [(0, slap(500), 1), (0, wind(.9, 2400, 350, .8, .02), 1), (0, drum(55, .7), .5),
        *scatter(8, .5, lambda: slap(chance.uniform(400, 700)), .4)],
    'Gadget_Whistle': lambda: [(.035 * i, slide(2300, (2500, 2150)[i % 2], .045, .3), .5) for i in range(12)],
    'Gadget_Gulls': lambda: scatter(22, 1, lambda: together(slide(top := chance.uniform(1300, 1900), top * .62, .17, 1.5),
        slide(2 * top, top * 1.24, .17, 4)), .4),
    'Gadget_Claws': lambda: scatter(16, .7, lambda: wood(chance.uniform(900, 1700), .035), .7),
    'Gadget_Horn': lambda: [(0, reed(pitch('D4'), .22), .5), (.16, reed(pitch('A4'), .55), .7)],
    'Gadget_Hooves': lambda: [(.17 * i + .045 * j, wood((520, 640, 460)[j], .06), .3 + .25 * i) for i in range(3) for j in range(3)],
    'RouletteSector': lambda: [(0, wood(760, .05), .7), (0, pluck(pitch('D5'), .12), .25)],
}
# The loudest moment of an effect. Several sound at once, and the tune must still be heard beside them.
USUAL = .36
LOUDNESS = {'Swing': .18, 'Tokens_tick': .18, 'RouletteSector': .27, 'Crystal_Fall_Basic': .21, 'Button_click': .3, 'Dodge': .3,
    'Crystal_to_Hero': .27, 'Hit_Strong': .33, 'Bonus_Reveal': .28, 'Gadget_Thunder': .54, 'Gadget_Whistle': .21, 'Gadget_Fuse': .24,
    'Gadget_Windup': .27, 'Gadget_Hum': .3, 'Gadget_Bang': .33, 'Gadget_Puff': .33,
    **{f'Crystal_Fall_Sequence_0{i}': .5 for i in range(1, 5)}}


# ---------------------------------------------------------------- tunes
# A tune is written as bars: 'B4:1.5 A4:.5 B4' are notes with their length in beats, '-' is a rest.

HARBOUR = '''B4:1.5 A4:.5 B4 | D5:2 A4 | G4:1.5 F#4:.5 G4 | E4:2 G4 | B4:1.5 A4:.5 B4 | C5 B4 A4 |
             C5 B4:.5 A4:.5 G4 | A4:2 - |'''
RETURN = '''B4:1.5 A4:.5 B4 | D5:2 E5 | E5 D5 B4 | C5:2 E5 | D5:1.5 B4:.5 G4 | A4 B4:.5 A4:.5 F#4 | G4:3 | G4:2 -'''
PIER = '''E5:1.5 D5:.5 B4 | D5:2 B4 | C5:1.5 B4:.5 A4 | B4:2 G4 | A4 B4 C5 | B4:1.5 A4:.5 G4 | E4 G4 C5 | A4:2 -'''
HARBOUR_CHORDS = 'G D Em C G C Am D G D Em C G D G G'
PIER_CHORDS = 'Em Bm C G Am Em C D'

REEL = '''E4:.5 G4:.5 B4:.5 E5:.5 D5:.5 B4:.5 G4:.5 B4:.5 | A4:.5 B4:.5 A4:.5 G4:.5 E4 - |
          D4:.5 F#4:.5 A4:.5 D5:.5 C5:.5 A4:.5 F#4:.5 A4:.5 | G4:.5 A4:.5 G4:.5 F#4:.5 D4 - |
          C5:.5 B4:.5 A4:.5 G4:.5 E4:.5 G4:.5 C5 | B4:.5 A4:.5 G4:.5 D4:.5 G4 B4 |
          A4:.5 B4:.5 C5:.5 A4:.5 E5 C5 | B4:.5 C5:.5 B4:.5 A4:.5 F#4 B4'''
ROPES = '''D5:1.5 B4:.5 G4 B4 | A4:1.5 F#4:.5 A4 D5 | E5:1.5 D5:.5 B4 G4 | C5:2 E5:2 | D5 E5:.5 D5:.5 B4 G4 |
           F#5 E5:.5 D5:.5 A4:2 | G4:.5 A4:.5 C5:.5 E5:.5 D5 C5 | B4 A4:.5 B4:.5 D5 B4'''
REEL_CHORDS = 'Em Em D D C G Am Bm'
ROPES_CHORDS = 'G D Em C G D C Bm'

CHORDS = {'G': 'G2 B3 D4 G4', 'D': 'D3 A3 D4 F#4', 'Em': 'E3 B3 E4 G4', 'C': 'C3 G3 C4 E4', 'Am': 'A2 A3 C4 E4',
    'Bm': 'B2 B3 D4 F#4'}


def melody(text, beat, play, level, start=0.0):
    """The notes of a tune as events; bars are only for reading."""
    now, events = start, []
    for word in text.replace('|', ' ').split():
        name, _, beats = word.partition(':')
        beats = float(beats or 1)
        if name != '-':
            events.append((now * beat, play(pitch(name), beats * beat), level))
        now += beats
    return events


kept = {}


def once(play, *how):
    """Sounds of a tune come again and again: each is made once."""
    if (play, how) not in kept:
        kept[play, how] = play(*how)
    return kept[play, how]


def string(frequency, seconds):
    return once(pluck, frequency, max(.7, min(1.6, seconds * 2)))


def sung(frequency, seconds):
    return once(reed, frequency, round(seconds * .96, 3), .06)


def harbour_tune():
    """A slow waltz: the pluck begins, the concertina joins, both end together."""
    beat, left, right = 60 / 104, [], []
    bars = HARBOUR_CHORDS.split() + PIER_CHORDS.split() + HARBOUR_CHORDS.split()[8:]
    for i, name in enumerate(bars):
        low, *high = (pitch(note) for note in CHORDS[name].split())
        left.append((3 * i * beat, string(low, 2), .5))
        for j, note in enumerate((high[0], high[1], high[2], high[1])):
            right.append(((3 * i + 1 + j / 2) * beat, string(note, .6), .17))
        if i >= 16:
            right += [(3 * i * beat, sung(note, 2.9 * beat), .045) for note in high[:2]]
    left += melody(HARBOUR, beat, string, .42) + melody(RETURN, beat, string, .42, 24) + melody(PIER, beat, string,
        .25, 48) + melody(RETURN, beat, string, .4, 72)
    right += melody(RETURN, beat, sung, .13, 24) + melody(PIER, beat, sung, .2, 48) + melody(RETURN, beat, sung, .17,
        72)
    return left, right, 3 * len(bars) * beat


def ring_tune():
    """A reel with drums in two parts that take turns: plucked first, with the concertina the second time."""
    beat, left, right = 60 / 132, [], []
    bars = (REEL_CHORDS.split() + ROPES_CHORDS.split()) * 2
    shaker = once(wind, .06, 5000, 7000, .8, .1)
    for i, name in enumerate(bars):
        low, *high = (pitch(note) for note in CHORDS[name].split())
        for at, note, level in ((0, low, .3), (1.5, low, .18), (2, low * 1.5, .24), (3, low, .2)):
            left.append(((4 * i + at) * beat, string(note, .5), level))
        for half in range(8):
            right.append(((4 * i + half / 2) * beat, shaker, .16 if half % 2 else .08))
            if half % 2:
                right += [((4 * i + half / 2) * beat, sung(note, .3 * beat), .07) for note in high]
        for at in (0, 2, 2.5) if i % 4 != 3 else (0, 1, 2, 2.5, 3, 3.5):
            left.append(((4 * i + at) * beat, once(drum, 72, .28), .34))
        for at in (1, 3):
            right.append(((4 * i + at) * beat, once(wood, 380, .11), .34))
    left += melody(REEL, beat, string, .55) + melody(ROPES, beat, string, .5, 32) + melody(REEL, beat, string, .5, 64) + melody(ROPES,
        beat, string, .4, 96)
    right += melody(ROPES, beat, sung, .12, 32) + melody(REEL, beat, sung, .17, 64) + melody(ROPES, beat, sung, .2, 96)
    return left, right, 4 * len(bars) * beat


TUNES = {'Music_main': harbour_tune, 'Music_Battle': ring_tune}


def looped(near, far, seconds):
    """One side of a tune: what rings on past the end goes on at the beginning, in a small wooden room."""
    count = int(seconds * RATE)
    sound = blend([*near, *((at, sound, level * .65) for at, sound, level in far), (seconds, [0.0], 0)])
    dry = sound[:count]
    for i, rest in enumerate(sound[count:]):
        dry[i % count] += rest
    wet = dry
    for delay, level in ((.031, .16), (.047, .13), (.071, .1), (.113, .07)):
        shift = int(delay * RATE)
        wet = [a + level * b for a, b in zip(wet, dry[-shift:] + dry[:-shift])]
    return rounded(wet, 1.5)


# ---------------------------------------------------------------- files

def save(file, sides, loudness, quality):
    """Writes one or two sides as Ogg Vorbis, with the loudest moment at `loudness`."""
    top = max(max(max(side), -min(side)) for side in sides)
    samples = array('h', (int(32767 * loudness * value / top) for frame in zip(*sides) for value in frame))
    file.parent.mkdir(exist_ok=True)
    plain = BytesIO()
    with wave.open(plain, 'wb') as out:
        out.setnchannels(len(sides))
        out.setsampwidth(2)
        out.setframerate(RATE)
        out.writeframes(samples.tobytes())
    subprocess.run(['oggenc', '--quiet', '--serial', '1', '-q', str(quality), '-o', file, '-'], input=plain.getvalue(), check=True)
    print(f'{file.name}  {len(sides[0]) / RATE:.2f} s  {file.stat().st_size // 1024} KB')


def faded(sound):
    """Ends an effect softly, so that it never clicks."""
    tail = min(len(sound), int(.02 * RATE))
    return sound[:-tail] + [value * (tail - i) / tail for i, value in enumerate(sound[-tail:])]


if __name__ == '__main__':
    if not shutil.which('oggenc'):
        sys.exit('oggenc is missing: it comes with vorbis-tools')
    for name in sys.argv[1:] or [*EFFECTS, *TUNES]:
        chance.seed(name)
        if name in TUNES:
            left, right, seconds = TUNES[name]()
            save(BUILTIN / 'Music' / f'{name}.ogg', (looped(left, right, seconds), looped(right, left, seconds)), .38,
                2)
        else:
            save(BUILTIN / 'Sounds' / f'{name}.ogg', (faded(blend(EFFECTS[name]())),), LOUDNESS.get(name, USUAL), 3)
