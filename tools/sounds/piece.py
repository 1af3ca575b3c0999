"""Renders the parts of a piece of music and mixes them."""
import re
from functools import lru_cache

import numpy as np
from scipy.fft import next_fast_len, rfft

from audio import RATE, compress, convolve, cut_below_40, db, filtered, limit, lufs, random_for, room_response, saturate
from instruments import DRUMS, STRUCK, SUSTAINED, body_response, register_gain, render_phrase, tone_curve
from score import ScoreError, check_bar


@lru_cache(maxsize=6000)
def _note(instrument, midi, tenths, vel, variant):
    return STRUCK[instrument](midi, tenths / 10, vel / 12, random_for(instrument, midi, tenths, vel, variant))


@lru_cache(maxsize=600)
def _stroke(drum, letter, vel, variant):
    return drum(vel / 10, random_for(letter, vel, variant))


class Piece:
    """A piece of music. `play` and `drums` add parts to it, and `mix` returns the sound.

    By default, it is a loop of exactly `bars` bars. Otherwise it ends, `tail` seconds after the last bar.
    `bpm` is the tempo in beats a minute. `tempo` replaces it with a tempo that changes: (beat, beats a minute), ...
    `swing` delays the second half of each beat, and `rubato` pushes and pulls the tempo in phrases of four bars.
    `fader` changes the loudness over time: (bar, dB), ... A loop has to end with the value with which it starts.
    `eq` has filters like those of `instruments.EQ`.

    The random details of a part depend on the names of the piece and the part and on the number of parts before it."""

    def __init__(self, name, bpm, metre=4, bars=24, loop=True, tail=0.0, swing=0.0, rubato=0.0, tempo=None,
                 loudness=-20.5, eq=(), fader=None):
        self.name, self.metre, self.loop, self.swing, self.rubato = name, metre, loop, swing, rubato
        self.loudness, self.eq, self.fader = loudness, eq, fader
        self.beats = bars * metre
        grid = np.linspace(0, self.beats, int(self.beats * 16) + 1)
        speed = np.full(len(grid), float(bpm)) if tempo is None else np.interp(grid, *zip(*tempo))
        seconds = np.concatenate([[0], np.cumsum(60 / ((speed[1:] + speed[:-1]) / 2) * np.diff(grid))])
        self._times = grid, seconds
        self._silence = 0 if loop else .03                # in seconds, before the first note
        n = int(round((seconds[-1] + (0 if loop else tail)) * RATE))
        if loop:                                          # slightly longer, so that Fourier transforms are fast
            self._length = next_fast_len(n)
            self._times = grid, seconds * self._length / n
        else:                                             # mix() cuts it to n samples
            self._length, self._cut = next_fast_len(n + 2 * RATE), n
        self._dry, self._wet = np.zeros((2, self._length)), np.zeros((2, self._length))
        self._placed = set()
        self.parts = {}

    def play(self, instrument, notes, level=-26, pan=0.0, reverb=.25, looseness=1.0, delay=0.0, strum=.012, double=False,
             fader=None, eq=(), name=None):
        """Adds a part.

        `level` is its loudness in LUFS while it plays, and `pan` its place from -1 (left) to 1 (right).
        `looseness` scales the random deviations from the beat, and `delay` moves the part by seconds.
        `strum` is the time in seconds between the notes of a chord. `double` plays the part twice, on both sides.
        `name` distinguishes parts of the same instrument."""
        if instrument not in STRUCK and instrument not in SUSTAINED:
            raise ScoreError(f"there is no instrument '{instrument}', but {', '.join(sorted([*STRUCK, *SUSTAINED]))}")
        name = name or instrument
        last = max((n.beat for n in notes), default=0)
        if last > self.beats - 1e-6:
            raise ScoreError(f"the last note is in bar {int(last / self.metre + 1e-6) + 1}, but the piece has {self.beats / self.metre:g} bars")
        self.parts.setdefault(name, []).extend(notes)
        for side in ((-1, 1) if double else (0,)):
            rng = random_for(self.name, name, side, len(self._placed))
            early = SUSTAINED[instrument].attack * .35 if instrument in SUSTAINED else 0
            timed = self._humanized(notes, rng, looseness, delay - early, strum)
            sound = self._struck(instrument, timed, rng) if instrument in STRUCK else self._sustained(instrument, timed, rng)
            sound = filtered(sound, tone_curve(instrument, eq))
            body = body_response(instrument)
            sound = sound if body is None else convolve(sound, body)
            self._place(name, sound, level - (3 if double else 0), np.clip(pan + .55 * side, -1, 1), reverb, fader)

    def drums(self, pattern, step=.5, level=-28, pan=0.0, reverb=.2, looseness=1.0, at=0.0, fader=None, eq=(),
              name='drums', vel=.7, kit=DRUMS):
        """Adds drums. `step` is the length of a letter in beats, and `at` the beat on which the pattern starts."""
        rng = random_for(self.name, name, pattern[:40], len(self._placed))
        sound, t, drift = np.zeros(self._length), at, 0.0
        for number, bar in enumerate(pattern.split('|'), 1):
            start = t
            for symbol in re.findall(r"[^\s!,][!,]?", bar):
                if symbol[0] != '.':
                    if symbol[0] not in kit:
                        raise ScoreError(f"there is no drum '{symbol[0]}', but {' '.join(kit)}")
                    drift = .7 * drift + rng.normal(0, .0022 * looseness)
                    v = vel * (1.25 if symbol.endswith('!') else .6 if symbol.endswith(',') else 1) * rng.uniform(.9, 1.08)
                    v *= 1.06 if abs(t % self.metre) < 1e-6 else .97 if t % 1 < 1e-6 else .9
                    stroke = _stroke(kit[symbol[0]], symbol[0], int(round(np.clip(v, .1, 1) * 10)), int(rng.integers(5)))
                    self._add(sound, stroke * (.3 + .7 * v), float(self._seconds(t)) + drift + rng.normal(0, .0015 * looseness))
                t += step
            check_bar(number, bar, t - start, self.metre)
        if t > self.beats + 1e-6:
            raise ScoreError(f"the drums end in bar {int(np.ceil(t / self.metre - 1e-6))}, but the piece has {self.beats / self.metre:g} bars")
        self._place(name, filtered(sound, tone_curve('drums', eq)), level, pan, reverb, fader)

    def mix(self):
        """Returns the finished piece in stereo."""
        room = _room()
        a, b = self._wet
        x = self._dry + np.stack([convolve(.75 * a + .25 * b, room[0]), convolve(.25 * a + .75 * b, room[1])])
        middle, side = x.sum(0) / 2, (x[0] - x[1]) / 2     # less stereo in the treble makes smaller files
        side = filtered(side, lambda f: .85 - .5 / (1 + (3000 / np.maximum(f, 1)) ** 2))
        x = np.stack([middle + side, middle - side])
        own, common = tone_curve('', self.eq), _towards_target(x)
        x = np.stack([filtered(c, lambda f: cut_below_40(f) * common(f) * own(f)) for c in x])
        x = compress(x)
        if self.fader:
            bars, gains = zip(*self.fader)
            x = x * db(self._gain_curve(self._seconds(np.array(bars, float) * self.metre - 1e-6), gains))
        x *= db(self.loudness - lufs(x))
        x = saturate(x, .7)
        x = np.stack([filtered(c, cut_below_40) for c in x])
        x *= db(self.loudness - lufs(x))
        x = limit(x, -2.2, circular=self.loop)
        if self.loop:
            return self._rotated(x)
        x, k = x[:, :self._cut].copy(), int(.35 * RATE)
        x[:, -k:] *= np.cos(np.linspace(0, np.pi / 2, k)) ** 2
        x[:, :32] *= np.linspace(0, 1, 32)
        return x

    def _seconds(self, beat):
        """Returns the time of a beat."""
        b = np.asarray(beat, float)
        whole, x = np.floor(b + 1e-9), (b + 1e-9) % 1.0
        s = self.swing
        b = whole + np.where(x < .5, x * (1 + 2 * s), .5 + s + (x - .5) * (1 - 2 * s)) if s else b
        lap, inside = np.divmod(b, self.beats) if self.loop else (0 * b, b)
        grid, seconds = self._times
        t = np.interp(inside, grid, seconds) + lap * seconds[-1]
        if inside.size and not self.loop and np.any(inside > grid[-1]):
            t = t + np.maximum(0, inside - grid[-1]) * (seconds[-1] - seconds[-2]) / (grid[-1] - grid[-2])
        if self.rubato:
            t = t - self.rubato * np.sin(2 * np.pi * inside / (4 * self.metre))
        return t + self._silence

    def _humanized(self, notes, rng, looseness, delay, strum):
        """Returns (second, seconds, midi, velocity, slurred) with small deviations in time and loudness.

        The first beat of a bar is louder, and the notes of a chord follow each other."""
        out, drift, previous, rank = [], 0.0, None, 0
        for n in sorted(notes, key=lambda n: (n.beat, n.midi)):
            if n.beat != previous:
                drift = .8 * drift + rng.normal(0, .004 * looseness)
                previous, rank = n.beat, 0
            else:
                rank += 1
            t = float(self._seconds(n.beat)) + delay + drift + rng.normal(0, .002 * looseness) + rank * strum * rng.uniform(.7, 1.3)
            end = float(self._seconds(n.beat + n.beats)) + delay + drift
            v = n.vel * rng.uniform(.94, 1.05)
            beat = n.beat % self.metre
            v *= 1.05 if beat < 1e-6 else 1.0 if abs(beat - round(beat)) < 1e-6 else .93
            out.append((t, max(.05, end - t), n.midi, float(np.clip(v, .05, 1)), n.slur))
        return out

    def _struck(self, instrument, notes, rng):
        sound, gain = np.zeros(self._length), register_gain(instrument)
        for t, d, m, v, _ in notes:
            note = _note(instrument, m, int(np.clip(round(d * 10), 1, 40)), int(round(v * 12)), int(rng.integers(3)))
            self._add(sound, note * gain(m), t)
        return sound

    def _sustained(self, instrument, notes, rng):
        player, sound, gain = SUSTAINED[instrument], np.zeros(self._length), register_gain(instrument)
        phrases = []
        for n in notes:
            n = (*n[:3], n[3] * gain(n[2]), n[4])
            if player.poly or not phrases or n[0] - (phrases[-1][-1][0] + phrases[-1][-1][1]) > .3:
                phrases.append([n])
            else:
                s, d, m, v, slur = phrases[-1][-1]
                if s + d > n[0]:                          # it plays one note at a time, so this one ends the one before
                    phrases[-1][-1] = (s, max(.03, n[0] - s), m, v, slur)
                phrases[-1].append(n)
        for phrase in phrases:
            start = phrase[0][0] - .05
            total = int((phrase[-1][0] + phrase[-1][1] - start + 6 * player.release + .05) * RATE)
            s = render_phrase(player, [(t - start, d, m, v, slur) for t, d, m, v, slur in phrase], total, rng)
            k = int(.02 * RATE)
            s[-k:] *= np.linspace(1, 0, k)
            self._add(sound, s, start)
        return sound

    def _add(self, sound, s, t):
        """Adds `s` at a time in seconds. In a loop, what reaches beyond the end continues at the start."""
        i = int(round(t * RATE))
        if not self.loop:
            i = max(0, i)
            k = min(len(s), self._length - i)
            if k > 0:
                sound[i:i + k] += s[:k]
            return
        i %= self._length
        while len(s):
            k = min(len(s), self._length - i)
            sound[i:i + k] += s[:k]
            s, i = s[k:], 0

    def _place(self, name, sound, level, pan, reverb, fader):
        """Adds a part to the mix at its loudness and its place."""
        now = lufs(sound)
        if now < -90:
            return
        sound = sound * db(level - now)
        if fader:
            bars, gains = zip(*fader)
            sound = sound * db(self._gain_curve(self._seconds(np.array(bars, float) * self.metre), gains))
        angle = (pan * .8 + 1) * np.pi / 4
        later = int(round(abs(pan) * 9))                  # samples by which the farther ear hears it later
        left, right = np.cos(angle) * sound, np.sin(angle) * sound
        if pan > 0:
            left = np.roll(left, later)
        elif pan < 0:
            right = np.roll(right, later)
        both = np.stack([left, right]) * np.sqrt(2) * .7071
        self._dry += both
        self._wet += both * reverb
        self._placed.add(name)

    def _gain_curve(self, seconds, gains):
        """Returns the gain of each sample in dB. In a loop, it is smooth across the end as well."""
        curve = np.interp(np.arange(self._length) / RATE, seconds, gains)
        return filtered(curve, lambda f: np.exp(-(f / 7) ** 2)) if self.loop else curve

    def _rotated(self, x):
        """Moves the start of a loop to the quietest place just before the first beat."""
        most = int(.16 * RATE)
        i = (np.arange(-most, -int(.012 * RATE))) % self._length
        e = np.convolve(np.abs(np.concatenate([x[:, -most - 400:], x[:, :400]], 1)).sum(0), np.ones(401) / 401, 'same')[400:400 + len(i)]
        here = np.abs(x[:, i]).sum(0) + np.abs(x[:, (i + 1) % self._length] - x[:, i]).sum(0)
        return np.roll(x, -int(i[np.argmin(here * 12 + e)]), axis=1)


@lru_cache(maxsize=1)
def _room():
    return room_response()


def _towards_target(x):
    """Returns an equalizer that brings a piece up to 5 dB closer to the common spectrum of all music."""
    octaves = 62.5 * 2.0 ** np.arange(9)
    target = np.array([-7, -3, 0, -1, -4, -8.5, -14.5, -21, -32.])
    power = (np.abs(rfft(x)) ** 2).sum(0)
    f = np.fft.rfftfreq(x.shape[1], 1 / RATE)
    have = np.array([10 * np.log10(power[(f >= c * .707) & (f < c * 1.414)].sum() + 1e-9) for c in octaves])
    want = target - have
    want -= want[2:5].mean()
    want = np.pad(np.clip(want, -5.0, 5.0), 1, 'edge')
    want = .2 * want[:-2] + .6 * want[1:-1] + .2 * want[2:]
    return lambda f: db(np.interp(np.log2(np.maximum(f, 1)), np.log2(octaves), want))
