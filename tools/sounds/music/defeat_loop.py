"""Follows the music of a defeat: a cello with few others."""
from piece import Piece
from score import arpeggio, comp, harmony, line, tie, voicings


def compose():
    p = Piece('defeat_loop', 72, 4, 6, rubato=.02)
    h = harmony("Dm | Bb/D | Gm | Dm/F | Eø:2 A7 | Bb C |")
    v3 = voicings(h, 3, 'f3', 'a4')
    p.play('cello', line("@.6 (f3:1 a d4:2 | c:1 a3:.5 bb:2.5) | (g:1 bb e4:.5 d:1.5 | a3:3) r:1 | (g:1 bb a:1.5 c#4:.5 | d:2 e:1.5) r:.5 |"), -23.5, -.1, .34)
    p.play('harmonium', tie(comp(v3, [[(0, 2, 1), (2, 2, 1)]], vel=.45)), -28.5, .1, .35)
    p.play('harp', arpeggio(v3, [0, 1, 2, 3, 2, 1, 2, 1], .5, .42, 2.5), -28, .3, .36)
    p.play('musicbox', line("@.4 r:4 | r:2 f5:.5 a d6:1 | r:4 | r:2 c6:.5 a5 f:1 | r:4 | r:2 g5:.5 c6 e:1 |"), -27.5, .35, .5)
    p.play('bass', line("@.5 d2:4 | d | g | f | e:2 a1 | bb c2 |"), -27.5, 0, .15)
    return p
