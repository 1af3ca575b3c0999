"""Battles of the Grand Theatre: an overture of four bars, then a tango.
Bars 5-12 accordion, 13-20 fiddle, 21-28 muted trumpet in F major, 29-36 fiddle, 37-44 quiet end."""
from piece import Piece
from score import arpeggio, comp, harmony, line, riff, shift, span, tie, voicings


def compose():
    p = Piece('grand_theatre', 126, 4, 44, eq=[('bell', 3000, -2, 1.5)])
    A, A2 = "Dm | C7 | Bb | A7 | Gm | Dm/F | Eø | A7 |", "Dm | C7 | Bb | A7 | Gm | Dm/A | Eø:2 A7 | Dm:4 |"
    h = harmony("Dm:2 A7 | Dm:4 | Gm:2 Dm/F | A7:4 |" + A + A2 + "F | Gm7 | C7/E | F | Bb/D | Gm/Bb | Eø | A7 |"
                + "Dm | C7 | Bb | A7 | Gm:2 Dm/F | Eø A7 | Bb:4 | Gm:2 A7 |" + "Dm:4 | C7 | Bb | A7 | Bb | Gm/Bb | A4 | A7 |")
    v3, v4 = voicings(h, 3, 'f3', 'a4'), voicings(h, 4, 'd3', 'f4')
    overture = "d5^:1.5 (e:.25 f) e^:1.5 (d:.25 c#) | d^':1 r:3 | bb5^:1.5 (a:.25 g) f^:1.5 (e:.25 d) | e^':1 r:3 |"
    t4 = "r:.5 f4 a d5^:1.5 c:.5 a4 | bb^:1.5 g:.5 e:2 | r:.5 d4 f bb^:1.5 a:.5 f | g^:1.5 f:.5 e:1 c# | "
    a = t4 + "r:.5 g4 bb d5^:1.5 c:.5 bb4 | a^:1.5 f:.5 d:2 | r:.5 g4 bb e5^:1.5 d:.5 bb4 | c#5^:1.5 d:.5 e:1 r |"
    a2 = t4 + "r:.5 g4 bb d5 g^:1 f:.5 e | f^:1 (e:.5 d) a4:2 | r:.5 bb4 e5 g^:1.5 f:.5 e | d^':1 r:3 |"
    grand = shift(line("@.74 " + t4, at=112), up=12) + line("""@.8 bb5^:1.5 (a:.25 g) f^:1.5 (e:.25 d) | g^:1.5 (f:.25 e) c#^:1.5 (d:.25 e) | f^:1.5 (e:.25 d) bb4^:1.5 (c5:.25 d) | (bb4:.5 d5 f g) e^':1 c#' |""", at=128)
    p.play('fiddle', line("@.76 " + overture) + line("@.74 " + a2, at=48) + grand, -24, .15, .24)
    p.play('accordion', shift(line("@.7 " + overture), up=-12) + line("@.74 " + a, at=16), -24, -.12, .22)
    # The muted trumpet answers the accordion, and has the tune of the title screen in the middle part.
    p.play('muted', line("""@.55 r:4 | r:2 (e5:.5 f g:1) | r:4 | r:2 (a4:.5 c#5 e:1) | r:4 | r:2 (f5:.5 e d:1) | r:4 | r:4 |""", at=16)
           + line("""@.7 r:3 (a4:.5 c5 | f5:1.5 e:.5 c:2) | (d:1.5 bb4:.5 g:1) (g:.5 bb | e5:1.5 d:.5 bb4:2) | (c5:1.5 a4:.5 f:1) (bb:.5 d5 | f:1.5 d:.5 bb4:1) (d5:.5 f | g:1.5 f:.5 d:2) | (e:1 g bb:1.5 a:.5 | g:.5 f e:1 c#) r |""", at=76)
           + line("""@.48 r:2 (a4:1 f) | (g:3 c5:1) | r:2 (f4:1 d) | (e:3 a:1) |""", at=112), -24.5, .2, .3)
    p.play('muted', line("""@.6 r:.5 f4 a d5^:1.5 r:1 | r:4 | r:.5 d4 f bb^:1.5 r:1 | r:4 | (d5:2 f) | (d:2 g) | (a:3 f:1 | e:2) r:2 |""", at=144), -25.5, .2, .4, name='from the wings')
    p.play('cello', line("""@.55 (a3:2 f | g:4) | (f:2 d | e:4) | (d:2 g | f:4) | (bb:2 a | f:3) r:1 |""", at=48)
           + line("""@.5 (c4:4 | bb3) | (bb | a) | (f:2 bb | d4:4) | (bb3:4 | a:3) r:1 |""", at=80), -28, -.28, .28)
    beat = [[(0, .35, 1), (1, .35, .7), (2, .35, .95), (3, .35, .75)]] * 3 + [[(0, .3, .9), (.5, .7, 1.1), (1.5, .3, .6), (2, .35, .95), (3, .35, .75)]]
    p.play('pizz', comp(span(v3, 5, 20) + span(v3, 29, 36), beat, vel=.62) + comp(span(v3, 21, 28), [[(1, .4, .8), (2.5, .3, .6), (3, .4, .8)]], vel=.55)
           + arpeggio(span(v3, 2, 2) + span(v3, 4, 4) + span(v3, 37, 44), [0, 2, 1, 2, 0, 2, 1, 2], .5, .55, .7, 1.25), -25.5, .3, .18, strum=.004)
    p.play('accordion', comp(span(v3, 13, 20) + span(v3, 29, 36), beat, vel=.6), -28, -.3, .2, strum=.003, name='accordion chords')
    p.play('cimbalom', arpeggio(span(v4, 5, 20) + span(v4, 29, 36), [0, 2, 3, 1, 3, 2, 3, 1], .25, .45, 1.5, 1.3), -27.5, .38, .18)
    p.play('harp', arpeggio(span(v4, 21, 28), [0, 1, 2, 3, 4, 3, 2, 1], .5, .5, 2), -28, -.35, .32)
    p.play('strings', tie(comp(span(v3, 21, 36), [[(0, 2, 1), (2, 2, 1)]], vel=.42)), -32, 0, .32, name='pad', double=True)
    march = [[(0, 1.3, 1, 1.1), (1.5, .4, 5, .8), (2, .9, 8, .9), (3, .8, 5, .8)], [(0, 1.3, 1, 1.1), (1.5, .4, 5, .8), (2, .9, 8, .9), (3, .45, 5, .8), (3.5, .45, '>', .85)]]
    p.play('bass', line("@.8 d2^:1.5 r:.5 a1^:1.5 r:.5 | d2':1 r:.5 a:.5 d:1 f | g^:1.5 r:.5 f^:1.5 r:.5 | a1':1 r:.5 e2:.5 a1:1 c#2 |") + riff([c for c in h if 16 <= c.beat < 144], march, low='a1', vel=.75)
           + riff([c for c in h if c.beat >= 144], [[(0, 1.3, 1, 1), (1.5, 1.2, 1, .7), (3, .8, 5, .8)]], low='a1', vel=.62), -24, 0, .08)
    p.play('strings', comp(span(v3, 41, 44), [[(i / 4, .24, 1.1 if i % 4 == 0 else .8) for i in range(16)]], vel=.5), -28.5, 0, .3, name='tremolo', double=True, fader=((0, 0), (40, -7), (44, 2)))
    p.play('timpani', line("@.7 d2:1.5 r:.5 a2:1.5 r:.5 | d2:1 r:3 | r:4 | a:1 r:2 a:.5 a |") + line("@.6 r:2 a2:1 d |", at=76) + line("@.6 r:2 a2:.5 a a:1 |", at=108)
           + line("@.7 d2:1 r:3 |", at=112) + line("@.5 a2:.5 a a a a a a a |", at=172), -28, 0, .3)
    brushes = "p!.p,p..p!.p,p..p!.pp, | p!.p,p..p!.p,p..p!.pp | "
    p.drums("........ | ..o.o.o. | ........ | ........ |", .5, -31, -.1, .4, vel=.7, name='three knocks')
    p.drums("........ | p,.p,p,.p,p,. | ........ | p,.p,p,S,S,SS |", .5, -30, .1, .2, vel=.5, name='toy snare')
    p.drums(brushes * 8, .25, -28, .12, .16, at=16, vel=.62, eq=[('high', 5200)], name='brushes')
    p.drums("..b...b. | " * 24, .5, -37, -.2, .22, at=16, vel=.55, name='sweeps')
    p.drums("p,.p,p,.p,p,. | p,.p,p,.p,p,p, | " * 4, .5, -30, .12, .24, at=80, vel=.5, name='brushes soft')
    p.drums(brushes * 4, .25, -27.5, .12, .16, at=112, vel=.64, eq=[('high', 5200)], name='brushes')
    p.drums("p,.p,p,.p,p,. | p,.p,p,.p,p,p, | " * 4, .5, -29.5, .12, .22, at=144, vel=.5, name='brushes last', fader=((0, 0), (36, -3), (44, 3)))
    p.drums("D!..t..D!..t.tD!.t. | D!..t..D!..t.tD!.tt | " * 8, .25, -26.5, -.05, .14, at=16, vel=.62, name='hand')
    p.drums("D!..t..D!..t.tD!.t. | D!..t..D!..t.tD!.tt | " * 4, .25, -26, -.05, .14, at=112, vel=.66, name='hand')
    p.drums("....w,.....w,...w,. | ....w,.....w,..w,w,. | " * 4, .25, -32, .4, .25, at=48, vel=.55, name='knuckles')
    p.drums("....w,.....w,...w,. | ....w,.....w,..w,w,. | " * 4, .25, -31, .4, .25, at=112, vel=.6, name='knuckles')
    p.drums("D,.....D,.....D,... | " * 8, .25, -31, -.05, .18, at=80, vel=.5, name='hand soft')
    p.drums("D,.....D,.....D,... | " * 8, .25, -30, -.05, .18, at=144, vel=.5, name='hand last')
    p.drums("........ | o.o.o... | ........ | o.o.o... |", .5, -32, -.1, .4, at=144, vel=.6, name='three knocks')
    return p
