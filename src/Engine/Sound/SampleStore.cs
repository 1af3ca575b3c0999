using NVorbis;

namespace Vantorial.Engine;

/// <summary>
/// The decoded samples of a clip. Long clips are decoded while they are played, so that only some seconds of them are in memory. Frames are counted on
/// when a clip starts again, and stored at the remainder of their number.
/// </summary>
internal sealed class SampleStore
{
    /// <summary>The number of frames in memory: about 6 s. Voices can share clips that fit in.</summary>
    public const int MaxFrames = 1 << 18;

    /// <summary>The number of frames that are decoded at once.</summary>
    private const int Step = 4096;

    private readonly SoundClip? _clip;
    private readonly Log? _log;
    private readonly byte[] _packed = [];
    private VorbisReader? _reader;
    private float[] _piece = [];
    private long _ready, _frame;
    private int _isDecoding;

    public short[] Samples { get; }

    /// <summary>In frames.</summary>
    public int Capacity { get; }

    /// <summary>The number of frames decoded so far. Clips that are completely in memory have no end.</summary>
    public long Ready
    {
        get => Volatile.Read(ref _ready);
        private set => Volatile.Write(ref _ready, value);
    }

    private bool IsStream => Capacity < _clip!.Frames;

    public SampleStore(short[] samples, int channels) => (Samples, Capacity, Ready) = (samples, samples.Length / channels, long.MaxValue);

    public SampleStore(SoundClip clip, byte[] packed, Log log)
    {
        (_clip, _packed, _log, Capacity) = (clip, packed, log, (int)Math.Min(clip.Frames, MaxFrames));
        Samples = new short[Capacity * clip.Channels];
        _isDecoding = 1;
        Task.Run(() =>
        {
            (_reader, _piece) = (OpenReader(), new float[Step * clip.Channels]);
            Decode();
        });
    }

    /// <summary>Tells that earlier frames are no longer needed, and decodes the next ones in the background.</summary>
    public void Advance(long frame)
    {
        Volatile.Write(ref _frame, frame);
        if (Ready - frame < Capacity / 2 && Interlocked.Exchange(ref _isDecoding, 1) == 0) Task.Run(Decode);
    }

    private VorbisReader OpenReader() => new(new MemoryStream(_packed));

    private void Decode()
    {
        while (IsStream ? Ready + Step <= Volatile.Read(ref _frame) + Capacity : Ready < Capacity) DecodeStep();
        if (IsStream) Volatile.Write(ref _isDecoding, 0);
        else (Ready, _reader, _piece) = (long.MaxValue, null, []);
    }

    private void DecodeStep()
    {
        var (place, left) = ((int)(Ready % Capacity), _clip!.Frames - Ready % _clip.Frames);
        var frames = (int)Math.Min(Math.Min(Step, left), Capacity - place);
        var samples = _piece.AsSpan(0, Read(frames * _clip.Channels));
        for (var i = 0; i < samples.Length; i++) Samples[place * _clip.Channels + i] = (short)(Math.Clamp(samples[i], -1, 1) * short.MaxValue);
        // Seeking back to the start would skip the first samples of some files.
        if (IsStream && samples.Length / _clip.Channels == left && _reader is not null) _reader = OpenReader();
        Ready += samples.Length / _clip.Channels;
    }

    /// <summary>Reads up to that many samples. Those that can't be decoded are silent.</summary>
    private int Read(int count)
    {
        try
        {
            if (_reader?.ReadSamples(_piece, 0, count) is > 0 and var read) return read;
        }
        catch (Exception error) when (error is InvalidDataException or InvalidOperationException or ArgumentException)
        {
            _log!.Error($"{_clip!.Path} can be played for {Ready / _clip.Rate} s only: {error.Message}");
            _reader = null;
        }
        Array.Clear(_piece, 0, count);
        return count;
    }
}
