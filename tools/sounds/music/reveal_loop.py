"""Plays while a pack with several cards is opened: the theme over the dominant, without its last note."""
from piece import Piece
from score import line


def compose():
    p = Piece('reveal_loop', 104, 4, 8, loudness=-21.5)
    theme = "f#4:.5 a d5 c# a4 b g e |"
    darker = "f4:.5 a c5 a4 g b d5 b4 |"
    tune = line(f"""@.6 {theme} {darker} {theme} g4:.5 b e5 d c# e a4 g | {theme} {darker}
        f4:.25 bb d5 bb4 f bb d5 bb4 g c5 e c g4 c5 e c | b4:.25 d5 g d b4 d5 g d c# e a e c# e g e |""")
    p.play('bells', tune, -25, .1, .3)
    p.play('harp', tune, -31, -.2, .3)
    p.play('musicbox', line("""@.5 r:4 | r:2 d6:.5 b5 g b | r:4 | r:2 c#6:.5 e a5 g |
        r:4 | r:2 d6:.5 b5 g b | r:4 | r:2 c#6:.5 e a5 g |"""), -27, .3, .4)
    p.play('strings', line("@.5 " + ("a3+c#4+e:.25 " * 16 + "| ") * 8), -28, 0, .3, double=True, name='tremolo')
    p.play('bass', line("@.7 " + "a1:1 a a a | " * 4 + "a1:.5 a a a a a a a | " * 4), -26, 0, .1)
    p.drums("T...T...T..T..T. | T...T...T..T..T. | T...T...T...T... | T...T...T...T.T. | " * 2, .25, -29, 0, .25, vel=.6)
    p.drums("S,S,S,S,S,S,S,S,S,S,S,S,S,S,S,S, | " * 8, .25, -31, .1, .2, vel=.6, name='snare')
    return p
