using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class PageMusicTests : ScreenTest
{
    [Fact]
    public void Every_part_of_the_game_has_its_music_which_continues_from_page_to_page()
    {
        var started = new List<string>();
        World.Service<Mixer>().Started += clip => started.Add(clip.Path);
        AudioManager.Instance.PlayTitleMusic();
        Play(new MainMenuSceneModel(), "title");
        Play(new StoreCurrenciesSceneModel("haberdasher"), "shop");
        Play(new ActivityMapModel(), "map");
        Play(new RaidBossListModel(Data.RaidBossActivities.Keys.First()), "map");
        // A page without a tab.
        Play(PlayerProfileSceneModel.ViewMyProfile(), "map");
        Play(new MainMenuSceneModel(), "menu");
        Assert.Equal(["sounds/music/title", "sounds/music/shop", "sounds/music/map", "sounds/music/menu"],
            started.Where(static path => path.Contains("/music/")));

        void Play(SceneModel model, string expected)
        {
            Open(model);
            Driver.Pass(0.5);
            Assert.Equal((expected, false), (AudioManager.Instance.CurrentMusicAssetId, AudioManager.Instance.LoadingMusic));
        }
    }

    [Fact]
    public void A_page_without_a_tab_gets_its_music_back_after_a_visit_to_the_shop()
    {
        Open(new MainMenuSceneModel());
        foreach (var page in new SceneModel[] { new VipDetailsModel(), new ChangeLanguageModel() })
        {
            Open(page);
            Open(new StoreCurrenciesSceneModel("haberdasher"));
            SceneManager.Instance.PopScene();
            Settle();
            Assert.Equal((page.Scene, "menu"), (SceneManager.Instance.CurrentScene, AudioManager.Instance.CurrentMusicAssetId));
        }
    }

    [Fact]
    public void After_the_celebration_of_a_new_rank_the_music_of_the_page_returns()
    {
        Open(new StoreCurrenciesSceneModel("haberdasher"));
        Game.Change(player => player.Grant(new Reward("xp", LootItemType.Currency, Data.PlayerLevelCurve[2].Xp)));
        Driver.Until(static () => AudioManager.Instance.CurrentMusicAssetId == Data.Settings.BattleWinMusicId, "the celebration");
        Driver.Until(static () => AudioManager.Instance.CurrentMusicAssetId != Data.Settings.BattleWinMusicId, "the end of its music");
        Assert.Equal("shop", AudioManager.Instance.CurrentMusicAssetId);
    }
}
