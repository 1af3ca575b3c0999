"""The shop: a dialogue between bassoon and clarinet."""
from piece import Piece
from score import comp, harmony, line, voicings


def compose():
    p = Piece('shop', 128, 4, 16, swing=.05)
    h = harmony("""C | D7:2 G7 | C:2 A7 | D7 G7 | C:2 C7/E | F Fo7 | C/G:2 A7 | D7 G7 |
        Am:4 | E7/G# | C/G | F#ø:2 F | C:2 A7 | D7 G7 | C Ab7 | G7:4 |""")
    v3 = voicings(h, 3, 'g3', 'a4')
    p.play('clarinet', line("""@.66 e5':.5 g' c6' b5' g' a' f' d' | r:.5 f#' a' c6^:1 b5':.5 g':1 | e':.5 g' c6' b5' a' c#6' (e6:1 |
        d:.5 c) a5' f#' g':1 r | e5':.5 g' c6' b5' bb5' g' (e:1 | f:.5 a) c6' a5' g#' b' (d6:1 | c:.5 g5) e' g' a' g' e' c#' |
        d':.5 f' a' c6' b5^':1 r |""") + line("""@.5 r:4 | r | r | r | @.66 e5':.5 g' c6' b5' g' a' f' e' | (f#:.5 a) c6' a5' (b:.5 d6) f' d' |
        c6^':1 r:.5 c':.5 (eb:.5 c) ab5' f#' | g':1 r:2 (d5:.5 d#) |""", at=32), -23.5, .2, .22)
    p.play('bassoon', line("""@.72 (a3:1 c4:.5 e) d' c' b3' a' | (g#:1 b:.5 d4) e' d' b3' g#' | (g:1 c4:.5 e) g' e' c' g3' | (f#:1 a:.5 c4) (c:.5 b3 a g) |""", at=32)
        + line("""@.5 r:4 | c3':1 r:3 | r:4 | r:2 (g2:.5 a b c#3) | d':1 r:3 | r:4 | r | r:2 g2':.5 g' (b a) |"""), -24.5, -.25, .2)
    p.play('bass', line("""@.7 c2:1 g c g | d:1 a g b1 | c2:1 g a e | d:1 f# g d | c:1 g c e | f:1 a b g# | g:1 e a c# | d:1 a g f |
        a:1 e a e | g#:1 e b e | g:1 e c e | f#:1 a f a | c:1 g a e | d:1 a g d | c:1 c ab ab | g:1 d b1 g |"""), -24.5, 0, .1)
    p.play('pizz', comp(v3, [[(.5, .3, .8), (1.5, .3, 1), (2.5, .3, .8), (3.5, .3, 1)]], vel=.6), -27, -.1, .22, strum=.004)
    p.play('xylophone', line("""@.5 r:4 | r:2 b5:.5 g r:1 | r:4 | r:2 r:.5 g5:.25 a b:.5 g | r:4 | r | r | r:2 r:.5 b5 g d |
        r:.5 e6 c a5 r:2 | r:.5 d6 b5 g# r:2 | r:.5 e6 c g5 r:2 | r:.5 c6 a5 f# r:2 | r:4 | r | e6:.5 c6 r:3 | r:.5 g5:.25 a b:.5 d6 r:2 |"""), -27, .42, .28)
    p.play('toypiano', line("""@.5 e5:.5 g c6 b5 g a f d | r:4 | e5:.5 g c6 b5 a c#6 e:1 | r:4 | e5:.5 g c6 b5 bb5 g e:1 | r:4 | r | r |
        r | r | r | r | e5:.5 g c6 b5 g a f e | r:4 | r | r |"""), -28, .05, .28)
    p.drums("D.w.D.w. D.w.D.Ww" * 8, .5, -29, 0, .18, vel=.55, name='hand')
    p.drums("c.cc c.cc" * 16, .5, -35, -.35, .18, vel=.5, name='paper')
    p.drums(("........" * 7 + "....i...") * 2, .5, -34, .35, .4, vel=.6, name='till')
    return p
