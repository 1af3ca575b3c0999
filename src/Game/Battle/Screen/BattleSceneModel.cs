using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.GuildWar;

namespace QV;

/// <summary>
/// The model for starting a battle, with a factory for each game mode. Each factory sends the start request immediately; the battle is created from
/// the response.
/// </summary>
public sealed partial class BattleSceneModel : SceneModel
{
    // --- Opponents and team

    /// <summary>The game in which the battle takes place.</summary>
    public BattleContext Game => BattleContext.Current;

    public MissionParentType GameMode { get; set; }
    public Mission Mission { get; set; } = null!;

    /// <summary>Names the situations of both sides.</summary>
    public ISituationProvider SituationProvider { get; set; } = null!;

    public int TeamGroupIndex { get; set; }
    public int TeamIndex { get; set; }

    /// <summary>The player whose leader helps, or null.</summary>
    public SocialBasicInfo? Helper { get; set; }

    public List<Scroll> Scrolls { get; set; } = [];

    /// <summary>Selects the start of the camera's path through the environment.</summary>
    public int RandomStart { get; set; }

    /// <summary>Null for the battles of players.</summary>
    public BattleDebugOptions? DebugOptions { get; set; }

    // --- The server's answer

    /// <summary>Null for a battle without a server request.</summary>
    public ThriftServer.BaseResponseWithErrors? StartResponse { get; set; }

    public bool ResponseReady => StartResponse is null or { Done: true };

    /// <summary>Null until the server has accepted the start.</summary>
    public IBattleStartMissionProvider? MissionProvider { get; set; }

    /// <inheritdoc cref="MissionProvider"/>
    public BattleContinueTracker? ContinueTracker { get; set; }

    /// <summary>Some modes create new ones on each access.</summary>
    public List<MissionWave> MissionWaves => MissionProvider!.GetMissionWaves();

    // --- Filled while the battle loads

    public List<GemType> GemTypes { get; set; } = [];

    // --- Raid bosses

    public RaidBossObservable? RaidBossObservable { get; set; }
    public Profile.RaidBoss? RaidBoss => RaidBossObservable?.RaidBoss;
    public bool IsPowerAttack { get; set; }

    /// <summary>A factor for the damage of the whole team.</summary>
    public double PowerAttackMultiplier { get; set; } = 1;

    /// <summary>The last player who attacked the boss, and how.</summary>
    public SocialBasicInfo? PreviousAttackGamer { get; set; }
    public GemType? PreviousAttackType { get; set; }
    public double PreviousAttackDamage { get; set; }

    // The results before this battle, to compare with.
    public long PreviousAllTimeBestScore { get; set; }
    public double PreviousBestDamage { get; set; }
    public long GuildPreviousAllTimeBestScore { get; set; }
    public long GuildPreviousBestScore { get; set; }

    // --- Other players

    public GuildWarMatchDetails? GuildWarMatchDetails { get; set; }
    public GuildWarPlayerInfo? GuildWarEnemyPlayer { get; set; }
    public ThriftServer.ResponseWithErrors<GuildWarMatchDetailsResponse>? GuildWarDefeatResponse { get; set; }
    public Error? GuildWarError { get; set; }
    public GuildWarPlayerInfo? PracticeBattleEnemy { get; set; }

    /// <summary>The heroes of the other player, in the order of their waves. Null in other modes.</summary>
    public List<Profile.Hero>? Opponents => (GuildWarEnemyPlayer ?? PracticeBattleEnemy)?.Heroes;

    /// <summary>The defender's first hero who is still alive.</summary>
    public int BattleStartWaveIndex { get; set; }

    // --- The screen

    public override Scene Scene => Scene.BattleTraversal;
    public override Interruptions Interruptions => Interruptions.None;
    public override bool DisableAssetDownloading => true;

    public override string AnalyticsDetails => (MissionProvider, GameMode) switch
    {
        (null, _) => "request_error",
        (_, MissionParentType.GuildWar) => GuildWarMatchDetails!.GuildWarMatchId,
        (_, MissionParentType.RaidBoss) => RaidBoss!.Id,
        var (start, _) => start.MissionInstanceId,
    };
}
