"""Plays while a pack with several cards is opened: the theme over the dominant, without its last note."""
from piece import Piece
from score import harmony, line, Note, shift, voicings


def compose():
    p = Piece('reveal_loop', 104, 4, 8, rubato=.012, loudness=-21.5)
    h = harmony("A4 | F/A:2 G/A | A4:4 | Em7/A:2 A7 | A4:4 | F/A:2 G/A | Bb/A C/A | Em7/A A7 |")
    theme, darker = "f#4:.5 a d5 c# a4 b g e |", "f4:.5 a c5 a4 g b d5 b4 |"
    tune = line(f"""@.6 {theme} {darker} {theme} g4:.5 b e5 d c# e a4 g | {theme} {darker}
        f4:.25 bb d5 bb4 f bb d5 bb4 g c5 e c g4 c5 e c | b4:.25 d5 g d b4 d5 g d c# e a e c# e g e |""")
    p.play('xylophone', tune, -25, .25, .25, looseness=.6)
    p.play('cimbalom', shift(tune, up=-12), -26.5, -.3, .22, looseness=.6)
    p.play('musicbox', line("@.5 " + "r:4 | r:2 d6:.5 b5 g b | r:4 | r:2 c#6:.5 e a5 g | " * 2), -26.5, .35, .45)
    p.play('strings', [Note(c.beat + i * .25, .24, m, .6, False) for c, v in voicings(h, 3, 'e4', 'a5')
                       for i in range(int(c.beats * 4)) for m in v], -26.5, 0, .3, name='tremolo', double=True)
    p.play('bass', line("@.55 " + "a1:1 a a a | " * 4 + "a1:.5 a a a a a a a | " * 4), -26, 0, .1)
    p.drums(("S," * 16 + " |") * 7 + "S," * 12 + "SSSS |", .25, -29, 0, .25, vel=.5)
    p.drums("T...T...T..T..T. | T...T...T..TT.T. | " * 4, .25, -28, 0, .25, vel=.55, name='toms')
    return p
