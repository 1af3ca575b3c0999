using QV.Config;
using QV.Profile;

namespace QV.Tests;

public sealed class CrateTests : ScreenTest
{
    private readonly List<string> _opened = [];

    public CrateTests()
    {
        Analytics.Instance.Add(new CrateRecorder(_opened));
        Analytics.Instance.Setup();
    }

    private static CrateRedeemModalController? Crates => ModalManager.Instance.ModalController as CrateRedeemModalController;

    [Fact]
    public void All_of_25_crates_are_shown_with_two_requests_and_fast_taps_leave_no_card_behind()
    {
        Open(new MainMenuSceneModel());
        // The release lacks the last one.
        Game.Change(static player => player.Profile.Crates = new() { ["old_crate"] = 12, ["queens_trunk"] = 13, ["forgotten"] = 1 });
        SceneManager.Instance.ShowDueModalOrRefresh();
        var shown = new HashSet<string>();
        Driver.Until(static () => Crates is not null, "the first crate");
        for (var taps = 0; ModalManager.Instance.ModalIsActive; taps++)
        {
            Assert.InRange(taps, 0, 2000);
            if (Crates is { SceneModel: CrateRedeemModalModel model } crates)
            {
                shown.UnionWith(model.Results.Select(static result => result.CrateId));
                crates.OnTapHandlerTapped();
            }
            Driver.Pass(0.05);
            if (taps != 10) continue;
            // Only the crate that is shown now is left, with what was in it.
            Driver.Pass(1);
            Assert.InRange(Crates!.Object.GetAllBelow<ItemCard>(inactiveToo: true).Count, 2, 4);
        }
        Assert.Equal(["old_crate", "queens_trunk"], shown.Order());
        Assert.Equal(25, _opened.Count);
        Assert.Equal(["forgotten"], Me.Crates!.Keys);
    }

    [Fact]
    public void Crates_are_opened_before_the_next_screen_is_set_up()
    {
        Open(new MainMenuSceneModel());
        Game.Change(static player => player.Profile.Crates = new() { ["old_crate"] = 1 });
        SceneManager.Instance.PushScene(new BattlePreparationSceneModel("moonlit_meadow_1"));
        Driver.Until(static () => Crates is not null, "the crate");
        Driver.Until(() =>
        {
            Crates?.OnTapHandlerTapped();
            Driver.Pass(0.05);
            return !SceneManager.Instance.ProcessingPendingSceneRecords;
        }, "the screen");
        Assert.Empty(Game.Errors());
    }

    /// <summary>The server has opened them already.</summary>
    [Fact]
    public void Crates_that_wait_for_another_modal_are_shown_also_if_the_player_leaves_that_one_for_a_screen()
    {
        Open(new MainMenuSceneModel());
        Game.Change(static player =>
        {
            player.Profile.Crates = new() { ["old_crate"] = 1 };
            player.Grant([new Reward("tea", LootItemType.InboxCampaign, 1)]);
        });
        ModalManager.Instance.PopModal();
        Driver.Until(static () => ModalManager.Instance.ModalController is InboxCampaignRedeemModalController, "the campaign above the crate");
        Settle();
        Assert.Empty(Me.Crates!);
        NavigationUtil.CloseModals();
        SceneManager.Instance.PushScene(new MessageCenterSceneModel());
        Driver.Until(static () => Crates is { Model.Results.Count: 1 }, "the crate");
    }

    private sealed class CrateRecorder(List<string> opened) : AnalyticsModule
    {
        public override void CrateRedeem(string crateId) => opened.Add(crateId);
    }
}
