"""Battles of the Tide Pool: a shanty. The concertina calls, clarinet and bassoon answer. `bpm` counts eighths."""
from piece import Piece
from score import arpeggio, comp, harmony, line, shift, span, swell, tie, voicings


def compose():
    p = Piece('tide_pool', 360, 6, 76, eq=[('bell', 120, -1.5, .7)], fader=((0, 0), (28, 0), (29, -1), (36, -1), (37, 0), (76, 0)))
    A = "F | C | Gm/Bb | C7 | F | Gm | C7 | F |"
    B = "Bb | C | Am | Dm | Gm | C7 | F | F7 | Bb | C | F/A | Dm | Gm | C7 | C74 | C7 |"
    h = harmony("F | F | Bb | C7 |" + A + A + B + "Dm | C | Gm/Bb | C7 | F | Gm | C7 | F |"
                + "Dm7 | Dm | Am | Bb | Gm | Gm | C7 | C7 | Gm | Am | Bb | C7 |" + A + "F | C | Bb | F | Gm | C7 | F | F |" + "Bb | F/A | Gm | C7 |", 6)
    v3, v4 = voicings(h, 3, 'f3', 'a4'), voicings(h, 4, 'c3', 'e4')
    hush = "r:6 | r |"
    call, call2 = "a4:2 c5:1 f:2 f':1 | (e:2 d:1) c:3 |", "a4:2 c5:1 f:2 a:1 | (g:2 f:1) d:3 |"
    crew, crew2 = "d5:2 bb4:1 g:2 a:1 | g:3 r |", "e5:2 f:1 g:2 e:1 | f:3 r |"
    turn, turn2 = "a4:2 c5:1 (f:1 g f) | (e:2 d:1) c:3 |", "a4:2 c5:1 f:2 a:1 | (bb:2 a:1) g:3 |"
    reply, reply2 = "d5:2 bb4:1 g:2 a:1 | (g:2 a:1) bb:3 |", "(g5:2 f:1) e:2 g:1 | f:3 r |"
    last = "a4:2 c5:1 f:2 f':1 | (e:2 d:1) c:3 | d:2 f:1 bb:2 bb':1 | (a:2 g:1) f:3 | g:2 a:1 (bb:1 a g) | e:2 f:1 g:2 e:1 | f:3 c | f:3 r |"
    home = "(d5:2 c:1 bb4:3) | (c5:2 bb4:1 a:3) | (bb:2 a:1 g:3) | g:3 r |"
    p.play('concertina', line("@.7 " + call + hush + call2 + hush + turn + hush + turn2 + hush, 6, at=24)
           + line("@.74 " + call + hush + call2 + hush + last, 6, at=336), -24, -.12, .22)
    answers = line("@.66 " + hush + crew + hush + crew2 + hush + reply + hush + reply2, 6, at=24) + line("@.7 " + hush + crew + hush + crew2, 6, at=336)
    p.play('clarinet', answers + line("@.6 " + home, 6, at=432), -25, .2, .24)
    p.play('bassoon', shift(answers, up=-12), -27, .1, .22, name='crew')
    sail = """@.62 (d5:3 f | e:2 d:1 c:3) | (c:3 e | d:2 c:1 a4:3) | (bb4:3 d5 | c:2 bb4:1 g:2 bb:1) | (a:2 bb:1 c5:2 d:1 | eb:3 c) |"""
    sail2 = """@.68 (d5:3 f | g:2 f:1 e:3) | (f:3 a | a:2 g:1 f:3) | (bb:2 a:1 g:3 | g:2 f:1 e:2 g:1) | (f:2 g:1 f:3 | e:3) r |"""
    p.play('fiddle', line(sail + sail2, 6, at=120) + line("@.6 " + last, 6, at=384), -24.5, -.2, .26)
    p.play('clarinet', line("@.5 (bb4:3 d5 | e:2 d:1 c:3) | (c:3 f | f:2 e:1 d:3) | (g:2 f:1 d:3 | e:2 d:1 c:3) | (c:3 bb4 | c5) r |", 6, at=168), -27.5, .2, .26, name='second voice')
    p.play('whistle', shift(line(sail2, 6, at=168), up=12) + line("""@.5 r:6 | r | f6:3 d | c:3 a5 | bb:3 d6 | bb5:6 | a:3 c6 | a5:3 r |""", 6, at=384), -28, .25, .34)
    p.play('bassoon', shift(line("@.74 " + call + hush + call2 + hush, 6, at=216), up=-12)
           + line("""@.62 d3':2 a2':1 d3':2 f':1 | d':2 a2':1 (d3:1 c# d) | a2':2 c3':1 e':2 c':1 | bb2':2 d3':1 f':2 d':1 | g2':2 bb':1 d3':2 bb2':1 | g':2 d3':1 (g2:1 f# g) | c3':2 g2':1 e':2 g':1 | c':1 r:5 |""", 6, at=264),
           -24, -.05, .2, name='old crab')
    bubble = """r:6 | r:3 f5:.5 a c6 f r:1 | r:6 | r:3 g5:.5 bb c6 e r:1 |"""
    p.play('glockenspiel', line("@.5 " + bubble, 6)
           + shift(line("@.55 " + hush + crew + hush + crew2, 6, at=216), up=12)
           + line("""@.55 a5:3 c6 | f:6 | e:3 c | d:3 bb5 | g:6 | r:3 d5:.5 g bb d6 r:1 | r:6 | r:3 e5:.5 g c6 e r:1 |""", 6, at=264)
           + line("""@.45 r:6 | r | r | r:3 e5:.5 g c6 e r:1 | r:6 | r | r | r:3 f5:.5 a c6 f r:1 |""", 6, at=336)
           + line("""@.45 r:3 f5:.5 bb d6 f r:1 | r:3 f5:.5 a c6 f r:1 | r:3 d5:.5 g bb d6 r:1 | r:3 e5:.5 g c6 e r:1 |""", 6, at=432), -27.5, .38, .36)
    p.play('clarinet', swell(line("""@.62 (bb4:1 d5 g d:3) | (c:1 e a e:3) | (d:1 f bb f:3) | (e:1 g bb g e c) |""", 6, at=312), (312, .8), (336, 1.15)), -25.5, .2, .26, name='wave')
    p.play('guitar', arpeggio(span(v4, 1, 20, 6) + span(v4, 29, 44, 6) + span(v4, 53, 76, 6), [0, 2, 3, 1, 3, 2], 1, .5, 1.8, 1.2), -28.5, -.36, .2)
    p.play('harp', arpeggio(span(v4, 21, 28, 6) + span(v4, 45, 52, 6), [0, 1, 2, 3, 2, 1], 1, .5, 2.4), -28, -.3, .34)
    p.play('pizz', comp(span(v3, 5, 20, 6) + span(v3, 37, 44, 6) + span(v3, 57, 76, 6), [[(2, .6, .8), (5, .6, 1)]], 6, .6), -29, .32, .2, strum=.003)
    p.play('concertina', comp(span(v3, 21, 36, 6), [[(2, .8, .9), (3, .8, .6), (5, .8, 1)]], 6, .55), -29, .2, .22, strum=.003, name='squeeze')
    p.play('strings', tie(comp(span(v3, 29, 36, 6) + span(v3, 53, 56, 6) + span(v3, 65, 72, 6), [[(0, 3, 1), (3, 3, 1)]], 6, .42)), -31, 0, .3, name='pad', double=True)
    deck = "f2:3 c | c:3 g1:2 a:1 | bb:3 g2 | c:3 c:1 d e | f:3 c:2 f:1 | g:3 bb1 | c2:3 e:2 c:1 | f:3 c |"
    p.play('bass', line("@.74 f2:3 c | f:3 c | bb1:3 d2 | c:3 c:1 d e |" + deck + deck.replace("e:2 c:1", "c:3")
                        + "bb1:3 f2 | c:3 g | a1:3 c2 | d:3 a | g:3 bb1 | c2:3 g:2 e:1 | f:3 a | f:3 c | bb1:3 f2 | c:3 e | a1:3 c2 | d:3 f | g:3 d | c:3 e | c:3 g1 | c2:3 c:1 d e |"
                        + "d2:3 a1:2 b:1 |" + deck[9:], 6)
           + line("@.7 g2:3 bb:2 g:1 | a:3 c3:2 a2:1 | bb:3 d3:2 bb2:1 | c3:3 c2:1 d e |" + deck
                  + "f:3 c | c:3 e:2 c:1 | bb1:3 d2 | f:3 c:2 f:1 | g:3 bb1 | c2:3 e:2 c:1 | f:3 a | f:3 c | bb1:3 f2 | a1:3 f2 | g1:3 d2 | c:3 c:1 d e |", 6, at=312), -24.5, 0, .08)
    roll = "G!.gg.g | G.gG.g | G!.gg.g | G.gG!gg |" + "G!.gg.g | G.gG.g | G!.gg.k | G.kGgg |"
    swell4 = "G!..g.. | G..g.g | G..g.g | G.gGgg |"
    p.drums(swell4 + roll * 5, 1, -27.5, .05, .18, vel=.6, name='goatskin')
    p.drums("k..... | ...k.k | " * 4 + "g..g.. | g..g.g | G.gG.g | GggG!G!G! |", 1, -30, .05, .22, at=264, vel=.55, name='claws')
    p.drums(roll * 2 + swell4, 1, -27, .05, .18, at=336, vel=.66, name='goatskin 2')
    p.drums("x.xx.x | " * 44 + "...... |" * 12 + "x.xx.x | " * 20, 1, -36, .4, .2, vel=.5, name='sand')
    p.drums("x.xx,x.x.xx,x. | " * 16, .5, -37, .4, .2, at=336, vel=.5, name='more sand')
    p.drums("b..... | ...... |" * 38, 1, -37, -.4, .35, vel=.6, name='surf')
    return p
