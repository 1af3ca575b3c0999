using QV.Config;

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
}
