using Vantorial.Engine;

namespace QV.Tests;

public class MusicTests
{
    [Fact]
    public void One_track_follows_another_and_the_last_one_stays()
    {
        using var game = TestGame.Start();
        using var entered = game.World.Enter();
        var music = AudioManager.Instance;
        var fade = AudioManager.PlayAudioSetting.DefaultFadeAudioSetting();
        music.PlayNonBattleMusic(fade: true);
        game.Until(() => !music.TransitioningMusic, "the music of home");
        Assert.Equal("menu", music.CurrentMusicAssetId);

        // The track that is playing isn't restarted.
        music.PlayAudioList([fade, fade, fade], ["menu", "victory", "map"]);
        var played = new List<string> { music.CurrentMusicAssetId };
        for (var end = DateTime.UtcNow.AddSeconds(60); music.TransitioningMusic && DateTime.UtcNow < end; Thread.Sleep(1))
        {
            game.Pass(0.1);
            if (played[^1] != music.CurrentMusicAssetId) played.Add(music.CurrentMusicAssetId);
        }
        Assert.Equal(["victory", "map"], played);
        music.PlayAudio(fade, "no such track");
        Assert.False(music.TransitioningMusic);
    }

    [Theory]
    [InlineData("map", "map")]
    [InlineData("map", "menu")]
    public void Music_that_is_requested_again_during_a_fade_is_heard(string first, string second)
    {
        using var game = TestGame.Start();
        using var entered = game.World.Enter();
        var (music, fade) = (AudioManager.Instance, AudioManager.PlayAudioSetting.DefaultFadeAudioSetting());
        music.PlayNonBattleMusic(fade: false);
        game.Until(() => !music.TransitioningMusic, "the music of home");
        var source = music.Object.GetAllBelow<SoundSource>().Single(source => source.Object.Name == "Music");
        var original = source.Clip;
        music.PlayAudioList([fade], [first]);
        game.Pass(0.1);
        music.PlayAudioList([fade], [second]);
        game.Until(() => !music.TransitioningMusic, "the fade");
        Assert.Equal((second, 1, true, second == "menu"), (music.CurrentMusicAssetId, source.Volume, source.IsPlaying, source.Clip == original));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Paused_music_does_not_continue_with_the_next_track(bool paused)
    {
        using var game = TestGame.Start();
        using var entered = game.World.Enter();
        var music = AudioManager.Instance;
        music.PlayAudioList([default, default], ["victory", "map"]);
        game.Until(() => game.World.Service<Mixer>().VoiceCount > 0, "the fanfare");
        Hold(true);
        game.Pass(60);
        Assert.Equal("victory", music.CurrentMusicAssetId);
        Hold(false);
        game.Pass(60);
        Assert.Equal("map", music.CurrentMusicAssetId);

        void Hold(bool held)
        {
            if (paused) music.SetMusicPaused(held);
            else music.MusicEnabled = !held;
        }
    }

    [Fact]
    public void Music_and_sounds_that_start_while_the_window_is_minimized_are_not_heard_before_it_is_restored()
    {
        using var game = TestGame.Start();
        using var entered = game.World.Enter();
        var music = AudioManager.Instance;
        game.World.Screen.IsMinimized = true;
        music.PlayInterface(InterfaceSound.Message);
        Assert.Equal(0, game.World.Service<Mixer>().VoiceCount);
        music.PlayAudioList([default], ["map"]);
        game.Until(() => !music.TransitioningMusic, "the music");
        var source = music.Object.GetAllBelow<SoundSource>().Single(source => source.Object.Name == "Music");
        Assert.False(source.IsPlaying);
        game.World.Screen.IsMinimized = false;
        Assert.True(source.IsPlaying);
    }

    [Fact]
    public void A_minimized_window_is_silent_even_if_the_music_is_off()
    {
        using var game = TestGame.Start();
        using var entered = game.World.Enter();
        AudioManager.Instance.MusicEnabled = false;
        int Voices()
        {
            AudioManager.Instance.PlayOneShot(game.World.Service<Assets>().Get<SoundClip>("sounds/ui/message"));
            return game.World.Service<Mixer>().VoiceCount;
        }
        game.World.Screen.IsMinimized = true;
        Assert.Equal(0, Voices());
        game.World.Screen.IsMinimized = false;
        Assert.Equal(1, Voices());
    }

    [Fact]
    public void Disabled_music_stays_off_after_a_restart()
    {
        using var game = TestGame.Start();
        using var entered = game.World.Enter();
        (AudioManager.Instance.MusicEnabled, AudioManager.Instance.MusicVolume) = (false, 3);
        AudioManager.Instance.SaveMusicPreferences();
        AudioManager.Instance.Destroy();
        Assert.Equal((false, 1), (AudioManager.Instance.MusicEnabled, AudioManager.Instance.MusicVolume));
    }
}
