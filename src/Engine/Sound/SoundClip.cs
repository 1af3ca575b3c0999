using System.Buffers.Binary;
using System.Text;
using NVorbis;

namespace Vantorial.Engine;

/// <summary>
/// A sound: <c>assets.Get&lt;SoundClip&gt;("sounds/ui/press")</c>. Compressed sounds are decoded in the background when
/// they are played.
/// </summary>
public sealed class SoundClip
{
    private readonly Lock _lock = new();
    private readonly byte[]? _packed;
    private readonly WeakReference<SampleStore> _unpacked = new(null!);
    private readonly SampleStore? _samples;
    private readonly long _frames;

    /// <summary>The path of its file without the extension. Empty for generated sounds.</summary>
    public string Path { get; private init; }

    public int Rate { get; }
    public int Channels { get; }

    /// <summary>In seconds.</summary>
    public double Length => (double)_frames / Rate;

    internal long Frames => _frames;

    /// <param name="samples">16-bit samples, channels interleaved.</param>
    public SoundClip(short[] samples, int rate, int channels)
    {
        _samples = new(samples, channels);
        Path = "";
        Rate = rate;
        Channels = channels;
        _frames = samples.Length / channels;
    }

    private SoundClip(byte[] packed, string path)
    {
        using var head = new VorbisReader(new MemoryStream(packed));
        _packed = packed;
        Path = path;
        Rate = head.SampleRate;
        Channels = head.Channels;
        _frames = head.TotalSamples;
    }

    /// <summary>Returns the samples. The voices of a short clip share them, and they can be collected after the last voice has ended.</summary>
    internal SampleStore Open()
    {
        if (_samples is not null) return _samples;
        if (_frames > SampleStore.MaxFrames) return new(this, _packed!, World.Current.Log);
        lock (_lock)
        {
            if (_unpacked.TryGetTarget(out var cached)) return cached;
            var store = new SampleStore(this, _packed!, World.Current.Log);
            _unpacked.SetTarget(store);
            return store;
        }
    }

    internal static SoundClip Read(Assets assets, string path) =>
        assets.FindFile($"{path}.ogg") is { } ogg ? new(File.ReadAllBytes(ogg), path) : ReadWave(File.ReadAllBytes(assets.NeedFile($"{path}.wav")), path);

    /// <summary>Reads a 16-bit WAV file.</summary>
    private static SoundClip ReadWave(ReadOnlySpan<byte> file, string path)
    {
        var (rate, channels) = (0, 0);
        if (file.Length > 12 && Encoding.ASCII.GetString(file[8..12]) == "WAVE")
        {
            for (var position = 12; position + 8 <= file.Length;)
            {
                var size = BinaryPrimitives.ReadInt32LittleEndian(file[(position + 4)..]);
                var body = file.Slice(position + 8, Math.Clamp(size, 0, file.Length - position - 8));
                switch (Encoding.ASCII.GetString(file.Slice(position, 4)))
                {
                    case "fmt " when body.Length >= 16 && BinaryPrimitives.ReadInt16LittleEndian(body[14..]) == 16:
                        (channels, rate) = (BinaryPrimitives.ReadInt16LittleEndian(body[2..]), BinaryPrimitives.ReadInt32LittleEndian(body[4..]));
                        break;
                    case "data" when rate > 0 && channels > 0:
                        var samples = new short[body.Length / 2];
                        for (var i = 0; i < samples.Length; i++) samples[i] = BinaryPrimitives.ReadInt16LittleEndian(body[(i * 2)..]);
                        return new(samples, rate, channels) { Path = path };
                }
                position += 8 + body.Length + (body.Length & 1);
            }
        }
        throw new FormatException($"{path} is not a WAV file of 16 bits");
    }
}
