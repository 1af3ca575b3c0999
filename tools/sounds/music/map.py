"""The map of chapters: a walk with a whistle. Its middle part is in A flat major."""
from piece import Piece
from score import arpeggio, comp, harmony, line, shift, span, tie, voicings


def compose():
    p = Piece('map', 104, 4, 32, swing=.07, rubato=.008)
    h = harmony("""F | Bb:2 C7 | Am7:4 | Dm7 | Bb | Bo7 | F/C | C7 |
        F | Bb:2 C7 | Am7:4 | Dm7 | Bb | Bbm6 | F/C:2 C7 | F:4 |
        Ab | Eb/G | Fm7 | Db | Bbm7 | Eb7 | Ab:2 Db | C74 C7 |
        F:4 | Bb:2 C7 | Am7:4 | Dm7 | Bb | Bbm6 | F/C:2 C7 | F C7 |""")
    v3 = voicings(h, 3, 'e3', 'g4')
    a = "@.66 (a4:.5 c5 f:1 e:.5 c:1.5) | (d:1 bb4:.5 g:2.5) | (c5:.5 e a:1 g:.5 e:1.5) | (f:1 d:.5 a4:2.5) |"
    p.play('whistle', shift(line(a + "(bb4:.5 d5 f:1 g:.5 f:1.5) | (f:1 d:.5 b4:2.5) | (c5:.5 d f:1 a g:.5 f | g:2 e:1) r |"
        + a.replace('.66', '.7') + "(bb4:.5 d5 f:1 g:.5 a:.5 bb:1 | g:1 f:.5 db:1.5) c:.5 db | (c:.5 f a:1 g:.5 f e g | f:3) r:1 |"), up=12)
        + shift(line(a.replace('.66', '.74') + "(bb4:.5 d5 f:1 g:.5 a:.5 bb:1 | g:1 f:.5 db:1.5) c:.5 db | (c:.5 f a:1 g:.5 f e g | f:2) r:2 |", at=96), up=12),
        -25, .12, .3)
    p.play('clarinet', line("""@.68 (c5:1 eb:.5 ab4:1 bb:.5 c5:1 | bb4:1.5 g:.5 eb:2) | (ab:1 c5:.5 f:1 eb:.5 c:1 | db:1.5 c:.5 ab4:2) |
        (f:.5 ab bb db5 f:1 db | eb:1.5 db:.5 bb4:2) | (c5:1 eb ab4:.5 bb c5 db | f:1 e:.5 d c:1) r |""", at=64)
        + line("""@.5 (f4:2 e:1 g | f:2 e) | (e:2 g | f a) | (f:1 g f:2 | f:1 g:.5 f e:2) | (f:2 e:1 bb | a:3) r:1 |""", at=32)
        + line("""@.58 r:1 (c5:.5 bb4 a:2 | f:1.5 d:.5 e:2) | r:1 (e5:.5 d c:2 | a4:1.5 f:.5 f:2) | (d:1 f bb d5 | db:1.5 bb4:.5 g:2) | (a:2 bb | a) r |""", at=96),
        -25, -.2, .26)
    foot = """@.7 f2:1 a c3 a2 | bb:1 d3 c bb2 | a:1 c3 e c | d:1 c a2 c3 | bb2:1 f d f | b:1 ab f d | c:1 f a f | c:1 e g e |"""
    foot2 = """f:1 a c3 a2 | bb:1 d3 c bb2 | a:1 c3 e c | d:1 c a2 f | bb:1 f d f | bb:1 g e db | c:1 a c e | f:1 c f g |"""
    road = """ab:1 c3 eb c | g2:1 bb eb3 bb2 | f:1 ab c3 ab2 | db:1 f ab f | bb:1 ab f bb | eb:1 g bb g | ab:1 eb db f | c:1 g bb g |"""
    p.play('bass', line(foot + foot2 + road + foot2.replace('f:1 c f g |', 'f:1 d c e |')), -24.5, 0, .1)
    p.play('guitar', comp(v3, [[(1, .35, 1), (2.5, .25, .6), (3, .35, .95)], [(1, .35, 1), (3, .35, .95), (3.5, .3, .6)]], vel=.55), -27.5, -.38, .18, strum=.009)
    p.play('pizz', arpeggio(span(v3, 17, 24), [0, 1, 2, 1, 3, 2, 1, 2], .5, .5, 1), -28.5, .35, .3)
    p.play('accordion', comp(span(v3, 25, 32), [[(.5, .4, .8), (1.5, .4, .9), (2.5, .4, .8), (3.5, .4, .9)]], vel=.5), -30, .3, .25)
    p.play('musicbox', line("""@.42 r:2.5 f6:.5 c a5 | r:4 | r:2 e6:.5 c a5 c6 | r:4 | r | r | r:2 c6:.5 f a f | r:4 |""", at=96)
           + line("@.4 r:2 c6:.5 a5 f a |", at=60), -30, .45, .4)
    p.play('strings', tie(comp(span(v3, 17, 24), [[(0, 2, 1), (2, 2, 1)]], vel=.4)), -31, 0, .35, name='pad', double=True)
    p.drums("w.W.w.W. w.W.w.Ww " * 16, .5, -33, -.25, .25, vel=.5, name='feet')
    p.drums("x,xx,x x,xx,x " * 32, .5, -38, .4, .2, vel=.45, name='shaker')
    p.drums("D...t.D. D...t.tt " * 16, .5, -30, .05, .2, vel=.5, name='hand', fader=((0, -3), (8, 0), (32, 0)))
    return p
