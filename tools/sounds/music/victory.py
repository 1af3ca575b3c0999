"""The fanfare after a victory: all eight notes of the theme and, at last, the tonic."""
from piece import Piece
from score import comp, harmony, line, voicings


def compose():
    p = Piece('victory', 138, 4, 4, loop=False, tail=1.05, loudness=-19.5)
    h = harmony("D:2 A/C# | G/B:1 Em7 A:2 | Bb C | D:4 |")
    v3 = voicings(h, 3, 'd4', 'f#5')
    p.play('trumpet', line("@.8 f#4:.5' a' d5^:1 (c#:.5 a4:.5) a':.5 a' | b^:.5 g e:1 (a4:1/3 c#5 e) a4^:1 | @.85 d5:1.5 d:.5 e:1.5 e:.5 | @.95 f#^:4 |"), -23, -.1, .32, looseness=.6)
    p.play('trumpet', line("@.74 d4:.5' f#' a^:1 (e:.5 e) e':.5 e' | d^:.5 d b3:1 (e4:1/3 a c#5) e4^:1 | bb4:1.5 bb:.5 c5:1.5 c:.5 | @.85 d^:4 |"), -25.5, .25, .32, name='trumpet 2', looseness=.6)
    p.play('horn', line("@.78 a3:1 d4 c# c# | b3 b a c#4 | f:2 g | a:4 |"), -25, -.3, .34)
    p.play('strings', comp(v3, [[(0, 2, 1), (2, 2, 1)], [(0, 1, 1), (1, 1, 1), (2, 2, 1)], [(0, 2, 1), (2, 2, 1)], [(0, 3.9, 1.1)]], vel=.7), -27.5, 0, .35, double=True)
    p.play('bass', line("@.8 d2:2 c# | b1:1 e2 a1:2 | bb c2 | d:4 |"), -25, 0, .12)
    p.play('harp', line("@.6 r:4 | r | bb2:.25 d3 f bb d4 f bb d5 c3 e g c4 e g c5 e | d3:.25 f# a d4 f# a d5 f# a d6:1.75 |"), -26.5, -.3, .35)
    p.play('musicbox', line("@.6 r:4 | r | r | f#5:.5 a d6:.75 c#:.25 d:2 |"), -26, .3, .45)
    p.play('glass', line("@.6 r:4 | r | r | d5+f#+a+d6:4 |"), -27, .1, .5, strum=.03)
    p.play('bells', line("@.7 r:4 | r | r | d4:4 |"), -28, -.35, .5)
    p.drums("T!.T.T.T.T!.S.S.S. | T!.S.S.S.S,S,SSSSSS | B!...T.T.B!...TTTT | B!............... |", .25, -26, 0, .3, vel=.7)
    p.drums("Y... | .... | .... | Y!... |", 1, -31, -.2, .4, vel=.8, name='brass')
    return p
