using QV.Config;
using QV.Profile;

namespace QV.Tests;

public sealed class InventoryTests : ScreenTest
{
    [Fact]
    public void The_inventory_lists_what_the_player_has_without_shards_and_opens_catalysts()
    {
        Game.Change(player =>
        {
            player.Grant(new Reward("honor", LootItemType.Currency, 1_280));
            player.Grant(new Reward("paint_fire", LootItemType.Catalyst, 34));
            player.Grant(new Reward("shard_r2_fire_warden_frost", LootItemType.Catalyst, 2));
        });
        Open(new InventoryListSceneModel());
        Assert.Equal(["LOOT", "CATALYSTS"], Texts().Where(text => text is "LOOT" or "CATALYSTS"));
        Assert.True(Shows("1,280"));
        // The player's bar shows gold already.
        Assert.False(Shows("Gold") || Shows("Frost Wick Shard"));
        Press("Ember Paint");
        Assert.Equal(Scene.CatalystDetails, SceneManager.Instance.CurrentScene);
    }

    [Fact]
    public void An_empty_inventory_says_so()
    {
        Game.Change(player => player.Currencies.Clear());
        Open(new InventoryListSceneModel());
        Assert.True(Shows("Nothing collected yet"));
        Assert.DoesNotContain("LOOT", Texts());
    }
}
