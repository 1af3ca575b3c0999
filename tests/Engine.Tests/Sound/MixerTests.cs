using Vantorial.Engine;

namespace Vantorial.Engine.Tests.Sound;

public sealed class MixerTests : IDisposable
{
    private readonly World _world = new(new ManualTime());
    private readonly Mixer _mixer;

    public MixerTests() => _mixer = _world.Service<Mixer>();

    public void Dispose() => _world.Dispose();

    /// <summary>One channel, as loud as it can be, so many samples long.</summary>
    private static SoundClip Tone(int samples) => new([.. Enumerable.Repeat(short.MaxValue, samples)], Mixer.Rate, 1);

    private float[] Render(int frames)
    {
        var samples = new float[frames * 2];
        _mixer.Render(samples);
        return samples;
    }

    [Fact]
    public void Voices_add_up_and_leave_at_their_end()
    {
        _mixer.Play(Tone(100), 0.25f);
        _mixer.Play(Tone(50), 0.5f);
        var heard = Render(100);
        Assert.Equal((0.75f, 0.25f), (heard[20], heard[180]));
        Render(1);
        Assert.Equal(0, _mixer.VoiceCount);
    }

    [Fact]
    public void A_loop_goes_on_without_a_gap()
    {
        var ramp = new SoundClip([.. Enumerable.Range(0, 10).Select(i => (short)(i * 1000))], Mixer.Rate, 1);
        _mixer.Play(ramp, loops: true);
        var heard = Render(30);
        for (var i = 0; i < 30; i++) Assert.Equal(i % 10 * 1000f / short.MaxValue, heard[i * 2], 0.0001f);
    }

    [Fact]
    public void Volumes_change_softly_and_a_stopped_voice_fades_out()
    {
        var voice = _mixer.Play(Tone(Mixer.Rate));
        voice.FadeTo(0.5f, 0.1);
        var heard = Render(Mixer.Rate / 10);
        Assert.Equal((1, 0.5), (Math.Round(heard[0], 2), Math.Round(heard[^1], 2)));
        for (var i = 2; i < heard.Length; i += 2) Assert.True(Math.Abs(heard[i] - heard[i - 2]) < 0.01f);
        voice.Stop();
        Render(Mixer.Rate / 50);
        Assert.True(voice.IsOver);
    }

    [Fact]
    public void A_source_falls_silent_with_its_object_and_all_of_our_files_can_be_heard()
    {
        var assets = _world.Service<Assets>();
        foreach (var path in assets.All().Where(path => path.StartsWith("sounds/", StringComparison.Ordinal)))
            Assert.True(assets.Get<SoundClip>(path).Length > 0.01, path);

        var source = new SceneObject("radio").Add(new SoundSource { Clip = assets.Get<SoundClip>("sounds/battle/heal") });
        Assert.True(source.IsPlaying);
        source.PlayOneShot(Tone(Mixer.Rate * 2));
        source.Object.Active = false;
        Render(Mixer.Rate);
        Assert.False(source.IsPlaying);
        Assert.Equal(1, _mixer.VoiceCount);
    }
}
