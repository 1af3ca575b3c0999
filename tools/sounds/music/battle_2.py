"""Battles of the Ember Bazaar and of dungeons: a tarantella. `bpm` counts eighths."""
from piece import Piece
from score import arpeggio, comp, harmony, line, riff, span, swell, tie, voicings


def compose():
    p = Piece('battle_2', 420, 6, 80)
    A = "Dm | C7 | Dm | Am | Gm | C | Dm | A |"
    A2 = "Dm | C7 | Dm | Am | Gm | C7 | Gm:3 A | Dm:6 |"
    B = "F | F | Bb | Bb | C | C7 | F | C | F | F | Bb | Bb | Gm | C7 | F | F:3 A7 |"
    C = "Dm:6 | Dm | F/A | Am | Gm | C7 | A4 | A7 | Dm | C | Bb | Am | Gm | F | Eø | A7 |"
    D = "Dm/F | F | Bb | C | Am | Gm | C7 | A7 | Dm/F | F | Bb | C | F | Gm | Eø | A7 |"
    h = harmony(A + A2 + B + C + A + A2 + D, 6)
    v3, v4 = voicings(h, 3, 'f3', 'a4'), voicings(h, 4, 'd3', 'f4')
    head = "(f4:1 a d5) c:2 a4:1 | bb:2 g:1 e:3 | (f:1 a d5) f:2 e:1 | e:2 c:1 a4:3 | "
    a = head + "(g4:1 bb d5) g:2 f:1 | e:2 c:1 (g4:1 c5 e) | (f:1 e d) (a4 d5 f) | e:2 c#:1 a4:3 | "
    a2 = head + "(g4:1 bb d5) g:2 a:1 | (bb:1 a g) e:2 c:1 | (bb4:1 d5 g) (e c# a4) | d5:3 r:3 | "
    b = """c5':2 a4':1 c5':2 f':1 | (a:3 g:1 f c) | d':2 bb4':1 d5':2 f':1 | (bb:3 a:1 g f) | e':2 c':1 e':2 g':1 | bb':2 g':1 e':2 c':1 | (a5:1 g f) (c f a) | g:3 r:3 |
        c5':2 a4':1 c5':2 f':1 | (a:3 g:1 f c) | d':2 bb4':1 d5':2 f':1 | (bb:3 a:1 g f) | (g:1 f d) (bb4 d5 g) | (e:1 g bb) (a g e) | f:2 c:1 a4:2 c5:1 | f:3 (e:1 c# a4) |"""
    runs = """(d5:1 e f) (a f d) | (c e g) (c6 g5 e) | (bb4 d5 f) (bb f d) | (a4 c5 e) (a e c) | (g4 bb d5) (g d bb4) | (f4 a c5) (f c a4) | (e4 g bb) (d5 bb4 g) | (a c#5 e) (g e c#) |"""
    whirl = """(f5:1 a f) (d f a) | (a f c) (f a c6) | (bb5 f d) (f bb d6) | (c g5 e) (g c6 g5) | (a e c) (e a e) | (bb g d) (g bb g) | (g e c) (e g bb) | (a e c#) (e a e) |
        (f5:1 a f) (d f a) | (a f c) (f a c6) | (bb5 f d) (f bb d6) | (c g5 e) (g c6 g5) | (a f c) (f a f) | (bb g d) (g bb g) | (g e d) (bb4 d5 e) | (c#5 e g) (e c# a4) |"""
    p.play('clarinet', line("@.7 " + a + a2, 6) + swell(line("@.6 " + runs, 6, at=240), (240, .75), (288, 1.25)) + line("@.72 " + a + a2, 6, at=288), -24, -.15, .22)
    p.play('fiddle', line("@.72 " + a + a2, 6, at=288) + line("@.6 " + whirl, 6, at=384), -25, .2, .24)
    p.play('fiddle', line("""@.6 (f4:6 | e | a | c | bb | c5 | a4 | c#5) | (f4:6 | e | a | c5 | bb4 | bb) | (g:3 e) | (f:3) r:3 |""", 6), -29.5, .3, .3, name='second fiddle')
    p.play('xylophone', line("@.66 " + b, 6, at=96) + line("@.5 " + whirl, 6, at=384) + line("""@.5 r:6 | r | r | r:3 e5:1 a c6 | r:6 | r | r | r:3 a5:1 c#6 e | r:6 | r | r | r:3 e5:1 a c6 | r:6 | r | r | r:3 d6:1 a5 d |""", 6, at=288), -25.5, .3, .22,
           fader=((0, 0), (15.5, 0), (16, 2.5), (32, 2.5), (32.5, 0), (80, 0)))
    p.play('bassoon', line("""@.62 r:6 | r:3 (c4:1 a3 f) | r:6 | r:3 (d4:1 bb3 f) | r:6 | r:3 (c3:1 e g) | r:6 | r:3 (c4:1 g3 e) | r:6 | r:3 (c4:1 a3 f) | r:6 | r:3 (d4:1 bb3 f) | r:6 | r:3 (c3:1 e g) | r:6 | r:6 |""", 6, at=96)
           + line("""@.74 (f3:3 a | d4:4 c:2 | a3:6) | r:6 | (bb:4 g:2 | e:6) | r:6 | r:3 (e:1 g a) |""", 6, at=192), -24, -.2, .22)
    p.play('horn', line("""@.74 (f4:6 | a | d5 | c | a4 | bb | g | e) | (f4:6 | a | d5 | c | a4 | bb | g:3 bb) | (a:3 e) |""", 6, at=384), -24.5, -.25, .32)
    p.play('musicbox', line("""@.45 r:6 | r | r | (e6:1 d c a5:3) | r:6 | r | (d6:1 e d a5:3) | r:6 |""", 6, at=192), -27, .4, .4)
    p.play('accordion', comp(span(v3, 1, 32, 6) + span(v3, 49, 80, 6), [[(2, .8, .85), (3, .6, .6), (5, .8, 1)]], 6, .6), -28.5, .25, .2, strum=.003)
    p.play('pizz', comp(v3, [[(2, .7, .8), (5, .7, 1)]], 6, .6), -29, -.32, .2, strum=.003)
    p.play('cimbalom', arpeggio(span(v4, 49, 80, 6), [0, 2, 3, 1, 3, 2], 1, .5, 1.6, 1.25), -28.5, -.4, .2)
    step = [[(0, 2.2, 1, 1.1), (3, 2.2, 5, .95)], [(0, 2.2, 1, 1.1), (3, 1.6, 5, .95), (5, .9, '>', .8)]]
    p.play('bass', riff(h, step, 6, vel=.74), -24.5, 0, .08)
    p.play('strings', tie(comp(span(v3, 41, 80, 6), [[(0, 3, 1), (3, 3, 1)]], 6, .42)), -31, 0, .3, name='pad', double=True, fader=((40, -6), (48, 0)))
    full = "D!.tD.t | D!.tS!tt | "
    p.drums(full * 16, 1, -27.5, .05, .16, vel=.6, name='hand')
    p.drums("w..W.. | w..W.w | " * 4 + "D..D.. | D..D.t | D..D.t | D.tD.t | D.tD.t | D.tDtt | DttDtt | T!T!T!T!T!T! |", 1, -29, .05, .2, at=192, vel=.58, name='tiptoe', fader=((32, -4), (40, -2), (47, 1)))
    p.drums(full * 16, 1, -27, .05, .16, at=288, vel=.66, name='hand')
    p.drums("xxxxxx | xxxxxj, | " * 16 + "...... |" * 16 + "xxxxxx | xxxxxj, | " * 16, 1, -35, .4, .2, vel=.5, name='shaker')
    p.drums("w..... | ...w.w | " * 8, 1, -32, -.45, .25, at=96, vel=.55, name='knees')
    p.drums("Y..... |" + "...... |" * 15 + "Y..... |" + "...... |" * 15, 1, -38, -.3, .4, at=288, vel=.6, name='brass')
    return p
