using NVorbis;

namespace Vantorial.Engine.Tests.Sound;

public sealed class MixerTests : IDisposable
{
    private readonly World _world = new(new ManualTime());
    private readonly Mixer _mixer;

    public MixerTests() => _mixer = _world.Service<Mixer>();

    public void Dispose() => _world.Dispose();

    /// <summary>Creates a mono clip at full volume.</summary>
    private static SoundClip Tone(double seconds) => new([.. Enumerable.Repeat(short.MaxValue, (int)(seconds * Mixer.Rate))], Mixer.Rate, 1);

    /// <summary>Renders that time and returns the left channel.</summary>
    private float[] Hear(double seconds)
    {
        var samples = new float[(int)(seconds * Mixer.Rate) * 2];
        _mixer.Render(samples);
        return [.. samples.Where((_, i) => i % 2 == 0)];
    }

    private static void AssertNoClick(float[] samples)
    {
        for (var i = 1; i < samples.Length; i++) Assert.True(Math.Abs(samples[i] - samples[i - 1]) < 0.01f, $"{samples[i - 1]} jumps to {samples[i]}");
    }

    [Fact]
    public void Voices_are_mixed_and_removed_at_their_end()
    {
        _mixer.Play(Tone(0.2), 0.25f);
        _mixer.Play(Tone(0.1), 0.5f);
        var samples = Hear(0.2);
        Assert.Equal((0.75f, 0.25f), (samples[10], samples[^10]));
        Hear(0.01);
        Assert.Equal(0, _mixer.VoiceCount);
    }

    [Fact]
    public void A_loop_has_no_gap()
    {
        var ramp = new SoundClip([.. Enumerable.Range(0, 10).Select(i => (short)(i * 1000))], Mixer.Rate, 1);
        _mixer.Play(ramp, loops: true);
        var samples = Hear(0.001);
        for (var i = 0; i < samples.Length; i++) Assert.Equal(i % 10 * 1000f / short.MaxValue, samples[i], 0.0001f);
    }

    [Fact]
    public void Resampling_keeps_length_and_channels()
    {
        var wide = new SoundClip([.. Enumerable.Repeat<short[]>([short.MaxValue, 0], 2205).SelectMany(moment => moment)], Mixer.Rate / 2, 2);
        var voice = _mixer.Play(wide);
        var samples = new float[4400 * 2];
        _mixer.Render(samples);
        Assert.Equal((1, 0, false), (samples[8000], samples[8001], voice.IsOver));
        Hear(0.001);
        Assert.True(voice.IsOver);
    }

    [Fact]
    public void Volume_changes_pause_mute_and_stop_do_not_click()
    {
        var voice = _mixer.Play(Tone(2));
        voice.FadeTo(0.5f, 0.1);
        var samples = Hear(0.1);
        Assert.Equal((1, 0.75, 0.5), (samples[0], Math.Round(samples[samples.Length / 2], 2), Math.Round(samples[^1], 2)));
        voice.Muted = true;
        samples = [.. samples, .. Hear(0.02)];
        Assert.Equal(0, samples[^1]);
        voice.Muted = false;
        samples = [.. samples, .. Hear(0.02)];
        voice.Paused = true;
        samples = [.. samples, .. Hear(0.02)];
        var place = voice.Position;
        samples = [.. samples, .. Hear(0.02)];
        Assert.Equal(place, voice.Position);
        voice.Paused = false;
        samples = [.. samples, .. Hear(0.02)];
        Assert.Equal(0.5f, samples[^1]);
        voice.Stop();
        samples = [.. samples, .. Hear(0.02)];
        AssertNoClick(samples);
        Assert.True(voice.IsOver);
    }

    [Fact]
    public void Without_an_audio_device_clips_still_take_their_time()
    {
        var source = new SceneObject("radio").Add(new SoundSource { Clip = Tone(1) });
        _world.Clock.Rate = 0;
        _world.Run(30);
        Assert.Equal(0.5, source.Position, 0.01);
        source.Position = 0.9;
        Assert.True(source.IsPlaying);
        _world.Run(7);
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void One_shots_continue_after_deactivation_but_clips_stop()
    {
        var source = new SceneObject("button").Add(new SoundSource { Clip = Tone(1), Volume = 0.5f });
        source.PlayOneShot(Tone(1), 0.5f);
        Assert.Equal(0.75f, Hear(0.01)[^1]);
        source.Object.Active = false;
        Assert.Equal(0.25f, Hear(0.02)[^1]);
        source.Muted = true;
        Assert.Equal(0, Hear(0.02)[^1]);
    }

    [Fact]
    public void All_sounds_can_be_decoded_completely()
    {
        var assets = _world.Service<Assets>();
        foreach (var path in assets.All().Where(path => path.StartsWith("sounds", StringComparison.Ordinal)))
            Assert.True(assets.Get<SoundClip>(path).Length > 0.01, path);

        var tune = assets.Get<SoundClip>("sounds/music/defeat");
        var store = tune.Open();
        Assert.Same(store, tune.Open());
        Assert.True(SpinWait.SpinUntil(() => store.Ready >= tune.Frames, 60_000));
        Assert.Equal(5.8135, tune.Length, 0.0001);
        // Music ends quietly, but not before the end of the file.
        Assert.Contains(store.Samples[^2000..], sample => sample != 0);
    }

    [Theory]
    [InlineData("sounds/music/defeat_loop")]
    [InlineData("sounds/music/reveal_loop")]
    public void Long_music_is_decoded_while_it_plays_and_repeats_without_a_gap(string path)
    {
        var tune = _world.Service<Assets>().Get<SoundClip>(path);
        var store = tune.Open();
        Assert.True(store.Capacity < tune.Frames);
        using var reader = new VorbisReader(_world.Service<Assets>().NeedFile($"{path}.ogg"));
        var expected = new float[tune.Frames * tune.Channels];
        for (var read = 0; read < expected.Length;) read += reader.ReadSamples(expected, read, expected.Length - read);
        for (var frame = 0L; frame < 2 * tune.Frames; frame += 1000)
        {
            store.Advance(frame);
            Assert.True(SpinWait.SpinUntil(() => store.Ready > frame, 60_000));
            Assert.Equal((short)(expected[frame % tune.Frames * tune.Channels] * short.MaxValue), store.Samples[frame % store.Capacity * tune.Channels]);
        }
    }
}
