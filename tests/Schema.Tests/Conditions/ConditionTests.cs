using QV;
using QV.Config;
using QV.Profile;
using Vantorial.Tests;

namespace Vantorial.Schema.Tests;

public sealed class ConditionTests
{
    private static readonly Gate2 Yes = new() { NoOp = new() }, No = new() { Disabled = new() };

    /// <summary>A condition type from a newer configuration.</summary>
    private static readonly Gate2 Unreadable = new();

    private readonly SmallGame _game = new();

    private static Gate2 Op(GateOp op, params Gate2[] gates) => new() { Operator = new(op, [.. gates]) };

    private static Gate2 Version(string version, ComparisonOperator comparison, Gate2 gate) => new() { When_ = new(gate, version, comparison) };

    /// <summary>A player of rank 15 with some possessions and a guild, but without a subscription.</summary>
    private GateContext Somebody(bool forUnlock = false)
    {
        var player = _game.Me;
        player.Stats = new(level: 14, 0, 0, 0, 0, 0, 0, vipLevel: 4);
        player.Catalysts = new() { ["dust"] = 5 };
        _game.Data.Currencies["gold"] = new() { CurrencyId = "gold" };
        player.Currencies = new() { ["gold"] = new("gold", 0, 5, 0) };
        player.Heroes = [];
        player.HeroHistories = new() { ["seen"] = HeroHistory.Defeated, ["had"] = HeroHistory.Owned };
        foreach (var (id, kind, level) in new[] { ("a", "seer", 9), ("b", "seer", 0), ("c", "moth", 0) }) _game.AddHero(id, kind, level);
        player.Relics = new() { ["mask"] = new("mask", "mask", 0, 9, DateTimeUTC.Epoc) };
        player.Quests = new()
        {
            ["done"] = new("done", QuestStatus.Completed, 1),
            ["open"] = new("open", QuestStatus.Active, 0),
            ["over"] = new("over", QuestStatus.Active, 0)
        };
        player.GuildInfo = new() { Currencies = new() { ["cup"] = new("cup", 0, 1, 0) } };
        player.GuildBasicInfo = new() { MemberType = GuildMemberType.CoLeader };
        _game.Data.Quests["over"] = new() { Gate2 = new() { Event = new(["past"], EventPhases.Main) } };
        _game.Data.CraftingRecipes["crown"] = new()
        {
            IngredientIds = ["gold"],
            IngredientTypes = [LootItemType.Currency],
            IngredientAmounts = [5],
            CraftingRecipeId = "crown"
        };
        return new(player, _game.Data, forUnlock);
    }

    private static IEnumerable<(string Name, Gate2 Gate, bool Holds)> Cases =>
    [
        ("all of nothing", Op(GateOp.AND), true),
        ("any of nothing", Op(GateOp.OR), false),
        ("all, ends at the first that fails", Op(GateOp.AND, No, Unreadable), false),
        ("any, ends at the first that holds", Op(GateOp.OR, Yes, Unreadable), true),
        ("not, asks one alone", Op(GateOp.NOT, No, Unreadable), true),
        ("if yes, then no", Op(GateOp.IF, Yes, No, Yes), false),
        ("if no, without else", Op(GateOp.IF, No, Unreadable), true),
        ("if no, else no", Op(GateOp.IF, No, Unreadable, No), false),
        ("if no, with too many", Op(GateOp.IF, No, Unreadable, No, No), true),

        ("1.0 comes before 1.0.0", Version("1.0.0", ComparisonOperator.LessThan, No), false),
        ("1.0 is not 1.0.0", Version("1.0.0", ComparisonOperator.Equal, No), true),
        ("1.0 is 1.0", Version("1.0", ComparisonOperator.GreaterThanOrEqual, No), false),
        ("unheard of comparison", Version("1.0", (ComparisonOperator)7, No), true),
        ("version below 1.0", new() { ClientVersion = new() { Lt = "1.0" } }, false),
        ("version from 1.0.0", new() { ClientVersion = new() { Gte = "1.0.0" } }, false),
        ("version from 0.9 below 1.0.0", new() { ClientVersion = new() { Gte = "0.9", Lt = "1.0.0" } }, true),
        ("another platform", new() { Platform = new(ClientPlatform.iOS) }, false),
        ("platform 13", new() { Platform = new(ClientPlatform.Android) { Gte = "13", Lt = "13.0.1.7" } }, true),
        ("platform below 13", new() { Platform = new(ClientPlatform.Android) { Lt = "13" } }, false),
        ("language, with its capital", new() { Language = new(["english"]) }, false),

        ("exactly five", new() { Currency = new(["gold"]) { Min = 5, Max = 5 } }, true),
        ("six", new() { Currency = new(["gold"]) { Min = 6 } }, false),
        ("what nobody has, without a limit", new() { Currency = new(["none"]) }, true),
        ("no currency at all", new() { Currency = new([]) }, false),
        ("at least one, by itself", new() { Catalyst = new(["none", "dust"]) }, true),
        ("none of it", new() { Catalyst = new(["none"]) { Min = 0, Max = 0 } }, true),
        ("the guild's", new() { GuildCurrency = new(["cup"]) { Min = 1 } }, true),
        ("heroes of level 10, as players count", new() { Hero = new(["seer"]) { MinLevel = 10 } }, true),
        ("relics of level 10, as they are stored", new() { Relic = new(["mask"]) { MinLevel = 10 } }, false),
        ("two copies", new() { Hero = new(["seer"]) { MinCopies = 2 } }, true),
        ("copies of different heroes", new() { Hero = new(["seer", "moth"]) { MinCopies = 3 } }, false),
        ("no such hero", new() { Hero = new(["owl"]) { MinCopies = 0, MaxCopies = 0 } }, true),
        ("a hero only met", new() { OwnedHero = new(["seen"]) }, false),
        ("a hero once owned", new() { OwnedHero = new(["seen", "had"]) }, true),

        ("a role", new() { GuildRoles = new([GuildMemberType.Leader, GuildMemberType.CoLeader]) }, true),
        ("another role", new() { GuildRoles = new([GuildMemberType.Leader]) }, false),
        ("a subscription, by itself", new() { VipSubscription = new() }, false),
        ("a level, with or without a subscription", new() { VipSubscription = new(VipStatus.Either) { Show = 5 } }, true),
        ("a higher level", new() { VipSubscription = new(VipStatus.Either) { Show = 6 } }, false),
        ("an open quest", new() { Quest = new(["open"], QuestGateMode.Active) }, true),
        ("a quest whose event is over", new() { Quest = new(["over"], QuestGateMode.Active) }, false),
        ("a quest that is done", new() { Quest = new(["done"], QuestGateMode.NotActive) }, true),
        ("a quest that nobody has", new() { Quest = new(["none"], QuestGateMode.NotCompleted) }, true),
        ("no quest at all", new() { Quest = new([], QuestGateMode.NotCompleted) }, false),
        ("unheard of mode of a quest", new() { Quest = new(["open"], (QuestGateMode)7) }, false),
        ("a recipe for which there is enough", new() { CraftingRecipe = new(["crown"], CraftingRecipeGateMode.Craftable) }, true),
        ("an event without ids", new() { Event = new([], EventPhases.Main) }, true),
        ("an event that nobody knows", new() { Event = new(["none"], EventPhases.Main) }, false),
    ];

    public static TheoryData<string> Names => [.. Cases.Select(test => test.Name)];

    [Theory]
    [MemberData(nameof(Names))]
    public void Conditions_are_evaluated_correctly(string name)
    {
        var (_, gate, holds) = Cases.Single(test => test.Name == name);
        Assert.Equal(holds, Gate2Handlers.HandleGate(gate, Somebody()));
    }

    [Theory]
    [InlineData(0, 0, 0, true, true)]
    [InlineData(10, 20, 0, true, false)]
    [InlineData(10, 15, 0, true, true)]
    [InlineData(16, 0, 0, false, false)]
    [InlineData(10, 0, 15, false, false)]
    [InlineData(10, 0, 16, true, true)]
    public void Content_can_be_shown_before_its_rank_unlocks_it(int show, int unlock, int hide, bool shows, bool opens)
    {
        Gate2 gate = new() { Rank = new() { Show = show, Unlock = unlock, Hide = hide } };
        Assert.Equal((shows, opens), (Somebody().Allows(gate), Somebody(forUnlock: true).Allows(gate)));
        Assert.Equal(new(opens ? RankUnlock.Available : shows ? RankUnlock.Locked : RankUnlock.Hidden, show, unlock, hide),
            _game.Me.GetRankUnlockInfo(Op(GateOp.AND, Yes, gate)));
    }

    public static TheoryData<string, string> Mistakes => new()
    {
        { "empty", "empty or too-new gate: Gate2()" },
        { "operator", "unknown gate operator: 0" },
        { "recipe", "unknown crafting recipe gate mode: 7" },
        { "version", "\"3\" is not a version; 1.2 is one" },
    };

    [Theory]
    [MemberData(nameof(Mistakes))]
    public void Unreadable_conditions_are_false_and_logged_once(string mistake, string message)
    {
        var gate = mistake switch
        {
            "operator" => Op(0, Yes),
            "recipe" => new() { CraftingRecipe = new(["crown"], (CraftingRecipeGateMode)7) },
            "version" => new() { ClientVersion = new() { Lt = "3" } },
            _ => Unreadable,
        };
        Assert.Equal(message, Assert.Throws<UnreadableGateException>(() => Gate2Handlers.HandleGate(gate, Somebody())).Message);
        for (var i = 0; i < 2; i++) Assert.False(Somebody().Allows(gate));
        Assert.Equal([message], _game.Log);
    }

    [Fact]
    public void A_recipe_can_be_hidden_when_completed_but_cannot_depend_on_itself()
    {
        var somebody = Somebody();
        var recipe = _game.Data.CraftingRecipes["crown"];
        recipe.Gate2 = new() { CraftingRecipe = new(["crown"], CraftingRecipeGateMode.NotCrafted) };
        Assert.True(recipe.GetSatisfaction(_game.Data, _game.Me).Craftable);
        recipe.Gate2 = new() { CraftingRecipe = new(["crown"], CraftingRecipeGateMode.Craftable) };
        Assert.False(somebody.Allows(recipe.Gate2));
        Assert.Equal(["a condition depends on itself"], _game.Log);
    }

    [Fact]
    public void Find_searches_outer_conditions_first_and_skips_other_versions()
    {
        Gate2 first = new() { Event = new(["a"], EventPhases.Main) }, second = new() { Event = new(["b"], EventPhases.Main) }, rank = new() { Rank = new() };
        var all = Op(GateOp.AND, first, Version("9.0", ComparisonOperator.GreaterThan, rank), Op(GateOp.NOT, second));
        Assert.Equal([first, second], all.FindAll(gate => gate.Event is not null));
        Assert.Null(all.Find(gate => gate.Rank is not null));
        Assert.Equal([all, first, all.Operator!.Gates[1], all.Operator.Gates[2], second], all.Enumerate());

        // An unreadable condition must not break the search for the next event.
        Assert.Equal([second], Op(GateOp.AND, Version("3", ComparisonOperator.Equal, first), second).FindAll(gate => gate.Event is not null));

        var without = all.Filter(gate => gate.Event is null).Operator!.Gates;
        Assert.Equal(2, without.Count);
        Assert.Same(rank, without[0].When_!.Gate);
        Assert.Same(second, without[1].Operator!.Gates[0]);
        Assert.Equal(3, all.Operator.Gates.Count);
    }

    [Theory]
    [InlineData(GateOp.AND, "", false)]
    [InlineData(GateOp.AND, "yn", true)]
    [InlineData(GateOp.OR, "", true)]
    [InlineData(GateOp.OR, "yn", false)]
    [InlineData(GateOp.OR, "nn", true)]
    [InlineData(GateOp.IF, "ny", false)]
    [InlineData(GateOp.NOT, "n", false)]
    public void IsDisabled_finds_conditions_that_are_always_false(GateOp op, string operands, bool isDisabled) =>
        Assert.Equal(isDisabled, Op(op, [.. operands.Select(operand => operand == 'y' ? Yes : No)]).IsDisabled());
}
