"""The home screen: a slow waltz with the accordion.
Bars 1-40 are the waltz, 41-56 an interlude in C major, 57-64 music box and cello alone, 65-80 the waltz again."""
from piece import Piece
from score import arpeggio, comp, harmony, line, span, tie, voicings


def compose():
    p = Piece('menu', 96, 3, 80, rubato=.03, fader=((0, 0), (40, 0), (56, 0), (57, -3), (64, -2.5), (72, .8), (79, .5), (80, 0)))
    h = harmony("""G | Bm7 | C | Cm6 | G/B | E7 | Am7 | D7 |
        G | Bm7 | C | Cm6 | G/D | D7 | G | G6 |
        Em | B7/D# | G/D | C#ø | CM7 | G/B | A7 | D7 |
        Em | B7/D# | G/D | C#ø | C | Cm6 | G/D | D7 |
        G | Bm7 | C | Cm6 | G/D | D7 | G | G7 |
        C | G/B | Am7 | Em7 | F | C/E | Dm7 | G7 |
        C | G/B | Am7 | C7/G | F | Fm6 | C/G | G7 |
        Am | E7/G# | C/G | D7/F# | F | Em7 | Dm7 | E7 |
        Am7 | D7 | Bm7 | E7 | CM7 | Cm6 | G/D | D7 |
        G | Bm7 | C | Cm6 | G/D | D7 | G | G6 |""", 3)
    v3 = voicings(h, 3, 'f3', 'a4')

    a = """@.62 (g5:2 f#:1 | d:3) | (e:2 c:1 | a4:3) | (b:1 d5 g | f#:1 e d) | (c:1.5 b4:.5 a:1 | f#:2) (b:.5 d5 |"""
    a2 = """g5:2 f#:1 | d:1.5 e:.5 d:.5 b4) | (e5:2 c:1 | a4:1 eb5 c) | (b4:1.5 c5:.5 d:1 | e:1 f# a | g:3) | r:3 |"""
    p.play('accordion', line(a + a2, 3) + line("""@.66 (g5:2 f#:1 | f#:1 a d#) | (d:2 b4:1 | e5:1.5 d:.5 b4:1) | (c5:1 e g |
        a:1.5 g:.5 eb:1) | (d:2 b4:1 | a:2) r:1 |""", 3, at=72)
        + line("""@.5 (b4:3 | f#:3) | (g:3 | eb:3) | (g:3 | f#:2 a:1 | b:3) | r:3 |""", 3, at=96), -23.5, -.08, .26, eq=[('bell', 700, 1, 1)])
    p.play('clarinet', line("""@.42 r:3 | r:1 (f#4 b | g:3) | r:1 (c5 eb | d:3) | r:1 (g#4 b | c5:3 | a4:2) r:1 |
        r:3 | r:1 (f#4 b | g:3) | r:1 (g4 c5 | b4:3) | r:1 (c5 a4 | b:1 a g | e:2) r:1 |""", 3)
        + line("""@.66 (e5:2 f#:1 | f#:1.5 e:.5 d#:1) | (e:1 b4:2 | b:1 a g) | (g:1 b e5 | d:2 b4:1) | (c#5:1 e g | f#:2 e:1) |
        @.5 (b4:2 a:1 | a:1 b f#) | (b:2 g:1 | g:1.5 a:.5 b:1) | (e:1 g b | c5:1.5 b4:.5 a:1) | (b:2 g:1 | f#:2) r:1 |""", 3, at=48),
        -24.5, .2, .28)
    p.play('musicbox', line("""@.5 r:2 b5:.5 d6 | g:2 f#:1 | d:3 | e:2 c:1 | a5:3 | b:1 d6 g | f#:1.5 e:.5 a:1 | g:3 | r:2 b5:.5 d6 |""", 3, at=93)[:-2]
        + line("""@.36 r:1.5 b5:.5 d6 g | r:3 | r:1.5 g5:.5 c6 e | r:3 | r | r:1.5 a5:.5 c6 f# | r:3 | r |""", 3, at=24)
        + line("@.36 r:1 d6:.5 b5 g d |", 3, at=45), -26.5, .3, .4)
    low = line("""@.68 g2:2 d:1 | b1:2 f#2:1 | c:2 g:1 | c:2 g:1 | b1:2 g2:1 | e:2 b:1 | a:1 g e | d:1 e f# |
        g:2 d:1 | b1:2 f#2:1 | c:2 g:1 | eb:2 c:1 | d:2 g:1 | d:1 e f# | g:2 d:1 | g:1 f# g |
        e:2 b:1 | d#:2 b1:1 | d2:2 g:1 | c#:2 g:1 | c:2 g:1 | b1:2 d2:1 | a1:1 c#2 e | d:1 c b1 |
        e2:2 b:1 | d#:2 b1:1 | d2:2 g:1 | c#:2 e:1 | c:2 g:1 | c:1 d eb | d:2 g:1 | d:1 e f# |
        g:2 d:1 | b1:2 f#2:1 | c:2 g:1 | eb:2 c:1 | d:2 g:1 | d:1 e f# | g:2 d:1 | g:1 b a |""", 3)
    p.play('bass', low, -25.5, 0, .12)
    p.play('guitar', comp(span(v3, 1, 56, 3) + span(v3, 65, 80, 3), [[(1, .7, 1), (2, .6, .8)], [(1, .7, .95), (2, .6, .75)]], 3, .5), -28, -.35, .22, delay=.014, strum=.014)
    p.play('cello', line("""@.5 (d4:3 | d) | (e | eb) | (d | c) | (b3 | b) |""", 3, at=24)
           + line("""@.5 (b3:3 | b) | (d4 | c#) | (e | eb) | (d | c) |""", 3, at=72), -29, .35, .3)
    p.play('strings', tie(comp(span(v3, 17, 40, 3) + span(v3, 65, 80, 3), [[(0, 3, 1)]], 3, .4)), -32, 0, .35, name='pad', double=True,
           fader=((16, -4), (18, 0), (38, 0), (40, -5), (63, -5), (70, 1), (78, 1), (80, -5)))
    p.drums("b.p.p. | b.p,.pp, | " * 28 + "...... | " * 8 + "b.p.p. | b.p,.pp, | " * 8, .5, -34, .12, .22, vel=.5, name='brushes')
    p.drums("...... ...... ...... ....i." * 10, .5, -42, .45, .5, vel=.4, name='triangle')
    # Bars 41 to 56, in C major
    c1 = """@.6 (e5:2 g:1 | d:3) | (c:1 e a | g:2 b4:1) | (a:1 c5 f | e:2 c:1) | (d:1 f a | g:2) (e:.5 g |"""
    c2 = """c6:2 b5:1 | g:3) | (a:2 e:1 | e:1 c5 bb4) | (a:1 c5 f | ab:2 f:1) | (e:1.5 d:.5 c:1 | b4:2) r:1 |"""
    p.play('whistle', line(c1 + c2, 3, at=120), -25, .12, .3)
    p.play('clarinet', line("""@.5 (g4:3 | g) | (e | d:2 e:1) | (f:3 | g) | (f:2 a:1 | b:3) | (c5:2 g4:1 | b:1 a g) | (e:1 g c5 | bb4:3) | (a:3 | ab) | (g:3 | f:2) r:1 |""", 3, at=120), -27, -.22, .28, name='low clarinet')
    p.play('harp', arpeggio(span(v3, 41, 56, 3), [0, 1, 2, 3, 2, 1], .5, .5, 2.2), -28.5, -.32, .32)
    # Bars 57 to 64
    p.play('musicbox', line("""@.5 r:1 e5 a | b:2 g#:1 | c6:1 g5 e | a:2 f#:1 | c6:1 a5 f | g:2 e:1 | f:1 a d6 | b5:3 |""", 3, at=168), -24.5, .2, .45, name='tine')
    p.play('cello', line("""@.55 (a3:3 | g#) | (g | f#) | (f | e) | (d:2 f:1 | e:3) |""", 3, at=168), -25.5, -.15, .34, name='alone')
    p.play('armonica', tie(comp(span(v3, 57, 64, 3), [[(0, 3, 1)]], 3, .4)), -31, .1, .45)
    # Bars 65 to 80
    p.play('clarinet', line("""@.56 (c5:1 e g | f#:2 a:1) | (f#:1 d b4 | d5:2 b4:1) | (e5:1 g b | a:1.5 g:.5 eb:1) | (d:1 g b | a:2) r:1 |""", 3, at=192), -24, .18, .28, name='home')
    p.play('cello', line("""@.5 (a3:3 | c4) | (b3 | g#) | (g | eb) | (d | c4:2) r:1 |""", 3, at=192), -28.5, .3, .3, name='home low')
    p.play('accordion', line("@.66 " + a2.replace('g5:2', '(g5:2', 1), 3, at=216), -23.5, -.08, .26, name='last round')
    p.play('fiddle', line("""@.5 (b4:2 a:1 | f#:3) | (g:2 e:1 | eb:1 a g) | (g:1.5 a:.5 b:1 | c5:1 c a4 | b:3) | r:3 |""", 3, at=216), -26.5, .25, .3, name='second round')
    p.play('musicbox', line("""@.36 r:1.5 b5:.5 d6 g | r:3 | r:1.5 g5:.5 c6 e | r:3 | r | r | r:1.5 b5:.5 d6 g | r:3 |""", 3, at=216), -28, .35, .4, name='sparks')
    lane = line("""@.66 c2:2 g:1 | b1:2 g2:1 | a1:2 e2:1 | e:2 b:1 | f:2 c:1 | e:2 c:1 | d:2 a:1 | g:1 f d | c:2 g:1 | b1:2 g2:1 | a:2 e:1 | g:2 c:1 | f:2 c:1 | f:2 ab:1 | g:2 e:1 | g:1 a b |""", 3, at=120)
    lane += line("""@.6 a1:1 c2 e | d:2 a:1 | b:2 f#:1 | e:2 b:1 | c:2 g:1 | c:2 eb:1 | d:2 g:1 | d:1 e f# |
        @.68 g:2 d:1 | b1:2 f#2:1 | c:2 g:1 | eb:2 c:1 | d:2 g:1 | d:1 e f# | g:2 d:1 | g:1 b a |""", 3, at=192)
    p.play('bass', lane, -25.5, 0, .12, name='bass 2')
    return p
