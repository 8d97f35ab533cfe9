#!/usr/bin/env python3
"""Makes all sounds and tunes of the game: art/sounds.py [NAME...]

Without names it makes everything, which takes 20 seconds. It writes .ogg files into
content/builtin/Sounds and content/builtin/Music. For that it needs `oggenc` from vorbis-tools.

Nothing is recorded. Strings, bells and wood are sine waves that fade, the concertina repeats a wave
from a table, and wind and cloth are filtered noise.

A sound is a list of samples, which lie between -1 and 1 for most sounds. Frequencies are in hertz
and times in seconds. Effects and tunes are lists of events: (start, sound, loudness).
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

# Samples per second. This is the rate of the game's mixer, which cuts the end off sounds with any
# other rate.
RATE = 44100

BUILTIN = Path(__file__).resolve().parent.parent / 'content' / 'builtin'
chance = random.Random(7)       # each run makes the same noise


# ---------------------------------------------------------------- putting sounds together

def blend(events):
    """Returns one sound that contains the sounds of all events."""
    length = max(int(start * RATE) + len(sound) for start, sound, _ in events)
    samples = [0.0] * length
    for start, sound, loudness in events:
        first = int(start * RATE)
        end = first + len(sound)
        covered = samples[first:end]
        samples[first:end] = [old + new * loudness for old, new in zip(covered, sound)]
    return samples


def together(sounds):
    """Returns one sound in which all these sounds begin at once."""
    return blend([(0, sound, 1) for sound in sounds])


def rounded(sound, drive):
    """Returns the sound with its peaks rounded off, the more the higher `drive` is.

    It seems louder then, although its highest peak is no higher.
    """
    top = max(abs(sample) for sample in sound)
    return [math.tanh(drive * sample / top) for sample in sound]


# ---------------------------------------------------------------- instruments

def pitch(name):
    """Returns the frequency of a note: 'A4' is 440, and 'F#5' is an F sharp."""
    semitones_from_a = {'C': -9, 'D': -7, 'E': -5, 'F': -4, 'G': -2, 'A': 0, 'B': 2}
    steps = semitones_from_a[name[0]] + name.count('#')
    octave = int(name[-1])
    return 440 * 2 ** (steps / 12 + octave - 4)


def ping(frequency, fade, loudness=1.0):
    """Returns a sine wave that fades to a thousandth of its loudness within `fade` seconds."""
    shrink = .001 ** (1 / (fade * RATE))        # from one sample to the next
    angle = 2 * math.pi * frequency / RATE      # likewise

    # Each sample is calculated from the two before it. That is much faster than calling math.sin.
    share_of_last = 2 * shrink * math.cos(angle)
    share_of_last_but_one = shrink * shrink
    last_but_one = 0.0
    last = loudness * math.sin(angle)
    samples = []
    for _ in range(int(fade * RATE)):
        samples.append(last)
        following = share_of_last * last - share_of_last_but_one * last_but_one
        last_but_one = last
        last = following
    return samples


def pluck(frequency, fade=1.2, warm=1.5):
    """Returns a plucked string. The higher `warm` is, the softer are its overtones."""
    partials = []
    for k in range(1, 8):
        if frequency * k < RATE * .4:       # higher ones can't be represented
            partials.append(ping(frequency * k, fade / k ** .8, math.sin(k * .7) / k ** warm))
    return together(partials)


def bell(frequency, fade=1.5):
    """Returns a bell. Its partials aren't multiples of the lowest one, as those of a string are."""
    partials = []
    for factor, share in ((1, 1), (2.01, .6), (2.76, .42), (5.4, .22)):
        if frequency * factor < RATE * .45:
            partials.append(ping(frequency * factor, fade * share, share))
    return together(partials)


def wood(frequency, fade=.12):
    """Returns a knock on wood."""
    return together([
        ping(frequency, fade),
        ping(frequency * 2.7, fade * .45, .5),
        ping(frequency * 5.2, fade * .2, .25)])


def drum(frequency=75, fade=.3):
    """Returns a drum. It is a little higher in the first moment, while its skin is stretched."""
    samples = []
    angle = 0.0
    for i in range(int(fade * RATE)):
        time = i / RATE
        angle += 2 * math.pi * frequency * (1 + 1.4 * math.exp(-time * 45)) / RATE
        samples.append(math.sin(angle) * math.exp(-time * 6 / fade))
    return samples


def reed_wave():
    """Returns one wave of a concertina's reed, in 512 samples."""
    partials = (1, .62, .4, .3, .16, .12, .07, .05)     # the loudness of each
    samples = []
    for i in range(512):
        total = sum(
            math.sin(2 * math.pi * k * i / 512) * loudness
            for k, loudness in enumerate(partials, 1))
        samples.append(total / 2)
    return samples


REED = reed_wave()


def reed(frequency, seconds, swell=.05):
    """Returns a concertina, which becomes loud within `swell` seconds.

    A concertina has two reeds for each note. They differ a little, which makes the note lively.
    """
    low_step = 512 * frequency * .9985 / RATE       # how far to go in the table for each sample
    high_step = 512 * frequency * 1.0018 / RATE
    count = int(seconds * RATE)
    fade = .09 * RATE
    samples = []
    for i in range(count):
        both = REED[int(i * low_step) & 511] + REED[int(i * high_step) & 511]
        loudness = min(1, i / (swell * RATE), (count - i) / fade)
        samples.append(both * .5 * loudness)
    return samples


def wind(seconds, low, high, blur=.35, peak=.5):
    """Returns noise whose pitch moves from `low` to `high`.

    The higher `blur` is, the less clear is the pitch. The noise is loudest at `peak`, from 0 (its
    beginning) to 1 (its end).
    """
    count = int(seconds * RATE)
    samples = []

    # A filter lets only the frequencies near the pitch through (a state variable filter).
    band = 0.0
    smooth = 0.0
    for i in range(count):
        share = i / count
        cut = 2 * math.sin(math.pi * low * (high / low) ** share / RATE)
        smooth += cut * band
        band += cut * (chance.uniform(-1, 1) - smooth - blur * band)
        loudness = share / peak if share < peak else (1 - share) / (1 - peak)
        samples.append(band * loudness ** 1.6)
    return samples


def slide(start, end, seconds, fade=5.0):
    """Returns a sine wave that moves from one frequency to another: a bubble, a spring."""
    count = int(seconds * RATE)
    samples = []
    angle = 0.0
    for i in range(count):
        angle += 2 * math.pi * start * (end / start) ** (i / count) / RATE
        samples.append(math.sin(angle) * math.exp(-fade * i / count) * min(1, i / 60))
    return samples


def slap(frequency):
    """Returns leather on leather, the part of a blow that the speaker of a phone can play."""
    return blend([
        (0, wood(frequency, .16), .9),
        (0, wind(.11, 4 * frequency, 1.5 * frequency, .7, .04), 1.2),
        (0, slide(2.2 * frequency, frequency, .07, 3), .5)])


# Sounds at a random pitch between two frequencies, for `scatter`.

def any_wood(low, high, fade):
    return wood(chance.uniform(low, high), fade)


def any_bell(low, high, fade):
    return bell(chance.uniform(low, high), fade)


def bubble(start, end, seconds=.07):
    """Returns a bubble. `start` and `end` are ranges for its first and its last frequency."""
    return slide(chance.uniform(*start), chance.uniform(*end), seconds, 2)


def gull():
    """Returns the cry of a gull."""
    top = chance.uniform(1300, 1900)
    return together([slide(top, top * .62, .17, 1.5), slide(2 * top, top * 1.24, .17, 4)])


# ---------------------------------------------------------------- events

def notes(names, gap, play=pluck, loudness=1.0, **how):
    """Returns events for notes one after another, `gap` seconds apart: notes('G4 B4', .1).

    `play` is the instrument, and `how` are further arguments for it.
    """
    return [(i * gap, play(pitch(name), **how), loudness) for i, name in enumerate(names.split())]


def scatter(count, seconds, play, loudness=.5):
    """Returns events for similar sounds at random moments. Later ones are softer.

    `play` is called for each of the sounds.
    """
    moments = sorted(chance.uniform(0, seconds) for _ in range(count))
    return [(start, play(), loudness * (1 - .6 * start / seconds)) for start in moments]


def pressed(events, drive):
    """Joins these events into a single one, with rounded peaks (see `rounded`)."""
    return [(0, rounded(blend(events), drive), 1)]


def gallop(start, loudness):
    """Returns the events of three hooves, one shortly after the other."""
    return [
        (start, wood(520, .06), loudness),
        (start + .045, wood(640, .06), loudness),
        (start + .09, wood(460, .06), loudness)]


# ---------------------------------------------------------------- effects
# The events of each effect. A lambda makes them only when this effect is written.

EFFECTS = {
    # The interface.
    'Button_click': lambda: [(0, wood(430, .09), .8), (.012, wood(820, .05), .3)],
    'Popup_win': lambda: [
        *notes('G4 B4 D5 G5', .11, loudness=.7),
        (.44, reed(pitch('G4'), .9), .22), (.44, reed(pitch('B4'), .9), .2),
        (.44, reed(pitch('D5'), .9), .2), (.44, pluck(pitch('B5')), .5), (.44, drum(), .6),
        (.62, bell(pitch('G6'), .9), .16)],
    'Popup_lose': lambda: [
        *notes('E5 D5 C5', .22, play=reed, loudness=.3, seconds=.26),
        (.66, reed(pitch('A4'), .8, .1), .32), (.66, pluck(pitch('A4'), 1.2), .4),
        (.66, pluck(pitch('A3'), 1.2), .25)],
    'You_lose': lambda: [
        (0, drum(60, .5), .4), (0, slap(520), .8), (.1, slide(990, 440, .7, 2), .4),
        (.75, drum(55, .5), .3), (.75, slap(440), .7),
        (.75, pluck(pitch('A4')), .6), (.75 + .16, pluck(pitch('E4')), .6)],
    'Start_Fight': lambda: [
        (0, bell(880, 1.3), .5), (.2, bell(880, 1.6), .6), (0, wood(300), .4), (.2, wood(300), .4),
        (.2, drum(), .5)],
    'Hint_knockout': lambda: [
        (0, drum(58, .45), .45), (0, slap(450), .9), (.02, bell(880, .9), .35),
        (.05, wind(.3, 1100, 400), .5),
        *[(.35 + .17 * i, wood(620 - 60 * i, .12), .5) for i in range(3)]],
    'Booster_shield': lambda: [
        (0, bell(523, 1.1), .6), (0, wood(380, .2), .7), (.02, bell(820, .6), .25)],
    'Booster_rage': lambda: [
        (0, wind(.55, 300, 2400, peak=.8), .7), *notes('E4 G4 B4 E5', .09, loudness=.5, fade=.5),
        (.42, drum(85, .35), .9)],
    'Timer': lambda: [      # tick, tock, tick, tock, ding
        (0, wood(900, .07), .7), (.25, wood(680, .07), .7), (.5, wood(900, .07), .7),
        (.75, wood(680, .07), .7), (1, bell(1320, .7), .35)],
    'Synth_Whoosh': lambda: [
        (0, wind(.7, 250, 1500, .25), .9), (.12, wind(.6, 900, 300, .3), .5)],
    'Paint': lambda: [
        (0, wind(.16, 900, 250, .6, .1), .9),
        *scatter(7, .35, lambda: bubble((260, 420), (600, 900)))],
    'Tokens_tick': lambda: [(0, wood(1150, .045), .6)],
    'Bonus_Reveal': lambda: [
        *notes('D5 G5 B5 D6', .065, play=bell, loudness=.35, fade=.8),
        (0, wind(.4, 700, 2600), .35)],
    'RouletteSector': lambda: [(0, wood(760, .05), .7), (0, pluck(pitch('D5'), .12), .25)],

    # Prizes.
    'Coins_prize': lambda: scatter(
        9, .4, lambda: bell(chance.choice((1568, 1760, 2093, 2349)), .35), .4),
    'Rubies_prize': lambda: [
        *notes('E6 B6', .09, play=bell, loudness=.4, fade=.9), (0, pluck(pitch('E5')), .4)],
    'Tokens_prize': lambda: [
        *scatter(6, .28, lambda: any_wood(600, 1000, .08), .6),
        (.1, pluck(pitch('D5'), .8), .5), (.2, pluck(pitch('G5'), .8), .5)],
    'Stars_prize': lambda: notes('G5 B5 D6 G6', .08, play=bell, loudness=.35, fade=1.0),
    'Items_prize': lambda: [
        *notes('G4 D5 G5', .07, loudness=.6), (.2, reed(pitch('B4'), .55), .2),
        (.2, reed(pitch('D5'), .55), .2), (.2, wood(330, .15), .5)],

    # The board.
    'Crystal_Fall_Sequence_01': lambda: [
        (0, pluck(pitch('G4'), .5, .8), .7), (0, wood(500, .05), .3)],
    'Crystal_Fall_Sequence_02': lambda: [
        (0, pluck(pitch('A4'), .5, .8), .7), (0, wood(560, .05), .3)],
    'Crystal_Fall_Sequence_03': lambda: [
        (0, pluck(pitch('B4'), .5, .8), .7), (0, wood(630, .05), .3)],
    'Crystal_Fall_Sequence_04': lambda: [
        (0, pluck(pitch('D5'), .5, .8), .7), (0, wood(750, .05), .3)],
    'Crystal_Fall_Basic': lambda: [(0, wood(470, .1), .7), (.03, wood(590, .08), .4)],
    'Crate_hit': lambda: [(0, wood(440, .1), .8), (.02, wood(690, .06), .4)],
    'Crate_break': lambda: [
        (0, wood(380, .14), .8), (0, wind(.2, 2200, 700, .7, .1), .7),
        *scatter(6, .25, lambda: any_wood(500, 1100, .06))],
    'Stone_break': lambda: [
        (0, drum(130, .15), .6), (0, wind(.25, 1400, 500, .9, .05), .8),
        *scatter(8, .3, lambda: any_wood(900, 1900, .035))],
    'Glass_break': lambda: [
        (0, wood(900, .05), .6), *scatter(9, .25, lambda: any_bell(2200, 4200, .2), .3)],
    'Freeze': lambda: [
        (0, wind(.45, 1800, 4200, .2, .7), .4),
        *notes('B6 G6 D7', .1, play=bell, loudness=.2, fade=.5)],
    'Blast': lambda: [
        (0, drum(90, .35), .8), (0, wind(.5, 2000, 350, .8, .04), 1),
        *scatter(10, .5, lambda: any_wood(1000, 2400, .03), .35)],
    'Alarm_bell': lambda: [(.22 * i, bell((1046, 988)[i % 2], .6), .45) for i in range(6)],
    'Crystal_to_Hero': lambda: [
        (0, pluck(pitch('D6'), .35), .45), (0, wind(.16, 2200, 700, peak=.1), .4)],

    # The ring.
    'Hero_Healing': lambda: [
        *notes('C5 E5 G5 C6', .1, loudness=.45, fade=1.0), (0, wind(.8, 500, 1100, .3), .35),
        (.3, reed(pitch('E5'), .5, .15), .12)],
    'Swing': lambda: [(0, wind(.13, 700, 1900, .5, .7), .9)],
    'Block': lambda: [
        (0, wood(170, .16), .4), (0, wood(610, .1), .7), (0, bell(520, .35), .5),
        (0, wind(.06, 1500, 500, .8, .1), .6)],
    'Dodge': lambda: [(0, wind(.24, 500, 2000, .3, .4), .9)],
    'Damage_Fire': lambda: [
        (0, wind(.45, 1100, 180, .5, .12), 1), (0, drum(70, .25), .6),
        *scatter(8, .35, lambda: any_wood(700, 1700, .03), .35)],
    'Damage_Poison': lambda: pressed([
        (0, drum(80, .2), .3), (0, slap(480), .7),
        *scatter(9, .4, lambda: bubble((420, 600), (850, 1400), .08))], 1.6),
    'Damage_Ice': lambda: [
        (0, wood(300, .1), .7), *scatter(10, .3, lambda: any_bell(1700, 3400, .3), .3)],
    'Damage_Electric': lambda: [
        (0, drum(90, .2), .5),
        *[(.05 * i, slide(1500 - 150 * i, 240, .055, 1), .5) for i in range(6)],
        (0, wind(.3, 3000, 1200, .6, .1), .5)],
    'Damage_Physic': lambda: pressed([
        (0, drum(85, .25), .45), (0, slap(560), 1), (.02, wind(.16, 2600, 900, .5, .15), .4)], 1.8),
    'Damage_Taken': lambda: pressed([
        (0, drum(65, .28), .45), (0, slap(460), 1), (.03, wood(690, .1), .3)], 2),
    'Charge_ready': lambda: [
        *notes('A5 E6', .08, loudness=.5, fade=.7), (.08, bell(pitch('E6'), .7), .2),
        (0, wind(.25, 800, 3000), .3)],
    'Hit_Strong': lambda: pressed([
        (0, drum(62, .45), .55), (0, slap(430), 1), (.035, slap(640), .8),
        (0, wind(.4, 3200, 500, .6, .04), .7), (.02, bell(784, .6), .3)], 2.6),

    # Gadgets. art/gadgets.py says when each of them is played.
    'Gadget_Popup': lambda: [
        (0, slide(180, 620, .16, 1.2), .6), (.14, slide(620, 300, .14, 2.5), .4),
        *[(.05 * i, wood(900, .04), .3) for i in range(4)], (.28, pluck(pitch('G5'), .6), .4)],
    'Gadget_Flare': lambda: [(0, wood(900, .05), .6), (.05, wind(.8, 700, 2000, .5, .15), 1)],
    'Gadget_Windup': lambda: [      # a ratchet that turns ever faster
        (.42 * (i / 9) ** .7, wood(600 + 70 * i, .04), .6) for i in range(10)],
    'Gadget_Spring': lambda: [      # each swing is higher and softer than the last
        (.06 * i, slide(420 + 30 * i, 900, .06, 1), .7 * .75 ** i) for i in range(8)],
    'Gadget_Twang': lambda: [
        (0, pluck(pitch('A4'), .3, .8), .7), (.02, wind(.2, 900, 2400, peak=.3), .6)],
    'Gadget_Fuse': lambda: [
        (0, wind(.45, 4500, 6000, .9), .6), *scatter(10, .4, lambda: any_wood(1400, 2600, .02))],
    'Gadget_Bang': lambda: [(0, slap(620), 1), (0, wind(.22, 2600, 700, .8, .03), .7)],
    'Gadget_Gale': lambda: [
        (0, wind(1.3, 500, 1500, .12, .5), .6), (.2, wind(1.1, 1800, 800, .15, .4), .4)],
    'Gadget_Bell': lambda: [(0, bell(1047, 1), .6), (0, bell(1568, .6), .3)],
    'Gadget_Bubble': lambda: scatter(10, .45, lambda: bubble((400, 600), (800, 1300)), .6),
    'Gadget_Puff': lambda: [(0, wind(.3, 2400, 700, .7, .12), 1)],
    'Gadget_Hum': lambda: [         # rises, and becomes louder
        (.06 * i, reed(220 * 1.09 ** i, .13, .02), .3 + .03 * i) for i in range(11)],
    'Gadget_Zap': lambda: [
        *[(.025 * i, slide(2600 - 200 * i, 500, .03, 1), .6) for i in range(6)],
        (0, wind(.16, 5000, 2000, .8, .1), .6)],
    'Gadget_Thunder': lambda: [
        (0, slap(500), 1), (0, wind(.9, 2400, 350, .8, .02), 1), (0, drum(55, .7), .5),
        *scatter(8, .5, lambda: slap(chance.uniform(400, 700)), .4)],
    'Gadget_Whistle': lambda: [     # a pea rolls in the whistle
        (.035 * i, slide(2300, (2500, 2150)[i % 2], .045, .3), .5) for i in range(12)],
    'Gadget_Gulls': lambda: scatter(22, 1, gull, .4),
    'Gadget_Claws': lambda: scatter(16, .7, lambda: any_wood(900, 1700, .035), .7),
    'Gadget_Horn': lambda: [(0, reed(pitch('D4'), .22), .5), (.16, reed(pitch('A4'), .55), .7)],
    'Gadget_Hooves': lambda: [*gallop(0, .3), *gallop(.17, .55), *gallop(.34, .8)],
}


# The highest peak of each effect, from 0 to 1. It is low, because several effects can sound at
# once, and the tune must still be heard beside them.
USUAL_LOUDNESS = .36
LOUDNESS = {
    'Swing': .18, 'Tokens_tick': .18, 'RouletteSector': .27, 'Crystal_Fall_Basic': .21,
    'Button_click': .3, 'Dodge': .3, 'Crystal_to_Hero': .27, 'Hit_Strong': .33,
    'Bonus_Reveal': .28, 'Gadget_Thunder': .54, 'Gadget_Whistle': .21, 'Gadget_Fuse': .24,
    'Gadget_Windup': .27, 'Gadget_Hum': .3, 'Gadget_Bang': .33, 'Gadget_Puff': .33,
    'Crystal_Fall_Sequence_01': .5, 'Crystal_Fall_Sequence_02': .5,
    'Crystal_Fall_Sequence_03': .5, 'Crystal_Fall_Sequence_04': .5}


# ---------------------------------------------------------------- tunes
# 'B4:1.5 A4:.5 B4' are notes with their length in beats, which is 1 if it isn't given. '-' is a
# rest, and '|' divides the bars, only for the reader.

# The parts of the tune for the menus, three beats to a bar.
HARBOUR = '''B4:1.5 A4:.5 B4 | D5:2 A4 | G4:1.5 F#4:.5 G4 | E4:2 G4 | B4:1.5 A4:.5 B4 | C5 B4 A4 |
             C5 B4:.5 A4:.5 G4 | A4:2 - |'''
RETURN = '''B4:1.5 A4:.5 B4 | D5:2 E5 | E5 D5 B4 | C5:2 E5 | D5:1.5 B4:.5 G4 | A4 B4:.5 A4:.5 F#4 |
            G4:3 | G4:2 -'''
PIER = '''E5:1.5 D5:.5 B4 | D5:2 B4 | C5:1.5 B4:.5 A4 | B4:2 G4 | A4 B4 C5 | B4:1.5 A4:.5 G4 |
          E4 G4 C5 | A4:2 -'''
HARBOUR_CHORDS = 'G D Em C G C Am D G D Em C G D G G'       # one for each bar, also for RETURN
PIER_CHORDS = 'Em Bm C G Am Em C D'

# The parts of the tune for battles, four beats to a bar.
REEL = '''E4:.5 G4:.5 B4:.5 E5:.5 D5:.5 B4:.5 G4:.5 B4:.5 | A4:.5 B4:.5 A4:.5 G4:.5 E4 - |
          D4:.5 F#4:.5 A4:.5 D5:.5 C5:.5 A4:.5 F#4:.5 A4:.5 | G4:.5 A4:.5 G4:.5 F#4:.5 D4 - |
          C5:.5 B4:.5 A4:.5 G4:.5 E4:.5 G4:.5 C5 | B4:.5 A4:.5 G4:.5 D4:.5 G4 B4 |
          A4:.5 B4:.5 C5:.5 A4:.5 E5 C5 | B4:.5 C5:.5 B4:.5 A4:.5 F#4 B4'''
ROPES = '''D5:1.5 B4:.5 G4 B4 | A4:1.5 F#4:.5 A4 D5 | E5:1.5 D5:.5 B4 G4 | C5:2 E5:2 |
           D5 E5:.5 D5:.5 B4 G4 | F#5 E5:.5 D5:.5 A4:2 | G4:.5 A4:.5 C5:.5 E5:.5 D5 C5 |
           B4 A4:.5 B4:.5 D5 B4'''
REEL_CHORDS = 'Em Em D D C G Am Bm'
ROPES_CHORDS = 'G D Em C G D C Bm'

# The notes of each chord, from the bass upwards.
CHORDS = {
    'G': 'G2 B3 D4 G4', 'D': 'D3 A3 D4 F#4', 'Em': 'E3 B3 E4 G4', 'C': 'C3 G3 C4 E4',
    'Am': 'A2 A3 C4 E4', 'Bm': 'B2 B3 D4 F#4'}


def chord(name):
    """Returns the frequencies of a chord: its bass, and a list of its three higher notes."""
    bass, *high = [pitch(note) for note in CHORDS[name].split()]
    return bass, high


def melody(text, beat, play, loudness, start=0.0):
    """Returns the events of a melody that begins after `start` beats, which last `beat` seconds."""
    now = start
    events = []
    for word in text.replace('|', ' ').split():
        name, _, length = word.partition(':')
        beats = float(length or 1)
        if name != '-':
            events.append((now * beat, play(pitch(name), beats * beat), loudness))
        now += beats
    return events


made_sounds = {}


def made_once(play, *how):
    """Returns play(*how). Tunes repeat their sounds, and this makes each of them only once."""
    key = play, how
    if key not in made_sounds:
        made_sounds[key] = play(*how)
    return made_sounds[key]


def string(frequency, seconds):
    """Returns a plucked note, which rings on after its `seconds`, but not for long."""
    fade = max(.7, min(1.6, seconds * 2))
    return made_once(pluck, frequency, fade)


def concertina(frequency, seconds):
    """Returns a note of the concertina. It ends a little early, to keep it apart from the next."""
    return made_once(reed, frequency, round(seconds * .96, 3), .06)


# A tune returns its events for the left side, its events for the right side, and its length.

def harbour_tune():
    """Returns the tune of the menus: a slow waltz, plucked at first, then with a concertina."""
    beat = 60 / 104
    left = []
    right = []

    harbour = HARBOUR_CHORDS.split()
    bars = harbour + PIER_CHORDS.split() + harbour[8:]
    for i, name in enumerate(bars):
        first_beat = 3 * i
        bass, high = chord(name)
        left.append((first_beat * beat, string(bass, 2), .5))
        for j, note in enumerate([high[0], high[1], high[2], high[1]]):
            right.append(((first_beat + 1 + j / 2) * beat, string(note, .6), .17))
        if i >= 16:
            right += [(first_beat * beat, concertina(note, 2.9 * beat), .045) for note in high[:2]]

    # Each part is 24 beats long.
    left += melody(HARBOUR, beat, string, .42)
    left += melody(RETURN, beat, string, .42, 24)
    left += melody(PIER, beat, string, .25, 48)
    left += melody(RETURN, beat, string, .4, 72)
    right += melody(RETURN, beat, concertina, .13, 24)
    right += melody(PIER, beat, concertina, .2, 48)
    right += melody(RETURN, beat, concertina, .17, 72)
    return left, right, 3 * len(bars) * beat


def ring_tune():
    """Returns the tune of battles: a reel with drums, whose two parts are played twice in turn."""
    beat = 60 / 132
    left = []
    right = []

    shaker = made_once(wind, .06, 5000, 7000, .8, .1)
    bars = (REEL_CHORDS.split() + ROPES_CHORDS.split()) * 2
    for i, name in enumerate(bars):
        first_beat = 4 * i
        bass, high = chord(name)
        bass_line = (0, bass, .3), (1.5, bass, .18), (2, bass * 1.5, .24), (3, bass, .2)
        for at, note, loudness in bass_line:
            left.append(((first_beat + at) * beat, string(note, .5), loudness))

        # The shaker sounds on each half beat, and the concertina plays the chord after each beat.
        for half in range(8):
            start = (first_beat + half / 2) * beat
            is_after_beat = half % 2 == 1
            right.append((start, shaker, .16 if is_after_beat else .08))
            if is_after_beat:
                right += [(start, concertina(note, .3 * beat), .07) for note in high]

        # Every fourth bar has more drums, to lead into the next one.
        drum_beats = (0, 1, 2, 2.5, 3, 3.5) if i % 4 == 3 else (0, 2, 2.5)
        for at in drum_beats:
            left.append(((first_beat + at) * beat, made_once(drum, 72, .28), .34))
        for at in (1, 3):
            right.append(((first_beat + at) * beat, made_once(wood, 380, .11), .34))

    # Each part is 32 beats long. The concertina joins in with the second one.
    left += melody(REEL, beat, string, .55)
    left += melody(ROPES, beat, string, .5, 32)
    left += melody(REEL, beat, string, .5, 64)
    left += melody(ROPES, beat, string, .4, 96)
    right += melody(ROPES, beat, concertina, .12, 32)
    right += melody(REEL, beat, concertina, .17, 64)
    right += melody(ROPES, beat, concertina, .2, 96)
    return left, right, 4 * len(bars) * beat


TUNES = {'Music_main': harbour_tune, 'Music_Battle': ring_tune}


def looped(near, far, seconds):
    """Returns the sound for one ear, which can be repeated without a gap.

    `near` are the events of this side. Those of the other side (`far`) are heard more softly.
    """
    softer = [(start, sound, loudness * .65) for start, sound, loudness in far]
    silence_to_the_end = (seconds, [0.0], 0)
    sound = blend([*near, *softer, silence_to_the_end])

    # What still rings after the end goes on at the beginning.
    count = int(seconds * RATE)
    dry = sound[:count]
    for i, sample in enumerate(sound[count:]):
        dry[i % count] += sample

    # The echoes of a small wooden room.
    wet = dry
    for delay, loudness in ((.031, .16), (.047, .13), (.071, .1), (.113, .07)):
        shift = int(delay * RATE)
        echo = dry[-shift:] + dry[:-shift]
        wet = [a + loudness * b for a, b in zip(wet, echo)]
    return rounded(wet, 1.5)


# ---------------------------------------------------------------- files

def save(file, channels, loudness, quality):
    """Writes an Ogg Vorbis file with one or two channels, whose highest peak is `loudness`.

    `quality` is that of oggenc, from -1 to 10.
    """
    top = max(max(max(channel), -min(channel)) for channel in channels)
    samples = array('h')
    for frame in zip(*channels):
        for sample in frame:
            samples.append(int(32767 * loudness * sample / top))

    uncompressed = BytesIO()
    with wave.open(uncompressed, 'wb') as out:
        out.setnchannels(len(channels))
        out.setsampwidth(2)
        out.setframerate(RATE)
        out.writeframes(samples.tobytes())

    file.parent.mkdir(exist_ok=True)
    command = ['oggenc', '--quiet', '--serial', '1', '-q', str(quality), '-o', file, '-']
    subprocess.run(command, input=uncompressed.getvalue(), check=True)

    seconds = len(channels[0]) / RATE
    print(f'{file.name}  {seconds:.2f} s  {file.stat().st_size // 1024} KB')


def faded(sound):
    """Returns the sound with a soft end, so that it never clicks."""
    count = min(len(sound), int(.02 * RATE))
    tail = [sample * (count - i) / count for i, sample in enumerate(sound[-count:])]
    return sound[:-count] + tail


def make_tune(name):
    left, right, seconds = TUNES[name]()
    channels = looped(left, right, seconds), looped(right, left, seconds)
    save(BUILTIN / 'Music' / f'{name}.ogg', channels, loudness=.38, quality=2)


def make_effect(name):
    sound = faded(blend(EFFECTS[name]()))
    loudness = LOUDNESS.get(name, USUAL_LOUDNESS)
    save(BUILTIN / 'Sounds' / f'{name}.ogg', [sound], loudness, quality=3)


if __name__ == '__main__':
    if not shutil.which('oggenc'):
        sys.exit('oggenc is missing: it comes with vorbis-tools')

    for name in sys.argv[1:] or [*EFFECTS, *TUNES]:
        chance.seed(name)       # so that a sound doesn't depend on the others
        if name in TUNES:
            make_tune(name)
        else:
            make_effect(name)
