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

    private string EnemyGamerId => Model.GuildWarEnemyPlayer!.SocialBasicInfo.GamerId;

    public IEnumerator ShowGuildWarError(Error error)
    {
        var isDismissed = false;
        HandleGuildWarResponseError(error, _ => isDismissed = true);
        while (!isDismissed) yield return null;
        ShowGuildWarPopup(wonMatch: false);
    }

    /// <summary>Updates the screens below with the state after the defeat.</summary>
    private IEnumerator GuildWarDefeatWait()
    {
        if (Model.GuildWarDefeatResponse is not { } response) yield break;
        yield return response.Blocking();
        if (response.Error is null) Model.GuildWarMatchDetails!.SetWithResponse(response.Payload!);
    }

    private void ShowGuildWarPopup(bool wonMatch)
    {
        // These results say how the battle has ended, so the next start has nothing to add.
        InterruptedBattle.End();
        PlayEndMusic(wonMatch);
        ShowResults("GuildWarResultsPopup", wonMatch ? GUILDWAR_WIN : GUILDWAR_LOSE, GuildWarResultsPopupTemplate, ConfigureGuildWarModal)
            .Then(this, _ => StartRoutine(Leave()));

        IEnumerator Leave()
        {
            yield return GuildWarDefeatWait();
            SceneManager.Instance.PopScene();
        }
    }

    /// <param name="configure">Fills the content, and gets what its button does.</param>
    /// <returns>Answered when the player leaves the results.</returns>
    private static ModalAnswer<bool> ShowResults(string name, LocalizedString title, string template, Action<SceneObject, Action> configure) => new(leave =>
    {
        return ModalManager.Instance.PushModal(new GenericPrefabModel(name)
        {
            TitleText = $"{title}", Prefab = template, ShowCloseButton = false,
            ConfigureCB = (content, _) => configure(content, Close), BackButtonOverrideCallback = _ => Close(),
        });

        void Close()
        {
            ModalManager.Instance.PopModal();
            leave(true);
        }
    });

    private void ConfigureGuildWarModal(SceneObject instance, Action leave)
    {
        var (battle, provider) = (Battle.Battle, Model.MissionProvider!);
        // The server pays no victory that it refuses.
        var rewards = battle.Waves.Take(Model.GuildWarError is null ? battle.CurrentWaveIdx + 1 : battle.CurrentWaveIdx).SelectMany(static wave => wave.Enemies)
            .Where(static enemy => enemy.CurrentHealthPoints <= 0 && enemy.HasDrop()).SelectMany(static enemy => enemy.WaveEnemy!.Rewards)
            .Concat(provider.ParticipationRewards ?? []).ToList();
        rewards = LootUtils.CoalesceRewards(rewards, sortByType: false, null);
        Analytics.Instance.GuildWarBattleReward(Model, rewards);

        var player = Model.GuildWarMatchDetails!.GetPlayer(EnemyGamerId, GuildWarMatch.Side.Theirs)!;
        var before = Model.GuildWarEnemyPlayer!.HeroesKilled;
        var popup = instance.Need<GuildWarResultsPopup>();
        popup.Setup(rewards, player.Heroes, player.HeroesKilled, before);
        popup.ContinueButton.Setup(_ => leave());
        popup.ShowKillCount(player.GetKilledCount() - before.Count(static killed => killed));
    }

    private void HandleGuildWarResponseError(Error error, Action<int>? callback)
    {
        Model.GuildWarError = error;
        var (enemy, details) = (Model.GuildWarEnemyPlayer!, Model.GuildWarMatchDetails!);
        var text = GuildWarErrors.ErrorDetailsForResponseErrorReason(
            error.ErrorReason, error.ErrorDetails, details.OurGuildInfo?.Display ?? "", enemy.SocialBasicInfo.Display);
        ErrorPopup.ShowAlertOne(GuildWarErrors.ErrorTitleForResponseErrorReason(error.ErrorReason), text, OkText, callback ?? (_ =>
        {
            LeaveScreenBelow(Scene.GuildWarEnemyDetails);
            SceneManager.Instance.PopScene();
        }));
    }
}
