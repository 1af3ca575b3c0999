using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>A friend or guild mate who can be called to a raid boss.</summary>
public sealed class RaidBossRallySocialCard : PoolableObject, IStaticLocalizer
{
    private const float UnavailableOpacity = 0.5f;

    private static readonly LocalizedString RAID_BOSS_ALREADY_PARTICIPANT = LocalizedString.Create("RAID_BOSS_ALREADY_PARTICIPANT", "Already Participant");
    private static readonly LocalizedString RAIDBOSS_RALLY_ONLINE_AGO_FORMAT = LocalizedString.Create("RAIDBOSS_RALLY_ONLINE_AGO_FORMAT", "Last Online: {0} Ago");
    private static readonly LocalizedString RAID_BOSS_RALLY_RESTING = LocalizedString.Create("RAID_BOSS_RALLY_RESTING", "Was called already");

    private HeroCard? _heroCard;

    [Set] public required Group Look { get; init; }
    [Set] public required SceneObject HeroCardAnchor { get; init; }
    [Set] public required Label PlayerNameLabel { get; init; }
    [Set] public required Label PlayerOnlineLabel { get; init; }

    /// <summary>The time until the player can be called again.</summary>
    [Set] public required CountdownTimerDisplay Cooldown { get; init; }

    /// <summary>The place in the selection.</summary>
    [Set] public required Label Number { get; init; }
    [Set] public required SceneObject Selected { get; init; }
    [Set] public required DarkenButton Button { get; init; }

    /// <param name="place">The place in the selection; -1 if not selected.</param>
    public void Setup(SocialBasicInfo ally, RaidBossObservable boss, int place, Action press)
    {
        ReleaseCard();
        _heroCard = ChromeManager.Instance.Cards.MediumCardForHero(ally.GetProfileHero(ConfigManager.Data));
        _heroCard.Button.Enabled = false;
        _heroCard.Rect.SetParentAndFill(HeroCardAnchor);

        var end = RaidBossRally.CooldownEnd(ally, boss);
        var isParticipant = RaidBossRally.IsParticipant(ally, boss);
        var isResting = !isParticipant && end > ServerTimeManager.Instance.GetUTC();
        PlayerNameLabel.Text = ally.InSameGuild(ProfileManager.Player) ? ally.Display : ally.DisplayWithTag;
        PlayerOnlineLabel.Text = isParticipant ? $"{RAID_BOSS_ALREADY_PARTICIPANT}" : isResting ? $"{RAID_BOSS_RALLY_RESTING}" : RAIDBOSS_RALLY_ONLINE_AGO_FORMAT.Format(ally.LastActivity.DateUnitSinceNow());
        Cooldown.Object.Active = isResting;
        if (isResting) Cooldown.SetupWithTargetDateTime(end!.Value);
        Look.Opacity = RaidBossRally.CanCall(ally, boss) ? 1 : UnavailableOpacity;
        Selected.Active = place >= 0;
        Number.Text = $"{place + 1}";
        Button.Setup(_ => press());
    }

    public override void ResetForPool() => ReleaseCard();

    protected override void OnDestroyed() => ReleaseCard();

    private void ReleaseCard()
    {
        _heroCard.Live()?.Destroy();
        _heroCard = null;
    }
}
