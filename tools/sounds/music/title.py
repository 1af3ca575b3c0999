"""The title screen: a music box alone, then the whole orchestra."""
from piece import Piece
from score import arpeggio, comp, harmony, line, shift, span, swell, tie, voicings


def compose():
    p = Piece('title', 80, 4, 24, rubato=.022, fader=((0, -4), (3.5, -3), (4, -.5), (12, 0), (17, 0), (18, 1.5), (22, 2.5), (23, 1), (24, -4)))
    h = harmony("""D5 | DM7 | G/D:2 Em7/D | A4:4 |
        D | GM7:2 Em7 | Bm7:4 | Em7:2 A7 | D/F#:4 | G | Em7:2 A7 | Bm:4 |
        G | Gm6 | D/F# | Fo7 | Em7 | A74:2 A |
        D:2 A/C# | G/B A | G D/F# | Em7 A7 | Bb C | D A74 |""")
    v4 = voicings(h[1:], 4, 'd3', 'f#4')                  # the first chord has only two notes
    v3 = voicings(h, 3, 'a3', 'a4')

    box = line("""@.5 r:3 (f#5:.5 a | d6:1.5 c#:.5 a5:2 | b:1.5 g:.5 e:2) | r:1 @.35 e6:.5 g b:1 a |
        r:4 | r:3 @.4 b5:.5 d6 | r:4 | r:2.5 @.35 g5:.5 c#6 e | r:4 | r:2.5 @.4 d6:.5 b5 g | r:4 | r:1 @.4 f#5:.5 b d6 f# b5 f# |""")
    box += swell(arpeggio(span(voicings(h[1:], 3, 'b4', 'b5'), 13, 18), [0, 1, 2, 3, 2, 1], .5, .42), (48, .8), (72, 1.1))
    box += line("""@.6 d6:1.5 c#:.5 a5:2 | b:1.5 g:.5 e:1 f#:.5 a | d6:1.5 e:.5 f#:1 a | g:1.5 f#:.5 e:1 c# | d:2 e | f#:1 d:.5 a5:.5 r:2 |""", at=72)
    p.play('musicbox', box, -27, .15, .42, fader=((0, 1), (4, 1), (5, -1), (24, -1)))

    tune = line("""@.62 r:3 (f#4:.5 a | d5:1.5 c#:.5 a4:2) | (b:1.5 g:.5 e:1) (f#:.5 a | d5:1 e f#:2) | (g:1.5 f#:.5 e:1) @.68 (f#4:.5 a |
        d5:1.5 c#:.5 a4:2) | (b:1.5 g:.5 d5:2) | @.74 (e:1 f#:.5 g a:1 c# | d:3) r:1 |""", at=12)
    p.play('clarinet', tune, -23, -.12, .28, delay=.008)

    low = line("""@.7 (b3:1 d4 g:1.5 f#:.5) | (e:1.5 d:.5 bb3:2) | (a:1 d4 f#:1.5 e:.5) | (d:1.5 b3:.5 g#:2) |
        (g:1 b e4 g) | (a:1.5 g:.5 e:1) r |""", at=48)
    mid = line("""@.4 r:4 | r | r | r | (f#3:2 a | g d4) | (g3:2 g | f#:3) r:1 |""", at=16)
    p.play('cello', mid + low, -23.5, .22, .3, fader=((4, -3), (11.8, -3), (12, 0), (24, 0)))

    top = line("""@.75 r:3 (f#4:.5 a | d5:1.5 c#:.5 a4:2) | (b:1.5 g:.5 e:1) (f#:.5 a | d5:1.5 e:.5 f#:1 a) | (g:1.5 f#:.5 e:1 c#) | @.85 (d:2 e | f#:2) r:2 |""", at=68)
    p.play('strings', top + shift([n for n in top if n.beat >= 88], up=-12), -23.5, 0, .34, double=True)
    p.play('horn', line("""@.6 (f#4:2 e | d c#) | (b3 d4 | e:1.5 d:.5 e:1 g) | @.72 (f:2 e:1 g | a:2) r:2 |""", at=72), -27, -.3, .4)

    p.play('harp', arpeggio(span(v4, 5, 12), [0, 1, 2, 3, 4, 3, 2, 1], .5, .5, 3)
           + arpeggio(span(v4, 19, 24), [0, 1, 2, 3, 4, 5, 4, 2], .5, .66, 3)
           + line("@.38 d3:.25 a d4 e f# a d5 e f# a d6:1.5 | ", 4)
           + line("@.4 r:2 a3:.25 d4 e g a d5 e g |", at=12), -26.5, -.28, .32)
    p.play('armonica', tie(comp(span(v3, 1, 4) + span(v3, 13, 18), [[(0, 2, 1), (2, 2, 1)]], vel=.5)), -29, .1, .45)
    p.play('strings', tie(comp(span(v3, 9, 12) + span(v3, 19, 24), [[(0, 2, 1), (2, 2, 1)]], vel=.4)),
           -30.5, 0, .35, name='pad', double=True)
    deep = line("""@.6 d2:4 | d | d | a1 | d2 | g:2 e | b1:4 | e2:2 a1 | f#2:4 | g | e:2 a1 | b:4 |
        g2 | g | f# | f | e | a1:2 a | @.75 d2 c# | b1 a | g2 f# | e a1 | bb c2 | d a1 |""")
    p.play('bass', [n for n in deep if n.beat >= 16], -26, 0, .12)
    p.play('cello', tie([n for n in deep if n.beat < 16]) + shift([n for n in deep if n.beat >= 72], soft=.8), -29.5, .1, .25, name='pedal')
    p.drums("o.o.o...", .5, -33, -.1, .5, vel=.6, name='three knocks')
    p.drums("Z.......", 1, -37, .3, .4, at=14, name='swell')
    p.drums("Z.......", 1, -35, .3, .4, at=70, name='swell')
    p.drums("B...D... | B...D... | B...D.D. | B.T.B.T. | B.T!.T!.T!T! | B!....... |", .5, -29, 0, .3, at=72, name='skins', vel=.55,
            fader=((18, -2), (22, 1), (24, 0)))
    p.drums("i...............i...............", 1, -38, .4, .5, at=16, name='triangle')
    p.drums("i.......i.......i.......", 1, -36, .4, .5, at=72, name='triangle')
    return p
