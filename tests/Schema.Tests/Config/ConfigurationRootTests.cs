using QV.Config;
using static QV.Config.AffinityID;

namespace Vantorial.Schema.Tests;

public sealed class ConfigurationRootTests
{
    private static readonly LocalizedString Text = LocalizedString.CreateString("text");

    /// <summary>Returns a configuration with empty tables. Records that can't be linked are skipped.</summary>
    private static Data Empty()
    {
        var data = new Data { SetupFailed = static (_, _) => { } };
        foreach (var field in data.Shape.Fields.Where(field => field.Required))
            data[field.Member] = Activator.CreateInstance(typeof(Data).GetProperty(field.Member)!.PropertyType);
        return data;
    }

    [Fact]
    public void Levels_beyond_the_curve_use_its_last_value()
    {
        var data = Empty();
        data.PlayerLevelCurve = [.. Enumerable.Range(0, 5).Select(level => new PlayerLevelCurve { Level = level })];
        data.HeroLevelCurves["slow"] = [new("slow", 0, "1"), new("slow", 100, "2")];
        Assert.Equal([0, 3, 4, 4], new[] { -5, 3, 4, 99 }.Select(level => data.PlayerLevelCurveAt(level).Level));
        Assert.Equal("2", data.HeroLevelCurveAt("slow", 7).Display);
        Assert.Equal(2, data.HeroLevelCurveMax("slow"));
        Assert.Throws<KeyNotFoundException>(() => data.HeroLevelCurveMax("fast"));
    }

    [Theory]
    [InlineData(0, Water, "small")]
    [InlineData(99.9, Water, "small")]
    [InlineData(100, Water, "large")]
    [InlineData(1e300, Water, "large")]
    [InlineData(100, Fire, "fiery")]
    [InlineData(-1, Water, "Default")]
    public void A_damage_number_uses_the_format_for_its_range(double amount, AffinityID attacker, string format)
    {
        var data = Empty();
        void Add(string id, double from, double to, AffinityID affinity = Any, int priority = 2) =>
            data.FlyoffFormats[id] = new("", "hit", priority, Text, affinity, Any, false, false, false) { RangeMinAsDouble = from, RangeMaxAsDouble = to };
        Add("large", 100, -1);
        Add("small", 0, 100);
        Add("fiery", 100, -1, Fire, priority: 1);
        data.FlyoffFormats["Default"] = new("", "", 0, Text, Any, Any, false, false, false);
        data.Setup();
        Assert.Equal(format, data.GetFlyoffFormat("hit", amount, attacker, Earth, false, false, false)!.FlyoffFormatId);
        Assert.Equal("Default", data.GetFlyoffFormat("hit", amount, attacker, Earth, isBlocked: true, false, false)!.FlyoffFormatId);
    }

    [Fact]
    public void The_clear_affinity_takes_no_bonus_damage_after_any_configuration_change()
    {
        var data = Empty();
        data.Affinities[Fire] = new(Fire, Text, "", "", "");
        data.AffinityRelationships[Fire] = [new(Fire, Fire, 1)];
        data.Setup();
        data.Setup();
        Assert.Equal([Fire, Clear], data.AffinityRelationships[Fire].Select(relationship => relationship.TargetAffinityId));
        Assert.Equal([Fire, Clear], data.AffinityRelationships[Clear].Select(relationship => relationship.TargetAffinityId));

        data.AffinityRelationships[Fire] = [new(Fire, Fire, 3)];
        data.Setup();
        Assert.Equal(0, data.AffinityRelationships[Fire].Single(relationship => relationship.TargetAffinityId == Clear).DamageMultiplier);
    }

    [Fact]
    public void A_configured_clear_affinity_is_not_replaced()
    {
        var data = Empty();
        data.Affinities[Clear] = new(Clear, Text, "", "", "");
        data.Affinities[Fire] = new(Fire, Text, "", "", "");
        data.AffinityRelationships[Fire] = [];
        data.Setup();
        Assert.Empty(data.AffinityRelationships[Fire]);
    }

    [Fact]
    public void A_tutorial_starts_at_the_state_without_predecessors()
    {
        var data = Empty();
        foreach (var id in new[] { "end", "middle", "start", "circle" }) data.TutorialStates[id] = new(id, TutorialPriority.Main, false, "");
        data.TutorialTransitions = [new("start", "middle", ""), new("middle", "end", ""), new("end", "middle", ""), new("circle", "circle", "")];
        data.Setup();
        Assert.Equal(["start", "circle"], data.Tutorials.Select(state => state.TutorialId));
    }

    [Fact]
    public void Test_buckets_replace_whole_entries_and_can_be_reverted()
    {
        var data = Empty();
        data.EnemyFormations = null;
        data.Enemies = new() { ["bat"] = new() { Turn = 1 }, ["crab"] = new() { Turn = 2 } };
        data.TestBuckets["one"] = new("one", 0)
        {
            Enemies = new() { ["bat"] = new() { Turn = 10 }, ["moth"] = new() { Turn = 11 } },
            LegalSettings = new(),
            EnemyFormations = new() { ["line"] = [] }
        };
        data.TestBuckets["two"] = new("two", 0) { Enemies = new() { ["bat"] = new() { Turn = 20 } }, EnemyFormations = new() { ["ring"] = [] } };
        string Enemies() => string.Join(' ', data.Enemies.Select(entry => $"{entry.Key}:{entry.Value.Turn}"));

        var overrides = new TestBucketOverrides();
        overrides.Apply(data, ["one", "unheard of", "two"]);
        Assert.Equal("bat:20 crab:2 moth:11", Enemies());
        Assert.Equal(["line", "ring"], data.EnemyFormations!.Keys);
        Assert.Equal(["line"], data.TestBuckets["one"].EnemyFormations!.Keys);
        overrides.Apply(data, ["two", "one"]);
        Assert.Equal("bat:10 crab:2 moth:11", Enemies());
        overrides.Apply(data, []);
        Assert.Equal("bat:1 crab:2", Enemies());
        Assert.Null(data.EnemyFormations);
        Assert.Null(data.LegalSettings);
    }

    [Fact]
    public void Hit_texts_convert_named_placeholders_to_indexed_ones()
    {
        var data = Empty();
        data.Settings.HitParticleChipDamage = LocalizedString.Create("CHIP", "{damage:N0} of {heroaffinity} by {skill}");
        for (var i = 0; i < 2; i++) data.Setup();
        Assert.Equal("{0:N0} of {1} by {2}", data.Settings.HitParticleChipDamage.Value);
    }

    [Fact]
    public void All_records_that_cant_be_linked_are_reported_together()
    {
        var data = Empty();
        foreach (var id in new[] { "a", "b" }) data.FlyoffFormats[id] = new(id, "", 0, Text, Any, Any, false, false, false) { AnimationAssetId = "gone" };
        var failed = new List<QV.Wire.Record>();
        data.SetupFailed = (record, _) => failed.Add(record);
        data.Setup();
        Assert.Equal(data.FlyoffFormats.Values, failed.OfType<FlyoffFormat>());
        data.SetupFailed = null;
        Assert.ThrowsAny<Exception>(data.Setup);
    }
}
