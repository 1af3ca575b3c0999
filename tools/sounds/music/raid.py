"""Raids: a march, with a softer trio in bars 21-28."""
from piece import Piece
from score import arpeggio, comp, harmony, line, riff, shift, span, tie, voicings


def compose():
    p = Piece('raid', 120, 4, 40)
    A = "Dm | Gm:2 C7 | F:4 | Am | Bb | F/A | Gm | A7 |"
    A2 = "Dm | Gm:2 C7 | F:4 | Am | Bb | F/A | Gm:2 A7 | Dm:4 |"
    h = harmony("Dm | Dm | Dm | Dm |" + A + A2 + "Bb | F/A | Eb | F7 | Bb | Gm | Cm7 | F:2 A7 |" + "Dm:4 | C | Bb | A7 |" + A2)
    v3 = voicings(h, 3, 'f3', 'a4')
    head = "d5^:1.5 c:.5 a4:1 f:.75 a:.25 | bb:1.5 g:.5 e:1 e:.75 g:.25 | a:1 c5 f^:1.5 e:.5 | e:1 c a4 a:.75 c5:.25 | "
    a = head + "d:1.5 f:.5 d:1 bb4:.75 d5:.25 | c:1.5 f:.5 c:1 a4 | bb:1 d5 g:1 f:.5 d | e:1.5 c#:.5 a4:1 f:.75 a:.25 | "
    a2 = head + "d:1.5 f:.5 bb:1 a:.75 g:.25 | f:1.5 c:.5 a4:1 c5 | bb4:1 d5 c#:.5 e a:1 | d:2 "
    p.play('whistle', shift(line("@.66 r:3 f4:.75 a:.25 | " + a + a2 + "r:2 |", at=12), up=12) + shift(line("@.7 r:3 f4:.75 a:.25 | " + a2 + "r:2 |", at=124), up=12), -25.5, .15, .28)
    p.play('clarinet', line("@.66 " + a2 + "r:2 |", at=48) + line("@.6 " + a2 + "r:2 |", at=128), -26, -.2, .24)
    p.play('trumpet', line("""@.7 d5:.75 d:.25 d:1 a4:2 | c5:.75 c:.25 c:1 g4:2 | bb:.75 bb:.25 bb:1 d5:1 f | e:2 c#:1 f4:.75 a:.25 | """ + a2 + "r:2 |", at=112), -25, .1, .3)
    p.play('horn', line("""@.72 (d4:1 f bb:2 | a:3 f:1) | (g:2 eb | c:3) r:1 | (f:1 bb d5:2 | d:1.5 c:.5 bb4:2) | (eb5:1 d c bb4 | a:2 c#5:1 e) |""", at=80)
           + line("""@.6 r:2 f4:.75 f:.25 f:1 | r:2 e:.75 e:.25 e:1 | r:2 d:.75 d:.25 d:1 | (e:1 g a:2) |""", at=112)
           + line("""@.6 (f4:2 a | g e) | (f:2 a | g e) | (f:2 d | f a) | (g:2 e | f) r |""", at=128), -24.5, -.28, .32)
    p.play('harmonium', tie(line("@.5 d3+a:4 | d+a | d+a | d+a |")), -31, 0, .3, fader=((0, -3), (3.5, 0), (4, -4)))
    p.play('cello', line("""@.5 r:4 | r | d3:.75 d:.25 d:1 a2:1 d3:.5 e | f:.75 f:.25 f:1 e:1 r:1 |"""), -27.5, .2, .28, name='call')
    p.play('cello', line("""@.6 (bb3:2 d4 | c:4) | (bb3:2 g | a:3) r:1 | (d4:2 f | d:2 g) | (g:2 eb | c:2 c#) |""", at=80)
           + line("""@.6 (a3:2 f | g g) | (a:2 c4 | c a3) | (bb:2 f | a:2 c4) | (d:2 g3 | a:4) |""", at=48), -27, .25, .28)
    p.play('accordion', comp(span(v3, 5, 20) + span(v3, 29, 40), [[(1, .45, 1), (3, .45, .95)], [(1, .45, 1), (3, .3, .95), (3.5, .3, .7)]], vel=.6), -27.5, .3, .2, strum=.003)
    p.play('accordion', tie(comp(span(v3, 21, 28), [[(0, 2, 1), (2, 2, 1)]], vel=.5)), -28.5, .2, .3, name='accordion trio')
    p.play('cimbalom', arpeggio(span(v3, 13, 20) + span(v3, 33, 40), [0, 2, 1, 2, 3, 2, 1, 2], .25, .45, 1.5, 1.3), -30, -.38, .2)
    p.play('harp', arpeggio(span(v3, 21, 28), [0, 1, 2, 3, 4, 3, 2, 1], .5, .5, 2), -28.5, -.3, .32)
    march = [[(0, .8, 1, 1.1), (2, .8, 5, .95)], [(0, .8, 1, 1.1), (2, .8, 5, .95), (3, .8, '>', .85)]]
    p.play('bass', riff(h, march, vel=.76), -24.5, 0, .08)
    p.play('bassoon', shift(riff([c for c in h if c.beat < 80 or c.beat >= 112], march, vel=.62), up=12), -28.5, -.1, .18)
    p.play('strings', tie(comp(span(v3, 21, 40), [[(0, 2, 1), (2, 2, 1)]], vel=.42)), -30.5, 0, .32, name='pad', double=True)
    p.play('musicbox', line("""@.45 r:2 d6:.5 f bb f | r:4 | r:2 bb5:.5 eb6 g eb | r:4 | r:2 f6:.5 d bb5 f | r:4 | r:2 eb6:.5 c g5 eb | r:4 |""", at=80), -29, .42, .4)
    roll = "S!.S,S,S.S.S!.S,S,S.S,S, | S!.S,S,S.S.S!S,S,S,S.S.  |"
    p.drums(roll * 10, .25, -28, .12, .2, vel=.56, name='toy snare')
    p.drums("S,.......S,..S,S,... | S,.......S,...S,.S,. |" * 4, .25, -33, .12, .24, at=80, vel=.5, name='snare soft')
    p.drums(roll * 6, .25, -27.5, .12, .2, at=112, vel=.6, name='toy snare')
    p.drums("B.T. | B.TT |" * 10 + "B... | B... |" * 4 + "B.T. | BTBT |" + "BTBT | TTTT |" + "B.T. | B.TT |" * 4, 1, -27, -.05, .22, vel=.64, name='big')
    p.drums("Y... |" + ".... |" * 7 + "Y... |" + ".... |" * 7 + "j... | .... |" * 4 + "Y... |" + ".... |" * 3 + "Y... |" + ".... |" * 7, 1, -37, -.3, .4, at=16, vel=.62, name='brass')
    return p
