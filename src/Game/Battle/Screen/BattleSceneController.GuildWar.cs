using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Guild-war battles end with their own popup.</summary>
public sealed partial class BattleSceneController
{
    private static readonly LocalizedString GUILDWAR_WIN = LocalizedString.Create("GUILDWAR_WIN", "VICTORY!");
    private static readonly LocalizedString GUILDWAR_LOSE = LocalizedString.Create("GUILDWAR_LOSE", "DEFEAT!");

    [Set] public string GuildWarResultsPopupTemplate { get; init; } = "battle/guildWarResults";

    private string EnemyGamerId => Model!.GuildWarEnemyPlayer!.SocialBasicInfo.GamerId;

    public IEnumerator ShowGuildWarError(Error error)
    {
        var isDismissed = false;
        HandleGuildWarResponseError(error, _ => isDismissed = true);
        while (!isDismissed) yield return null;
        ShowGuildWarPopup(wonMatch: false);
    }

    /// <summary>Updates the screens below with the state after the defeat.</summary>
    private IEnumerator GuildWarDefeatWait(Action? completion)
    {
        if (Model!.GuildWarDefeatResponse is { } response)
        {
            yield return response.Blocking();
            if (response.Error is null) Model.GuildWarMatchDetails!.SetWithResponse(response.Payload!);
        }
        completion?.Invoke();
    }

    private void ShowGuildWarPopup(bool wonMatch)
    {
        PlayEndMusic(wonMatch);
        ModalManager.Instance.PushModal(new GenericPrefabModel("GuildWarResultsPopup")
        {
            TitleText = $"{(wonMatch ? GUILDWAR_WIN : GUILDWAR_LOSE)}",
            Prefab = GuildWarResultsPopupTemplate,
            ConfigureCB = ConfigureGuildWarModal,
            ShowCloseButton = false,
            BackButtonOverrideCallback = _ => StartRoutine(GuildWarDefeatWait(LeaveResults)),
        });
    }

    private static void LeaveResults()
    {
        ModalManager.Instance.PopModal();
        SceneManager.Instance.PopScene();
    }

    private void ConfigureGuildWarModal(SceneObject instance, object? userInfo)
    {
        var (battle, provider) = (Battle.Battle, Model!.MissionProvider!);
        var rewards = battle.Waves.Take(battle.CurrentWaveIdx + 1).SelectMany(static wave => wave.Enemies)
            .Where(static enemy => enemy.CurrentHealthPoints <= 0 && enemy.HasDrop()).SelectMany(static enemy => enemy.WaveEnemy!.Rewards)
            .Concat(provider.ParticipationRewards ?? []).ToList();
        rewards = LootUtils.CoalesceRewards(rewards, sortByType: false, null);
        Analytics.Instance.GuildWarBattleReward(Model, rewards);

        var player = Model.GuildWarMatchDetails!.GetPlayer(EnemyGamerId, GuildWarMatch.Side.Theirs)!;
        var before = Model.GuildWarEnemyPlayer!.HeroesKilled;
        var popup = instance.Need<GuildWarResultsPopup>();
        popup.Setup(rewards, player.Heroes, player.HeroesKilled, before);
        popup.ContinueButton.Setup(_ => StartRoutine(GuildWarDefeatWait(LeaveResults)));
        popup.ShowKillCount(player.GetKilledCount() - before.Count(static killed => killed));
    }

    private void HandleGuildWarResponseError(Error error, Action<int>? callback)
    {
        Model!.GuildWarError = error;
        var (enemy, details) = (Model.GuildWarEnemyPlayer!, Model.GuildWarMatchDetails!);
        var text = GuildWarErrors.ErrorDetailsForResponseErrorReason(
            error.ErrorReason, enemy.Attacker?.Display ?? "", details.OurGuildInfo?.Display ?? "", enemy.SocialBasicInfo.Display);
        ErrorPopup.ShowAlertOne(GuildWarErrors.ErrorTitleForResponseErrorReason(error.ErrorReason), text, OkText, callback ?? (_ =>
        {
            LeaveScreenBelow(Scene.GuildWarEnemyDetails);
            SceneManager.Instance.PopScene();
        }));
    }
}
