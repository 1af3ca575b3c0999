"""After a defeat: two bars that slow down."""
from piece import Piece
from score import comp, harmony, line, voicings


def compose():
    p = Piece('defeat', 90, 4, 2, loop=False, tail=.55, loudness=-21.5, tempo=[(0, 112), (4, 92), (8, 74)], fader=((0, 0), (1.4, -1), (2, -6)))
    h = harmony("Dm:2 A/C# | Gm/Bb:2 Eø |")
    p.play('clarinet', line("@.7 f4:.5 a d5:1 (c#:.5 a4:1.5) | (bb:1 g:.5 e:2.5) |"), -23, -.12, .32)
    p.play('bassoon', line("@.66 (d3:2 c# | bb2:2 e) |"), -25.5, .2, .28)
    p.play('musicbox', line("@.5 r:4 | r:1 bb5:.5 g:.5 e:2 |"), -28, .3, .5)
    p.play('pizz', comp(voicings(h, 3, 'd3', 'f4'), [[(0, .5, 1), (2, .5, .8)]], vel=.6), -28, -.3, .3, strum=.02)
    p.drums("D....... | D,...D,... |", .5, -31, 0, .3, vel=.5)
    return p
