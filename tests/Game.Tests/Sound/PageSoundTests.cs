using Vantorial.Engine;

namespace QV.Tests;

/// <summary>What players hear on pages that celebrate something, beside the music. Each page is opened with its sample.</summary>
public sealed class PageSoundTests : StartTest
{
    private readonly List<string> _played = [];

    /// <summary>The sounds of hidden objects are not heard, and those of shown ones are heard once.</summary>
    [Theory]
    [InlineData("PlayerRankUp", "level_up reward")]
    [InlineData("GuildWarMatchResult", "applause")]
    [InlineData("RaidBossRewards", "")]
    [InlineData("CrateRedeem", "chest_shake card_flip card_reveal_common chest_open")]
    [InlineData("QuestClaimModal", "reward")]
    [InlineData("InboxCampaignClaimModal", "reward")]
    [InlineData("InboxCampaignRedeem", "card_flip")]
    [InlineData("AllyMissionModal", "reward")]
    [InlineData("AdvertPopup", "applause")]
    public void Each_sound_is_heard_when_its_object_appears(string scene, string sounds)
    {
        using var game = Open(scene);
        using var entered = game.World.Enter();
        game.Driver.Pass(20);
        var heard = _played.Where(static sound => sound.StartsWith("ui/") && sound != "ui/open").Select(static sound => sound[3..]);
        Assert.Equal(sounds, string.Join(' ', heard));
        Assert.True(_played.Count(static sound => sound == "ui/open") <= 1);
    }

    [Fact]
    public void The_roll_of_a_pack_lasts_until_its_best_reward()
    {
        using var game = Open("GachaResultsModern");
        using var entered = game.World.Enter();
        var model = (GachaResultsModernSceneModel)SceneManager.Instance.CurrentSceneModel!;
        game.Driver.Until(() =>
        {
            game.Driver.TapBeside();
            game.Driver.Pass(2);
            return model.IsRevealed;
        }, "the summary");
        var before = _played.TakeWhile(static sound => sound != "music/reveal").ToList();
        var best = model.Prizes.MaxBy(GachaRevealStage.RarityOf);
        Assert.Contains("music/reveal_loop", before);
        Assert.Equal(model.Prizes.TakeWhile(prize => prize != best).Count(), before.Count(static sound => sound.StartsWith("ui/card_reveal")));
        Assert.Single(_played, "music/reveal");
    }

    private TestGame Open(string scene)
    {
        var game = new TestGame(Server);
        using var entered = game.World.Enter();
        GameParts.AddTo(game.World);
        game.World.Service<Mixer>().Started += clip => _played.Add(clip.Path["sounds/".Length..]);
        game.World.Load(scene);
        game.Driver.Until(static () => Shown()?.SceneModel is not null, scene);
        return game;

        static IController? Shown() => (IController?)PopupManager.Instance.PopupController ?? (IController?)ModalManager.Instance.ModalController
            ?? SceneManager.Instance.SceneController;
    }
}
