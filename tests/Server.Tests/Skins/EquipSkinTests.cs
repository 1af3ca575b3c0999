using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV.Tests;

public sealed class EquipSkinTests
{
    private const string Wick = "r2_fire_warden", Frost = "r2_fire_warden_frost";

    private static Player Me => ProfileManager.Player;

    [Fact]
    public void A_hero_wears_an_owned_skin_until_it_is_taken_off()
    {
        using var game = TestGame.Start();
        game.Change(player => player.Grant(new Reward(Frost, LootItemType.Skin, 1)));
        Assert.Equal(ProfileConstants.NoSkin, Me.Heroes![Wick].Skin);
        game.Send(new SkinEquipRequest(Wick, Frost));
        game.Send(new SkinEquipRequest(Wick, Frost));
        Assert.Equal(Frost, Me.Heroes[Wick].Skin);
        game.Send(new SkinEquipRequest(Wick, ProfileConstants.NoSkin));
        Assert.Equal(ProfileConstants.NoSkin, Me.Heroes[Wick].Skin);
    }

    [Theory]
    [InlineData(Wick, "r2_fire_warden_meadow")]
    [InlineData("r1_dark_moth", Frost)]
    [InlineData("nobody", Frost)]
    [InlineData(Wick, "unheard_of")]
    [InlineData(Wick, "")]
    public void A_skin_that_is_not_owned_or_does_not_fit_is_refused(string hero, string skin)
    {
        using var game = TestGame.Start();
        game.Change(player => player.Grant(new Reward(Frost, LootItemType.Skin, 1)));
        Assert.NotNull(game.Refusal(new SkinEquipRequest(hero, skin)));
        Assert.All(Me.Heroes!.Values, static each => Assert.Equal(ProfileConstants.NoSkin, each.Skin));
    }
}
