"""Battles of the Attic of Stars: a waltz for music box and celesta.
Bars 1-8 introduction, 9-40 the tune twice, 41-56 flute in F major, 57-72 the tune in dialogue, 73-80 slowing down."""
from instruments import CLOCK
from piece import Piece
from score import arpeggio, comp, harmony, line, shift, span, tie, voicings


def compose():
    p = Piece('attic_of_stars', 176, 3, 80, tempo=((0, 168), (9, 176), (216, 176), (240, 165)), eq=[('bell', 1000, -1.5, 1), ('bell', 2600, 2, 1.2)])
    fall = "Dm | Am7 | C7 | Gm7 | Bb | F | Gm7 | A7 |"
    close = "Dm | Am7 | C7 | Gm | F/C | A7/C# | Dm | A7 |"
    h = harmony("Dm | Dm | Gm/D | Gm/D | Dm | C | Bb | A7 |" + fall + close + fall + close
                + "F | C/E | Dm | Am/C | Bb | F/A | Gm7 | C7 | F | C/E | Dm | F/C | Bb | Bbm6 | F/C | A7/C# |"
                + fall + "Dm7 | Gm7 | C7 | FM7 | BbM7 | Eø | A7 | Dm |" + "Bb | Gm7/Bb | Eø/Bb | Eø/Bb | A4 | A7 | A7 | A7 |", 3)
    v3, v4 = voicings(h, 3, 'f3', 'a4'), voicings(h, 4, 'd3', 'f4')

    def part(a, b, v=None):
        return span(v or v3, a, b, 3)

    head = "(f5:.5 a) d6^:1 c | a5:1 (bb:.5 g) e:1 | (e5:.5 g) c6^:1 bb5 | "
    a1 = head + "g5:1 (a:.5 f) d:1 | (d5:.5 f) bb^:1 a | f5:1 (g:.5 e) c:1 | (d5:.5 e) f:1 g | a5:2 r:1 |"
    a2 = head + "g5:1 (a:.5 bb) d6:1 | (c6:.5 bb5) a:1 f | (g5:.5 f) e:2 | d5:2 r:1 | r:3 |"
    # Introduction, and the tune
    p.play('musicbox', line("""@.5 r:3 | r:1 (a5:.5 d6) a5:1 | r:3 | r:1 (bb5:.5 d6) g5:1 | @.6 (f5:.5 a) d6:1 a5 | (e5:.5 g) c6:1 g5 | (d5:.5 f) bb5:1 f | (c#5:.5 e) a5:1 r |""", 3)
           + line("@.7 " + a1 + a2, 3, at=24), -24, .15, .3)
    # The tune again, an octave lower
    p.play('celesta', shift(line("@.74 " + a1 + a2, 3, at=72), up=-12), -22.8, -.12, .24)
    p.play('flute', line("""@.6 (a5:3 | g) | (g:2 bb:1 | f:3) | (f:2 g:1 | a:3) | (bb:2 g:1 | e:2) r:1 | (f:1 a d6 | c:3) | (bb5:2 g:1) | (d6:2 bb5:1) | (a:2 c6:1 | a5:2 g:1) | (f:1 a d6 | a5:2) r:1 |""", 3, at=72),
           -27.5, .22, .34)
    p.play('musicbox', line("""@.42 r:3 | r:2 e6:.5 a5 | r:3 | r:2 d6:.5 g5 | r:3 | r:2 c6:.5 f5 | r:3 | r:1 e6:.5 c# a5:1 | r:3 | r:2 e6:.5 a5 | r:3 | r | r | r | r:1 f6:.5 d a5:1 | r:3 |""", 3, at=72),
           -28, .4, .4, name='glitter')
    # Middle part in F major
    p.play('flute', line("""@.7 (a5:2 c6:1 | g5:2) (a:.5 bb | a:2 f:1 | e:3) | (f:1 bb d6 | c:2 a5:1) | (bb:1 a g | e:2) r:1 |
        (a5:2 c6:1 | g5:2) (c6:.5 d | d:2 c:1 | a5:3) | (d6:1.5 c:.5 bb5:1) | (db6:1.5 c:.5 bb5:1) | (a:2 f:1 | e:2) r:1 |""", 3, at=120), -23.5, .1, .36, name='flute alone')
    p.play('celesta', arpeggio(part(41, 56), [0, 1, 2, 3, 2, 1], .5, .5, 2), -27.5, -.3, .34, name='starlight')
    p.play('musicbox', line("""@.42 r:3 | r:3 | r:3 | r:1 c6:.5 e c:1 | r:3 | r | r | r:1 g5:.5 c6 e:1 | r:3 | r | r | r:1 a5:.5 c6 f:1 | r:3 | r | r | r:2 g5:1 |""", 3, at=120), -27, .4, .45, name='shooting stars')
    # The tune in dialogue between bassoon and music box
    p.play('bassoon', line("""@.74 (f3:.5 a) d4^':1 c' | a3':1 (bb:.5 g) e':1 | r:3 | r:3 | (d3:.5 f) bb^':1 a' | f':1 (g:.5 e) c':1 | r:3 | r:1 a3^':1 a^' |""", 3, at=168)
           + line("@.6 r:1 a3^':1 a^' |", 3, at=69) + line("@.6 r:1 a3^':1 a^' |", 3, at=117), -24.5, -.2, .22)
    p.play('musicbox', line("""@.7 r:3 | r | (e5:.5 g) c6^:1 bb5 | g5:1 (a:.5 f) d:1 | r:3 | r | (d5:.5 e) f:1 g | a5:2 r:1 |
        (f5:.5 a) d6^:1 c | bb5:1 (a:.5 g) f:1 | (e5:.5 g) c6^:1 bb5 | a5:1 (g:.5 f) e:1 | (d5:.5 f) bb^:1 a | g5:1 (f:.5 e) d:1 | (c#5:.5 e) a^:1 g | f5:2 r:1 |""", 3, at=168), -23.5, .15, .3, name='dancer')
    p.play('flute', line("""@.55 (f5:3 | f:2) r:1 | (e:3 | c:2) r:1 | (d:3 | d:2) r:1 | (c#:3 | d:2) r:1 |""", 3, at=192), -26, .3, .34, name='flute below')
    # End, slower and slower
    p.play('musicbox', line("""@.55 (d5:.5 f) bb:2 | r:3 | (e5:.5 g) bb:2 | r:3 | (e5:.5 a) d6:2 | @.45 r:1 (a5:.5 c#6) e:1 | r:2 g5:1 | r:1 e5:1 r:1 |""", 3, at=216), -25.5, .15, .4, name='last turns')
    p.play('armonica', line("""@.5 (f5:3 | f) | (e | e) | (d | c#) | (e | e:2) r:1 |""", 3, at=216), -27, -.2, .45)

    low = "d2:2 f:1 | a:2 e:1 | c:2 e:1 | g:2 d:1 | bb1:2 d2:1 | f:2 c:1 | g:2 f:1 | a1:1 c#2 e |"
    home = "d2:2 f:1 | a:2 e:1 | c:2 e:1 | g:2 bb:1 | c:2 f:1 | c#:2 a1:1 | d2:2 f:1 | a1:1 c#2 e |"
    p.play('bass', line("@.7 d2:3 | r:3 | d:3 | r:3 | d:2 a:1 | c:2 g:1 | bb1:2 f2:1 | a1:1 c#2 e |" + low + home + low + home
        + "f3:2 c:1 | e:2 c:1 | d:2 a2:1 | c3:2 a2:1 | bb:2 f:1 | a:2 f:1 | g:2 d:1 | c:1 e g | f:2 c:1 | e:2 g:1 | d:2 a:1 | c:2 a1:1 | bb:2 d2:1 | bb1:2 db2:1 | c:2 a1:1 | c#2:2 e:1 |"
        + low + "d2:2 f:1 | g:2 d:1 | c:2 e:1 | f:2 c:1 | bb1:2 d2:1 | e:2 bb1:1 | a:2 c#2:1 | d:2 c:1 | bb1:3 | bb | bb | bb | a:2 a:1 | r:1 a:2 | a:3 | a:1 r:2 |", 3), -24, 0, .08)
    p.play('harmonium', tie(line("@.5 d3+a:3 | d+a | d+g | d+g | d+a |", 3)), -30, 0, .3, fader=((0, -2), (4, 0), (5, -4), (80, -4)))
    p.play('glass', line("@.6 r:2 g5+c#6^:1 |", 3, at=45) + line("@.6 r:2 g5+c#6^:1 |", 3, at=93) + line("@.6 r:2 bb5+db6^:1 |", 3, at=159) + line("@.6 r:2 g5+c#6^:1 |", 3, at=189), -27, -.35, .45)
    oom = [[(1, .4, 1), (2, .4, .8)], [(1, .4, .95), (2, .4, .85)], [(1, .4, 1), (2, .4, .8)], [(1, .3, .95), (1.5, .3, .6), (2, .4, .9)]]
    p.play('pizz', comp(part(3, 20) + part(23, 36) + part(39, 40) + part(57, 72), oom, 3, .62)
           + comp(part(21, 22) + part(37, 38), [[(0, .4, 1), (2, .4, 1)], [(1, .4, 1)]], 3, .68) + comp(part(41, 56), [[(1, .4, .8), (2, .4, .7)]], 3, .5)
           + comp(part(73, 80), [[(0, .4, 1), (2, .4, .9)], [(1, .4, 1)]], 3, .55), -26.5, -.3, .22, strum=.004)
    p.play('harp', arpeggio(part(9, 40, v4), [0, 2, 3, 1, 3, 2], .5, .45, 1.2, 1.2) + arpeggio(part(57, 72, v4), [0, 2, 3, 1, 3, 2], .5, .5, 1.2, 1.2), -26.8, .3, .2)
    p.play('strings', tie(comp(part(25, 56) + part(65, 72), [[(0, 3, 1)]], 3, .42)), -31, 0, .32, name='pad', double=True)
    p.play('xylophone', line("""@.5 r:2.5 g5:.5 | bb':1 r:2 | r:2.5 f5:.5 | a':1 r:2 | r:2.5 e5:.5 | g':1 r:2 | r:2.5 e5:.5 | f':1 r:2 |""", 3, at=192), -29, .4, .25)

    p.drums("K.k,.k,. | k.K,.k,. | " * 40, .5, -34.5, .35, .25, vel=.62, name='clock', kit=CLOCK)
    p.drums("k,k,k,k,k,k,k,k,k,k,k,k, | k,k,k,k,k,k,...... |", .25, -36, -.35, .25, vel=.5, name='key', kit=CLOCK)
    turn = "D!.p,pp,p | D!.pp.p | D!.p,pp,p | D!.pp,tt | "
    p.drums("D..... | ...... | D..... | ...... | " + turn, .5, -28.5, .05, .18, vel=.55, name='hand')
    p.drums(turn * 8, .5, -27.5, .05, .16, at=24, vel=.6, eq=[('high', 4200)], name='hand')
    p.drums("D,....t, | D,...t,. | " * 8, .5, -31, .05, .2, at=120, vel=.5, name='hand soft')
    p.drums(turn * 4, .5, -27, .05, .16, at=168, vel=.64, eq=[('high', 4200)], name='hand')
    p.drums("D!...t. | ..t... | D!...t. | ..t... | D,...t,. | ..t,... | D,..... | ...... |", .5, -30, .05, .2, at=216, vel=.5, name='hand last')
    p.drums(("i.. | " + "... | " * 7) * 6, 1, -38, .45, .45, at=24, vel=.5, name='triangle')
    p.drums("x,xx,xx,x | " * 64, .5, -36.5, -.4, .2, at=24, vel=.5, name='shaker')
    return p
