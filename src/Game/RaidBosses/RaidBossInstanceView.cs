using System.Globalization;
using QV.Config;
using Vantorial.Engine;
using RaidBoss = QV.Profile.RaidBoss;

namespace QV;

/// <summary>
/// A raid boss in a list, on its screen or in its battle. The template decides what it shows: this view provides the symbols that describe
/// the boss.
/// </summary>
public sealed class RaidBossInstanceView : TemplateAssetView<RaidBoss>, IStaticLocalizer
{
    private const string Yes = "YES";

    private static readonly LocalizedString
        RAID_BOSS_SHARED_BY_YOU = LocalizedString.Create("RAID_BOSS_SHARED_BY_YOU", "Rallied by: You"),
        RAID_BOSS_SHARED_BY_GAMER_FORMAT = LocalizedString.Create("RAID_BOSS_SHARED_BY_GAMER_FORMAT", "Rallied by: {0}"),
        RAID_BOSS_FIRST_STRIKE_BY_YOU = LocalizedString.Create("RAID_BOSS_FIRST_STRIKE_BY_YOU", "Found by: You"),
        RAID_BOSS_FIRST_STRIKE_BY_GAMER_FORMAT = LocalizedString.Create("RAID_BOSS_FIRST_STRIKE_BY_GAMER_FORMAT", "Found by: {0}"),
        RAID_BOSS_LAST_STRIKE_BY_GAMER_FORMAT = LocalizedString.Create("RAID_BOSS_LAST_STRIKE_BY_GAMER_FORMAT", "Attacked by: {0}"),
        RAID_BOSS_MULTI = LocalizedString.Create("RAID_BOSS_MULTI", "MULTI");

    private static readonly (string Name, TemplateSymbolType Type, Func<RaidBossInstanceView, RaidBoss, string> Value)[] Implicits =
    [
        ("rb.heroAssetId", TemplateSymbolType.HeroPortrait, static (_, boss) => boss.ConfigRaidBoss!.HeroAssetId),
        ("rb.avatarFrameAssetId", TemplateSymbolType.AsyncSprite, static (_, boss) => RarityOf(boss)?.AvatarFrameId ?? ""),
        ("rb.chestAssetId", TemplateSymbolType.AsyncSprite, static (_, boss) => RarityOf(boss)?.ChestId ?? ""),
        ("rb.derivedAttackCurrencyAssetId", TemplateSymbolType.AsyncSprite, static (_, boss) =>
            boss.ConfigRaidBoss!.DerivedAttackCurrency?.Asset?.AssetId ?? ""),
        ("rb.affinityColorHex", TemplateSymbolType.Color, static (_, _) => "#FFFFFF"),
        ("rb.affinityAssetId", TemplateSymbolType.AsyncSprite, static (_, boss) => boss.ConfigRaidBoss!.SkinnedHeroAsset is { } look
            ? ConfigManager.Data.Affinities[look.AffinityId].IconAsset?.AssetId ?? "" : ""),
        Text("display", static boss => NameOf(boss)),
        Number("atk", static boss => boss.Attack),
        Number("def", static boss => boss.Defense),
        Number("hpCurrent", static boss => boss.CurrentHealthAsDouble),
        Number("hpMax", static boss => boss.MaxHealth),
        Number("level", static boss => boss.Level + 1),
        Number("bestAtk", static boss => boss.BestDamageAsDoubleByMe),
        Number("numAttackers", static boss => boss.Participants),
        Number("maxAttackers", static boss => boss.ConfigRaidBoss!.MaxParticipants),
        Text("social", SocialInfoOf),
        Text("lastStrike", static boss => boss.LastStrikeGamer is { } last ? RAID_BOSS_LAST_STRIKE_BY_GAMER_FORMAT.Format(last.Display) : ""),
        ("rb.lastStrikeDamage", TemplateSymbolType.String, static (view, boss) => view._previousHealth - boss.CurrentHealthAsDouble is > 0 and var lost
            ? Write(lost) : ""),
        Text("rarityDisplay", static boss => $"{RarityOf(boss)?.Display}"),
        Flag("isGuildOnly", static boss => boss.ConfigRaidBoss!.GuildOnly),
        Number("maxRallyFriends", static boss => boss.RaidBossActivity?.MaxRallyFriends ?? 0),
        Flag("isVictory", static boss => boss.GetState() == RaidBoss.State.Victory),
        Flag("isKilled", static boss => boss.GetState() is RaidBoss.State.Victory or RaidBoss.State.Killed),
        Flag("isEscaped", static boss => boss.GetState() == RaidBoss.State.Escaped),
        Flag("isFull", static boss => boss.GetState() == RaidBoss.State.Full),
        Flag("isNew", static boss => boss.GetState() == RaidBoss.State.New),
        Flag("isActive", static boss => boss.GetState() == RaidBoss.State.Active),
        Flag("isMVP", static boss => boss.GetState() == RaidBoss.State.MVP),
        Flag("isDefeat", static boss => boss.GetState() is RaidBoss.State.Killed or RaidBoss.State.Escaped or RaidBoss.State.Full),
        Flag("hasRallyCheckbox", static boss => !boss.IsAttackedByMe && !boss.ConfigRaidBoss!.GuildOnly
            && boss.Participants < boss.ConfigRaidBoss.MaxParticipants - 1),
        Flag("isListView", static _ => SceneManager.Instance.CurrentScene == Scene.RaidBossList),
        Flag("isDetailsView", static _ => SceneManager.Instance.CurrentScene == Scene.RaidBossDetails),
        Flag("isBattleView", static _ => SceneManager.Instance.CurrentScene == Scene.BattleTraversal),
        Text("maxTotalDamageMe", static boss => OwnDamage(boss.BestTotalDamageAsDoublePerBattleByPlayer).ToString(CultureInfo.InvariantCulture)),
        Number("maxTotalDamageAll", static boss => boss.BestTotalDamageSum()),
        Number("currentTotalDamageMe", static boss => OwnDamage(boss.CurrentTotalDamageAsDoublePerBattleByPlayer)),
        Score("currentObjectiveDamageTarget", static score => score.Target),
        Score("currentObjectiveCurveNumber", static score => score.Reached),
        // The curve begins with a point that takes no damage. It isn't a goal, so the last goal is reached at "5/5" instead of "5/6".
        Score("currentObjectiveCurveNumberMax", static score => score.Goals),
        Score("currentTotalDamageToScore", static score => score.Points),
        Score("currentObjectiveDamageTargetToScore", static score => score.TargetPoints),
        Score("currentObjectiveScoreDiff", static score => score.TargetPoints - score.Points),
        Flag("isMultiBoss", static boss => boss.IsMultiBossMember),
        Flag("isHighScoreMode", static boss => boss.ConfigRaidBoss!.IsHighScoreMode),
        ("rb.hasNextGoal", TemplateSymbolType.Flag, static (view, _) => view._score is { Missing: > 0 } ? Yes : ""),
        Flag("isShared", static boss => boss.ConfigRaidBoss is { IsHighScoreMode: false, MaxParticipants: > 1 }),
        Flag("isOngoing", static boss => boss.IsOngoing),
        Flag("isFrenzied", static boss => boss.IsFrenzied),
    ];

    /// <summary>The health before the last change. Not a number if another boss was shown.</summary>
    private double _previousHealth = double.NaN;

    private double _shownHealth;

    private RaidBossScore? _score;

    /// <summary>A lamp for each boss of a series.</summary>
    [Set] public List<MultiBossCounterIconInstance> MultiBossIcons { get; init; } = [];

    /// <summary>The number on the bar of health. For bosses that nobody defeats, something else takes its place.</summary>
    [Set] public Label? HealthText { get; init; }

    /// <summary>The number of goals that the damage of this battle has reached.</summary>
    public int CurrentObjectiveCurveIndex => _score?.Reached ?? 0;

    public override void Setup(RaidBoss? model, AssetLoader? loader, IReadOnlyList<string> withTemplates)
    {
        _previousHealth = model is not null && Model?.Id == model.Id ? _shownHealth : double.NaN;
        _shownHealth = model?.CurrentHealthAsDouble ?? 0;
        _score = model?.ConfigRaidBoss is { IsHighScoreMode: true } ? RaidBossScore.OfBattle(model) : null;
        AnalyticsInfo = model?.ConfigId ?? "";
        ShowLamps(model);
        if (HealthText.IsAlive()) HealthText.Object.Active = model?.ConfigRaidBoss is not { IsHighScoreMode: true };
        base.Setup(model, loader, withTemplates);
    }

    public override void ResetForPool()
    {
        (_previousHealth, _score, AnalyticsInfo) = (double.NaN, null, "");
        base.ResetForPool();
    }

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit)
    {
        foreach (var (name, type, _) in Implicits) addImplicit(type, name);
    }

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        foreach (var (name, _, value) in Implicits) replacements.Add(name, Model is { ConfigRaidBoss: not null } boss ? value(this, boss) : "");
    }

    /// <summary>Only the boss that can be fought next shows the progress of its series.</summary>
    private void ShowLamps(RaidBoss? boss)
    {
        var group = boss is { IsMultiBossMember: true, MultiBossParent: { } series } && series.Alive.FirstOrDefault()?.Id == boss.Id ? series : null;
        var (bosses, killed) = (group?.Children.Count ?? 0, group?.Killed.Count() ?? 0);
        foreach (var (index, icon) in MultiBossIcons.Index())
        {
            if (index >= bosses) icon.Object.Active = false;
            else if (index < killed) icon.SetIconDefeated();
            else if (index == killed) icon.SetIconActive();
            else icon.SetIconUpcoming();
        }
    }

    private static string NameOf(RaidBoss boss)
    {
        var name = ConfigManager.Instance.IdsAreOn ? boss.Id : boss.Display;
        return ConfigManager.Data.Settings.MultibossAddDisplayTags && boss.IsMultiBossMember ? $"[{RAID_BOSS_MULTI}] {name}" : name;
    }

    /// <summary>Returns who called the player to the boss, or else who struck it first.</summary>
    private static string SocialInfoOf(RaidBoss boss)
    {
        var own = ProfileManager.Player?.BasicInfo?.GamerId;
        if (boss.SharedByGamer is { } caller)
            return caller.GamerId == own ? $"{RAID_BOSS_SHARED_BY_YOU}" : RAID_BOSS_SHARED_BY_GAMER_FORMAT.Format(caller.Display);
        if (boss.FirstStrikeGamer is { } first)
            return first.GamerId == own ? $"{RAID_BOSS_FIRST_STRIKE_BY_YOU}" : RAID_BOSS_FIRST_STRIKE_BY_GAMER_FORMAT.Format(first.Display);
        return "";
    }

    private static double OwnDamage(OrderedMap<string, double>? damage) => damage?.GetValueOrDefault(ProfileManager.Player?.BasicInfo?.GamerId ?? "") ?? 0;

    private static RaidBossRarity? RarityOf(RaidBoss boss) => ConfigManager.Data.RaidBossRarities.GetValueOrDefault(boss.ConfigRaidBoss!.RaidBossRarityId);

    private static string Write(double number) => Util.Format("{0:N0}", number);

    private static (string, TemplateSymbolType, Func<RaidBossInstanceView, RaidBoss, string>) Text(string name, Func<RaidBoss, string> value) =>
        ($"rb.{name}", TemplateSymbolType.String, (_, boss) => value(boss));

    private static (string, TemplateSymbolType, Func<RaidBossInstanceView, RaidBoss, string>) Number(string name, Func<RaidBoss, double> value) =>
        Text(name, boss => Write(value(boss)));

    private static (string, TemplateSymbolType, Func<RaidBossInstanceView, RaidBoss, string>) Flag(string name, Func<RaidBoss, bool> value) =>
        ($"rb.{name}", TemplateSymbolType.Flag, (_, boss) => value(boss) ? Yes : "");

    /// <summary>Empty for bosses that can be defeated.</summary>
    private static (string, TemplateSymbolType, Func<RaidBossInstanceView, RaidBoss, string>) Score(string name, Func<RaidBossScore, double> value) =>
        ($"rb.{name}", TemplateSymbolType.String, (view, _) => view._score is { } score ? Write(value(score)) : "");
}
