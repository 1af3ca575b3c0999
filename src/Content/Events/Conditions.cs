using QV.Config;
using static QV.Config.EventPhases;
using static QV.Content.Gates;

namespace QV.Content;

/// <summary>
/// A test condition of each kind, with its expected result for a new player. Client and server both evaluate them, so that
/// tests find differences between the two.
/// </summary>
public sealed class Conditions : Chapter
{
    private const string Nothing = "unheard_of";

    private static readonly Gate2 Yes = new() { NoOp = new() }, No = new() { Disabled = new() };

    public override void Write()
    {
        (Data.Gates2, Data.TestGates) = ([], []);

        Holds("always", Yes);
        Fails("never", No);
        Holds("operator", All(Any(No, Yes), Not(No), new() { Operator = new(GateOp.IF, [No, No]) }));
        Holds("for_later_versions", new() { When_ = new(No, "1000.0", ComparisonOperator.GreaterThanOrEqual) });
        Holds("client_version", new() { ClientVersion = new() { Gte = "1.0", Lt = "1000.0" } });
        Holds("platform", new() { Platform = new(ClientPlatform.Android) { Gte = "10" } });
        Holds("store", new() { OriginatingStore = new(ClientOriginatingStore.Google) });
        Holds("language", new() { Language = new(["English"]) });
        Holds("advertising", new() { AdvertisingId = new(AdvertisingIdCondition.OptedIn) });
        Holds("advertisements", new() { IncentivizedAd = new() });
        Fails("test_bucket", new() { TestBucket = new([Nothing]) });
        Fails("account", new() { QuorvikLinked = new() });

        Holds("event", new() { Event = new([Nothing, Festivals.Season], Main) });
        Holds("rank", new() { Rank = new() { Show = 1, Unlock = 50 } });
        Fails("rank_to_use", new() { Rank = new() { Show = 1, Unlock = 50 } }, forUnlock: true);
        Holds("subscription", new() { VipSubscription = new(VipStatus.NotActive) });
        Fails("guild", new() { InGuild = new() });
        Fails("guild_role", new() { GuildRoles = new([GuildMemberType.Leader, GuildMemberType.Member1]) });
        Holds("quest", new() { Quest = new([Nothing], QuestGateMode.NotCompleted) });
        Holds("recipe", new() { CraftingRecipe = new(["paper_crown"], CraftingRecipeGateMode.NotCrafted) });
        Holds("campaign", new() { InboxCampaign = new(["first_week"], InboxCampaignGateMode.Claimable) });

        Holds("currency", new() { Currency = new([Nothing, Currencies.Gold]) { Min = 1 } });
        Holds("shared_currency", new() { GlobalCurrency = new([Nothing]) { Max = 0 } });
        Fails("guild_currency", new() { GuildCurrency = new([Nothing]) });
        Fails("catalyst", new() { Catalyst = new([Nothing]) });
        Fails("gift", new() { Gift = new([Nothing]) });
        Fails("scroll", new() { Scroll = new([Nothing]) });
        Holds("hero", new() { Hero = new(["r1_earth_nomad"]) { MaxCopies = 1 } });
        Fails("relic", new() { Relic = new([Nothing]) });
        Fails("hero_of_old", new() { OwnedHero = new([Nothing]) });
        Fails("skin", new() { Skin = new([Nothing]) });

        Data.CraftingRecipes["paper_crown"] = Members.Complete(new CraftingRecipe
        {
            Gate2 = new() { NoOp = new() },
            Display = Text("Paper crown"), IngredientTypes = [LootItemType.Currency], IngredientIds = [Currencies.Gold], IngredientAmounts = [1000],
            HighlightedTypes = [LootItemType.Gift], HighlightedIds = ["bouquet"], HighlightedAmounts = [1],
        });
    }

    private void Holds(string id, Gate2 gate, bool forUnlock = false) => Add(id, gate, true, forUnlock);

    private void Fails(string id, Gate2 gate, bool forUnlock = false) => Add(id, gate, false, forUnlock);

    private void Add(string id, Gate2 gate, bool holds, bool forUnlock)
    {
        Data.Gates2![id] = gate;
        // The server evaluates only whether content is visible, not whether it is unlocked.
        Data.TestGates!.Add(new(id, result: holds, resultServer: holds || forUnlock, forUnlock));
    }
}
