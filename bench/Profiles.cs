using BenchmarkDotNet.Attributes;
using QV;
using QV.Config;
using QV.Content;
using QV.Profile;

namespace Vantorial.Bench;

/// <summary>
/// Applying a server response to the player's profile. Goals: under 5 ms for a full profile with a large collection,
/// and almost nothing without changes.
/// </summary>
[MemoryDiagnoser]
public class Profiles
{
    private const int Heroes = 500, Relics = 300;

    private readonly Player _everything = new();
    private readonly Player _noNews = new() { SocialPollTags = new() { ["friends"] = "1" } };

    [GlobalSetup]
    public void Setup()
    {
        _ = new Engine.World();
        var data = Book.Write().Data;
        data.Relics["mask"] = new() { RelicId = "mask", LevelCurveId = "", SkillIds = [], DefenderSkillIds = [], GearTargetId = "" };
        data.Setup();
        ConfigManager.Instance.Use(data);

        var kinds = data.Heroes.Keys.ToList();
        _everything.BasicInfo = new("collector", "Collector", DateTimeUTC.Epoc, 1, 1, "", "", false);
        _everything.Stats = new(10, 50, Heroes, 0, 0, 0, 1, 0);
        _everything.Currencies = [];
        _everything.Heroes = new(Enumerable.Range(0, Heroes).Select(number => $"hero{number}")
            .Select((id, number) => KeyValuePair.Create(id, new QV.Profile.Hero(id, kinds[number % kinds.Count], 0, 1, DateTimeUTC.Epoc, 0))));
        _everything.Relics = new(Enumerable.Range(0, Relics).Select(number => $"relic{number}")
            .Select(id => KeyValuePair.Create(id, new QV.Profile.Relic(id, "mask", 0, 1, DateTimeUTC.Epoc))));
        _everything.LeaderHeroId = "hero0";
        _everything.TeamGroups =
            [new("1", [.. Enumerable.Range(0, 20).Select(index => new Team(index, "", ["hero0", "hero1", "hero2", "hero3", "hero4"], ["relic0"]))], [])];
        _everything.Quests = new(data.Quests.Keys.Select(id => KeyValuePair.Create(id, new QuestInfo(id, QuestStatus.Active, 0))));
        ProfileManager.Instance.ApplyUpdate(_everything);
    }

    [Benchmark]
    public int MergeEverything() => ProfileManager.Instance.ApplyUpdate(_everything);

    [Benchmark]
    public int MergeNoNews() => ProfileManager.Instance.ApplyUpdate(_noNews);
}
