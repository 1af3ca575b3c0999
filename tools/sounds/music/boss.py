"""The last wave of a mission: horns over a low ostinato."""
from piece import Piece
from score import comp, harmony, line, Note, shift, span, swell, tie, voicings


def compose():
    p = Piece('boss', 102, 4, 32)
    A = "Dm | A/C# | Gm/Bb | Eø | Dm/F | Ab | Gm | A7b9 |"
    h = harmony("Dm | Dm | Dm | Dm |" + A + "Dm | Dm | Bbm | Bbm | F#m | F#m | A7b9 | A7b9 |" + "Dm | A/C# | Gm/Bb | Eø |" + A)
    v3 = voicings(h, 3, 'd4', 'f5')
    low3 = voicings(h, 3, 'd3', 'f4')

    def ostinato(chords, vel=.7):
        out = []
        for c in chords:
            root = 36 + c.bass % 12
            root = root if root >= 37 else root + 12
            minor = c.name.startswith(('Dm', 'Gm', 'Bbm', 'F#m', 'Eø'))
            steps = [0, 0, 1, 0, 3, 0, 1, 0] if minor and c.bass == c.root else [0, 0, 12, 0, 7, 0, 12, 7]
            for i, s in enumerate(steps[:int(c.beats * 2)]):
                if s not in (0, 12, 1) and (root + s) % 12 not in c.tones:
                    s = next((k for k in (6, 8, 3, 4) if (root + k) % 12 in c.tones), 0)
                out.append(Note(c.beat + i * .5, .34, root + s, vel * (1.2 if i in (0, 4) else .85), False))
        return out

    p.play('cello', swell(ostinato([c for c in h if 8 <= c.beat < 80 or c.beat >= 96]), (8, .5), (16, 1), (48, .85), (72, 1), (96, 1.1)), -25, .12, .2)
    p.play('bass', ostinato([c for c in h if 8 <= c.beat < 80 or c.beat >= 96]), -26.5, -.05, .1)
    tune = "@.8 (f4:1 a d5:2 | c#:3 a4:1) | (bb:2 g | e:3) r:1 | (a:1 d5 f:2 | eb:3 c:1) | (d:1.5 bb4:.5 g:1 bb | g:1 c#5 e g) | "
    p.play('horn', line(tune, at=16) + line(tune, at=96), -23.5, -.2, .34)
    p.play('horn', line("""@.7 (d4:2 f | e:4) | (d:2 d | bb3:3) r:1 | (f4:2 a | ab:4) | (g:2 d | e:2 g:1 bb) |""", at=96), -26.5, .25, .34, name='horn 2')
    p.play('trumpet', line("""@.72 r:4 | r:2 (e4:.5 a c#5 e) | r:4 | r:1 (e4:.5 g bb d5:1.5) | r:4 | r:2 (c5:.5 eb ab:1) | r:4 | (g4:1 c#5 e:2) |""", at=96), -27, .3, .34)
    p.play('choir', tie(comp(span(v3, 13, 20) + span(v3, 25, 32), [[(0, 2, 1), (2, 2, 1)]], vel=.62)), -25.5, 0, .45, double=True, fader=((12, -3), (16, 0), (20, 2), (24, 0), (32, 0)))
    p.play('armonica', line("""@.6 (a5:4 | f:2 d) | (f:4 | db:2 bb4) | (c#5:4 | a:2 f#) | (g:2 e | c#:2 bb4) |""", at=48)
           + tie(line("@.4 d5:4 | d | d | d |")), -24, .2, .5)
    p.play('fiddle', shift(line("""@.5 (a5:4 | f:2 d) | (f:4 | db:2 bb4) | (c#5:4 | a:2 f#) | (g:2 e | c#:2 bb4) |""", at=48), up=-12), -28, -.25, .35)
    p.play('musicbox', line("""@.5 r:4 | r:2 f5:1 a | d6:1.5 c#:.5 a5:2 | r:4 |""") + line("""@.62 f5:1 a d6:2 | c#:3 a5:1 | bb:2 g | e:4 |""", at=80), -25.5, .25, .5, looseness=2.2)
    p.play('harmonium', tie(comp(span(low3, 1, 4) + span(low3, 21, 24), [[(0, 4, 1)]], vel=.5)), -30, 0, .35, fader=((0, -4), (4, 0), (20, -2), (24, 0), (32, 0)))
    p.play('strings', [n for c, v in span(low3, 17, 20) + span(low3, 25, 32) for i in range(int(c.beats * 4)) for n in
                       [Note(c.beat + i * .25, .24, m + 12, .5 + .05 * (i % 4 == 0), False) for m in v[1:]]],
           -29, 0, .3, name='tremolo', double=True, fader=((16, -7), (20, 1), (24, 0), (32, 0)))
    p.play('bells', line("""@.6 d4:4 | r | r | r | d:4 | r | r | r |""", at=16) + line("""@.7 d4:4 | r | r | r | d:4 | ab3 | r | e4 |""", at=96) + line("@.5 d4:4 |"), -29, .35, .5)
    p.drums("B!...B,........... |" * 3 + "B!...B,....T,.T.TTT |", .25, -28, 0, .3, vel=.6, name='heart')
    war = "B!.....B.T!...T.T. | B!..B..B.T!...TTT. |"
    p.drums(war * 4 + "B!.......T!....... | B!.......T!...T.T. |" * 3 + "B!...T...B!...T... | B!.T.T.T.B!T!T!T!T!T!T!T! |", .25, -24.5, 0, .26, at=16, vel=.72, name='war drums')
    p.drums("B,...B,........... |" * 3 + "B,...B,....T,.T.T!T!T! |", .25, -30, 0, .3, at=80, vel=.55, name='heart')
    p.drums(war * 4, .25, -24, 0, .26, at=96, vel=.78, name='war drums')
    p.drums("w...W... | w...W... | w...W... | w...W... |", .5, -33, .3, .4, at=80, vel=.5, name='clock')
    p.drums("c.cc,c.cc, c.cc,c.cc, |" * 8, .25, -36, -.4, .16, at=96, vel=.5, name='paper')
    p.drums("Y... | .... | .... | .... |" * 2 + "Y... | .... | .... | .... | .... | .... | Z... | .... |", 1, -34, -.3, .4, at=16, vel=.7, name='brass')
    p.drums("Y... | .... | .... | .... |" * 2, 1, -33, .3, .4, at=96, vel=.8, name='brass')
    return p
