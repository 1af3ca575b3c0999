using Vantorial.Engine;

namespace QV.Tests.Sound;

public sealed class SoundEffectTests : TestWorld
{
    private readonly SoundClip _clip = new(new short[Mixer.Rate], Mixer.Rate, 1);

    private int Heard => World.Service<Mixer>().VoiceCount;

    [Fact]
    public void A_sound_plays_whenever_its_object_is_enabled()
    {
        var reward = new SceneObject("reward");
        reward.Add(new QKAssetSoundEffect { AudioClip = _clip, PlayOnEnable = true, Solo = 0 });
        Assert.Equal(0, Heard);
        Frames();
        Assert.Equal(1, Heard);
        reward.Active = false;
        reward.Active = true;
        Frames();
        Assert.Equal(2, Heard);
    }

    [Fact]
    public void Simultaneous_requests_for_a_clip_play_it_once()
    {
        var gems = Enumerable.Range(0, 10).Select(_ => new SceneObject("gem").Add(new QKAssetSoundEffect { AudioClip = _clip, PlayOnEnable = true })).ToList();
        Frames(10);
        Assert.Equal(1, Heard);
        Frames(10);
        gems[0].Play();
        Assert.Equal(2, Heard);
    }

    [Fact]
    public void A_sound_can_be_delayed()
    {
        var effect = new SceneObject("reward").Add(new QKAssetSoundEffect { AudioClip = _clip, Delay = 0.25f, Solo = 0 });
        effect.Play();
        Assert.Equal(0, Heard);
        effect.PlayImmediate();
        Assert.Equal(1, Heard);
        Frames(18);
        Assert.Equal(2, Heard);
    }

    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0)]
    public void The_older_component_logs_that_it_is_deprecated_and_plays_once(bool plays, int sounds)
    {
        var door = new SceneObject("door") { Active = false };
        door.Add(new QKSoundEffect { AudioClip = _clip, PlayOnAwake = plays });
        Assert.Equal(0, Heard);
        door.Active = true;
        door.Active = false;
        door.Active = true;
        Assert.Equal((sounds, "Warning: door:This component is deprecated. Use QKAssetSoundEffect instead."), (Heard, Assert.Single(Lines)));
    }

    [Theory]
    [InlineData(true, 0.8f, 0.4f)]
    [InlineData(true, 3, 0.4f)]
    [InlineData(true, 0.2f, 0.1f)]
    [InlineData(false, 0.8f, 0)]
    public void Effects_use_the_players_volume(bool enabled, float volume, float loudness)
    {
        var half = new short[Mixer.Rate];
        Array.Fill(half, (short)(short.MaxValue / 2));
        (AudioManager.Instance.EffectsEnabled, AudioManager.Instance.EffectsVolume) = (enabled, volume);
        AudioManager.Instance.PlayOneShot(new SoundClip(half, Mixer.Rate, 1));
        var samples = new float[2000];
        World.Service<Mixer>().Render(samples);
        Assert.Equal(loudness, samples[^1], 0.001f);
    }

    [Fact]
    public void All_interface_sounds_exist_and_simultaneous_ones_play_once()
    {
        var all = Enum.GetValues<InterfaceSound>();
        foreach (var sound in all.Concat(all)) AudioManager.Instance.PlayInterface(sound);
        Assert.Equal(all.Length, Heard);
    }

    [Fact]
    public void A_missing_sound_is_reported()
    {
        AudioManager.Instance.PlayOneShot(null);
        Assert.Equal("Warning: Trying to play null sound audio clip", Assert.Single(Lines));
    }
}
