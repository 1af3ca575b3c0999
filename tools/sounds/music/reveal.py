"""The best card of a pack appears: a run upwards on A7, and a long chord of D major on the third beat."""
from piece import Piece
from score import comp, harmony, line, shift, voicings


def compose():
    p = Piece('reveal', 160, 2, 5, loop=False, tail=.5, loudness=-18.5)
    p.play('xylophone', line("@.9 a4:.25 c#5 e g a c#6 e g |", 2), -29, .25, .25, looseness=.5)
    p.play('bass', line("@.9 a1:.5 a a a | d2^:8 |", 2), -25.5, 0, .1, name='hit bass')
    p.play('trumpet', line("@.9 r:2 | d5^:6 r:2 |", 2), -21, .1, .34)
    p.play('horn', line("@.9 r:2 | f#4^:6 r:2 |", 2), -21.5, -.25, .34)
    p.play('strings', shift(comp(voicings(harmony("D |", 6), 4, 'd4', 'a5'), [[(0, 6, 1)]], 6, .7), 4), -21, 0, .36, double=True)
    p.play('musicbox', line("@.8 r:2 | d6:.5 f# a f# | d a5 f# a | d:4 |", 2), -26.5, .4, .45)
    p.play('glass', line("@.75 r:2 | d5+f#+a+d6+a:8 |", 2), -24, .15, .5, strum=.022)
    p.play('bells', line("@.9 r:2 | d4:8 |", 2), -27, -.2, .5)
    p.drums("SSSSS!S!S!S! | B!....... |", .25, -29, 0, .25, vel=.75)
    p.drums(".. | Y!. |", 1, -28.5, -.15, .4, vel=.9, name='brass')
    return p
