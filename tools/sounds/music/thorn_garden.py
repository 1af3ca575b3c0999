"""Battles of the Thorn Garden: a baroque dance for harpsichord and bassoon."""
import re

from piece import Piece
from score import arpeggio, comp, harmony, line, shift, span, tie, voicings


def compose():
    p = Piece('thorn_garden', 184, 3, 80)
    A = "Dm | F/A | Eø/G | A7 | Dm | Gm | A7 | Dm |"
    A2 = "Dm | F/A | Eø/G | A7 | Dm | F | Gm:2 A7:1 | Dm:3 |"
    B = "F | C/E | Dm | Am | Bb | F/A | Gm | C7 | F | C/E | Dm | A/C# | Dm/C | Gm/Bb | A4 | A7 |"
    L = "Dm | A/C# | Am/C | G/B | Gm/Bb | A7 | Dm | A7 |"
    h = harmony("Dm | Dm | Gm/D | A7 |" + A + A2 + B + A + L + L + A + "Dm | F | Gm | A7 | Bb | Gm | A7 | Dm |" + "Gm | Dm/F | Eø | A7 |", 3)
    v3, v4 = voicings(h, 3, 'f3', 'a4'), voicings(h, 4, 'd3', 'f4')
    head = "f4':1 a' d5:.25 e d:.5 | c:1.5 bb4:.5 a:1 | bb':1 g' e:.25 f e:.5 | c#':1 r:2 |"
    a = head + "f4':1 a' d5:.25 e d:.5 | g:1.5 f:.5 d:1 | e:1 d:.5 c# b4 c#5 | d:2 r:1 |"
    a2 = head + "f4':1 a' d5:.25 e d:.5 | a4':1 c5' f:.25 g f:.5 | bb4':1 d5' c#':1 | d:2 r:1 |"
    end = "f4':1 a' d5:.25 e d:.5 | a4':1 c5' f:.25 g f:.5 | bb4':1 d5' g:.25 a g:.5 | c#':1 e' a:.25 bb a:.5 | f:1.5 e:.5 d:1 | bb4':1 d5' g':1 | e:1 d:.5 c# b4 c#5 | d:2 r:1 |"
    p.play('harpsichord', line("@.72 " + a + a2, 3, at=12) + line("@.76 " + a + end, 3, at=180), -23.5, -.12, .2)
    p.play('bassoon', line("""@.6 r:3 | r | r | r:1 e3':.5 g' a':1 | r:3 | r | r | r:1 a3':.5 f' d':1 |""" * 2, 3, at=12)
           + shift(line("@.66 " + a, 3, at=108), up=-12), -25, .2, .2, name='gardener')
    court = "a4:1.5 bb:.5 a:1 | c5:1.5 d:.5 c:1 | f:1.5 g:.5 f:1 |"
    p.play('clarinet', line("@.62 " + court + "(e:1 c a4) | (d5:1 bb4:.5 c5 d:1) | (c:1 a4:.5 bb c5:1) | (bb4:1 g:.5 a bb:1) | g:2 r:1 |"
                            + court + "e:1.5 f:.5 e:1 | a:1.5 g:.5 f:1 | (g:1 f:.5 e d:1) | d:2 e:1 | c#:1 r:2 |", 3, at=60), -24.5, .12, .26)
    sneak = "a3':1 d4' f' | (e:.5 f e:1) r | a3':1 c4' e' | (d:.5 e d:1) r | g3':1 bb' d4' | (c#:.5 d c#:1) r | (d:.5 e f e d c#) | e':1 r:2 |"
    p.play('bassoon', line("@.68 " + sneak + sneak, 3, at=132), -24, -.1, .22)
    p.play('harpsichord', line("""@.5 r:3 | r:2 a5':.5 e' | r:3 | r:2 g5':.5 d' | r:3 | r:2 e5':.5 a' | r:3 | r:1 a4:.5 b c#5 e |""", 3, at=132)
           + line("""@.55 d5:.5 f a f d f | c# e a e c# e | c e a e c e | b4 d5 g d b4 d5 | bb4 d5 g d bb4 d5 | c# e a e c# e | d f a f d f | e:.5 c# a4 b c#5 e |""", 3, at=156), -27, .3, .24, name='thorns')
    p.play('harpsichord', line("""@.55 bb5:.5 a g d bb4 d5 | a:.5 g f d a4 d5 | g:.5 f e bb4 g bb | a:.5 c#5 e g e c# |""", 3, at=228), -27, -.12, .22, name='out of the maze')
    p.play('armonica', line("""@.5 r:3 | a5 | a | g | g | g | a | g |""", 3, at=156), -28.5, .1, .45)
    # The tune of the harpsichord without its ornaments
    p.play('fiddle', line("@.6 " + re.sub(r"(\S+):.25 \S+ \S+:.5", r"\1:1", a + end).replace("'", ""), 3, at=180), -26.5, .2, .26)
    p.play('guitar', arpeggio(span(v4, 1, 36, 3) + span(v4, 61, 80, 3), [0, 2, 1, 3, 1, 2], .5, .5, 1.4, 1.2), -29.5, -.35, .18, name='continuo')
    p.play('harpsichord', comp(span(v3, 1, 20, 3) + span(v3, 37, 44, 3) + span(v3, 61, 80, 3), [[(0, .8, 1)], [(2, .4, .6)]], 3, .55), -30, -.2, .2, strum=.018, name='left hand')
    p.play('pizz', comp(span(v3, 5, 44, 3) + span(v3, 53, 80, 3), [[(1, .4, .9), (2, .4, .7)], [(1, .4, 1), (2.5, .3, .7)]], 3, .6), -29.5, .35, .2, strum=.003)
    ground = "d2:1 c bb1 | a:1 f2 c | g1:1 bb g | a:1 b c#2 | d:1 e f | g:1 d bb1 | a:1 e2 a1 | d2:1 a1 d2 |"
    ground2 = "d2:1 c bb1 | a:1 f2 c | g1:1 bb g | a:1 b c#2 | d:1 f d | f:1 a f | g:1 g a | d:1 a1 d2 |"
    lament = "d2:1 a d | c#:1 a c# | c:1 a c | b1:1 g2 b1 | bb:1 g2 bb1 | a:1 e2 a1 | d2:1 a d | a1:1 b c#2 |"
    low = line("@.74 d2:1 a d | d:1 a d | d:1 bb d | a1:1 b c#2 |" + ground + ground2
               + "f:1 c f | e:1 g e | d:1 f d | a1:1 e2 c | bb1:1 d2 bb1 | a:1 c2 a1 | g:1 bb d2 | c:1 d e | f:1 c f | e:1 g e | d:1 f d | c#:1 e c# | c:1 d c | bb1:1 d2 g1 | a:1 e2 a1 | a:1 b c#2 |"
               + ground + lament + lament + ground + "d:1 f d | f:1 a f | g:1 bb g | a:1 c#3 a2 | bb:1 f bb | g:1 bb g | a:1 e a1 | d2:1 a1 d2 |" + "g:1 d g | f:1 d f | e:1 g bb | a:1 g e |", 3)
    p.play('bass', low, -24.5, 0, .08)
    p.play('cello', shift([n for n in low if n.beat < 132 or n.beat >= 180], up=12, soft=.8), -30, .1, .18)
    p.play('strings', tie(comp(span(v3, 21, 36, 3), [[(0, 3, 1)]], 3, .42)), -31, 0, .3, name='pad', double=True)
    step = "m!.q.q. | m.q.mq | "
    p.drums("q..... | q..... | q..... | q.q.qq |" + step * 20, .5, -34.5, .15, .2, vel=.55, name='tambourine')
    p.drums("D..... | D...t. | " * 22, .5, -29, .05, .16, vel=.58, name='hand')
    p.drums("w..... | ..w.w. | " * 8, .5, -32, -.35, .25, at=132, vel=.5, name='tiptoe')
    p.drums("m!.q.q. | m.q.mq | " * 10, .5, -34, .15, .2, at=180, vel=.55, name='tambourine 2')
    p.drums("D!...t. | D.t.Dt | " * 10, .5, -29, .05, .16, at=180, vel=.6, name='hand 2')
    p.drums("c..cc.c.c..c | c..cc.c.c.cc | " * 10, .25, -36, -.4, .14, at=12, vel=.5, name='petals')
    p.drums("c..cc.c.c..c | c..cc.c.c.cc | " * 8, .25, -35, -.4, .14, at=180, vel=.5, name='petals')
    return p
