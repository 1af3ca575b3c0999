"""Guild and chat: a slow song with guitar, whistle and hand drum."""
from piece import Piece
from score import arpeggio, comp, harmony, line, span, tie, voicings


def compose():
    p = Piece('guild', 87, 3, 32, rubato=.03)
    h = harmony("""A | D | A/C# | E:3 | F#m7:3 | D | Bm7 | E74:1.5 E7 |
        A:3 | D | A/C# | E:3 | F#m7:3 | Dm6 | A/E:1.5 E7 | A:3 |
        F#m | C#m7 | D | A/C# | Bm7 | F#m/A | G | E7 |
        A | D | A/C# | E:3 | F#m7:3 | Dm6 | A/E:1.5 E7 | A:3 |""", 3)
    v4 = voicings(h, 4, 'c#3', 'e4')
    v3 = voicings(h, 3, 'a3', 'b4')
    a = "(a5:1 g#:.5 e:1.5 | f#:1 d:.5 b4:1.5) | (c#5:1 e:.5 a:1 b:.5 | g#:1.5 e:1) "
    p.play('whistle', line("@.6 " + a + "e5:.5 | (c#6:1 b5:.5 a:1.5 | f#:1 a:.5 d6:1.5) | (c#:1 b5:.5 a:1 f#:.5 | e:2) (c#:.5 e | "
        + a + "e:.5 | (c#6:1 b5:.5 a:1.5 | b:1 a:.5 f:1.5) | (e:1 a:.5 b:1 g#:.5 | a:2.5) r:.5 |", 3), -25.5, .1, .34, fader=((0, 0), (32, 0)))
    p.play('cello', line("""@.7 (a3:1 b:.5 c#4:1.5 | b3:1 g#:.5 e:1.5) | (f#:1 a:.5 d4:1 e:.5 | c#:2 a3:1) | (d4:1 c#:.5 b3:1 d4:.5 | c#:1 a3:.5 f#:1.5) |
        (b:1 d4:.5 g:1 f#:.5 | e:2) r:1 |""", 3, at=48)
        + line("""@.46 (c#4:3 | b3) | (a | b) | (a | a) | (a:1.5 g# | a:3) |""", 3, at=24), -24.5, -.18, .3)
    p.play('accordion', line("@.62 " + a + "e:.5 | (c#6:1 b5:.5 a:1.5 | b:1 a:.5 f:1.5) | (e:1 a:.5 b:1 g#:.5 | a:2) (c#:.5 e) |", 3, at=72), -25, 0, .28)
    p.play('whistle', line("@.5 (c#6:1.5 e | d:1 b5:.5 f#:1.5) | (e:1 a:.5 c#6:1 d:.5 | b5:1.5 g#:1.5) | (a:3 | d6:1 c#:.5 b5:1.5) | (c#6:1.5 b5 | c#6:2) r:1 |", 3, at=72),
           -28.5, .3, .36, name='descant')
    p.play('guitar', arpeggio(v4, [0, 2, 3, 1, 3, 2], .5, .55, 2.5), -25.5, -.3, .22)
    p.play('bass', line("""@.6 a1:2.5 e2:.5 | d:2.5 a:.5 | c#:2.5 e:.5 | e:2 b:1 | f#:2.5 c#:.5 | d:2.5 f#:.5 | b1:2.5 f#2:.5 | e:1.5 g# |
        a:2.5 e:.5 | d:2.5 a:.5 | c#:2.5 e:.5 | e:2 b:1 | f#:2.5 c#:.5 | d:2.5 f:.5 | e:1.5 e | a1:2 e2:1 |
        f#:2.5 c#:.5 | c#:2.5 g#:.5 | d:2.5 a:.5 | c#:2.5 a1:.5 | b:2.5 f#2:.5 | a:2.5 f#:.5 | g:2.5 d:.5 | e:1.5 g# |
        a:2.5 e:.5 | d:2.5 a:.5 | c#:2.5 e:.5 | e:2 b:1 | f#:2.5 c#:.5 | d:2.5 f:.5 | e:1.5 e | a1:2 e2:1 |""", 3), -27, 0, .12)
    p.play('harmonium', tie(comp(span(v3, 9, 32, 3), [[(0, 1.5, 1), (1.5, 1.5, 1)]], 3, .4)), -31.5, .15, .3,
           fader=((8, -4), (12, 0), (31, 0), (32, -4)))
    p.drums("D..t.t D..t.. D..t.t D.tt.t" * 8, .5, -31, .08, .25, vel=.45, name='hand', fader=((0, -6), (4, -2), (8, 0), (32, 0)))
    p.drums("x,.xx,.x" * 24, .5, -40, .35, .25, vel=.4, name='shaker', fader=((0, -9), (14, -9), (16, 0), (32, 0)))
    pops = (0, 19, 29, 54, 61, 82, 97, 125, 140, 167, 171)
    p.drums(''.join('c,' if i in pops else '.' for i in range(192)), .5, -44, -.5, .3, looseness=12, vel=.4, name='fire')
    return p
