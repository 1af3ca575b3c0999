using System.Collections;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.Debug;
using QV.Wire;
using Vantorial.Engine;
using Record = QV.Wire.Record;

namespace QV;

/// <summary>
/// Prepares a new test account in its first battle: with currencies, presents, a high rank, and without the tutorial and the
/// first quests. Then it wins the battle.
/// </summary>
public sealed class DebugBattleSkip : Component
{
    private const int Gold = 10, Gems = 100_000, Ranks = 100;

    private const string Gift = "from_marlow", Claiming = "DEBUG CLAIMING";

    private static readonly string[] IntroQuests = ["first_light", "four_lamps"];

    private Routine? _setup;

    /// <param name="debugButton">Hidden, since the setup runs once.</param>
    public void StartQuickSetup(SceneObject debugButton, Battle battle, Machine stateMachine)
    {
        if (_setup is not null) return;
        debugButton.Active = false;
        _setup = StartRoutine(QuickSetUp(battle, stateMachine));
    }

    private static IEnumerator QuickSetUp(Battle battle, Machine stateMachine)
    {
        var settings = ConfigManager.Data.Settings;
        yield return Ask(new GiveCurrencyRequest(settings.GoldCurrencyId, Gold));
        yield return Ask(new GiveInboxGiftRequest(Gift));
        yield return Ask(new LevelUpRequest { NumberOfLevels = Ranks });
        yield return Ask(new ClearAllTutorialStatesRequest());
        foreach (var quest in IntroQuests) yield return Ask(new SetQuestCompletedRequest(quest));
        yield return Ask(new GiveCurrencyRequest(settings.HardCurrencyId, Gems));
        yield return ClaimAll();
        battle.POWDebugCheat("Victory");
        stateMachine.Send("debugWin");
    }

    /// <summary>Also claims letters that have to be opened.</summary>
    private static IEnumerator ClaimAll()
    {
        foreach (var message in ProfileManager.Player!.InboxMessages?.ToList() ?? [])
        {
            yield return Ask(new ClaimInboxMessageRequest(message.Id), Claiming);
            Analytics.Instance.InboxClaim(message);
        }
    }

    private static IEnumerator Ask<T>(IRequest<T> request, string text = "") where T : Record, new()
    {
        var spinner = ChromeManager.Instance.RequestSpinner(0, text);
        try { yield return ThriftServer.Instance.Send(request); }
        finally { ChromeManager.Instance.SpinnerDone(spinner); }
    }
}
