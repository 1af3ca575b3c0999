using QV.Config;
using QV.Profile;
using QV.Protocol.GuildWar;

namespace QV;

/// <summary>A player's defenders, and the choice of the team that attacks them.</summary>
public sealed class GuildWarEnemyDetailsModel : SceneModel
{
    public enum Target { Available, UnderAttack, Defeated, WarEnded }

    public enum Segment { MatchUp, TeamIntel }

    private GuildWarPlayerInfo? _practiceEnemy;

    private GuildWarEnemyDetailsModel() { }

    /// <summary>The player whose defenders are shown.</summary>
    public string EnemyGamerId { get; private init; } = "";

    /// <summary>Whether the player only prepares the own team.</summary>
    public bool IsYourTeamIntel { get; private init; }

    public bool IsPracticeMode => MatchDetails is null;

    /// <summary>Null for practice.</summary>
    public GuildWarMatchDetails? MatchDetails { get; private init; }

    public bool IsShowingCurrentMatch { get; private init; }
    public required ScrollEquipUtil ScrollUtil { get; init; }
    public required IPvpActivity Activity { get; init; }
    public required ISituationProvider SituationProvider { get; init; }
    public Segment SelectedSegment { get; set; }

    /// <summary>The team that the team intel has shown last. Another one is shown from the top.</summary>
    public int IntelTeam { get; set; } = -1;

    /// <summary>Null if the match no longer has the player.</summary>
    public GuildWarPlayerInfo? EnemyPlayer =>
        _practiceEnemy ?? MatchDetails?.GetPlayer(EnemyGamerId, GuildWarMatch.Side.Theirs) ?? MatchDetails?.GetPlayer(EnemyGamerId, GuildWarMatch.Side.Ours);

    public Target TargetState =>
        IsPracticeMode ? Target.Available
        : MatchDetails!.IsEnded() ? Target.WarEnded
        : EnemyPlayer is not { Heroes.Count: > 0, IsDefeated: false } enemy ? Target.Defeated
        : enemy.Attacker is not null && EnemyGamerId != ProfileManager.Player?.BasicInfo?.GamerId ? Target.UnderAttack
        : Target.Available;

    private bool IsOpponent => MatchDetails?.IsOnSameTeam(EnemyGamerId, GuildWarMatch.Side.Theirs) == true;

    /// <summary>Whether the player can choose a team for an attack.</summary>
    public bool ShowsTeamSelection => IsPracticeMode || (IsOpponent && TargetState is Target.Available or Target.UnderAttack);

    public bool ShowsBattleButton => IsPracticeMode || (!IsYourTeamIntel && IsOpponent && TargetState != Target.WarEnded);

    protected override Enum ShownTab => SelectedSegment;
    public override Scene Scene => Scene.GuildWarEnemyDetails;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.NavigationBar;
    public override string NavigationBarContext => $"{Scene}{AnalyticsDetails}";
    public override string AnalyticsDetails => $"{SelectedSegment}_{EnemyGamerId}_{MatchDetails?.ContextString}";

    public static GuildWarEnemyDetailsModel ModelForGuildWar(string againstGamerId, GuildWarMatchDetails match, bool currentMatch,
        ScrollEquipUtil scrollUtil) => new()
        {
            EnemyGamerId = againstGamerId, MatchDetails = match, IsShowingCurrentMatch = currentMatch, ScrollUtil = scrollUtil,
            Activity = match.GuildWarActivity, SituationProvider = match.GuildWarActivity,
        };

    /// <summary>Shows the player's own team alone.</summary>
    public static GuildWarEnemyDetailsModel ForPreparation(GuildWarMatchDetails match, ScrollEquipUtil scrollUtil) => new()
    {
        EnemyGamerId = ProfileManager.Player.BasicInfo!.GamerId, MatchDetails = match, IsYourTeamIntel = true, ScrollUtil = scrollUtil,
        Activity = match.GuildWarActivity, SituationProvider = match.GuildWarActivity,
    };

    /// <param name="enemy">The defenders to practise against.</param>
    public static GuildWarEnemyDetailsModel ModelForPracticeBattle(GuildWarPlayerInfo enemy)
    {
        var settings = ConfigManager.Data.PracticeBattleSettings;
        return new()
        {
            EnemyGamerId = enemy.SocialBasicInfo.GamerId, _practiceEnemy = enemy, ScrollUtil = new(ProfileManager.Player, settings),
            Activity = settings.PvpActivityForGuildWar(), SituationProvider = settings,
        };
    }

    public override bool IsOver => MatchDetails is { IsOpenToPlayer: false };
    public override bool IsViewable() => base.IsViewable() && !(IsShowingCurrentMatch && MatchDetails is { } match && match.IsExpired());

    public override void LogAnalyticsScreenView(string? screenNameSuffix = null)
    {
        if (MatchDetails is { } match)
            Analytics.Instance.ScreenViewGuildWarMatch(match, $"{Scene}", AnalyticsDetails,
                $"{(IsOpponent ? GuildWarMatch.Side.Theirs : GuildWarMatch.Side.Ours)}_{TargetState}");
    }
}
