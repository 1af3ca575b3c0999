using System.Numerics;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class SkinScreenTests : ScreenTest
{
    private const string Wick = "r2_fire_warden", Frost = "r2_fire_warden_frost";

    [Fact]
    public void A_new_skin_is_put_on_and_shows_on_the_hero()
    {
        Game.Change(player => player.Grant(new Reward(Frost, LootItemType.Skin, 1)));
        Open(SkinDetailsListSceneModel.ModelSkinDetailsList(SkinUtil.SkinsForHero(Wick), Me.Heroes![Wick], isYou: true));
        Press("Frost Wick");
        Assert.True(Shows("In your wardrobe"));
        Press("EQUIP");
        Assert.Equal(Frost, Me.Heroes![Wick].Skin);
        Assert.Empty(Me.NewSkins!);
        Assert.True(Shows("Wearing it now") && !Shows("EQUIP"));

        Open(new HeroDetailsSceneModel { Heroes = [Me.Heroes[Wick]] });
        Assert.True(Shows("FROST WICK"));
    }

    [Fact]
    public void A_skin_is_taken_off_again_from_the_list_in_which_it_was_put_on()
    {
        Game.Change(player => player.Grant(new Reward(Frost, LootItemType.Skin, 1)));
        Open(SkinDetailsListSceneModel.ModelSkinDetailsList(SkinUtil.SkinsForHero(Wick), Me.Heroes![Wick], isYou: true));
        Press("Frost Wick");
        Press("EQUIP");
        SceneManager.Instance.PopScene();
        Settle();
        Press("Everyday Clothes");
        Press("EQUIP");
        Assert.False(Me.Heroes![Wick].HasSkin);
    }

    [Fact]
    public void A_hero_changes_clothes_from_the_collection()
    {
        Game.Change(player => player.Grant(new Reward(Frost, LootItemType.Skin, 1)));
        Open(new CollectionSceneModel(Me));
        Press(Data.Heroes[Wick].Display!);
        Press("VIEW THIS HERO'S SKINS");
        Press("Frost Wick");
        Press("EQUIP");
        Assert.True(Shows("Wearing it now") && !Shows("EQUIP"));
    }

    [Fact]
    public void Heroes_of_other_players_keep_their_clothes()
    {
        Game.Change(player => player.Grant(new Reward(Frost, LootItemType.Skin, 1)));
        Open(SkinDetailsListSceneModel.ModelSkinDetailsList(SkinUtil.SkinsForHero(Wick), Me.Heroes![Wick], isYou: false));
        Press("Frost Wick");
        Assert.True(Shows("In your wardrobe") && !Shows("EQUIP"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_player_s_shards_are_counted_only_on_skins_of_own_heroes(bool isYou)
    {
        Game.Change(player => player.Grant(new Reward($"shard_{Frost}", LootItemType.Catalyst, 7)));
        Open(SkinDetailsListSceneModel.ModelSkinDetailsList(SkinUtil.SkinsForHero(Wick), Me.Heroes![Wick], isYou));
        Assert.Equal(isYou, Shows("7/10"));
    }

    /// <summary>The first report of the seen skin is lost, so the player is back before the server knows of it.</summary>
    [Fact]
    public void A_skin_is_no_longer_new_after_a_quick_look()
    {
        Game.Change(player => player.Grant(new Reward(Frost, LootItemType.Skin, 1)));
        Open(new SkinListSceneModel());
        Assert.True(Shows("NEW"));
        Game.Server.Faults.Inject(Server.FaultKind.Break, "newitem/seen");
        Press("Frost Wick");
        SceneManager.Instance.PopScene();
        Settle();
        Assert.True(Shows("Frost Wick") && !Shows("NEW"));
    }

    [Fact]
    public void Lists_open_after_a_restart_that_has_dropped_the_report_of_a_seen_skin()
    {
        Game.Change(player => player.Grant(new Reward(Frost, LootItemType.Skin, 1)));
        Open(new SkinListSceneModel());
        SceneManager.Instance.StartRoutine(CardUtil.PerformClearNewItems(LootItemType.Skin, [Frost]));
        ThriftServer.Instance.Restart();
        Game.SignIn();
        Open(SkinDetailsListSceneModel.ModelSkinDetailsList(SkinUtil.SkinsForHero(Wick), Me.Heroes![Wick], isYou: true));
        Assert.True(Shows("Frost Wick"));
    }

    /// <summary>Surplus shards turn to dust, which is shown afterwards.</summary>
    [Theory]
    [InlineData(10)]
    [InlineData(12)]
    public void A_skin_is_crafted_from_its_shards(int shards)
    {
        Game.Change(player => player.Grant(new Reward($"shard_{Frost}", LootItemType.Catalyst, shards)));
        Open(new SkinDetailsModel { Skins = [Data.Skins[Frost]], OriginalHero = Me.Heroes![Wick], IsYou = true });
        Press("CRAFT");
        Press("BRAVO");
        Assert.True(Me.Skins!.ContainsKey(Frost) && Shows("In your wardrobe") && Shows("EQUIP"));
        Assert.Equal(shards > 10, ModalManager.Instance.ModalController is AutoDustModalController);
    }

    [Fact]
    public void Skins_without_details_are_shown_beside_others()
    {
        Data.Skins[Frost].DetailsAssetId = "";
        Open(new SkinDetailsModel { Skins = [Data.Skins[Frost], Data.Skins["r2_fire_warden_dusk"]] });
        Assert.False(Shows("0 / 10"));
        SceneManager.Instance.SceneController!.SceneObject.NeedBelow<CardPaginatedScrollRect>().GoToPage(1, snap: false);
        Settle();
        Assert.True(Shows("0 / 10"));
        Assert.Empty(Game.Errors());
    }

    /// <summary>The page turns while it closes.</summary>
    [Fact]
    public void The_page_can_be_left_while_the_next_skin_is_dragged_into_view()
    {
        var first = Data.Skins[Frost];
        Open(new SkinDetailsModel { Skins = [first, Data.Skins.Values.First(skin => skin.DetailsAssetId != first.DetailsAssetId)] });
        var middle = World.Pointer.PlaceOf(SceneManager.Instance.SceneController!.SceneObject.NeedBelow<CardPaginatedScrollRect>().Object);
        World.Press(middle);
        for (var part = 1; part <= 4; part++) World.MoveTo(middle - new Vector2(World.Screen.Width * part / 8f, 0));
        World.Type(Key.Escape);
        Settle();
        Assert.Empty(Game.Errors());
    }

    [Fact]
    public void Missing_shards_link_to_their_sources()
    {
        Open(new SkinDetailsModel { Skins = [Data.Skins[Frost]] });
        Assert.True(Shows("0 / 10") && !Shows("EQUIP") && !Shows("CRAFT"));
        Press("GET SHARDS");
        Assert.True(Shows("BATTLE FOR FROST WICK SHARD"));
    }
}
