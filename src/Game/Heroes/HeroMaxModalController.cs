using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the capacity for heroes, and sells more.</summary>
public sealed class HeroMaxModalController : ScalingModalController<HeroMaxModel>, IStaticLocalizer
{
    private static readonly LocalizedString
        HERO_MAX_TOO_MANY_TITLE = LocalizedString.Create("HERO_MAX_TOO_MANY_TITLE", "TOO MANY HEROES"),
        HERO_MAX_INCREASE_TITLE = LocalizedString.Create("HERO_MAX_INCREASE_TITLE", "INCREASE HERO CAPACITY?"),
        HERO_MAX_INVENTORY_CAPACITY_FORMAT = LocalizedString.Create("HERO_MAX_INVENTORY_CAPACITY_FORMAT",
            "Hero inventory: <color={0}>{1}</color>/{2}\n\nYour hero inventory is over capacity."),
        HERO_MAX_INVENTORY_CAPACITY_MUST_INCREASE = LocalizedString.Create("HERO_MAX_INVENTORY_CAPACITY_MUST_INCREASE",
            "\n\nYou must increase your capacity or reduce your hero count in order to continue."),
        HERO_MAX_INVENTORY_CURRENT_CAPACITY_FORMAT = LocalizedString.Create("HERO_MAX_INVENTORY_CURRENT_CAPACITY_FORMAT",
            "You currently have {0} hero spots in your inventory."),
        HERO_MAX_INVENTORY_INCREASE_CAPACITY_FORMAT = LocalizedString.Create("HERO_MAX_INVENTORY_INCREASE_CAPACITY_FORMAT",
            "\n\nWould you like to increase your hero capacity by {0}?"),
        HERO_MAX_INCREASING = LocalizedString.Create("HERO_MAX_INCREASING", "Increasing capacity...");

    /// <summary>The delay, interval and duration of the heroes' entrance, in seconds.</summary>
    private const float CrowdDelay = 0.1f, CrowdStep = 0.04f, CrowdSeconds = 0.2f;

    private const string RedTextColorHex = "#FF443F";

    [Set] public required LayoutRect Popup { get; init; }
    [Set] public required Label TitleText { get; init; }
    [Set] public required Label BodyText { get; init; }
    [Set] public required DarkenButton UpgradeButton { get; init; }
    [Set] public required AsyncImage UpgradeCurrency { get; init; }
    [Set] public required Label UpgradePrice { get; init; }
    [Set] public required DarkenButton ManageTeamButton { get; init; }
    [Set] public required DarkenButton DismissButton { get; init; }
    [Set] public required DarkenButton CloseButton { get; init; }

    /// <summary>Stands behind the sheet between free places, while there are too few heroes for a crowd.</summary>
    [Set] public required SceneObject Guide { get; init; }

    /// <summary>Heroes who don't fit in any more.</summary>
    [Set] public required SceneObject Crowd { get; init; }

    protected override Transform ScaledPanel => Popup;

    public override bool WaitForAnimatingOutSceneController => true;

    private static Profile.Player Player => ProfileManager.Player;

    /// <summary>None when there is no more room to be had.</summary>
    private static HeroMaxUpgrade? Offer =>
        Player.HeroMaxUpgrade is { Amount: > 0 } offer && ConfigManager.Data.Currencies.ContainsKey(offer.CurrencyId) ? offer : null;

    public override string GetName() => nameof(HeroMaxModalController);

    public override SceneModel DebugSceneModel() => new HeroMaxModel { Why = HeroMaxModel.Reason.OverCapacity };

    public override IEnumerator SetupLayout()
    {
        var (isOver, capacity) = (Model.Why == HeroMaxModel.Reason.OverCapacity, Player.Stats!.MaxHeroes);
        (Crowd.Active, Guide.Active) = (isOver, !isOver);
        TitleText.Text = isOver ? $"{HERO_MAX_TOO_MANY_TITLE}" : $"{HERO_MAX_INCREASE_TITLE}";
        var body = isOver
            ? HERO_MAX_INVENTORY_CAPACITY_FORMAT.Format(RedTextColorHex, Player.Heroes?.Count ?? 0, capacity)
            : HERO_MAX_INVENTORY_CURRENT_CAPACITY_FORMAT.Format(capacity);
        if (Offer is { } offer)
        {
            if (isOver) body += $"{HERO_MAX_INVENTORY_CAPACITY_MUST_INCREASE}";
            body += HERO_MAX_INVENTORY_INCREASE_CAPACITY_FORMAT.Format(offer.Amount);
            UpgradeCurrency.Setup(ConfigManager.Data.Currencies[offer.CurrencyId].Asset);
            UpgradePrice.Text = Util.Format("{0:N0}", offer.CurrencyAmount);
        }
        BodyText.Text = FormatParagraphs(body, isOver);
        UpgradeButton.Object.Active = Offer is not null;
        (CloseButton.Object.Active, ManageTeamButton.Object.Active, DismissButton.Object.Active) = (isOver, isOver, !isOver);
        UpgradeButton.Setup(_ => OnUpgradeButton());
        DismissButton.Setup(_ => Leave("Cancel"));
        CloseButton.Setup(_ => Leave("Cancel"));
        ManageTeamButton.Setup(_ => OnManageTeamButton());
        yield break;
    }

    /// <summary>Scales up the sheet while the heroes appear behind it one by one.</summary>
    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        foreach (var (place, hero) in Crowd.Children.Index())
        {
            var position = hero.Rect.AnchoredPosition;
            hero.Rect.AnchoredPosition = position - new Vector2(0, Crowd.Rect.Height);
            hero.Rect.MoveTo(position, CrowdSeconds, Ease.BackOut, CrowdDelay + CrowdStep * place, unscaled: true);
        }
        yield return base.AnimateControllerAppear(transition);
    }

    /// <summary>Puts half an empty line between paragraphs.</summary>
    /// <param name="startsLarge">Whether the first one is larger.</param>
    private static string FormatParagraphs(string text, bool startsLarge)
    {
        var paragraphs = text.Split("\n\n");
        if (startsLarge) paragraphs[0] = $"<size=126%>{paragraphs[0]}</size>";
        return string.Join("\n<size=50%>\u00a0\n</size>", paragraphs);
    }

    private void Leave(string info)
    {
        Analytics.Instance.NavigationButtonPress($"{Scene.HeroMaxModal}", info, $"{Model.FromScene}", Model.MissionId);
        ModalManager.Instance.PopModal();
    }

    private void OnUpgradeButton()
    {
        if (Offer is not { } offer) return;
        if (PlayerUtils.Has(offer.CurrencyId, offer.CurrencyAmount))
        {
            StartRoutine(PerformHeroMaxUpgrade(offer));
            return;
        }
        Analytics.Instance.NavigationButtonPress($"{Scene.HeroMaxModal}", "", $"{Scene.StoreGems}", "");
        ModalManager.Instance.PushModal(StoreGemsSceneModel.GemStore());
    }

    private void OnManageTeamButton()
    {
        Leave("Manage");
        SceneManager.Instance.PushScene(NavigationUtil.Need("TeamManagement"));
    }

    private IEnumerator PerformHeroMaxUpgrade(HeroMaxUpgrade offer)
    {
        var response = ThriftServer.Instance.SendWithErrors(new UpgradeHeroMaxRequest());
        yield return response.Blocking($"{HERO_MAX_INCREASING}");
        if (response.Error is { } error) yield return RefusedRequest.Explain(error);
        if (response.Error is null) Analytics.Instance.HeroMaxUpgrade(offer);
        Leave("Upgrade");
        SceneManager.Instance.RefreshCurrentScene();
    }
}
