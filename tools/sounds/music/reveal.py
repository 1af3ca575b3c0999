"""The best card of a pack appears: a run upwards on A7, and a long chord of D major on the third beat."""
from piece import Piece
from score import line


def compose():
    p = Piece('reveal', 160, 4, 2, loop=False, tail=1.25, loudness=-18.5)
    p.play('marimba', line("@.75 a4:.25 c#5 e g a c#6 e g r:2 |"), -25, .2, .25, looseness=.5)
    p.play('strings', line("@.7 " + "a3+c#4+e:.25 " * 8 + "r:2 |"), -25, 0, .3, double=True, name='tremolo')
    p.play('bass', line("@.8 a1:.5 a a a d2:2 |"), -25, 0, .1)
    p.play('harp', line("@.9 r:2 d3+a+d4+f#+a+d5:2 |"), -22, -.2, .3, strum=.006)
    # The chord sounds longer than the two bars.
    p.play('horn', line("@.85 r:2 f#4:9 r:1 |"), -26, -.2, .34)
    p.play('strings', line("@.8 r:2 f#4+a+d5:9 r:1 |"), -23.5, 0, .36, double=True, name='chord')
    p.play('trumpet', line("@.85 r:2 d5:9 r:1 |"), -28, .1, .34)
    p.play('glass', line("@.8 r:2 d5+f#+a+d6:2 |"), -25, .1, .45, strum=.01)
    p.play('bells', line("@.7 r:3 a6:.5 f# | d:.5 a5 f# a d:2 |"), -23, .3, .45)
    p.drums("S,S,S,S,SSSSB!....... |", .25, -26, 0, .25, vel=.7)
    p.drums("..Y!. |", 1, -30, -.15, .4, vel=.8, name='cymbal')
    return p
