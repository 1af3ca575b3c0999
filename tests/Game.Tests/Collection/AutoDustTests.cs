using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class AutoDustTests : ScreenTest
{
    [Fact]
    public void A_second_copy_of_a_skin_is_shown_as_it_turns_to_dust()
    {
        Open(new CollectionSceneModel(Me));
        var skin = Data.Skins.Values.First();
        Game.Change(player => player.Grant([new(skin.SkinId, LootItemType.Skin, 1), new(skin.SkinId, LootItemType.Skin, 1)]));
        SceneManager.Instance.PushScene(new TeamManagementSceneModel());
        Driver.Until(() => Shows("ALREADY YOURS"), "the skin");
        Driver.Until(() => Shows("TURNED TO DUST"), "the dust");
        Driver.Pass(1);
        Press("Tap to go on");
        Driver.Until(() => SceneManager.Instance.CurrentScene == Scene.TeamManagement && !ModalManager.Instance.ModalIsActive, "the next screen");
        Assert.True(Me.Currencies![skin.DustCurrencyId].Amount >= skin.DustAmount);
        Assert.False(Me.HasPendingAutoDustToShow);
    }

    /// <summary>The server pays it as soon as its modal is created.</summary>
    [Fact]
    public void Dust_that_waits_for_another_modal_is_shown_also_if_the_player_leaves_that_one_for_a_screen()
    {
        Open(new CollectionSceneModel(Me));
        var skin = Data.Skins.Keys.First();
        Game.Change(player => player.Grant([new(skin, LootItemType.Skin, 1), new(skin, LootItemType.Skin, 1)]));
        ModalManager.Instance.PushModals([AlertViewModalModel.OneChoice("Good evening", "", "OK", null), new AutoDustModalModel()]);
        Driver.Until(() => Shows("Good evening"), "the other modal");
        NavigationUtil.CloseModals();
        SceneManager.Instance.PushScene(new TeamManagementSceneModel());
        Driver.Until(() => Shows("ALREADY YOURS"), "the dust");
    }

    [Fact]
    public void The_first_of_many_cards_stays_in_the_middle_and_the_back_key_skips_the_rest()
    {
        Open(new CollectionSceneModel(Me));
        List<LootItemType> types = [.. Enumerable.Repeat(LootItemType.Currency, 4)];
        var result = new AutoDustClaimResult(Data.Skins.Keys.First(), LootItemType.Skin, 1, types, ["gold", "gems", "gold", "gems"], [1, 2, 3, 4]);
        ModalManager.Instance.PushModal(new AutoDustModalModel(ThriftServer.MockRequest(ThriftServer.Request.For(new AutoDustClaimRequest()),
            new AutoDustClaimResponse([result, result]))));
        Driver.Until(() => Shows("TURNED TO DUST"), "the dust");
        Driver.Pass(1);
        var places = Driver.Below<AutoDustModalController>().Single().CardRoot.Children.Select(static card => Math.Sign(card.Rect.AnchoredPosition.X)).ToList();
        Assert.Equal([0, 1, -1, 1], places);

        World.Type(Key.Escape);
        Settle();
        Assert.False(ModalManager.Instance.ModalIsActive);
    }
}
