using Vantorial.Engine;

namespace QV.Tests;

public sealed class SettingsTests : ScreenTest
{
    private static AudioManager Sound => AudioManager.Instance;

    private SettingsSceneController Screen => (SettingsSceneController)SceneManager.Instance.SceneController!;
    private StoredSettings Stored => World.Service<StoredSettings>();

    [Fact]
    public void A_tap_on_the_text_of_a_row_flips_its_switch()
    {
        Open(new SettingsSceneModel());
        var sharp = QualityManager.Instance.HighResolution;
        Press("Finest picture");
        Assert.Equal(!sharp, QualityManager.Instance.HighResolution);
    }

    [Fact]
    public void The_page_can_be_scrolled_only_while_the_window_is_too_low_for_it()
    {
        Open(new SettingsSceneModel());
        foreach (var (isLow, height) in new[] { (true, World.Screen.Height / 2), (false, World.Screen.Height) })
        {
            World.Screen.Height = height;
            Settle();
            var (view, page) = (Screen.ScrollRect.Rect.Height, Screen.ScrollRect.Content.Height);
            Assert.Equal(isLow, Screen.ScrollRect.Vertical);
            Assert.Equal(isLow, page > view + 1);
            Assert.True(page > view - 1);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_volume_changes_at_once_and_is_stored_when_the_screen_closes(bool closes)
    {
        Open(new SettingsSceneModel());
        Screen.MusicVolumeSlider.OnChanged.Invoke(0.25f);
        Screen.EffectsVolumeSlider.OnChanged.Invoke(1);
        Assert.Equal((0.25f, 0.8f), (Sound.MusicVolume, Sound.EffectsVolume));
        Assert.False(Stored.Has(AudioManager.BACKGROUND_VOLUME_KEY));

        if (closes) World.Dispose();
        else SceneManager.Instance.PopScene();
        if (!closes) Settle();
        Assert.Equal((0.25f, 0.8f), (Stored.GetFloat(AudioManager.BACKGROUND_VOLUME_KEY), Stored.GetFloat(AudioManager.EFFECTS_VOLUME_KEY)));
    }

    [Fact]
    public void Sounds_that_were_switched_off_in_a_battle_return_with_their_slider()
    {
        Sound.EffectsEnabled = false;
        Open(new SettingsSceneModel());
        Assert.Equal(0, Screen.EffectsVolumeSlider.Value);
        World.Tap(Screen.EffectsVolumeSlider.Object);
        Assert.True(Sound.EffectsEnabled);
        Assert.Equal(0.4f, Sound.EffectsVolume, 0.01f);
    }

    [Fact]
    public void Each_switch_shows_and_changes_its_setting()
    {
        (Sound.MusicEnabled, BundleManager.Instance.AutomaticDownload) = (false, true);
        Open(new SettingsSceneModel());
        ButtonCheckbox[] switches = [Screen.UseGamerMusicCheckbox, Screen.AutomaticDownloadCheckbox, Screen.HighResolutionCheckbox];
        var sharp = QualityManager.Instance.HighResolution;
        Assert.Equal([true, true, sharp], switches.Select(toggle => toggle.IsChecked));

        foreach (var toggle in switches) toggle.Object.Need<DarkenButton>().SimulateClick(trackAnalytics: false);
        Assert.Equal((true, false, !sharp), (Sound.MusicEnabled, BundleManager.Instance.AutomaticDownload, QualityManager.Instance.HighResolution));
        Assert.Equal(1, Stored.GetInt(AudioManager.BACKGROUND_ENABLED_KEY));
    }

    [Fact]
    public void An_account_is_deleted_after_a_confirmation()
    {
        var deleted = Me.BasicInfo!.GamerId;
        Open(new SettingsSceneModel());
        Press("Delete account");
        Press("KEEP IT");
        Assert.NotNull(Game.Server.Query(state => state.Find(deleted)));
        Press("Delete account");
        Press("DELETE");
        Driver.Until(() => Game.Server.Query(state => state.Find(deleted)) is null, "the account to go");
    }

    [Fact]
    public void Unsupported_settings_are_hidden()
    {
        Data.AndroidDownloadSettings = new();
        Data.LegalSettings!.SoftwareLicensingUrl = "";
        Open(new SettingsSceneModel());
        Assert.Equal((false, false, false), (Screen.AutomaticDownloadRow.Active, Screen.SoftwareLicensing.Active, Screen.EnablePushButton.Object.Active));
    }
}
