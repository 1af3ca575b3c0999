using System.Buffers.Binary;
using System.Text;
using NVorbis;

namespace Vantorial.Engine;

/// <summary>
/// A sound in memory, as <c>assets.Get&lt;SoundClip&gt;("sounds/ui/tap")</c>. Long ones are decoded beside the game; a
/// voice that is faster stays silent until then.
/// </summary>
public sealed class SoundClip
{
    private readonly Task<short[]> _samples;

    public int Rate { get; }
    public int Channels { get; }

    /// <summary>In seconds.</summary>
    public double Length { get; }

    public bool IsReady => _samples.IsCompletedSuccessfully;

    /// <summary>Interleaved, or none while they are being decoded.</summary>
    internal ReadOnlySpan<short> Samples => IsReady ? _samples.Result : [];

    public SoundClip(short[] samples, int rate, int channels) : this(Task.FromResult(samples), rate, channels, samples.Length / channels) { }

    private SoundClip(Task<short[]> samples, int rate, int channels, long frames) =>
        (_samples, Rate, Channels, Length) = (samples, rate, channels, (double)frames / rate);

    internal static SoundClip Read(Assets assets, string path)
    {
        if (assets.FindFile($"{path}.ogg") is { } ogg) return ReadVorbis(ogg);
        return ReadWave(File.ReadAllBytes(assets.NeedFile($"{path}.wav")), path);
    }

    private static SoundClip ReadVorbis(string file)
    {
        using var head = new VorbisReader(file);
        return new(Task.Run(() => Decode(file)), head.SampleRate, head.Channels, head.TotalSamples);
    }

    private static short[] Decode(string file)
    {
        using var reader = new VorbisReader(file);
        var samples = new short[reader.TotalSamples * reader.Channels];
        var piece = new float[8192];
        var at = 0;
        for (int count; (count = reader.ReadSamples(piece)) > 0;)
            for (var i = 0; i < count && at < samples.Length; i++) samples[at++] = (short)(Math.Clamp(piece[i], -1, 1) * short.MaxValue);
        return samples;
    }

    /// <summary>16 bits, as our own files are.</summary>
    private static SoundClip ReadWave(ReadOnlySpan<byte> file, string path)
    {
        var (rate, channels) = (0, 0);
        if (file.Length > 12 && Encoding.ASCII.GetString(file[8..12]) == "WAVE")
        {
            for (var at = 12; at + 8 <= file.Length;)
            {
                var size = BinaryPrimitives.ReadInt32LittleEndian(file[(at + 4)..]);
                var body = file.Slice(at + 8, Math.Clamp(size, 0, file.Length - at - 8));
                switch (Encoding.ASCII.GetString(file.Slice(at, 4)))
                {
                    case "fmt " when BinaryPrimitives.ReadInt16LittleEndian(body[14..]) == 16:
                        (channels, rate) = (BinaryPrimitives.ReadInt16LittleEndian(body[2..]), BinaryPrimitives.ReadInt32LittleEndian(body[4..]));
                        break;
                    case "data" when rate > 0:
                        var samples = new short[body.Length / 2];
                        for (var i = 0; i < samples.Length; i++) samples[i] = BinaryPrimitives.ReadInt16LittleEndian(body[(i * 2)..]);
                        return new(samples, rate, channels);
                }
                at += 8 + body.Length + (body.Length & 1);
            }
        }
        throw new FormatException($"{path} is no WAV file of 16 bits");
    }
}
