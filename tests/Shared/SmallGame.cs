/*
 * Builds a data context that is just complete enough for tests: the constructor creates the
 * required parts of the configuration, fills in shared ids and curves, and makes itself the
 * context. A test then adds hero kinds and heroes and calls Start, which links them. Time and
 * Battle back the overridden properties, and warnings and errors end up in the same Log.
 */
using QV;
using QV.Config;
using QV.Profile;

namespace Vantorial.Tests;

/// <summary>A minimal configuration and an empty profile. The time stands still until a test changes it.</summary>
internal sealed class SmallGame : DataContext
{
    public static readonly LocalizedString Text = LocalizedString.CreateString("text");

    public DateTime Time { get; set; } = new(2030, 1, 1, 0, 0, 0, DateTimeKind.Utc);
    public List<string> Log { get; } = [];
    public Data Data { get; } = new() { SetupFailed = static (_, _) => { } };
    public Player Me { get; } = new();
    public IBattleModels? Battle { get; set; }

    public override DateTime Now => Time;
    public override Player Player => Me;
    public override IBattleModels? BattleModels => Battle;

    public SmallGame()
    {
        // Must come first, because the assignments below write into these instances. Each required
        // type needs a constructor without parameters.
        foreach (var field in Data.Shape.Fields.Where(field => field.Required))
            Data[field.Member] = Activator.CreateInstance(typeof(Data).GetProperty(field.Member)!.PropertyType);
        Data.Settings.XpCurrencyId = "xp";
        Data.Settings.StaminaCurrencyId = "stamina";
        Data.VipSettings.VipXpCurrencyId = "vipXp";
        Data.GuildSettings.MaxChatDisplayHistory = 100;
        // AddHeroKind refers to the keys "curve", "awakening" and "all", so they must change
        // together.
        Data.HeroLevelCurves["curve"] = [new("curve", 0, "1"), new("curve", 10, "2"), new("curve", 20, "3")];
        Data.AwakeningCurves["awakening"] = [new("awakening", "I", "dust", 5, 0.1)];
        Data.HeroPvpTypes["all"] = new("all", attackCost: 10, recoveryCost: 10, healthCost: 100, uiScale: 1);
        Data.Context = this;
    }

    /// <summary>Links all records that the test has created.</summary>
    public Player Start()
    {
        // The configuration goes first, since the player is set up from it.
        Data.Setup();
        Me.Setup(Data);
        return Me;
    }

    public QV.Config.Hero AddHeroKind(string id, AffinityID affinity = AffinityID.Fire) => Data.Heroes[id] = new()
    {
        AffinityId = affinity, HeroLevelCurveId = "curve", AwakeningCurveId = "awakening", HeroPvpTypeId = "all", AwakeningAlternateHeroIds = [],
        AttackBase = 10, AttackGrowth = 2.5, HealthBase = 100, RecoveryBase = 5,
    };

    /// <summary>
    /// The hero table is created with the first hero; an id used twice replaces the earlier hero.
    /// </summary>
    public QV.Profile.Hero AddHero(string id, string kind, int level = 0) =>
        (Me.Heroes ??= [])[id] = new(id, kind, 0, level, DateTimeUTC.Epoc, 0);

    public override void Warn(string text) => Log.Add(text);
    public override void Error(string text) => Log.Add(text);
}
