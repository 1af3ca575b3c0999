using System.Collections;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Prepares a new test account in its first battle, claims its presents, and wins the battle.
/// </summary>
public sealed class DebugBattleSkip : Component
{
    private const string Claiming = "DEBUG CLAIMING";

    private Routine? _setup;

    /// <param name="debugButton">Hidden, since the setup runs once.</param>
    public void StartQuickSetup(SceneObject debugButton, Battle battle, Machine stateMachine)
    {
        if (_setup is not null) return;
        debugButton.Active = false;
        _setup = StartRoutine(SetUpAndWin(battle, stateMachine));
    }

    private static IEnumerator SetUpAndWin(Battle battle, Machine stateMachine)
    {
        var isDone = false;
        yield return QuickSetUp.Run(() => isDone = true);
        if (!isDone) yield break;
        yield return ClaimAll();
        battle.POWDebugCheat("Victory");
        stateMachine.Send("debugWin");
    }

    /// <summary>Also claims letters that have to be opened.</summary>
    private static IEnumerator ClaimAll()
    {
        foreach (var message in ProfileManager.Player.InboxMessages?.ToList() ?? [])
            yield return QuickSetUp.Ask(new ClaimInboxMessageRequest(message.Id), Claiming, accepted: () => Analytics.Instance.InboxClaim(message));
    }
}
