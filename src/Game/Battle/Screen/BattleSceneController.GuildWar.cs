using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.GuildWar;
using Vantorial.Engine;

namespace QV;

/// <summary>Guild-war battles report each wave, and end on a popup of their own.</summary>
public sealed partial class BattleSceneController
{
    private static readonly LocalizedString GUILDWAR_WIN = LocalizedString.Create("GUILDWAR_WIN", "VICTORY!");
    private static readonly LocalizedString GUILDWAR_LOSE = LocalizedString.Create("GUILDWAR_LOSE", "DEFEAT!");

    [Set] public string GuildWarResultsPopupTemplate { get; init; } = "battle/guildWarResults";

    /// <summary>The last wave that was reported as cleared. The server pays each once.</summary>
    private int _reportedWave = -1;

    private string EnemyGamerId => Model!.GuildWarEnemyPlayer!.SocialBasicInfo.GamerId;

    public Routine? ReportWaveClear() =>
        GameMode == MissionParentType.GuildWar && _reportedWave != Battle.Battle.CurrentWaveIdx ? StartRoutine(GvgWaveClear(QueueWaveClear())) : null;

    private ThriftServer.ResponseWithErrors<GuildWarMatchDetailsResponse> QueueWaveClear()
    {
        var battle = Battle.Battle;
        _reportedWave = battle.CurrentWaveIdx;
        LogHeroStats(battle);
        return ThriftServer.Instance.SendWithErrors(
            new GuildWarBattleWaveClearRequest(battle.MissionInstanceId) { ProofOfWork = battle.POWChop(), WaveNumber = battle.CurrentWave!.WaveNumber });
    }

    private static void LogHeroStats(Battle battle)
    {
        foreach (var hero in battle.TeamHeroes)
            foreach (var stat in (HeroStat[])[HeroStat.ATK, HeroStat.HP, HeroStat.RCV, HeroStat.RES]) battle.POWEmitStat(stat, hero);
    }

    private IEnumerator GvgWaveClear(ThriftServer.ResponseWithErrors<GuildWarMatchDetailsResponse> response)
    {
        yield return response;
        if (response.Error is null)
        {
            ApplyWaveClear(response.Payload!);
            yield break;
        }
        var isDismissed = false;
        HandleGuildWarResponseError(response.Error, _ => isDismissed = true);
        while (!isDismissed) yield return null;
        ShowGuildWarPopup(wonMatch: false);
        // The server has ended the battle, so no further wave starts.
        while (true) yield return null;
    }

    private void ApplyWaveClear(GuildWarMatchDetailsResponse details)
    {
        Model!.GuildWarMatchDetails!.SetWithResponse(details);
        Analytics.Instance.GuildWarBattleWaveClear(Model, Battle.Battle);
    }

    private IEnumerator LoseGuildWar()
    {
        Battle.GameInProgress = false;
        var battle = Battle.Battle;
        if (!battle.CurrentWave!.Enemies.Exists(static enemy => enemy.CurrentHealthPoints > 0))
        {
            if (_reportedWave != battle.CurrentWaveIdx)
            {
                var response = QueueWaveClear();
                yield return response;
                if (response.Error is { } error)
                {
                    HandleGuildWarResponseError(error, null);
                    while (true) yield return null;
                }
                ApplyWaveClear(response.Payload!);
            }
            if (battle.CurrentWaveIdx + 1 == battle.Waves.Count)
            {
                battle.POWGameOver(true);
                LeaveScreenBelow(Scene.GuildWarEnemyDetails);
                ShowGuildWarPopup(wonMatch: true);
                yield break;
            }
        }
        yield return Battle.NotifyObservers(static observer => observer.GamerDramaLose());
        battle.POWGameOver(false);
        Battle.StateMachine.Send("gamerInvestedContinueForfeit");
        Analytics.Instance.GuildWarBattleFailure(isQuit: false, Model!, battle);
        if (Model!.GuildWarError is not null) yield break;
        ReportGuildWarDefeat();
        // Leaving the defeated state closes modals, so open the popup after that.
        while (Battle.ActiveStateName != "End") yield return null;
        ShowGuildWarPopup(wonMatch: false);
    }

    private void ReportGuildWarDefeat() =>
        Model!.GuildWarDefeatResponse = ThriftServer.Instance.SendWithErrors(new GuildWarBattleDefeatRequest(Model.MissionProvider!.MissionInstanceId));

    /// <summary>Updates the screens below with the state after the defeat.</summary>
    private IEnumerator GuildWarDefeatWait(Action? completion)
    {
        if (Model!.GuildWarDefeatResponse is { } response)
        {
            yield return WaitBlocked(response);
            if (response.Error is null) Model.GuildWarMatchDetails!.SetWithResponse(response.Payload!);
        }
        completion?.Invoke();
    }

    private void ShowGuildWarPopup(bool wonMatch) => ModalManager.Instance.PushModal(new GenericPrefabModel("GuildWarResultsPopup")
    {
        TitleText = $"{(wonMatch ? GUILDWAR_WIN : GUILDWAR_LOSE)}",
        Prefab = GuildWarResultsPopupTemplate,
        ConfigureCB = ConfigureGuildWarModal,
        ShowCloseButton = false,
        BackButtonOverrideCallback = _ => StartRoutine(GuildWarDefeatWait(LeaveResults)),
    });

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
