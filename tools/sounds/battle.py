"""Sounds of battles. Most use the notes a c d f g, which fit all battle music."""
import numpy as np

from audio import RATE, filtered, hz, random_for
from effects import bubble, crackle, curve, effect, flutter, noise_sweep, phrase, shards, thump
from instruments import bells, cimbalom, glass, harp, jingles, marimba, musicbox, paper, wood, xylophone
from score import pitch


@effect(.3, -2, .12)
def SwapTile(s):
    s.add(noise_sweep(s.rng, .11, ((0, 900), (1, 2100)), 700, ((0, .2), (.4, 1), (1, 0))), 0, -7)
    s.add(paper(.6, s.rng, .025), .012, -5).note(glass, 'a5', .05, -17, .4).note(glass, 'd6', .075, -17, .45)
    s.add(wood(640, .5, s.rng), .07, -9)


@effect(.65, 0, .2)
def MatchTile(s):
    s.add(paper(.6, s.rng, .02), 0, -12).add(wood(930, .5, s.rng), 0, -15)
    s.note(glass, 'd5', .004, -3, .75).note(glass, 'a5', .022, -6, .7).note(glass, 'd6', .012, -11, .6).note(musicbox, 'a6', .022, -19, .6)
    s.add(thump(165, .12), 0, -12)


def _chime(step, note):
    def render(s):
        m = pitch(note)
        s.rng = random_for('effect', 'match')              # the same random details for each step
        s.add(glass(m, .3, .75, s.rng, 1.35))
        low = max(0, 3 - step)                             # low notes need more overtones to be heard over the music
        s.add(glass(m + 12, .3, .6, s.rng, .9), .004, -7.5 + 1.6 * low)
        s.add(glass(m + 19, .3, .6, s.rng, .5), .006, -15 - step + 2 * low).add(musicbox(m + 24, .2, .6, s.rng), .002, -20 - step + 3 * low)
        s.add(marimba(m, .2, .6, s.rng), 0, -9)
        s.add(wood(880, .4, s.rng), 0, -20).add(paper(.5, s.rng, .015), 0, -19)
        if step > 3:                                       # longer chains sound brighter
            s.add(shards(s.rng, .22, 3 * (step - 3), 'd6', spread=1), .03, -24 + step)
    return render


for i, note in enumerate('a4 c5 d5 f5 g5 a5 c6 d6'.split()):
    effect(.62, -.5, .2, f'match_{i + 1}')(_chime(i, note))


@effect(.22, -2, .1)
def DropTile(s):
    s.add(wood(690, .7, s.rng), 0, -2).add(thump(165, .08), 0, -8).add(paper(.4, s.rng, .012), 0, -13)
    s.note(glass, 'd6', .003, -23, .4)


@effect(.8, 0, .22)
def SpecialDropTile(s):
    s.add(thump(140, .14), 0, -8).add(paper(.7, s.rng, .03), 0, -10)
    for i, m in enumerate(('d5', 'a5', 'c6', 'f6')):
        s.note(glass, m, .01 + i * .058, -5 - i, .7)
    s.note(musicbox, 'd6', .25, -12, .7).add(shards(s.rng, .35, 9, 'd6', spread=1), .2, -19)


@effect(.9, 1, .22)
def ExecuteSkill(s):
    s.add(paper(.8, s.rng, .02), 0, -7).note(glass, 'a5', 0, -13, .6)  # at once after the tap; the rest is the skill
    s.add(noise_sweep(s.rng, .26, ((0, 400), (.7, 2100), (1, 1500)), 520, ((0, .35), (.6, 1), (1, 0))), 0, -5)
    at = .15
    s.note(cimbalom, 'd3+a3+d4+f4', at, -7, .9, .6).note(glass, 'd5+a5', at, -11, .8).note(bells, 'd4', at, -17, .7)
    s.drum('B', at, -8, .8).drum('s', at, -12).add(shards(s.rng, .4, 10, 'd6', spread=1), at + .04, -22)


@effect(.42, 0, .15)
def GamerHeroAttack(s):
    s.add(paper(.9, s.rng, .03), 0, -5)
    s.add(noise_sweep(s.rng, .26, ((0, 700), (.35, 2300), (1, 900)), 600, ((0, .1), (.3, 1), (1, 0))), .01, -2)
    s.note(cimbalom, 'd4+a4', .015, -13, .8, .1).note(xylophone, 'd5', .02, -14, .7)


@effect(.6, 1, .16)
def GamerAttacked(s):
    """The team is hit: low and dull, to be distinguished from EnemyHeroAttacked."""
    s.drum('B', 0, -5, 1).add(thump(96, .34, 2.5), 0, -4).add(wood(255, 1, s.rng), .001, -3)
    s.note(marimba, 'f3', .012, -5, .9, .2).note(marimba, 'c3', .13, -4, .9, .3)
    s.add(noise_sweep(s.rng, .36, ((0, 620), (1, 210)), 240, ((0, 1), (.5, .5), (1, 0))), 0, -5)
    s.note(glass, 'f5', .04, -24, .4)


@effect(.5, 0, .15)
def EnemyHeroAttack(s):
    s.add(noise_sweep(s.rng, .36, ((0, 1300), (.4, 700), (1, 260)), 380, ((0, .1), (.28, 1), (1, 0))), 0, -2)
    s.add(phrase('bassoon', [(0, .1, 'f3', .8, True), (.1, .2, 'd3', .9, False)], .4, 'attack'), .02, -12)
    s.add(wood(470, .9, s.rng), .03, -8).add(thump(95, .2, 2.2), .03, -7)


@effect(.42, 0, .14)
def EnemyHeroAttacked(s):
    """An enemy is hit: bright and short."""
    s.drum('s', 0, -9, .9).add(wood(930, 1, s.rng), 0, -2).add(wood(1390, .8, s.rng), .004, -7)
    s.add(crackle(s.rng, .15, 900, 1300, 5600), 0, 3).add(thump(200, .07, 1.8), 0, -11)
    s.note(xylophone, 'd5', .002, -12, .8, .05)


@effect(.98, -1, .2)
def CardDissolve(s):
    s.add(crackle(s.rng, .95, 420, 700, 4800, ((0, .4), (.25, 1), (.7, .5), (1, 0)), (.0005, .004)), 0, 2)
    s.add(noise_sweep(s.rng, .95, ((0, 420), (1, 1700)), 480, ((0, 0), (.3, .9), (1, 0))), 0, -8)
    s.add(shards(s.rng, .7, 12, 'd5', env=((0, .3), (1, 1))), .15, -20)
    s.add(thump(120, .2), 0, -12)


@effect(.72, -1, .15)
def CardFlying(s):
    s.add(flutter(s.rng, .6, 26, 11, ((0, 700), (.45, 1900), (1, 620)), ((0, 0), (.4, 1), (1, 0))), 0, 0)
    s.add(noise_sweep(s.rng, .6, ((0, 260), (.5, 520), (1, 230)), 160, ((0, 0), (.45, 1), (1, 0))), 0, -6)
    s.add(paper(.5, s.rng, .03), .5, -12)


@effect(.42, -1, .14)
def CardFlyingStart(s):
    s.add(paper(.9, s.rng, .035), 0, -3).add(wood(720, .5, s.rng), 0, -13)
    s.add(flutter(s.rng, .34, 14, 30, ((0, 500), (1, 2100)), ((0, .2), (.5, 1), (1, 0))), .02, -2)


@effect(.6, 1, .18)
def EnemyLand(s):
    s.drum('B', 0, -7, .95).add(thump(120, .26, 1.8), 0, -7).add(wood(345, 1, s.rng), .001, -1).add(wood(560, .9, s.rng), .010, 0)
    s.drum('s', 0, -1).add(crackle(s.rng, .32, 330, 400, 3000, ((0, 1), (.2, .45), (1, 0)), (.001, .006)), .008, 8)


@effect(.55, -3.3, .2)
def EnergyTransfer(s):
    """Has no tune, since up to four a second play together with the sounds of matches."""
    s.add(noise_sweep(s.rng, .4, ((0, 700), (1, 2900)), 420, ((0, 0), (.75, 1), (1, 0))), 0, -5)
    for i, m in enumerate(('a5', 'd6', 'a6')):
        s.note(glass, m, .06 + .1 * i, -14 - 2 * i, .5)
    s.note(musicbox, 'd6', .36, -9, .5)


@effect(.95, 1, .2)
def EnemyExplode(s):
    s.drum('B', 0, -6, 1).add(thump(110, .4, 2.4), 0, -7).drum('s', 0, -2, 1).drum('T', 0, -7, 1)
    s.add(noise_sweep(s.rng, .5, ((0, 1500), (.2, 700), (1, 280)), 800, ((0, 1), (.12, .8), (1, 0))), 0, 2)
    s.add(crackle(s.rng, .85, 330, 600, 4600, ((0, 1), (.3, .5), (1, 0)), (.0008, .009)), .03, 0)
    s.add(shards(s.rng, .55, 16, 'd5', spread=2), .04, -18)


@effect(2.7, 1.5, .25)
def BossDeath(s):
    s.drum('B', 0, -3, 1).add(thump(95, .6, 2.6), 0, -6).drum('Y', 0, -15, .9).drum('s', 0, -3, 1)
    s.add(noise_sweep(s.rng, .7, ((0, 1300), (.2, 600), (1, 240)), 700, ((0, 1), (.12, .7), (1, 0))), 0, 0)
    for i, at in enumerate((.26, .48, .67, .83, .96, 1.07)):  # the boss falls in pieces
        s.add(wood(520 - 45 * i, .8, s.rng), at, -4).drum('T', at, -9 - .5 * i, .8).add(paper(.8, s.rng, .05, 500, 3800), at, -7)
    s.drum('B', 1.2, -3, 1).add(thump(85, .5, 2.0), 1.2, -7).drum('s', 1.2, -4, .9)
    s.add(crackle(s.rng, 1.1, 260, 500, 3800, ((0, 1), (1, 0)), (.0008, .008)), 1.2, 0)
    for i, m in enumerate(('f5', 'a5', 'd6', 'c6', 'a5', 'bb5', 'g5', 'e5', 'd5')):  # the theme with its last note
        s.note(musicbox, m, 1.28 + i * .105 + (.06 if i == 8 else 0), -13 + (3 if i == 8 else 0), .7)
    s.note(bells, 'd4', 2.18, -15, .7)


@effect(2.0, -4, 0)
def ChargingHeroesLoop(s):
    """A loop. Each tone and each change of loudness has a whole number of periods in it."""
    n = len(s.sound)
    t = np.arange(n) / n
    secs = n / RATE
    y = np.zeros(n)
    for m, a, turns, ph in [('d4', .5, 2, 0), ('a4', .5, 4, .2), ('d5', .42, 4, .55), ('a5', .2, 8, .1), ('d6', .12, 8, .6), ('f5', .16, 2, .8)]:
        for side in (-1, 1):
            k = round(float(hz(pitch(m))) * secs + side * (1 + turns / 4))
            y += a * .5 * np.sin(2 * np.pi * (k * t + ph)) * (.62 + .38 * np.cos(2 * np.pi * (turns * t + ph)))
    breath = filtered(s.rng.standard_normal(n), lambda f: np.exp(-(np.log2(np.maximum(f, 1) / 1300) / .7) ** 2))
    y += .35 * breath * (.5 + .5 * np.cos(2 * np.pi * (4 * t + .3))) ** 2
    for i, m in enumerate(('d5', 'a5', 'f5', 'c6', 'd5', 'a5', 'g5', 'd6')):
        g = glass(pitch(m), .2, .4, s.rng, .5)
        i0 = int((i / 8 + .03) * n)
        y[np.arange(i0, i0 + len(g)) % n] += .22 * g
    s.sound = y


@effect(.95, 0, .22)
def SoulCatcher(s):
    g = glass(pitch('d5'), .3, .8, s.rng, .9)[:int(.42 * RATE)][::-1] * curve(.42, (0, 0), (1, 1))[:int(.42 * RATE)]
    s.add(g, 0, -6)
    s.add(noise_sweep(s.rng, .42, ((0, 1900), (1, 420)), 300, ((0, 0), (.85, 1), (1, 0))), 0, -8)
    s.add(bubble(300, 880, .1), .41, -4).add(wood(700, .7, s.rng), .42, -9)
    for i, m in enumerate(('a5', 'd6', 'f6')):
        s.note(musicbox, m, .47 + i * .07, -10, .65)
    s.note(glass, 'd5', .47, -10, .5)


@effect(.34, -1, .1)
def MatchTileIllegal(s):
    for at, m, g in ((0, 'a3', 0), (.095, 'g#3', 1)):
        s.note(marimba, m, at, -7 + g, .7, .08).note(xylophone, m.replace('3', '4'), at, -5 + g, .7, .08)
        s.add(wood(590 - 60 * g, .8, s.rng), at, -2).add(paper(.6, s.rng, .02, 500, 3000), at, -5)


@effect(.75, .5, .2)
def combo(s):
    for i, m in enumerate(('d5', 'f5', 'a5', 'd6')):
        s.note(glass, m, i * .05, -6, .75).note(xylophone, m, i * .05, -9, .7)
    s.add(jingles(.7, s.rng), .15, -15).drum('t', .15, -13).add(shards(s.rng, .3, 8, 'd6', spread=1), .18, -20)
    s.note(cimbalom, 'd4+a4', .15, -12, .8, .2)


@effect(.65, 0, .15)
def hit_fire(s):
    s.add(noise_sweep(s.rng, .42, ((0, 420), (.15, 1250), (1, 330)), 700, ((0, .4), (.1, 1), (.4, .5), (1, 0))), 0, 0)
    s.add(thump(110, .22, 2.0), 0, -4).add(crackle(s.rng, .5, 200, 900, 4600, ((0, .6), (.3, 1), (1, 0)), (.0004, .002)), .05, 5)
    s.note(cimbalom, 'd4', 0, -14, .8, .1)


@effect(.5, 0, .15)
def hit_earth(s):
    s.add(wood(395, 1, s.rng), 0, -3).add(wood(640, 1, s.rng), .004, -1).add(wood(520, .9, s.rng), .045, -4).add(thump(125, .16, 1.7), 0, -9)
    s.add(crackle(s.rng, .34, 330, 450, 3300, ((0, 1), (.3, .6), (1, 0)), (.0015, .007)), .02, 7).note(marimba, 'd3+a3', 0, -9, .9, .1)


@effect(.6, 0, .16)
def hit_water(s):
    s.add(noise_sweep(s.rng, .3, ((0, 700), (.2, 1700), (1, 600)), 800, ((0, .5), (.12, 1), (1, 0))), 0, -4).add(thump(130, .14), 0, -7)
    for at, f in ((.02, 320), (.07, 470), (.12, 390), (.19, 620), (.26, 540), (.33, 780)):
        s.add(bubble(f, f * 1.9, s.rng.uniform(.05, .09)), at, -5 - at * 14)
    s.note(glass, 'd6', .03, -20, .5)


@effect(.75, 0, .2)
def hit_light(s):
    s.note(glass, 'd5+a5+d6', 0, -6, .85).note(bells, 'd5', 0, -13, .7).add(thump(150, .12), 0, -8).drum('t', 0, -13)
    s.add(shards(s.rng, .35, 14, 'd6', spread=1), .03, -15).add(noise_sweep(s.rng, .25, ((0, 2400), (1, 1200)), 700, ((0, 1), (1, 0))), 0, -14)


@effect(.7, 0, .2)
def hit_dark(s):
    s.add(noise_sweep(s.rng, .07, ((0, 400), (1, 900)), 260, ((0, .5), (.9, 1), (1, 0))), 0, -4)
    at = .05
    s.add(thump(98, .38, 2.3), at, -5).drum('B', at, -8, .9).add(wood(290, .9, s.rng), at, -4)
    s.note(bells, 'd3', at, -9, .8).note(bells, 'g#3', at + .005, -15, .6)
    s.add(noise_sweep(s.rng, .45, ((0, 800), (1, 260)), 330, ((0, 1), (1, 0))), at, 0)


@effect(.88, -.5, .25)
def heal(s):
    for i, m in enumerate(('f4', 'a4', 'c5', 'f5', 'a5')):
        s.note(harp, m, i * .062, -6, .6, .5)
    s.add(phrase('armonica', [(0, .5, 'f4', .8, False)], .8, 'heal1'), .02, -7).add(phrase('armonica', [(0, .45, 'c5', .8, False)], .75, 'heal2'), .07, -8)
    s.note(glass, 'c6', .3, -14, .5).add(noise_sweep(s.rng, .5, ((0, 900), (1, 1900)), 400, ((0, 0), (.5, 1), (1, 0))), 0, -18)


@effect(.75, 0, .2)
def shield(s):
    s.add(paper(.9, s.rng, .03, 500, 3800), 0, -5).add(wood(360, .9, s.rng), 0, -5).add(thump(118, .2), 0, -6)
    s.note(bells, 'd4', .006, -7, .8).note(glass, 'a4+d5', .01, -7, .8).note(cimbalom, 'd3+a3', .0, -9, .8, .3)
    s.add(noise_sweep(s.rng, .35, ((0, 700), (1, 1800)), 420, ((0, .3), (.4, 1), (1, 0))), .02, -14)


@effect(.8, -.5, .2)
def freeze(s):
    s.add(crackle(s.rng, .45, 420, 1800, 6200, ((0, .3), (.6, 1), (1, .2)), (.0003, .0015)), 0, 4)
    for i in range(9):
        m = pitch('d6') + int(s.rng.choice((0, 3, 5, 7, 10)))
        s.add(glass(m, .1, .5, s.rng, .35), .025 + .045 * i, -9 + .4 * i)
    s.note(glass, 'd5+a5', .44, -8, .7).add(thump(170, .09), .44, -8).add(wood(980, .7, s.rng), .44, -12)


@effect(.78, -.5, .18)
def poison(s):
    for i in range(8):
        f = 300 * 2 ** (s.rng.uniform(-.5, .9) - i * .06)
        s.add(bubble(f, f * 1.6, s.rng.uniform(.06, .11)), .02 + i * .07 + s.rng.uniform(-.015, .015), -5 - i * .5)
    s.add(phrase('bassoon', [(0, .2, 'g#3', .5, True), (.2, .4, 'g3', .6, False)], .7, 'poison'), .02, -13)
    s.add(noise_sweep(s.rng, .6, ((0, 600), (1, 300)), 260, ((0, 0), (.3, 1), (1, 0))), 0, -12)


@effect(.7, 0, .18)
def anger(s):
    s.add(noise_sweep(s.rng, .5, ((0, 260), (.6, 1100), (1, 700)), 350, ((0, .2), (.6, 1), (1, 0))), 0, -10)
    s.drum('B', 0, -11.5, .9).add(thump(120, .12, 1.8), 0, -6).add(thump(115, .3, 1.8), .24, -10).add(thump(50, .3, 1.6), .24, -10)
    s.add(phrase('bassoon', [(0, .12, 'd3', .8, True), (.12, .12, 'f3', .9, True), (.24, .28, 'a3', 1, False)], .62, 'anger'), 0, -8)


@effect(.72, -.5, .2)
def dizzy(s):
    s.drum('B', 0, -6, .8).add(wood(300, .8, s.rng), 0, -3).add(thump(130, .2, 2), 0, -4.5)
    for i, m in enumerate(('a5', 'g5', 'f5', 'd5', 'c5', 'a4', 'g4')):
        s.note(xylophone, m, .07 + i * .062, -8.5 - .3 * i, .7)
    s.add(noise_sweep(s.rng, .65, ((0, 1000), (1, 370)), 120, ((0, .5), (.15, 1), (1, 0))), .05, -16)
