"""Signal processing: filters, the reverb, loudness, dynamics, and files.

A sound is an array of samples, or two rows of them for stereo. Functions for whole pieces treat the
signal as circular: the end of a loop continues in its start, so the loop has no audible seam.
"""
import subprocess
import wave
import zlib

import numpy as np
from scipy import fft, signal
from scipy.ndimage import maximum_filter1d

RATE = 44100  # samples a second


def db(x):
    """Returns the factor for a gain in decibels."""
    return 10.0 ** (x / 20.0)


def random_for(*names):
    """Returns a random generator that depends on the names alone, so that every run gives the same sound."""
    return np.random.default_rng(zlib.crc32("/".join(map(str, names)).encode()))


def hz(midi):
    """Returns the frequency of a MIDI note."""
    return 440.0 * 2.0 ** ((np.asarray(midi, float) - 69.0) / 12.0)


# ---------------------------------------------------------------- circular filters

def filtered(x, gain_of_f):
    """Filters without a shift of phase. `gain_of_f` returns the factor for each frequency in Hz."""
    n = x.shape[-1]
    f = np.fft.rfftfreq(n, 1 / RATE)
    return fft.irfft(fft.rfft(x) * gain_of_f(f), n)


def convolve(x, ir):
    """Convolves circularly. If the impulse response `ir` is longer than the sound, its end wraps around."""
    n = x.shape[-1]
    if ir.shape[-1] > n:
        pad = -ir.shape[-1] % n
        ir = np.pad(ir, (0, pad)).reshape(-1, n).sum(0)
    return fft.irfft(fft.rfft(x) * fft.rfft(ir, n), n)


def filtered_loop(sos, x):
    """Filters a loop. The filter runs over the end of the loop first, so that its state is right at the start."""
    lead = min(x.shape[-1], RATE)
    y = signal.sosfilt(sos, np.concatenate([x[..., -lead:], x], -1), axis=-1)
    return y[..., lead:]


def bell(f, centre, gain_db, octaves=1.0):
    """Gain around a centre frequency, as wide as `octaves`."""
    o = np.log2(np.maximum(f, 1.0) / centre) / octaves
    return db(gain_db * np.exp(-2.0 * o * o))


def lowcut(f, corner, order=4):
    r = (np.maximum(f, 1e-3) / corner) ** (2 * order)
    return np.sqrt(r / (1 + r))


def cut_below_40(f):
    """Removes what small speakers can't play: a smooth step from 36 to 52 Hz."""
    u = np.clip((f - 36) / 16, 0, 1)
    return u * u * (3 - 2 * u)


def highcut(f, corner, order=2):
    return 1 / np.sqrt(1 + (f / corner) ** (2 * order))


# ---------------------------------------------------------------- filters for short sounds

def lowpass(x, fc, order=2):
    return signal.sosfilt(signal.butter(order, min(fc, RATE * .47), 'low', fs=RATE, output='sos'), x)


def highpass(x, fc, order=2):
    return signal.sosfilt(signal.butter(order, fc, 'high', fs=RATE, output='sos'), x)


def bandpass(x, lo, hi, order=2):
    return signal.sosfilt(signal.butter(order, [lo, min(hi, RATE * .47)], 'band', fs=RATE, output='sos'), x)


def fade(x, start=0.001, end=0.005):
    """Fades in and out. `start` and `end` are in seconds."""
    x = x.copy()
    a, b = int(start * RATE), int(end * RATE)
    if a:
        x[..., :a] *= .5 - .5 * np.cos(np.pi * np.arange(a) / a)
    if b:
        x[..., -b:] *= .5 + .5 * np.cos(np.pi * np.arange(1, b + 1) / b)
    return x


def smooth(x, seconds):
    """Returns a moving average of the same length."""
    n = max(3, int(seconds * RATE) | 1)
    w = np.hanning(n + 2)[1:-1]
    return signal.fftconvolve(np.pad(x, n // 2, 'edge'), w / w.sum(), 'valid')


def decaying_sines(n, freqs, amps, t60s, rng=None):
    """Adds sines that fade: the sound of something solid that was struck.

    `t60s` are the times in seconds in which each one falls by 60 dB."""
    t = np.arange(n) / RATE
    y = np.zeros(n)
    for f, a, d in zip(freqs, amps, t60s):
        if f >= 18000 or a == 0:
            continue
        m = min(n, int(d * 1.35 * RATE) + 1)
        ph = 0.0 if rng is None else rng.uniform(-.5, .5)
        y[:m] += a * np.sin(2 * np.pi * f * t[:m] + ph) * np.exp(-6.91 * t[:m] / d)
    return y


# ---------------------------------------------------------------- reverb

def room_response(scale=1.0, name="theatre"):
    """Returns the stereo impulse response of a small wooden theatre, 11 x 8 x 6 m.

    Early reflections are computed from mirrored sources. The treble of the tail fades first."""
    rng = random_for(name)
    size = np.array([8.2, 11.3, 6.1])
    src, ears = np.array([3.7, 2.6, 1.5]), np.array([[4.0, 7.6, 1.7], [4.35, 7.6, 1.7]])
    n = int(1.7 * scale * RATE)
    early = np.zeros((2, n))
    for i in range(-2, 3):
        for j in range(-2, 3):
            for k in range(-1, 2):
                hits = abs(i) + abs(j) + abs(k)
                if hits == 0 or hits > 3:
                    continue
                p = np.array([c * L + (s if c % 2 == 0 else L - s)
                              for c, L, s in zip((i, j, k), size, src)])
                for e in range(2):
                    d = np.linalg.norm(p - ears[e])
                    side = 1 + .55 * (p[0] - 4.17) / d * (1 if e else -1)
                    at = d / 343 * RATE - .016 * RATE
                    if at > 0:
                        q, fr = int(at), at % 1
                        g = side * .72 ** hits / d * rng.choice([-1, 1], p=[.35, .65])
                        early[e, q] += g * (1 - fr)
                        early[e, q + 1] += g * fr
    early = signal.sosfilt(signal.butter(1, 5200, fs=RATE, output='sos'), early, axis=-1)
    t = np.arange(n) / RATE
    tail = np.zeros((2, n))
    both = rng.standard_normal(n)
    for lo, hi, t60, g in [(40, 180, 1.15, .55), (180, 500, 1.2, 1.0), (500, 1400, 1.1, 1.0),
                           (1400, 3600, .85, .72), (3600, 8000, .55, .42), (8000, 15000, .32, .2)]:
        sos = signal.butter(2, [lo, hi], 'band', fs=RATE, output='sos')
        for e in range(2):
            own = rng.standard_normal(n)
            mix = both if lo < 180 else .3 * both + .95 * own
            tail[e] += g * signal.sosfilt(sos, mix) * np.exp(-6.91 * t / (t60 * scale))
    tail *= np.clip((t - .012) / .035, 0, 1) ** 1.5
    early /= np.sqrt((early ** 2).sum() / 2)
    tail /= np.sqrt((tail ** 2).sum() / 2)
    ir = .62 * early + .78 * tail
    f = np.fft.rfftfreq(n, 1 / RATE)
    ir = fft.irfft(fft.rfft(ir) * lowcut(f, 150, 1) * bell(f, 3400, -2.5, 1.0), n)
    return fade(ir, 0, .2 * scale)


# ---------------------------------------------------------------- loudness

def _k_weighting():
    k = np.tan(np.pi * 1681.974450955533 / RATE)
    vh = 10 ** (3.999843853973347 / 20)
    vb, q = vh ** 0.4996667741545416, 0.7071752369554196
    a0 = 1 + k / q + k * k
    one = [(vh + vb * k / q + k * k) / a0, 2 * (k * k - vh) / a0, (vh - vb * k / q + k * k) / a0,
           1, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0]
    k, q = np.tan(np.pi * 38.13547087602444 / RATE), 0.5003270373238773
    a0 = 1 + k / q + k * k
    return np.array([one, [1, -2, 1, 1, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0]])


K_WEIGHTING = _k_weighting()


def block_powers(x, length=.4, hop=.1, circular=True):
    """Returns the K-weighted power of overlapping blocks. Mono counts for both speakers."""
    x = np.atleast_2d(x)
    if len(x) == 1:
        x = np.repeat(x, 2, 0)
    y = filtered_loop(K_WEIGHTING, x) if circular else signal.sosfilt(K_WEIGHTING, x, axis=-1)
    p = np.concatenate([[0], np.cumsum((y ** 2).sum(0))])
    n, h = int(length * RATE), int(hop * RATE)
    if len(p) <= n + 1:
        return np.array([p[-1] / n])
    i = np.arange(0, len(p) - n, h)
    return (p[i + n] - p[i]) / n


def lufs(x):
    """Returns the integrated loudness with the two gates of BS.1770."""
    p = block_powers(x)
    p = p[p > 10 ** ((-70 + .691) / 10)]
    if not len(p):
        return -99.0
    p = p[p > p.mean() * .1]
    return -.691 + 10 * np.log10(p.mean())


def peak_loudness(x, length=.125):
    """Returns the loudness of the loudest `length` seconds: the measure for effects."""
    return -.691 + 10 * np.log10(block_powers(x, length, .005, False).max() + 1e-12)


# ---------------------------------------------------------------- dynamics

def limit(x, ceiling_db=-1.6, look=.004, release=.09, circular=True):
    """Limits peaks. The gain falls smoothly before the peak, and recovers after it."""
    x2 = np.atleast_2d(x)
    c = db(ceiling_db)
    n = x2.shape[-1]
    need = np.maximum(1.0, np.abs(x2).max(0) / c)
    if need.max() <= 1.0:
        return x
    L, R = int(look * RATE), int(release * RATE)
    pad = L + 5 * R
    e = np.log(np.pad(need, pad, 'wrap' if circular else 'constant', **({} if circular else {'constant_values': 1.0})))
    e = maximum_filter1d(e, 2 * L + 1)
    out = np.empty_like(e)
    k, last = np.exp(-1 / R), 0.0
    for s in range(0, len(e)):
        last = e[s] if e[s] > last else e[s] + (last - e[s]) * k
        out[s] = last
    w = np.hanning(2 * L + 3)[1:-1]
    out = signal.fftconvolve(out, w / w.sum(), 'same')[pad:pad + n]
    return x * np.exp(-out)


def compress(x, ratio=1.6, over_db=2.0, attack=.03, release=.25):
    """Compresses a whole piece slowly. The threshold is `over_db` below the mean level."""
    side = np.sqrt(signal.oaconvolve(np.pad((x ** 2).mean(0), (int(.05 * RATE), 0), 'wrap'),
                                     np.ones(int(.05 * RATE)) / (.05 * RATE), 'valid')[:x.shape[-1]].clip(1e-12))
    level = 20 * np.log10(side)
    ref = 20 * np.log10(np.sqrt((x ** 2).mean())) - over_db
    cut = np.maximum(0, level - ref) * (1 - 1 / ratio)
    step = 64
    coarse = cut[::step]
    n = len(coarse)
    twice, y, last = np.tile(coarse, 2), np.empty(2 * n), coarse[0]
    ka, kr = np.exp(-step / (attack * RATE)), np.exp(-step / (release * RATE))
    for i, v in enumerate(twice):
        last = v + (last - v) * (ka if v > last else kr)
        y[i] = last
    g = np.interp(np.arange(x.shape[-1]), np.arange(n + 1) * step, np.append(y[n:], y[n]))
    return x * db(-g)


def saturate(x, drive=.6):
    """Rounds peaks off, and leaves quiet sounds as they are."""
    return np.tanh(x * drive) / drive


# ---------------------------------------------------------------- files

def pcm(x, name):
    """Returns 16-bit samples with dither."""
    rng = random_for("dither", name)
    x = np.atleast_2d(x)
    d = rng.random(x.shape) - rng.random(x.shape)
    return np.clip(np.round(x * 32767 + d * .5), -32768, 32767).astype('<i2').T.copy()


def write_wav(path, x):
    data = pcm(x, path.name)
    with wave.open(str(path), 'wb') as w:
        w.setnchannels(data.shape[1])
        w.setsampwidth(2)
        w.setframerate(RATE)
        w.writeframes(data.tobytes())


def read_wav(path):
    with wave.open(str(path), 'rb') as w:
        d = np.frombuffer(w.readframes(w.getnframes()), '<i2').reshape(-1, w.getnchannels())
    return d.T / 32768.0


def write_ogg(path, x):
    data = pcm(x, path.name)
    # The fixed serial number (-s) makes the file the same each time.
    ogg = subprocess.run(['oggenc', '-Q', '-r', '-B', '16', '-C', '2', '-R', str(RATE), '-q', '4', '-s', '1',
                          '--advanced-encode-option', 'lowpass_frequency=13', '-o', '-', '-'],
                         input=data.tobytes(), check=True, capture_output=True).stdout
    path.write_bytes(ogg)


def read_ogg(path):
    raw = subprocess.run(['oggdec', '-Q', '-R', '-b', '16', '-o', '-', str(path)],
                         capture_output=True, check=True).stdout
    return np.frombuffer(raw, '<i2').reshape(-1, 2).T / 32768.0
