using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows an ally on his mission. When the time is up it changes to the rewards, which one of two buttons claims: the one with
/// thanks also pays the ally honour.
/// </summary>
public sealed class AllyMissionModalController : ScalingModalController<AllyMissionModalModel>, ISimpleScrollDataSource, IUpdate, IStaticLocalizer
{
    private const string controllerName = "AllyMissionModalController";
    private const float SailWay = 260, SailSeconds = 0.3f, ResizeSeconds = 0.2f, HopHeight = 150, HopSeconds = 0.3f, CardWidth = 100, CardHeight = 204;

    /// <summary>The width of three cards that fit side by side. More can be scrolled.</summary>
    private const float NarrowCardWidth = 80;

    private const string LootTemplate = "allies/loot";

    private static readonly LocalizedString
        ALLIES_MISSION_MODAL_IN_PROGRESS = LocalizedString.Create("ALLIES_MISSION_MODAL_IN_PROGRESS", "IN PROGRESS"),
        ALLIES_MISSION_MODAL_ON_MISSION = LocalizedString.Create("ALLIES_MISSION_MODAL_ON_MISSION", "ON MISSION"),
        ALLIES_MISSION_MODAL_MISSION_COMPLETE = LocalizedString.Create("ALLIES_MISSION_MODAL_MISSION_COMPLETE", "MISSION COMPLETE"),
        ALLIES_MISSION_MODAL_MISSION_COMPLETE_BODY_FORMAT =
            LocalizedString.Create("ALLIES_MISSION_MODAL_MISSION_COMPLETE_BODY_FORMAT", "Thank {0}\nwith {1} Honor Points for helping you on this mission.");

    private List<Reward> _loots = [];
    private bool _inProgress, _returns;
    private float _cardWidth;

    [Set] public required LayoutRect Popup { get; init; }

    /// <summary>The views for a running and for a completed mission.</summary>
    [Set] public required SceneObject ProgressView { get; init; }

    [Set] public required SceneObject ClaimView { get; init; }
    [Set] public required Label TitleText { get; init; }

    // --- While the mission runs
    [Set] public required HelperSelectionHeroCard AllyCard { get; init; }
    [Set] public required CountdownTimerDisplay InProgressTimerDisplay { get; init; }
    [Set] public required DarkenButton CloseButton { get; init; }

    // --- After it
    [Set] public required AnimatedHero Ally { get; init; }

    /// <summary>The confetti for the ally's return.</summary>
    [Set] public required SceneObject Scraps { get; init; }

    [Set] public required SceneObject LootView { get; init; }
    [Set] public required SimpleScrollContent LootScrollContent { get; init; }
    [Set] public required Label ThankAllyText { get; init; }
    [Set] public required DarkenButton ThankAllyButton { get; init; }
    [Set] public required DarkenButton DismissButton { get; init; }

    /// <summary>The height of the popup in both views, and without any rewards.</summary>
    [Set] public float ProgressHeight { get; init; } = 408;
    [Set] public float ClaimHeight { get; init; } = 412;
    [Set] public float EmptyClaimHeight { get; init; } = 196;

    /// <summary>The distance from the middle of the screen to the popup's upper edge while it shows rewards, since the ally stands above them.</summary>
    [Set] public float ClaimTop { get; init; } = 124;

    private static Data Data => ConfigManager.Data;

    private ProfileAllyMission Sent => ProfileManager.Player.AllyMissions![Model.AllyMissionId];

    /// <summary>Whether the mission was claimed, perhaps on another device.</summary>
    private bool IsClaimed => ProfileManager.Player.AllyMissions?.GetValueOrDefault(Model.AllyMissionId)?.Ally is null;

    protected override Transform ScaledPanel => Popup;

    public override bool WaitForAnimatingOutSceneController => true;

    public override string GetName() => controllerName;

    /// <summary>A sample mission that ends after a few seconds.</summary>
    public override SceneModel DebugSceneModel()
    {
        var (player, mission) = (ProfileManager.Player, Data.AllyMissions.Keys.First());
        var ally = player.Friends?.Values.FirstOrDefault() ?? new(player.BasicInfo!.GamerId, player.BasicInfo.Display, player.BasicInfo.LastActivity, 0, 0, 0,
            0, player.Heroes!.Values.First().ConfigHeroId, 0);
        (player.AllyMissions ??= [])[mission] = new(mission, inProgress: true, DateTimeUTC.FromDateTime(ServerTimeManager.Instance.GetUTC().AddSeconds(5)))
        {
            Ally = ally, Rewards = [.. Data.Currencies.Keys.Take(3).Select(static id => new Reward(id, LootItemType.Currency, 5))],
        };
        return new AllyMissionModalModel(mission);
    }

    public override IEnumerator SetupLayout()
    {
        _inProgress = !AllyMissionManager.Instance.IsAllyMissionCompleted(Model.AllyMissionId);
        if (_inProgress) SetupInProgress(Sent.Ally!);
        else SetupClaim(Sent.Ally!, Sent.Rewards);
        yield break;
    }

    public void Update()
    {
        if (!_inProgress || _returns || !AllyMissionManager.Instance.IsAllyMissionCompleted(Model.AllyMissionId)) return;
        _returns = true;
        StartRoutine(Return());
    }

    /// <summary>Closes the progress view, or claims without thanks.</summary>
    public override void OnScrimPressedCallback()
    {
        if (_inProgress) ModalManager.Instance.PopModal();
        else DismissButton.SimulateClick(trackAnalytics: true);
    }

    public int NumberOfItems(SceneObject container) => _loots.Count;
    public Vector2 SizeForItem(SceneObject container, int index) => new(_cardWidth, CardHeight);

    public SceneObject Item(SceneObject container, int index)
    {
        var card = container.Make(LootTemplate).Need<RewardCard>();
        card.Setup(_loots[index]);
        LootUtils.SetupDetails(card, _loots[index]);
        return card.Object;
    }

    public void RecycleItem(SceneObject container, int index, SceneObject obj)
    {
        if (obj.Get<PoolableObject>() is { } card) card.Destroy();
        else obj.Destroy();
    }

    private void SetupInProgress(SocialBasicInfo ally)
    {
        (ProgressView.Active, ClaimView.Active) = (true, false);
        Resize(ProgressHeight, 0);
        TitleText.Text = $"{ALLIES_MISSION_MODAL_IN_PROGRESS}";
        CloseButton.Setup(static _ => ModalManager.Instance.PopModal());
        InProgressTimerDisplay.FormatString = LocalizedStoreStrings.STORE_CURRENCIES_ENDS_IN_FORMAT.Format("{0}");
        InProgressTimerDisplay.SetupWithTargetDateTime(AllyMissionManager.Instance.EstimatedEndTime(Model.AllyMissionId));
        AllyCard.Setup(ally, suppressOverlays: false);
        if (AllyCard.RestingTitle.IsAlive()) AllyCard.RestingTitle.Text = $"{ALLIES_MISSION_MODAL_ON_MISSION}";
    }

    /// <summary>Plays the transition from the progress to the rewards.</summary>
    private IEnumerator Return()
    {
        yield return Move(AllyCard.Rect, new(SailWay, 0), SailSeconds, Ease.In);
        var (formerHeight, formerPlace) = (Popup.Box.Height, Popup.AnchoredPosition.Y);
        _inProgress = false;
        SetupClaim(Sent.Ally!, Sent.Rewards);
        var place = Ally.Rect.AnchoredPosition;
        // The ally starts hidden behind the sheet.
        Ally.Rect.AnchoredPosition = place - new Vector2(0, HopHeight);
        var (height, newPlace) = (Popup.Box.Height, Popup.AnchoredPosition.Y);
        yield return Popup.Count(0, 1, ResizeSeconds,
            part => Resize(float.Lerp(formerHeight, height, part), float.Lerp(formerPlace, newPlace, part)), Ease.Out);
        Scraps.Active = true;
        yield return Move(Ally.Rect, new(0, HopHeight), HopSeconds, Ease.BackOut);
    }

    private static Tween Move(LayoutRect rect, Vector2 offset, float seconds, Ease ease)
    {
        var place = rect.AnchoredPosition;
        return rect.Count(0, 1, seconds, part => rect.AnchoredPosition = place + offset * part, ease);
    }

    private void SetupClaim(SocialBasicInfo ally, List<Reward>? rewards)
    {
        (ProgressView.Active, ClaimView.Active) = (false, true);
        _loots = MissionRewards.Merge(rewards ?? []);
        _loots.RemoveAll(static reward => reward is { Type: LootItemType.Currency, Amount: 0 });
        var height = _loots.Count > 0 ? ClaimHeight : EmptyClaimHeight;
        Resize(height, ClaimTop - height / 2);
        LootView.Active = _loots.Count > 0;
        _cardWidth = _loots.Count == 3 && !_loots.Exists(static loot => RewardCard.HasOwnCard(loot.Type)) ? NarrowCardWidth : CardWidth;
        LootScrollContent.DataSource = this;
        LootScrollContent.ReloadData();

        // A release may have removed the mission. Its rewards are paid all the same.
        var mission = Data.AllyMissions.GetValueOrDefault(Model.AllyMissionId);
        var honor = ally.InSameGuild(ProfileManager.Player) ? mission?.GuildHonorPoints : mission?.AllyHonorPoints;
        TitleText.Text = $"{ALLIES_MISSION_MODAL_MISSION_COMPLETE}";
        ThankAllyText.Text = HighlightFirstLine(ALLIES_MISSION_MODAL_MISSION_COMPLETE_BODY_FORMAT.Format(ally.DisplayWithTag, honor ?? 0));
        ThankAllyButton.Setup(_ => StartRoutine(PerformClaim(thankAlly: true)));
        DismissButton.Setup(_ => StartRoutine(PerformClaim(thankAlly: false)));
        // A release may have removed the ally's leader, too.
        if (ally.GetProfileHero(Data) is { ConfigHero: not null } leader) Ally.Setup(leader);
    }

    /// <summary>The modal closes after any response. The transport reports failures, and the mission can be claimed again.</summary>
    private IEnumerator PerformClaim(bool thankAlly)
    {
        if (!IsClaimed)
        {
            Analytics.Instance.AllyMissionClaim(Sent);
            yield return ThriftServer.Instance.Send(new ClaimAllyMissionRequest(Model.AllyMissionId, thankAlly)).Blocking();
        }
        yield return null;
        ModalManager.Instance.PopModal();
    }

    /// <param name="place">The vertical distance from the middle of the screen.</param>
    private void Resize(float height, float place)
    {
        Popup.SetSize(Axis.Vertical, height);
        Popup.AnchoredPosition = Popup.AnchoredPosition with { Y = place };
    }

    private static string HighlightFirstLine(string text) =>
        text.Split('\n', 2) is [var first, var rest] ? $"<b>{RichText.Escape(first)}</b>\n{RichText.Escape(rest)}" : RichText.Escape(text);
}
