using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Practice battles end with their own popup.</summary>
public sealed partial class BattleSceneController
{
    /// <summary>The number of slots in the popup.</summary>
    private const int OpponentSlots = 5;

    private static readonly LocalizedString PRACTICEBATTLE_WIN = LocalizedString.Create("PRACTICEBATTLE_WIN", "SKIRMISH VICTORY!");
    private static readonly LocalizedString PRACTICEBATTLE_LOSE = LocalizedString.Create("PRACTICEBATTLE_LOSE", "SKIRMISH LOSS!");

    [Set] public string PracticeBattleResultsPopupTemplate { get; init; } = "battle/practiceResults";

    private void ShowPracticeBattlePopup(bool wonMatch)
    {
        if (wonMatch) LeaveScreenBelow(Scene.GuildWarEnemyDetails);
        PlayEndMusic(wonMatch);
        ShowResults("PracticeBattleResultsPopup", wonMatch ? PRACTICEBATTLE_WIN : PRACTICEBATTLE_LOSE, PracticeBattleResultsPopupTemplate,
            ConfigurePracticeBattleModal).Then(this, static _ => SceneManager.Instance.PopScene());
    }

    private void ConfigurePracticeBattleModal(SceneObject instance, Action leave)
    {
        var opponent = Model.PracticeBattleEnemy!;
        var kills = Math.Min(Battle.Battle.CurrentWaveIdx, opponent.Heroes.Count);
        // Empty slots come first, and don't count as defeated.
        var empty = Math.Max(OpponentSlots - opponent.Heroes.Count, 0);
        List<Profile.Hero?> heroes = [.. Enumerable.Repeat<Profile.Hero?>(null, empty), .. opponent.Heroes];
        var popup = instance.Need<PracticeBattleResultsPopup>();
        popup.Setup(heroes, [.. heroes.Select((_, i) => i < empty + kills)], opponent.SocialBasicInfo.Display);
        popup.ContinueButton.Setup(_ => leave());
        popup.ShowKillCount(kills);
    }

    private static void HandlePracticeBattleResponseError(Error error, Action<int>? callback)
    {
        if (error.ErrorReason == ErrorReason.Pvp_BattleExpired)
        {
            LeaveScreenBelow(Scene.GuildWarEnemyDetails);
            // The player returns to the opponent's profile, which still has the former team.
            SceneManager.Instance.NavigationStack.Select(static record => record.Model).OfType<PlayerProfileSceneModel>().LastOrDefault()?.Refresh();
        }
        ErrorPopup.ShowAlertOne($"{LocalizedButtonStrings.ERROR}", error.ErrorDetails, OkText, callback ?? (static _ => SceneManager.Instance.PopScene()));
    }
}
