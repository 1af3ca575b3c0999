"""Sounds of the interface. Most use the notes d and a, which fit all music."""
import numpy as np
from scipy import signal

from audio import RATE, decaying_sines, fade, smooth
from effects import crackle, curve, effect, flutter, noise_sweep, phrase, shards, thump
from instruments import bells, cimbalom, glass, harp, jingles, marimba, musicbox, noise_burst, paper, wood
from score import pitch


@effect(.14, -3, .08)
def press(s):
    s.add(marimba(pitch('d5'), .05, .5, s.rng), 0, -5).add(wood(760, .5, s.rng), 0, -9).add(paper(.5, s.rng, .010), 0, -9)


@effect(.35, -1, .12)
def press_big(s):
    s.note(marimba, 'd4+a4', 0, -4, .8, .1).add(thump(140, .11), 0, -5).add(wood(620, .7, s.rng), 0, -8).add(paper(.7, s.rng, .02), 0, -9)
    s.note(glass, 'd5+a5', .022, -15, .5)


@effect(.25, -2.5, .1)
def back(s):
    s.add(marimba(pitch('a4'), .05, .55, s.rng), 0, -5).add(marimba(pitch('d4'), .06, .6, s.rng), .06, -4)
    s.add(paper(.5, s.rng, .015), 0, -11).add(wood(520, .5, s.rng), .06, -11)


@effect(.2, -3, .08)
def tab(s):
    s.add(noise_sweep(s.rng, .08, ((0, 900), (1, 1700)), 600, ((0, .3), (.5, 1), (1, 0))), 0, -10).add(paper(.6, s.rng, .014), .02, -6)
    s.add(marimba(pitch('a4'), .05, .5, s.rng), .03, -7)


@effect(.2, -3, .08)
def toggle(s):
    s.add(wood(620, .7, s.rng), 0, -4).add(wood(930, .7, s.rng), .055, -3).add(marimba(pitch('d5'), .05, .4, s.rng), .055, -12)


@effect(.5, -2, .16, 'open')
def open_window(s):
    s.add(noise_sweep(s.rng, .26, ((0, 480), (1, 1900)), 520, ((0, .1), (.6, 1), (1, 0))), 0, -5).add(paper(.7, s.rng, .05), .02, -6)
    s.note(musicbox, 'd5', .06, -11, .5).note(musicbox, 'a5', .13, -11, .5)


@effect(.4, -2, .12)
def close(s):
    s.add(noise_sweep(s.rng, .22, ((0, 1700), (1, 420)), 480, ((0, .2), (.4, 1), (1, 0))), 0, -5).add(paper(.7, s.rng, .03), .1, -6)
    s.note(musicbox, 'a5', .01, -13, .45).note(musicbox, 'd5', .08, -12, .5).add(wood(480, .7, s.rng), .16, -8).add(thump(140, .08), .16, -8)


@effect(1.05, 0, .25)
def reward(s):
    for i, m in enumerate(('d5', 'f#5', 'a5', 'd6')):
        s.note(musicbox, m, i * .07, -5, .7).note(harp, m.replace('6', '5') if i == 3 else m, i * .07, -10, .6)
    s.note(glass, 'd5+a5+f#6', .28, -11, .6).add(jingles(.6, s.rng), .28, -18).add(shards(s.rng, .5, 10, 'd6', (0, 4, 7, 9), 1), .3, -20)


def _coin(r, f, v):
    """One coin. `f` is its frequency."""
    y = decaying_sines(int(.4 * RATE), f * np.array([1, 1.006, 1.63, 2.17, 2.76, 3.4]), [.55, .35, .32, .14, .10, .06], [.34, .3, .24, .16, .12, .08], r)
    y[:60] += r.standard_normal(60) * np.linspace(.25, 0, 60)
    return fade(y, .0004, .04) * v


@effect(1.0, -1, .18)
def coins(s):
    for i in range(13):
        u = i / 12
        f = s.rng.choice((1175, 1480, 1760, 1976)) * s.rng.uniform(.99, 1.01)
        s.add(_coin(s.rng, f, s.rng.uniform(.4, .9)), .62 * u ** 1.25 + s.rng.uniform(0, .02), -5 - 3 * u)
    s.add(paper(.6, s.rng, .05, 400, 2600), .02, -10).add(thump(150, .1), 0, -10)


@effect(1.7, 1, .25)
def level_up(s):
    for i, m in enumerate(('f#4', 'a4', 'd5', 'c#5', 'a4', 'b4', 'g4', 'e4')):
        s.note(cimbalom, m, i * .075, -11, .7, .12).note(musicbox, m[:-1] + str(int(m[-1]) + 1), i * .075, -7, .6)
    at = .66                                               # the last note of the theme
    s.note(glass, 'd5+f#5+a5+d6', at, -10, .8).note(bells, 'd4', at, -11, .8).note(harp, 'd3+a3+d4+f#4', at, -9, .8, .9)
    s.add(thump(120, .25), at, -6).drum('Y', at, -22, .6).add(jingles(.8, s.rng), at, -17)
    s.add(phrase('trumpet', [(0, .5, 'd5', .8, False)], .7, 'lv'), at, -12).add(phrase('trumpet', [(0, .5, 'a4', .8, False)], .7, 'lv2'), at, -13)
    s.add(shards(s.rng, .7, 14, 'd6', (0, 4, 7, 9), 1), at, -20)


def _star(i, note):
    def render(s):
        m = pitch(note)
        s.add(thump(130 + 12 * i, .13), 0, -7).add(paper(.6, s.rng, .018), 0, -12)
        s.add(glass(m, .3, .8, s.rng, 1.2), .003, -3).add(bells(m - 12, .3, .6, s.rng), .003, -13).add(musicbox(m, .3, .6, s.rng), .003, -10)
        if i > 1:
            s.add(glass(m - 5 if i != 3 else m - 8, .3, .6, s.rng, 1.0), .012, -9)
        s.add(shards(s.rng, .2 + .07 * i, 3 + 3 * i, 'd6', (0, 4, 7, 9), 1), .04, -23 + i)
        if i == 4:
            s.add(jingles(.8, s.rng), .01, -16).note(harp, 'd4+f#4+a4+d5', 0, -10, .8, .5)
    return render


for i, note in enumerate('d5 f#5 a5 d6 f#6'.split()):
    effect(.66 + .05 * i, -1 + .4 * i, .22, f'star_{i + 1}')(_star(i, note))


@effect(.32, -2, .1)
def card_flip(s):
    s.add(paper(.8, s.rng, .02), 0, -6).add(flutter(s.rng, .17, 9, 16, ((0, 700), (.5, 1900), (1, 900)), ((0, .2), (.5, 1), (1, 0))), .01, -4)
    s.add(paper(.9, s.rng, .018), .15, -2).add(wood(690, .6, s.rng), .15, -9)


@effect(.8, -1, .2)
def card_reveal_common(s):
    card_flip(s)
    s.note(musicbox, 'd5', .16, -8, .6).note(musicbox, 'a5', .2, -9, .6).note(glass, 'd5', .16, -12, .5)


@effect(1.0, 0, .24)
def card_reveal_rare(s):
    card_flip(s)
    s.add(thump(125, .2), .16, -5).note(harp, 'd4+a4', .16, -9, .7, .5)
    for i, m in enumerate(('d5', 'f#5', 'a5', 'd6')):
        s.note(glass, m, .16 + i * .05, -7, .7).note(musicbox, m, .16 + i * .05, -12, .6)
    s.add(shards(s.rng, .45, 12, 'd6', (0, 4, 7, 9), 1), .3, -19)


@effect(1.85, 1.5, .28)
def card_reveal_best(s):
    card_flip(s)
    at = .16                                               # the time of the stroke in each card_reveal
    s.drum('B', at, -3, .9).add(thump(92, .4, 2), at, -5).drum('Y', at, -17, .8)
    s.note(bells, 'd4+a4', at, -10, .8).note(glass, 'd5+f#5+a5+d6', at, -10, .8).note(harp, 'd3+a3+d4+f#4', at, -9, .8, 1)
    for m, v in (('d5', .85), ('a4', .8), ('f#4', .75)):
        s.add(phrase('horn', [(0, .62, m, v, False)], .85, 'best' + m), at, -13)
    for i, m in enumerate(('f#5', 'a5', 'd6', 'c#6', 'a5', 'b5', 'g5', 'e5', 'd6')):
        s.note(musicbox, m, at + .2 + i * .078 + (.05 if i == 8 else 0), -9 + (2 if i == 8 else 0), .65)
    s.add(shards(s.rng, .9, 20, 'd6', (0, 4, 7, 9), 1), at + .05, -20)


@effect(.6, -1, .14)
def chest_shake(s):
    for i, at in enumerate((0, .085, .165, .26, .335)):
        s.add(wood(430 + 150 * (i % 2), .9, s.rng), at, -3 - (i % 2) * 2).add(thump(150, .07), at, -11)
        s.add(_coin(s.rng, s.rng.choice((1480, 1760, 1976)), .5), at + .02, -16)
    s.add(crackle(s.rng, .4, 160, 700, 3000, ((0, 1), (1, .4))), 0, -8)


@effect(1.4, 0, .24)
def chest_open(s):
    s.add(_coin(s.rng, 1250, .8), 0, -9).add(wood(560, .9, s.rng), 0, -4).add(wood(720, .8, s.rng), .05, -6)
    n = int(.36 * RATE)                                   # the hinge creaks
    rate = np.cumsum(np.linspace(34, 78, n) * (1 + .12 * smooth(s.rng.standard_normal(n), .02) * 6)) / RATE
    tick = np.diff(np.floor(rate), prepend=0) > 0
    wood_tone = decaying_sines(int(.03 * RATE), [430, 690, 1130, 1720], [1, .8, .5, .25], [.03, .025, .018, .012])
    creak = signal.fftconvolve(tick * s.rng.uniform(.5, 1, n), wood_tone)[:n]
    s.add(fade(creak * curve(.36, (0, .2), (.5, 1), (1, .2)), .004, .02), .1, -8)
    s.add(noise_sweep(s.rng, .5, ((0, 420), (1, 2000)), 460, ((0, 0), (.6, 1), (1, 0))), .3, -9).add(thump(110, .25), .46, -6)
    for i, m in enumerate(('d4', 'a4', 'd5', 'f#5', 'a5', 'd6')):
        s.note(harp, m, .46 + i * .04, -9, .7, .6)
    s.note(glass, 'd5+a5+f#6', .66, -10, .6).add(shards(s.rng, .6, 14, 'd6', (0, 4, 7, 9), 1), .6, -18)


@effect(.6, -2, .2)
def message(s):
    s.note(musicbox, 'a5', 0, -5, .6).note(musicbox, 'd6', .095, -4, .65).add(paper(.5, s.rng, .02), 0, -11).note(glass, 'd5', .095, -15, .4)


@effect(.16, -2, .1)
def countdown(s):
    s.add(wood(880, .9, s.rng), 0, -2).add(marimba(pitch('a4'), .05, .6, s.rng), 0, -6)


@effect(.5, -2, .1)
def whoosh(s):
    s.add(noise_sweep(s.rng, .46, ((0, 320), (.45, 1500), (1, 380)), 520, ((0, 0), (.45, 1), (1, 0))), 0, -2)
    s.add(noise_sweep(s.rng, .46, ((0, 900), (.45, 3000), (1, 900)), 800, ((0, 0), (.45, 1), (1, 0))), 0, -14)


@effect(.36, -2, .1)
def page(s):
    s.add(noise_sweep(s.rng, .24, ((0, 1900), (.6, 1100), (1, 1700)), 700, ((0, .2), (.35, 1), (.7, .5), (1, 0))), 0, -6)
    s.add(crackle(s.rng, .25, 700, 900, 5000, ((0, .3), (.4, 1), (1, .2)), (.0006, .003)), 0, 0).add(paper(.7, s.rng, .02), .21, -5)


@effect(2.8, -1, .2)
def applause(s):
    for _ in range(25):                                    # people, who stop one after the other
        f, pause, level = s.rng.uniform(550, 1300), s.rng.uniform(.2, .28), s.rng.uniform(-14, -4)
        at, end = s.rng.uniform(.04, .24), s.rng.uniform(1.5, 2.7)
        while at < end:
            s.add(noise_burst(int(.06 * RATE), s.rng, f, 2.2 * f, .01), at, level)
            at += pause * s.rng.uniform(.93, 1.07)
    s.add(noise_sweep(s.rng, 2.7, ((0, 500), (1, 500)), 350, ((0, .4), (.25, 1), (.6, .8), (1, 0))), 0, -28)
