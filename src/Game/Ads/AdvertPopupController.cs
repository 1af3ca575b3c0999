using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Plays a sketch of twelve seconds. Only a player who watches all of it gets the reward.</summary>
public sealed class AdvertPopupController : PopupController<AdvertPopupModel>, IUpdate, IStaticLocalizer
{
    private static readonly LocalizedString RewardIn = LocalizedString.CreateString("Your reward in {0} s");

    private const float CurtainSeconds = 0.5f, FadeSeconds = 0.3f;

    /// <summary>How often and how far the heads in the stalls rise when they laugh, and the seconds up or down.</summary>
    private const float Laughs = 5, LaughHeight = 3, LaughSeconds = 0.09f;

    /// <summary>The scale at which the back key highlights the leave button, and the seconds until the button has its usual size again.</summary>
    private const float WarningScale = 1.25f, WarningSeconds = 0.4f;

    /// <summary>The longest step in seconds. While the game sleeps, the sketch stands still.</summary>
    private const float LongestStep = 0.1f;

    private AdvertSketch? _sketch;
    private float _seconds;
    private int _burning;
    private bool _isWarned;
    private bool _isPlaying;

    /// <summary>One goes out each second.</summary>
    [Set] public required List<SceneObject> Lamps { get; init; }

    [Set] public required SceneObject StageAnchor { get; init; }
    [Set] public required LayoutRect LeftCurtain { get; init; }
    [Set] public required LayoutRect RightCurtain { get; init; }
    [Set] public required SceneObject Countdown { get; init; }
    [Set] public required Label CountdownText { get; init; }
    [Set] public required DarkenButton LeaveButton { get; init; }

    /// <summary>The heads of the audience.</summary>
    [Set] public required LayoutRect Stalls { get; init; }

    [Set] public required AsyncImage RewardImage { get; init; }
    [Set] public required Label RewardText { get; init; }

    /// <summary>Everything that appears at the end.</summary>
    [Set] public required SceneObject End { get; init; }

    [Set] public required DarkenButton TakeButton { get; init; }

    public override string GetName() => nameof(AdvertPopupController);

    public override SceneModel DebugSceneModel() => new AdvertPopupModel("advert/soup", ConfigManager.Data.CardOffers["advert_gems"]);

    public override IEnumerator SetupLayout()
    {
        _sketch = StageAnchor.Make(Model.Sketch).Need<AdvertSketch>();
        End.Active = false;
        LeaveButton.Setup(static _ => PopupManager.Instance.PopPopup());
        TakeButton.Setup(static _ => PopupManager.Instance.PopPopup());
        ShowLamps(Lamps.Count);
        if (Model.Offer is { ProductType: LootItemType.Currency } offer)
        {
            var currency = ConfigManager.Data.Currencies[offer.ProductId];
            RewardImage.Setup(currency.LargeAsset ?? currency.Asset);
            RewardText.Text = Util.Format("{0:N0} {1}", offer.ProductAmount, currency.NameOf(offer.ProductAmount));
        }
        else if (Model.Reward is { } reward) RewardText.Text = $"{reward}";
        yield break;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        yield return Wait.Unscaled(FadeSeconds);
        LeftCurtain.MoveTo(new Vector2(-LeftCurtain.Width + 34, 0), CurtainSeconds, Ease.InOut, unscaled: true);
        yield return RightCurtain.MoveTo(new Vector2(RightCurtain.Width - 34, 0), CurtainSeconds, Ease.InOut, unscaled: true);
        _isPlaying = true;
    }

    /// <summary>
    /// Takes the reward at the end of the sketch. Before that, the first press only highlights the leave button, since the player may not get
    /// another chance. The second press leaves.
    /// </summary>
    public override void BackButtonCallback()
    {
        if (Model.IsEarned || _isWarned)
        {
            PopupManager.Instance.PopPopup();
            return;
        }
        _isWarned = true;
        LeaveButton.Rect.LocalScale = new(WarningScale);
        LeaveButton.Rect.ScaleTo(1, WarningSeconds, Ease.BackOut, unscaled: true);
    }

    public override void OnScrimPressedCallback() { }

    public void Update()
    {
        if (!_isPlaying) return;
        _seconds += Math.Min(LongestStep, (float)Clock.UnscaledDelta);
        if (_sketch!.Play(_seconds)) StartRoutine(Laugh());
        var left = Math.Max(0, Lamps.Count - (int)_seconds);
        if (left != _burning) ShowLamps(left);
        if (left > 0) return;
        _isPlaying = false;
        Model.IsEarned = true;
        StartRoutine(Close());
    }

    private void ShowLamps(int burning)
    {
        _burning = burning;
        for (var i = 0; i < Lamps.Count; i++) Lamps[i].Active = i < burning;
        CountdownText.Text = RewardIn.Format(burning);
    }

    private IEnumerator Laugh()
    {
        var rest = Stalls.AnchoredPosition;
        for (var i = 0; i < Laughs; i++)
        {
            yield return Stalls.MoveTo(rest + new Vector2(0, LaughHeight), LaughSeconds, Ease.Out, unscaled: true);
            yield return Stalls.MoveTo(rest, LaughSeconds, Ease.In, unscaled: true);
        }
    }

    private IEnumerator Close()
    {
        LeaveButton.Object.Active = Countdown.Active = false;
        LeftCurtain.MoveTo(Vector2.Zero, CurtainSeconds, Ease.InOut, unscaled: true);
        yield return RightCurtain.MoveTo(Vector2.Zero, CurtainSeconds, Ease.InOut, unscaled: true);
        _sketch!.Object.Active = false;
        End.Active = true;
    }
}
