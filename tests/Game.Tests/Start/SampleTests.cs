using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Tests scenes that are started directly, as developers do to look at them.</summary>
public sealed class SampleTests : StartTest
{
    [Theory]
    [InlineData("TeamGroupModal")]
    [InlineData("AlertViewPopup")]
    [InlineData("CardCelebration")]
    public void A_modal_or_popup_that_starts_alone_shows_a_sample(string scene)
    {
        using var game = new TestGame(Server);
        using var entered = game.World.Enter();
        GameParts.AddTo(game.World);
        game.World.Load(scene);
        game.Driver.Until(() => Shown() is { SceneModel: not null } && !ModalManager.Instance.IsMoving && !PopupManager.Instance.IsMoving, scene);
        Assert.Equal(scene, $"{Shown()!.SceneModel!.Scene}");
        Assert.Empty(game.Errors());

        static IController? Shown() => (IController?)ModalManager.Instance.ModalController ?? PopupManager.Instance.PopupController;
    }

    /// <summary>A new player has no slots for them.</summary>
    [Fact]
    public void A_battle_that_starts_alone_has_the_chosen_relics()
    {
        using var game = new TestGame(Server);
        using var entered = game.World.Enter();
        GameParts.AddTo(game.World);
        var settings = game.World.Service<StoredSettings>();
        settings.Set("debugTeamHeroes", "r2_fire_warden");
        settings.Set("debugTeamRelics", "velvet_ticket,clockwork_mouse");
        game.World.Load("BattleTraversal");
        game.Driver.Until(() => BattleController.Instance is { HasBattle: true }, "the battle");
        Assert.Equal(["velvet_ticket", "clockwork_mouse"],
            TeamUtil.Instance.GetTeam(0, 0).GetEquippedRelics(ProfileManager.Player.Relics!).Select(static relic => relic.ConfigRelicId));
        Assert.Empty(game.Errors());
    }
}
