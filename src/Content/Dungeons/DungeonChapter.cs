using QV.Config;
using QV.Profile;
using QV.Server;

namespace QV.Content;

/// <summary>One dungeon, with its missions in the order in which they are listed.</summary>
public abstract class DungeonChapter : MissionChapter
{
    private const string Banner = "templates/dungeons/banner", Row = "templates/dungeons/row", RowAll = "templates/dungeons/rowAll", Totem = "templates/map/totemDungeon";

    private DungeonQuest _dungeon = null!;
    private string _music = "";

    /// <param name="order">The place on the map.</param>
    /// <param name="id">Also the name of the stage on which its missions play.</param>
    /// <param name="enemies">Who is shown on the banner: two small ones, and the strongest.</param>
    /// <param name="reward">What players go there for.</param>
    /// <param name="heading">Stands above the missions.</param>
    protected DungeonQuest Dungeon(int order, string id, string name, string reward, string heading, string music, MissionAvailability availability, Gate2 gate, params string[] enemies)
    {
        _music = music;
        AddEnvironment(id);
        var figures = enemies.Select(enemy => FigureOf($"figures/enemies/{enemy}")).ToList();
        AddTemplate(id, ("heading", heading), ("stage", AssetOf($"stages/{id}")), ("first", figures[0]), ("second", figures[1]), ("strongest", figures[2]));
        Data.DungeonQuestMissionIdsLookup[id] = new(id, []);
        return Data.DungeonQuests[id] = _dungeon = Members.Complete(new DungeonQuest
        {
            DungeonQuestId = id, Display = Text(name), RewardDisplay = Text(reward), DisplayOrder = order, Availability = availability, Gate2 = gate,
            AssetId = AssetOf(Banner), TemplateIds = [id], TemplatePrefetch = [.. figures.Select(static figure => new TemplatePrefetch(TemplateSymbolType.Skeleton, figure))],
            InfoSceneLocation = $"Popup/{id}", MissionRowAssetId = AssetOf(availability == MissionAvailability.All ? RowAll : Row), TotemAssetId = AssetOf(Totem),
            SituationIds = [Situations.Mission],
        });
    }

    /// <param name="id">The key of players' stored progress: never change or reuse it.</param>
    /// <param name="level">The level of its enemies, counted from 1.</param>
    /// <param name="hint">What is special about it, in a few words.</param>
    protected MissionDraft Mission(string id, string name, AffinityID affinity, int level, string hint)
    {
        var ids = Data.DungeonQuestMissionIdsLookup[_dungeon.DungeonQuestId].MissionIds;
        var mission = Members.Complete(new Mission
        {
            MissionId = id, ParentType = MissionParentType.DungeonQuest, ParentId = _dungeon.DungeonQuestId, DisplayOrder = ids.Count, Display = Text(name), Details = Text(hint), AffinityId = affinity,
            EnvironmentAssetId = _dungeon.DungeonQuestId, MusicAssetId = _music, BossMusicAssetId = Music.Boss,
            PlayerXpGained = 8 + level, CurrencyId = Currencies.Stamina, CurrencyCost = 5 + level / 10, CurrencyCardOfferId = Shops.SecondWind,
            AffinityPercentageInitial = [1, 1, 1, 1, 1, 1], AffinityPercentageGeneral = [1, 1, 1, 1, 1, 1],
        });
        Data.Missions[id] = mission;
        ids.Add(id);
        var rules = Rules.Missions[id] = new([], RegionChapter.GoldAt(level), [], []);
        return new MissionDraft(this, mission, rules, level, Strength: level).Features(Currency(Currencies.Gold, rules.Gold), Currency(Currencies.Experience, mission.PlayerXpGained));
    }

    /// <summary>Visible from the start, and open from this rank while the event is in its main phase.</summary>
    protected static Gate2 From(int rank, string? festival = null)
    {
        var ranks = new Gate2 { Rank = new() { Unlock = rank } };
        return festival is null ? ranks : new() { Operator = new(GateOp.AND, [ranks, new() { Event = new([festival], EventPhases.PreviewMainRecap) }]) };
    }

    // --- Effects of rules, which belong to no enemy and so have no attack

    /// <param name="share">The share of the team's maximum health.</param>
    protected static SkillEffect HurtTeam(string share) => Shorthand.Effect($"Damage(pMHP * {share}, amount={share})");

    /// <inheritdoc cref="HurtTeam"/>
    protected static SkillEffect PoisonGems(string gems, string share) => Shorthand.Effect($"GemPoison(count={gems}, value=pMHP * {share}, amount={share}, duration=2)");

    /// <summary>Raises the attack of all enemies until the end of the next turn. Use it at the end of a turn.</summary>
    protected SkillEffect Embolden(string bonus)
    {
        const string Id = "emboldened";
        if (!Data.EnemySkills.ContainsKey(Id)) EnemySkill(Id, "Emboldened", "Hits harder.", "attack_up", "OnInstance", Effects.EnemyAttack("POW"), Effects.Marks("attack_up"));
        return Effects.StartsSkill(Id, turns: 2, power: bonus).OnEachEnemy();
    }

    protected static Reward Catalyst(string id, int amount) => new(id, LootItemType.Catalyst, amount);

    protected static Reward Paint(AffinityID affinity, int amount) => Catalyst($"paint_{affinity}".ToLowerInvariant(), amount);

    private string FigureOf(string path)
    {
        AssetOf(path);
        Data.Assets[path].AssetType = AssetType.HeroAnimated;
        return path;
    }
}
