using System.Collections;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Another player with their leader. Resting and inactive players are covered by an overlay.</summary>
public sealed class HelperSelectionHeroCard : PoolableObject, IStaticLocalizer
{
    private const float UnavailableOpacity = 0.42f;

    private static readonly LocalizedString HELPER_SELECTION_LAST_ONLINE_FORMAT = LocalizedString.Create("HELPER_SELECTION_LAST_ONLINE_FORMAT", "Last Online: {0} Ago");
    private static readonly LocalizedString HELPER_SELECTION_ONLINE = LocalizedString.Create("HELPER_SELECTION_ONLINE", "online");

    private HeroCard? _heroCard;
    private Routine? _restingTimer;
    private Color _restingColor, _restingTitleColor;

    /// <summary>The parent of the hero's card.</summary>
    [Set] public required Group HeroCardAnchor { get; init; }

    [Set] public required Label PlayerNameLabel { get; init; }
    [Set] public Label? PlayerOnlineLabel { get; init; }
    [Set] public SceneObject? InactiveGroup { get; init; }
    [Set] public SceneObject? RestingGroup { get; init; }
    [Set] public Label? RestingTitle { get; init; }

    /// <summary>The time until the player can help again.</summary>
    [Set] public Label? RestingLabel { get; init; }

    /// <summary>The colour of the last line for a player who is online.</summary>
    [Set] public Color OnlineColor { get; init; } = Color.Parse("#c8f7b0");
    [Set] public Color OfflineColor { get; init; } = Color.Parse("#bfe8dc");

    private static Data Data => ConfigManager.Data;
    private static Player Player => ProfileManager.Player!;

    protected override void OnCreated()
    {
        _restingColor = RestingLabel.Live()?.Color ?? Color.White;
        _restingTitleColor = RestingTitle.Live()?.Color ?? Color.White;
    }

    public void Setup(SocialBasicInfo socialInfo, bool suppressOverlays)
    {
        _restingTimer?.Stop();
        ShowHero(socialInfo.GetProfileHero(Data));
        PlayerNameLabel.Text = socialInfo.InSameGuild(Player) ? socialInfo.Display : socialInfo.DisplayWithTag;
        ShowLastSeen(socialInfo);
        var (isResting, isInactive) = suppressOverlays ? (false, false) : (socialInfo.IsResting(Data, Player), socialInfo.IsInactive(Data));
        if (RestingGroup.IsAlive()) RestingGroup.Active = isResting;
        if (InactiveGroup.IsAlive()) InactiveGroup.Active = isInactive && !isResting;
        HeroCardAnchor.Opacity = isResting && RestingGroup.IsAlive() || isInactive && InactiveGroup.IsAlive() ? UnavailableOpacity : 1;
        if (!isResting) return;
        if (RestingTitle.IsAlive()) RestingTitle.Color = VipManager.GetRestingColor(_restingTitleColor);
        if (!RestingLabel.IsAlive()) return;
        RestingLabel.Color = VipManager.GetRestingColor(_restingColor);
        _restingTimer = StartRoutine(RestingUpdate(RestingLabel, socialInfo));
    }

    public override void ResetForPool() => ReleaseCard();

    protected override void OnDestroyed() => ReleaseCard();

    private void ShowHero(Profile.Hero hero)
    {
        ReleaseCard();
        _heroCard = ChromeManager.Instance.Cards.CardForHero(hero);
        _heroCard.Button.Enabled = false;
        _heroCard.Rect.SetParentAndFill(HeroCardAnchor.Object);
    }

    private void ShowLastSeen(SocialBasicInfo socialInfo)
    {
        if (!PlayerOnlineLabel.IsAlive()) return;
        var age = ServerTimeManager.Instance.GetUTC() - socialInfo.LastActivity.ToDateTime();
        var isOnline = age < TimeSpan.FromMinutes(Math.Max(1, Data.GuildSettings.OnlineStatusActivityMinutes));
        var isLongAgo = socialInfo.IsInactive(Data) && age >= TimeSpan.FromMinutes(Data.Settings.SocialMaxInactiveMinutes);
        PlayerOnlineLabel.Text = isOnline ? $"{HELPER_SELECTION_ONLINE}"
            : HELPER_SELECTION_LAST_ONLINE_FORMAT.Format(isLongAgo ? Data.Settings.SocialMaxInactiveDisplay : socialInfo.LastActivity.DateUnitSinceNow());
        PlayerOnlineLabel.Color = isOnline ? OnlineColor : OfflineColor;
    }

    private IEnumerator RestingUpdate(Label label, SocialBasicInfo socialInfo)
    {
        while (true)
        {
            label.Text = $"{socialInfo.RestingTime(Data, Player):hh\\:mm\\:ss}";
            yield return Wait.Seconds(1);
        }
    }

    private void ReleaseCard()
    {
        _heroCard.Live()?.Destroy();
        _heroCard = null;
    }
}
