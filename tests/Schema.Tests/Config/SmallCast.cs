using QV.Config;
using Vantorial.Tests;

namespace Vantorial.Schema.Tests;

/// <summary>The minimal configuration for heroes and skills, with one hero and one skill without effects.</summary>
internal sealed class SmallCast
{
    public const string Hero = "hero", Idle = "idle";

    public SmallGame Game { get; } = new();
    public Data Data => Game.Data;

    public SmallCast()
    {
        Data.SetupFailed = null;
        foreach (var id in (string[])[Hero, "icon", "other icon"]) Data.Assets[id] = new() { AssetId = id, AssetPath = id };
        Data.HeroAssets[Hero] = new() { HeroId = Hero, AffinityId = AffinityID.Fire };
        Data.HeroLevelCurves["curve"] = [.. Enumerable.Range(0, 50).Select(level => new HeroLevelCurve("curve", level, $"{level + 1}"))];
        Data.AwakeningCurves["awakening"] = [new("awakening", "+1", "gold", 1, 0.1)];
        Data.HeroPvpTypes["all"] = new("all", 3, 1, 10, 2);
        Data.Generations["generation-1"] = new("generation-1", SmallGame.Text, 0, "", CardFrameFamily.Legacy);
        Data.Currencies["gold"] = new() { CurrencyId = "gold" };
        Data.Affinities[AffinityID.Fire] = new(AffinityID.Fire, SmallGame.Text, "", "#000000", "#000000");
        foreach (var type in (string[])["poison", "burn"]) Data.SkillTypes[type] = new(type, SmallGame.Text);
        Data.GemFamilies["gems"] = new("gems", "");
        Data.BoardShapes["all"] = new("all", new(0, 0), []);
        (Data.Board.DefaultGemFamilyId, Data.Board.CollapseSearchShapeId) = ("gems", "all");
        AddSkill(Idle);
        AddHero();
    }

    public Skill AddSkill(string id, params SkillEffect[] effects) =>
        Data.Skills[id] = new(false, [], SmallGame.Text, [], SmallGame.Text, "icon", [], [], [], [], false)
        {
            SkillEffects = [.. effects], SkillTriggers = [],
        };

    public QV.Config.Hero Start()
    {
        Data.Setup();
        return Data.Heroes[Hero];
    }

    private void AddHero()
    {
        var hero = Game.AddHeroKind(Hero);
        (hero.Display, hero.Description) = (SmallGame.Text, SmallGame.Text);
        (hero.LeaderSkillId, hero.ActiveSkillId, hero.SellCurrencyId) = (Idle, Idle, "gold");
        hero.HeroTypeIds = [];
        hero.AdditionalSkillIds = [];
        hero.DefenderSkillIds = [];
        hero.CounterSkillIds = [];
    }
}
