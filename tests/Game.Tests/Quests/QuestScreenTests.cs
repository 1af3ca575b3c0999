using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Tests the messages of quests, their rewards, and the screen that lists them.</summary>
public sealed class QuestScreenTests : ScreenTest
{
    private const string First = "first_light", Second = "four_lamps";

    public QuestScreenTests()
    {
        World.Service<AutomaticModals>().Muted.ExceptWith([ModalOrder.QuestNews, ModalOrder.QuestRewards]);
        World.Service<Features>().SignedIn();
        Open(new MainMenuSceneModel());
    }

    private static Scene? Modal => ModalManager.Instance.ModalController?.SceneModel?.Scene;

    private void Complete(params string[] quests) => Game.Change(player =>
    {
        foreach (var id in quests) player.Quests[id].Progress = player.Game.Config.Quests[id].Quantity;
    });

    [Fact]
    public void A_completed_quest_is_claimed_in_its_message_and_the_next_one_announces_itself()
    {
        Complete(First);
        var gold = Me.Currencies!["gold"].Amount;
        SceneManager.Instance.PushScene(new SettingsSceneModel());
        Driver.Until(() => Shows("QUEST COMPLETE"), "the message");
        Assert.Equal(Scene.TemplateAssetModal, Modal);
        Press("CLAIM");
        Assert.Equal((Scene.QuestClaimModal, QuestStatus.Completed, gold + 500), (Modal, Me.Quests![First].Status, Me.Currencies["gold"].Amount));
        Driver.Pass(2);
        Assert.Single(Driver.Below<RewardCard>());
        Driver.TapBeside();
        Driver.Until(() => Shows("A NEW QUEST"), "the next quest");
        Settle();
        Assert.Equal((Scene.TemplateAssetModal, QuestModalState.ViewedStart), (Modal, Me.Quests[Second].ModalState));

        // It has two rewards, and room for three.
        Assert.Equal([(1, true), (2, true), (3, false)], ModalManager.Instance.ModalController!.SceneObject.GetAllBelow<QuestRewardView>(inactiveToo: true)
            .Where(view => view.Object.Get<QuestRewardCardSmall>() is not null).Select(view => (view.Index, view.Object.Active)));

        // The player has seen it now. Its end is told in a toast.
        ModalManager.Instance.PopModal();
        Settle();
        Complete(Second);
        Open(new MainMenuSceneModel());
        Assert.False(ModalManager.Instance.ModalIsActive);
        Driver.Until(() => Shows("QUEST COMPLETE"), "the toast");
        Press("CLAIM");
        Assert.Equal((Scene.QuestClaimModal, QuestStatus.Completed), (Modal, Me.Quests[Second].Status));
    }

    [Fact]
    public void The_home_tab_counts_no_quest_whose_event_has_ended()
    {
        Data.Quests[First].Gate2 = During("lamps", -60, 30);
        Complete(First);
        Assert.Equal(1, CountOnTab());
        Driver.Pass(40);
        Assert.Equal(0, CountOnTab());

        int CountOnTab() => World.Service<TabBadges>().All[TabBar.TabBarButton.Home](Me, false).Count;
    }

    [Fact]
    public void A_message_that_fails_does_not_keep_the_next_screen_from_opening()
    {
        Complete(First);
        SceneManager.Instance.PushScene(new SettingsSceneModel());
        Driver.Until(() => Shows("QUEST COMPLETE"), "the message");
        // Happens after an error in any modal.
        ModalManager.Instance.KillAllModals();
        Driver.Pass(3);
        Assert.Equal((Scene.Settings, false), (SceneManager.Instance.SceneController?.SceneModel?.Scene, SceneManager.Instance.ProcessingPendingSceneRecords));
    }

    [Fact]
    public void Quests_that_need_no_press_are_claimed_once_for_each_revision()
    {
        (Data.Quests[First].ClaimType, Data.Quests[First].EndMessageNotificationType) = (QuestClaimType.Auto, QuestNotificationType.Nothing);
        Game.Server.Change(state => state.Config.Quests[First].ClaimType = QuestClaimType.Auto);
        Complete(First);
        SceneManager.Instance.PushScene(new SettingsSceneModel());
        Driver.Until(() => Modal == Scene.QuestClaimModal, "the rewards");
        Assert.Equal(QuestStatus.Completed, Me.Quests![First].Status);
        Driver.Until(() => Shows("Tap to go on"), "the hint");

        // A tap during the reveal leaves a moment to see the cards.
        Driver.Pass(0.3);
        Driver.TapBeside();
        Driver.Until(() => Modal != Scene.QuestClaimModal, "the end of the rewards");
        Assert.Null(QuestUtils.ModelForAutoClaimQuestsReward());
    }

    [Fact]
    public void The_list_shows_sets_only_when_their_quests_have_started()
    {
        World.Service<AutomaticModals>().Muted.UnionWith([ModalOrder.QuestNews, ModalOrder.QuestRewards]);
        Complete(First);
        Game.Send(new Protocol.QuestClaimRequest(First));
        Open(new DownloadableSceneModel("quests"));
        Assert.Equal((true, false, false, false), (Shows("Four lamps"), Shows("Today"), Shows("This week"), Shows("CLAIM ALL")));
        Complete(Second);
        Game.Send(new Protocol.QuestClaimRequest(Second));
        Settle();
        Assert.Equal((true, true, true, true), (Shows("Today"), Shows("Two bells"), Shows("This week"), Shows("CLAIM ALL")));
    }

    [Theory]
    [InlineData("German")]
    [InlineData("French")]
    public void All_texts_of_the_list_fit(string language)
    {
        Complete(First);
        Game.Send(new Protocol.QuestClaimRequest(First));
        Complete(Second);
        Game.Send(new Protocol.QuestClaimRequest(Second));
        World.Service<StoredSettings>().Set("userLanguageSetting", language);
        Game.SignIn();
        StartupManager.Instance.LegalizedSetup();
        ModalManager.Instance.ClearAllModals();
        SceneManager.Instance.PushScene(new DownloadableSceneModel("quests"));
        Driver.Until(() => SceneManager.Instance.CurrentScene == Scene.DownloadableScene, "the list");
        World.Service<AutomaticModals>().Muted.Add(ModalOrder.QuestNews);
        ModalManager.Instance.ClearAllModals();
        Settle();
        var labels = SceneManager.Instance.SceneController!.SceneObject.GetAllBelow<Label>();
        Assert.Equal([], labels.Where(static label => !label.FitsText).Select(static label => label.Text));
    }

    [Fact]
    public void A_set_is_claimed_at_once_without_quests_that_stand_alone()
    {
        Complete(First);
        Game.Send(new Protocol.QuestClaimRequest(First));
        Complete(Second);
        Game.Send(new Protocol.QuestClaimRequest(Second));
        Complete("daily_gems", "daily_skills", "first_rehearsal");
        SceneManager.Instance.PushScene(new DownloadableSceneModel("quests"));
        Driver.Until(() => Shows("Quests"), "the list");
        World.Service<AutomaticModals>().Muted.Add(ModalOrder.QuestNews);
        ModalManager.Instance.ClearAllModals();
        Settle();
        Assert.Equal(3, QuestUtils.CountClaimable());
        Assert.Equal(["Three of a kind", "Bravura", "Two bells"], Texts().Where(text => text is "Three of a kind" or "Bravura" or "Two bells"));
        Press("CLAIM ALL");
        Assert.Equal((Scene.QuestClaimModal, QuestStatus.Completed, QuestStatus.Completed, QuestStatus.Active),
            (Modal, Me.Quests!["daily_gems"].Status, Me.Quests["daily_skills"].Status, Me.Quests["first_rehearsal"].Status));
        // One page for each quest.
        Driver.Pass(2);
        Driver.TapBeside();
        Driver.Pass(2);
        Assert.Equal(Scene.QuestClaimModal, Modal);
        Driver.TapBeside();
        Settle();
        Assert.Null(Modal);
        Assert.Equal(1, QuestUtils.CountClaimable());
    }

    [Theory]
    [InlineData(false, 0, false, false, 0, 0)]
    [InlineData(true, 4, true, false, 4, 6)]
    [InlineData(true, 10, true, true, 10, 0)]
    public void A_view_tells_the_state_of_its_quest(bool isThere, int progress, bool isActive, bool isClaimable, int shown, int missing)
    {
        Data.Quests[First].Quantity = 10;
        Game.Server.Change(state => state.Config.Quests[First].Quantity = 10);
        Game.Change(player => player.Quests[First].Progress = progress);
        var quest = Data.Quests[First];
        var info = isThere ? Me.Quests![First] : null;
        using var _ = World.Enter();
        var view = new SceneObject("view", World.PersistentScene.Root, layout: true);
        var label = view.Add<Label>();
        label.Text = "{progress}/{quantity}, {missing:N0}";
        view.Add<QuestText>().Setup(null, quest, info, label);
        Assert.Equal($"{shown}/10, {missing}", label.Text);
        Assert.Equal((isActive, !isActive, isClaimable, !isClaimable),
            (Is(QuestVisibility.Mode.Active), Is(QuestVisibility.Mode.NotActive), Is(QuestVisibility.Mode.Claimable), Is(QuestVisibility.Mode.NotClaimable)));

        bool Is(QuestVisibility.Mode mode) => QuestVisibility.ResultForQuestMode(mode, info);
    }
}
