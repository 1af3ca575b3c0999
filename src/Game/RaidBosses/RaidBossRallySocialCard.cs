using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>A friend or guild mate who can be called to a raid boss.</summary>
public sealed class RaidBossRallySocialCard : PoolableObject, IStaticLocalizer
{
    private const float UnavailableOpacity = 0.4f;

    private static readonly LocalizedString
        RAIDBOSS_RALLY_ONLINE_AGO_FORMAT = LocalizedString.Create("RAIDBOSS_RALLY_ONLINE_AGO_FORMAT", "Last Online: {0} Ago"),
        RAID_BOSS_ALREADY_PARTICIPANT = LocalizedString.Create("RAID_BOSS_ALREADY_PARTICIPANT", "Already Participant"),
        RAID_BOSS_RALLY_INACTIVE = LocalizedString.Create("RAID_BOSS_RALLY_INACTIVE", "Away too long");

    private HeroCard? _heroCard;
    private Color _cooldownColor;

    [Set] public required Image Row { get; init; }
    [Set] public required Picture SelectedRow { get; init; }
    [Set] public required Picture ClosedRow { get; init; }
    [Set] public required Group HeroCardAnchor { get; init; }
    [Set] public required Label PlayerNameLabel { get; init; }
    [Set] public required Label PlayerOnlineLabel { get; init; }

    /// <summary>Shows the time until the player can be called again.</summary>
    [Set] public required SceneObject CooldownGroup { get; init; }
    [Set] public required CountdownTimerDisplay Cooldown { get; init; }

    /// <summary>Why the player can't be called.</summary>
    [Set] public required Label Note { get; init; }

    /// <summary>The place in the selection.</summary>
    [Set] public required Label Number { get; init; }
    [Set] public required SceneObject Selected { get; init; }

    /// <param name="place">The place in the selection; -1 if not selected.</param>
    public void Setup(SocialBasicInfo ally, RaidBossObservable boss, int place)
    {
        ReleaseCard();
        _heroCard = ChromeManager.Instance.Cards.MediumCardForHero(ally.GetProfileHero(ConfigManager.Data));
        _heroCard.Button.Enabled = false;
        _heroCard.Rect.SetParentAndFill(HeroCardAnchor.Object);

        var (end, canCall) = (RaidBossRally.CooldownEnd(ally, boss), RaidBossRally.CanCall(ally, boss));
        var isParticipant = RaidBossRally.IsParticipant(ally, boss);
        var isResting = !isParticipant && end > ServerTimeManager.Instance.GetUTC();
        PlayerNameLabel.Text = ally.InSameGuild(ProfileManager.Player) ? ally.Display : ally.DisplayWithTag;
        PlayerOnlineLabel.Object.GetOrAdd<ActivityText>().Setup(ally, latest =>
            PlayerOnlineLabel.Text = latest.LastActiveDisplayFormat(RAIDBOSS_RALLY_ONLINE_AGO_FORMAT));
        CooldownGroup.Active = isResting;
        if (isResting)
        {
            Cooldown.SetupWithTargetDateTime(end!.Value);
            Cooldown.Object.Need<Label>().Color = VipManager.GetRaidBossCooldownColor(_cooldownColor);
        }
        Note.Text = isParticipant ? $"{RAID_BOSS_ALREADY_PARTICIPANT}" : canCall || isResting ? "" : $"{RAID_BOSS_RALLY_INACTIVE}";
        HeroCardAnchor.Opacity = canCall ? 1 : UnavailableOpacity;
        Row.OverridePicture = place >= 0 ? SelectedRow : canCall ? null : ClosedRow;
        Selected.Active = place >= 0;
        Number.Text = $"{place + 1}";
    }

    public override void ResetForPool() => ReleaseCard();

    protected override void OnCreated() => _cooldownColor = Cooldown.Object.Need<Label>().Color;

    protected override void OnDestroyed() => ReleaseCard();

    private void ReleaseCard()
    {
        _heroCard.Live()?.Destroy();
        _heroCard = null;
    }
}
