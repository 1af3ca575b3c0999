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
    private static readonly LocalizedString
        RAID_BOSS_SHARED_BY_YOU = LocalizedString.Create("RAID_BOSS_SHARED_BY_YOU", "Rallied by: You"),
        RAID_BOSS_SHARED_BY_GAMER_FORMAT = LocalizedString.Create("RAID_BOSS_SHARED_BY_GAMER_FORMAT", "Rallied by: {0}"),
        RAID_BOSS_FIRST_STRIKE_BY_YOU = LocalizedString.Create("RAID_BOSS_FIRST_STRIKE_BY_YOU", "Found by: You"),
        RAID_BOSS_FIRST_STRIKE_BY_GAMER_FORMAT = LocalizedString.Create("RAID_BOSS_FIRST_STRIKE_BY_GAMER_FORMAT", "Found by: {0}"),
        RAID_BOSS_LAST_STRIKE_BY_GAMER_FORMAT = LocalizedString.Create("RAID_BOSS_LAST_STRIKE_BY_GAMER_FORMAT", "Attacked by: {0}"),
        RAID_BOSS_MULTI = LocalizedString.Create("RAID_BOSS_MULTI", "MULTI");

    private static readonly ViewSymbols<RaidBossInstanceView> Symbols = new()
    {
        { TemplateSymbolType.HeroPortrait, "rb.heroAssetId", static view => view.Boss.ConfigRaidBoss!.HeroAssetId },
        { TemplateSymbolType.AsyncSprite, "rb.avatarFrameAssetId", static view => RarityOf(view.Boss)?.AvatarFrameId },
        { TemplateSymbolType.AsyncSprite, "rb.chestAssetId", static view => RarityOf(view.Boss)?.ChestId },
        { TemplateSymbolType.AsyncSprite, "rb.derivedAttackCurrencyAssetId", static view =>
            view.Boss.ConfigRaidBoss!.DerivedAttackCurrency?.Asset?.AssetId },
        { TemplateSymbolType.Color, "rb.affinityColorHex", static _ => "#FFFFFF" },
        { TemplateSymbolType.AsyncSprite, "rb.affinityAssetId", static view => view.Boss.ConfigRaidBoss!.SkinnedHeroAsset is { } look
            ? ConfigManager.Data.Affinities[look.AffinityId].IconAsset?.AssetId ?? "" : "" },
        { "rb.display", static view => NameOf(view.Boss) },
        { "rb.atk", static view => Write(view.Boss.Attack) },
        { "rb.def", static view => Write(view.Boss.Defense) },
        { "rb.hpCurrent", static view => Write(view.Boss.CurrentHealthAsDouble) },
        { "rb.hpMax", static view => Write(view.Boss.MaxHealth) },
        { "rb.level", static view => Write(view.Boss.Level + 1) },
        { "rb.bestAtk", static view => Write(view.Boss.BestDamageAsDoubleByMe) },
        { "rb.numAttackers", static view => Write(view.Boss.Participants) },
        { "rb.maxAttackers", static view => Write(view.Boss.ConfigRaidBoss!.MaxParticipants) },
        { "rb.social", static view => SocialInfoOf(view.Boss) },
        { "rb.lastStrike", static view => view.Boss.LastStrikeGamer is { } last ? RAID_BOSS_LAST_STRIKE_BY_GAMER_FORMAT.Format(last.Display) : "" },
        { "rb.lastStrikeDamage", static view => view._previousHealth - view.Boss.CurrentHealthAsDouble is > 0 and var lost
            ? Write(lost) : "" },
        { "rb.rarityDisplay", static view => $"{RarityOf(view.Boss)?.Display}" },
        { "rb.isGuildOnly", static view => view.Boss.ConfigRaidBoss!.GuildOnly },
        { "rb.maxRallyFriends", static view => Write(view.Boss.RaidBossActivity?.MaxRallyFriends ?? 0) },
        { "rb.isVictory", static view => view.Boss.GetState() == RaidBoss.State.Victory },
        { "rb.isKilled", static view => view.Boss.GetState() is RaidBoss.State.Victory or RaidBoss.State.Killed },
        { "rb.isEscaped", static view => view.Boss.GetState() == RaidBoss.State.Escaped },
        { "rb.isFull", static view => view.Boss.GetState() == RaidBoss.State.Full },
        { "rb.isNew", static view => view.Boss.GetState() == RaidBoss.State.New },
        { "rb.isActive", static view => view.Boss.GetState() == RaidBoss.State.Active },
        { "rb.isMVP", static view => view.Boss.GetState() == RaidBoss.State.MVP },
        { "rb.isDefeat", static view => view.Boss.GetState() is RaidBoss.State.Killed or RaidBoss.State.Escaped or RaidBoss.State.Full },
        { "rb.hasRallyCheckbox", static view => view.Boss is { IsAttackedByMe: false, ConfigRaidBoss.GuildOnly: false, HasRoomForOthers: true } },
        { "rb.isListView", static _ => SceneManager.Instance.CurrentScene == Scene.RaidBossList },
        { "rb.isDetailsView", static _ => SceneManager.Instance.CurrentScene == Scene.RaidBossDetails },
        { "rb.isBattleView", static _ => SceneManager.Instance.CurrentScene == Scene.BattleTraversal },
        { "rb.maxTotalDamageMe", static view => OwnDamage(view.Boss.BestTotalDamageAsDoublePerBattleByPlayer).ToString(CultureInfo.InvariantCulture) },
        { "rb.maxTotalDamageAll", static view => Write(view.Boss.BestTotalDamageSum()) },
        { "rb.currentTotalDamageMe", static view => Write(OwnDamage(view.Boss.CurrentTotalDamageAsDoublePerBattleByPlayer)) },
        { "rb.currentObjectiveDamageTarget", static view => Write(view._score?.Target) },
        { "rb.currentObjectiveCurveNumber", static view => Write(view._score?.Reached) },
        // The curve begins with a point that takes no damage. It isn't a goal, so the last goal is reached at "5/5" instead of "5/6".
        { "rb.currentObjectiveCurveNumberMax", static view => Write(view._score?.Goals) },
        { "rb.currentTotalDamageToScore", static view => Write(view._score?.Points) },
        { "rb.currentObjectiveDamageTargetToScore", static view => Write(view._score?.TargetPoints) },
        { "rb.currentObjectiveScoreDiff", static view => Write(view._score?.TargetPoints - view._score?.Points) },
        { "rb.isMultiBoss", static view => view.Boss.IsMultiBossMember },
        { "rb.isHighScoreMode", static view => view.Boss.ConfigRaidBoss!.IsHighScoreMode },
        { "rb.hasNextGoal", static view => view._score is { Missing: > 0 } },
        { "rb.isShared", static view => view.Boss.ConfigRaidBoss is { IsHighScoreMode: false, MaxParticipants: > 1 } },
        { "rb.isOngoing", static view => view.Boss.IsOngoing },
        { "rb.isFrenzied", static view => view.Boss.IsFrenzied },
    };

    /// <summary>The health before the last change. Not a number if another boss was shown.</summary>
    private double _previousHealth = double.NaN;

    private double _shownHealth;

    /// <summary>Null for bosses that can be defeated.</summary>
    private RaidBossScore? _score;

    private RaidBoss Boss => Model!;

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

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit) => Symbols.Promise(addImplicit);

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        if (Model is { ConfigRaidBoss: not null }) Symbols.Deliver(replacements, this);
        else Symbols.DeliverEmpty(replacements);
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

    private static string Write(double? number) => number is null ? "" : Util.Format("{0:N0}", number);
}
