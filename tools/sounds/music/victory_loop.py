"""Follows the fanfare of a victory: the theme, calm and in D major."""
from piece import Piece
from score import arpeggio, comp, harmony, line, tie, voicings


def compose():
    p = Piece('victory_loop', 96, 4, 8, rubato=.012)
    h = harmony("D | G:2 A/G | F#m7 Bm7 | Em7 A7 | D:4 | G:2 Gm6 | D/A A7 | D:4 |")
    v3, v4 = voicings(h, 3, 'a3', 'b4'), voicings(h, 4, 'd3', 'f#4')
    p.play('musicbox', line("""@.55 (f#5:.5 a d6:1 c#:.5 a5:1.5 | b:1 g:.5 e:1.5) a:.5 b | (c#6:1 a5 d6 b5 | g:1 b a:2) |
        (f#:.5 a d6:1 c#:.5 a5:1.5 | b:1 g:.5 e:1 bb:.5 a g | f#:1 a c#6:1.5 e:.5 | d:4) |"""), -24, .12, .4)
    p.play('clarinet', line("""@.5 r:4 | r | (e4:2 f# | g e) | (a:3 f#:1 | g:2 bb | a:1.5 f#:.5 e:2 | f#:3) r:1 |"""), -26, -.2, .32)
    p.play('harp', arpeggio(v4, [0, 1, 2, 3, 4, 3, 2, 1], .5, .5, 2.5), -27, -.3, .3)
    p.play('bass', line("@.6 d2:3 a:1 | g:2 g | f# b1 | e2 a1 | d2:3 f#:1 | g:2 g | a a1 | d2:3 a1:1 |"), -26.5, 0, .12)
    p.play('strings', tie(comp(v3, [[(0, 2, 1), (2, 2, 1)]], vel=.42)), -30, 0, .35, double=True)
    p.drums("D,...t,.D,. | D,...t,.t,. |" * 4, .5, -34, .1, .25, vel=.45)
    p.drums("i... | .... | .... | .... |" * 2, 1, -38, .4, .5, vel=.45, name='triangle')
    return p
