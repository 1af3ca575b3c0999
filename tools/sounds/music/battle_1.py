"""Battles of the Lantern Meadow and of dungeons: cimbalom, hand drum, fiddle and clarinet."""
from piece import Piece
from score import arpeggio, comp, harmony, line, riff, shift, span, tie, voicings


def compose():
    p = Piece('battle_1', 132, 4, 40)
    A = "Dm:4 | C7 | C | Dm | Bb | C | Dm | Gm7:2 A7 |"
    A2 = "Dm:4 | C7 | C | Dm | Bb | C | Gm7:2 C7 | Dm:4 |"
    h = harmony("Dm | Dm | Bb:2 C | Dm:4 |" + A + A2 + "F | C/E | Bb/D | C7 | F/A | Dm | Bb | C | Dm | Dm | Gm/D | A4:2 A7 |" + A2)
    v3, v4 = voicings(h, 3, 'f3', 'a4'), voicings(h, 4, 'd3', 'f4')
    tune = """f4:.5 a d5^:1 c:.5 a4:1.5 | bb^:1 g:.5 e:2.5 | e:.5 g c5^:1 bb4:.5 g:1.5 | a^:1 f:.5 d:2.5 | f:.5 bb d5^:1 f:.5 d:1.5 | """
    a = tune + "(e5:1 d:.5 c:1) g4:.5 c5 e | (f^:1 e:.5 d:1) a4:.5 d5 f | (g^:1 f:.5 d) (e:1 c#:.5 a4) |"
    a2 = tune + "(e5:1 d:.5 c:1) g4:.5 c5 e | (g^:1 f:.5 d:1) (e:.5 g e | d:2) r:2 |"
    p.play('fiddle', line("@.72 " + a, at=16) + line("@.78 " + a2, at=128), -24, -.15, .22)
    p.play('clarinet', line("@.72 " + a2, at=48) + line("@.6 " + a2, at=128)
           + line("""@.5 r:4 | r:2 (g4:.5 bb c5 e) | r:4 | r:2 (f4:.5 a d5 f) | r:4 | r:4 | r | r |""", at=16), -24.5, .18, .22)
    p.play('horn', line("""@.66 (a3:1 c4 f:2 | e:3 c:1 | d:3 bb3:1 | g:2) (g:.5 a bb c4 | a3:1 c4 f a | g:1.5 f:.5 d:2) | (f:1 d bb3 d4 | c:1 d e g) |""", at=80), -24.5, -.3, .34)
    p.play('whistle', line("""@.62 (a5:1 c6 f:2 | e:3 c:1 | d:3 bb5:1 | g:2) (g:.5 a bb c6 | a5:1 c6 f a | g:1.5 f:.5 d:2) | (f:1 d bb5 d6 | c:1 d e g) |""", at=80), -27.5, .25, .34)
    p.play('xylophone', line("""@.6 r:2 f5:.25 a d6 c a5 bb g e | f:.25 a d6 c a5 bb g e f:.5 a r:1 | r:2 g5:.25 bb d6 c bb5 g d bb4 | a:.25 d5 e a d6 c# a5 e a:.5 a6 r:1 |""", at=112)
           + line("""@.5 r:4 | r:3 e5:.25 g bb c6 | r:4 | r:3 d5:.25 f a d6 | r:4 | r:3 g5:.25 c6 e g | r:4 | r:2 d6:.25 c a5 f d:.5 a |""", at=48), -27, .4, .25)
    p.play('cimbalom', arpeggio(span(v4, 1, 20) + span(v4, 29, 40), [0, 3, 2, 3, 1, 3, 2, 3], .25, .5, 1.6, 1.3)
           + arpeggio(span(v4, 21, 28), [0, 1, 2, 3, 2, 1, 2, 3], .5, .5, 2), -27, -.35, .2)
    p.play('pizz', comp(span(v3, 1, 20) + span(v3, 29, 40), [[(.5, .3, .8), (1.5, .3, 1), (2, .3, .7), (3.5, .3, 1)], [(.5, .3, .8), (1.5, .3, 1), (2.5, .3, .8), (3, .3, .9)]], vel=.6),
           -28.5, .32, .22, strum=.003)
    drive = [[(0, .9, 1, 1.1), (1.5, .4, 1, .8), (2, .9, 5, .95), (3, .5, 8, .9), (3.5, .45, '>', .8)], [(0, .9, 1, 1.1), (1.5, .4, 1, .8), (2, .5, 5, .95), (2.5, .5, 8, .8), (3, .5, 5, .9), (3.5, .45, '>', .85)]]
    p.play('bass', riff(h, drive, vel=.75), -24.5, 0, .08)
    p.play('cello', shift(riff(h[-8:], drive, vel=.6), up=12) + line("""@.5 (f3:4 | g) | (f | e:2) (e:.5 f g a) | (c4:4 | a3) | (bb:4 | c4) |""", at=80), -29, -.1, .2)
    p.play('strings', tie(comp(span(v3, 21, 28) + span(v3, 33, 40), [[(0, 2, 1), (2, 2, 1)]], vel=.45)), -30, 0, .3, name='pad', double=True)
    groove = "D!..t..D.S!..t.D.t | D!..t..D.S!..tt,T.T |"
    p.drums(groove * 8, .25, -27, .05, .16, at=16, vel=.62, name='hand')
    p.drums("D!...t,...D.t.t,... | D!...t,...D.t.t,t.t |" * 2 + "D!...t,...D.t.t,... |" * 3 + "S,...S,...S,.S,.S,S,SS! |", .25, -28, .05, .2, at=80, vel=.58, name='hand soft')
    p.drums("D!.....D...D..... | D!.....D...D..... | D!.....D...D..... | D!.....D.T.T.TTTT |", .25, -27.5, .05, .16, vel=.6, name='hand')
    p.drums("T..tT..tw.w,wT.T. | T..tT..tw.w,wTTTT | T..tT..tw.w,wT.T. | S,S,S,S,S,SSSSSSSS!S!S!S! |", .25, -26.5, .05, .18, at=112, vel=.66, name='break')
    p.drums(groove * 4, .25, -27, .05, .16, at=128, vel=.68, name='hand')
    p.drums("c.c,cc.c,c" * 80, .25, -35, -.4, .14, vel=.5, name='paper')
    p.drums("j... | .... |" * 4 + "Y... | .... | .... | .... | Y... |", 1, -36, .4, .3, at=80, vel=.6, name='jingle')
    p.drums("Y... |" + ".... |" * 7 + "Y... |", 1, -37, -.3, .4, at=16, vel=.6, name='brass')
    return p
