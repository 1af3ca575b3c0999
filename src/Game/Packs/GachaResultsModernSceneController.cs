using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Reveals the contents of a pack one by one. A tap completes the animation, another one continues with the next reward,
/// and the button that appears meanwhile skips all.
/// </summary>
public sealed class GachaResultsModernSceneController : GachaResultsController<GachaResultsModernSceneModel>
{
    private const float TableSlideSeconds = 0.2f, SkipSlideSeconds = 0.33f;

    /// <summary>The seconds for which the button stays after a tap.</summary>
    private const float SkipSeconds = 2;

    private static readonly Vector2 SkipHidden = new(0, 120);

    private bool _hasSky, _isSkipped, _isSkipShown, _isNextFast;
    private double _skipEnd;
    private Vector2 _skipPlace, _summaryPlace;

    [Set] public required GachaRevealStage Stage { get; init; }
    [Set] public required GachaSummaryTable Summary { get; init; }
    [Set] public required DarkenButton TapHandler { get; init; }
    [Set] public required LayoutRect SkipAllButton { get; init; }
    [Set] public required Label SkipAllLabel { get; init; }

    /// <summary>The place in which the pack is opened, if there is one.</summary>
    [Set] public required StageWindow Sky { get; init; }

    /// <summary>The darker room behind the table.</summary>
    [Set] public required Color SummaryGround { get; init; }

    private Vector2 SummaryHidden => _summaryPlace - new Vector2(0, Rect.Height);

    protected override GachaResultsModernSceneModel ModelOf(GachaOffer offer, OffersBuyResult purchase) => new(offer, purchase, null, "");

    public override IEnumerator SetupAssetDependencies()
    {
        GachaSummaryTable.PrefetchAssets(Model.GachaOffer, AssetLoader);
        return base.SetupAssetDependencies();
    }

    public override IEnumerator SetupLayout()
    {
        _hasSky = ShowSky();
        TapHandler.Setup(_ => Tap());
        (_skipPlace, _summaryPlace) = (SkipAllButton.AnchoredPosition, Summary.Rect.AnchoredPosition);
        SkipAllButton.AnchoredPosition += SkipHidden;
        SkipAllButton.Object.Need<DarkenButton>().Setup(_ => SkipAll(), null, "Skip");
        Stage.Hide();
        yield return base.SetupLayout();
    }

    public override void ControllerDidDisappear()
    {
        Summary.Clear();
        base.ControllerDidDisappear();
    }

    protected override IEnumerator ShowPack()
    {
        // The place is visible until the first reward covers it with its colour.
        (_isSkipped, Stage.Ground.Color) = (false, Pack.Ground.WithAlpha(_hasSky ? 0 : 1));
        Sky.Object.Active = _hasSky;
        Stage.Hide();
        if (Summary.Object.Active) yield return Summary.Rect.MoveTo(SummaryHidden, TableSlideSeconds, Ease.In);
        Summary.Clear();
        Summary.Object.Active = false;
        Pack.Close();
    }

    protected override IEnumerator RevealRewards()
    {
        // Rewards without an effect are only listed afterwards.
        var prizes = Model.Prizes.Where(static prize => prize.EffectId != "").ToList();
        SkipAllLabel.Text = $"{(prizes.Count > 1 ? LocalizedButtonStrings.SKIP_ALL : LocalizedButtonStrings.SKIP)}".ToCapitals();
        var best = prizes.Count > 1 ? prizes.MaxBy(static prize => (prize.IsBest, GachaRevealStage.RarityOf(prize))) : null;
        if (best is not null) AudioManager.Instance.PlayAudio(AudioManager.PlayAudioSetting.DefaultFadeAudioSetting(), MusicTrack.RevealLoop);
        var effects = new AssetLoader("GachaResults-Rewards");
        try
        {
            foreach (var id in prizes.Select(static prize => prize.EffectId).Where(ConfigManager.Data.Assets.ContainsKey).Distinct())
                effects.AddSync<ObjectTemplate>(ConfigManager.Data.Assets[id]);
            yield return effects.WaitForLoad();
            yield return Hurried(Pack.Shake(), Pack.Open);
            Pack.Open();
            _isNextFast = IsTapped;
            foreach (var prize in prizes)
            {
                if (_isSkipped) break;
                if (ReferenceEquals(prize, best)) PlayHit();
                var effect = ConfigManager.Data.Assets.ContainsKey(prize.EffectId) ? effects.NeedAsset<ObjectTemplate>(prize.EffectId) : null;
                var reveal = Stage.Reveal(prize, effect, isFast: _isNextFast);
                _isNextFast = false;
                yield return Hurried(reveal, Stage.Complete);
                HideCoveredSky();
                for (IsTapped = _isSkipped; !IsTapped;) yield return null;
                if (!_isSkipped) yield return Stage.Leave();
            }
        }
        finally { effects.ReleaseAll(); }
        // The player has skipped the best reward.
        if (AudioManager.Instance.CurrentMusicAssetId == MusicTrack.RevealLoop) PlayHit();
        HideSkipButton();
    }

    protected override void ShowSummary(bool animate)
    {
        Stage.Hide();
        Stage.Ground.Color = Model.GachaOffer.IsGuildLootBox() ? Pack.Ground : SummaryGround;
        HideCoveredSky();
        if (!animate) Pack.ShowOpen();
        Summary.Object.Active = true;
        Summary.Show(Model, AssetLoader, RevealButtons.FooterHeight);
        Summary.Rect.CancelTweens();
        Summary.Rect.AnchoredPosition = animate && !_isSkipped ? SummaryHidden : _summaryPlace;
        if (animate && !_isSkipped) Summary.Rect.MoveTo(_summaryPlace, TableSlideSeconds, Ease.Out);
    }

    protected override void SkipAll()
    {
        // Before the answer there is nothing to skip.
        if (Model.Prizes.Count > 0) _isSkipped = IsTapped = true;
    }

    /// <summary>Shows the place of the offer, or else the usual one.</summary>
    /// <returns>False if there is neither.</returns>
    private bool ShowSky()
    {
        if (Model.GachaOffer.GachaEnvironmentAssetId is { Length: > 0 } own) Sky.Show(BattlePlace.StageOf(own));
        else if (AssetOf(ConfigManager.Data.Settings.DefaultGachaBoxSkyAssetId) is { } usual) Sky.Show(usual);
        else return false;
        return true;
    }

    /// <summary>Stops drawing the sky once the ground in front of it is opaque.</summary>
    private void HideCoveredSky()
    {
        if (Stage.Ground.Color.A >= 1) Sky.Object.Active = false;
    }

    /// <summary>Plays a short roll without a fade. It ends when the reward has come out of the window.</summary>
    private static void PlayHit() => AudioManager.Instance.PlayAudioList([default, AudioManager.PlayAudioSetting.DefaultFadeAudioSetting()],
        [MusicTrack.Reveal, AudioManager.SceneMusicId]);

    private void Tap()
    {
        var effect = Stage.MachineEffect;
        if (!effect.IsAlive()) IsTapped = true;
        else if (effect.CanSkip)
        {
            IsTapped = true;
            _isNextFast = effect.Showing;
            effect.Skip();
        }
        if (Model.IsRevealed || Model.Prizes.Count == 0) return;
        _skipEnd = Clock.Time + SkipSeconds;
        if (_isSkipShown) return;
        _isSkipShown = true;
        SkipAllButton.MoveTo(_skipPlace, SkipSlideSeconds, Ease.Out);
        StartRoutine(HideSkipButtonLater());
    }

    private IEnumerator HideSkipButtonLater()
    {
        while (_isSkipShown && Clock.Time < _skipEnd) yield return null;
        HideSkipButton();
    }

    private void HideSkipButton()
    {
        if (!_isSkipShown) return;
        _isSkipShown = false;
        SkipAllButton.MoveTo(_skipPlace + SkipHidden, SkipSlideSeconds, Ease.InOut);
    }
}
