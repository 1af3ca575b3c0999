using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Pauses the game's clock while it is open. Sound and music can be switched here too.</summary>
public sealed class PauseMenuModalController : ModalController<PauseMenuModalModel>, IStaticLocalizer
{
    public const string ControllerName = "PauseMenuModalController";

    /// <summary>Seconds.</summary>
    private const float AnimateDuration = 0.25f;

    private static readonly LocalizedString PAUSE_MENU_SOUND_OFF = LocalizedString.Create("PAUSE_MENU_SOUND_OFF", "Sound Off");
    private static readonly LocalizedString PAUSE_MENU_SOUND_ON = LocalizedString.Create("PAUSE_MENU_SOUND_ON", "Sound On");
    private static readonly LocalizedString PAUSE_MENU_MUSIC_OFF = LocalizedString.Create("PAUSE_MENU_MUSIC_OFF", "Music Off");
    private static readonly LocalizedString PAUSE_MENU_MUSIC_ON = LocalizedString.Create("PAUSE_MENU_MUSIC_ON", "Music On");

    private static readonly LocalizedString PAUSE_MENU_LOST_PRICE = LocalizedString.Create("PAUSE_MENU_LOST_PRICE",
        "If you quit, you don't get this back: {0}");

    private IDisposable? _pause;

    [Set] public required Group Popup { get; init; }
    [Set] public required DarkenButton ResumeButton { get; init; }
    [Set] public required DarkenButton QuitButton { get; init; }
    [Set] public required DarkenButton SoundToggleButton { get; init; }
    [Set] public required DarkenButton MusicToggleButton { get; init; }
    [Set] public required Label SoundText { get; init; }
    [Set] public required Label MusicText { get; init; }

    /// <summary>Tells what quitting costs.</summary>
    [Set] public required Label PriceText { get; init; }

    /// <summary>The images for the icons of the affinities, see <see cref="Affinities"/>.</summary>
    [Set] public required Image[] AffinityImages { get; init; }

    private static AffinityID[] Affinities => [AffinityID.Dark, AffinityID.Earth, AffinityID.Fire, AffinityID.Light, AffinityID.Water];

    private static IEnumerable<Asset?> Icons => Affinities.Select(static id => ConfigManager.Data.Affinities.GetValueOrDefault(id)?.IconAsset);

    public override SceneModel DebugSceneModel() => new PauseMenuModalModel { LostPrice = "4 Stamina" };

    public override string GetName() => ControllerName;

    public override IEnumerator SetupAssetDependencies()
    {
        foreach (var icon in Icons.OfType<Asset>()) AssetLoader.AddSync<Picture>(icon);
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        ResumeButton.Setup(static _ => ModalManager.Instance.PopModal());
        QuitButton.Setup(_ => Quit());
        SoundToggleButton.Setup(_ =>
        {
            AudioManager.Instance.EffectsEnabled = !AudioManager.Instance.EffectsEnabled;
            SaveSwitches();
        });
        MusicToggleButton.Setup(_ =>
        {
            AudioManager.Instance.MusicEnabled = !AudioManager.Instance.MusicEnabled;
            SaveSwitches();
        });
        UpdateButtons();
        PriceText.Text = Model.LostPrice == "" ? "" : PAUSE_MENU_LOST_PRICE.Format(Model.LostPrice);
        foreach (var (image, icon) in AffinityImages.Zip(Icons)) image.Picture = icon is null ? null : AssetLoader.GetSync<Picture>(icon);
        yield break;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        _pause = Clock.Pause();
        return Animate(1, Model.Instant ? 0 : AnimateDuration, Ease.Out);
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        _pause?.Dispose();
        return Animate(0, AnimateDuration, Ease.In);
    }

    /// <summary>Taps outside don't close the menu. The back key does.</summary>
    public override void OnScrimPressedCallback() { }

    public override void BackButtonCallback() => ModalManager.Instance.PopModal();
    public override void EnterKeyCallback() => ResumeButton.SimulateClick(trackAnalytics: true);

    public void UpdateButtons()
    {
        SoundText.Text = $"{(AudioManager.Instance.EffectsEnabled ? PAUSE_MENU_SOUND_OFF : PAUSE_MENU_SOUND_ON)}";
        MusicText.Text = $"{(AudioManager.Instance.MusicEnabled ? PAUSE_MENU_MUSIC_OFF : PAUSE_MENU_MUSIC_ON)}";
    }

    protected override void OnCreated()
    {
        Popup.Opacity = 0;
        Popup.Transform.LocalScale = default;
        base.OnCreated();
    }

    protected override void OnDestroyed()
    {
        // Resume the clock even if the modal is destroyed without being closed.
        _pause?.Dispose();
        base.OnDestroyed();
    }

    private void SaveSwitches()
    {
        AudioManager.Instance.SaveMusicPreferences();
        UpdateButtons();
    }

    private void Quit()
    {
        if (Model.OnQuitButtonPressed is { } quit) quit();
        else
        {
            ModalManager.Instance.ClearAllDismissibleModals();
            SceneManager.Instance.PopScene();
        }
    }

    private IEnumerator Animate(float to, float seconds, Ease ease)
    {
        var fade = Popup.FadeTo(to, seconds, ease, unscaled: true);
        yield return Popup.Transform.ScaleTo(to, seconds, ease, unscaled: true);
        yield return fade;
    }
}
