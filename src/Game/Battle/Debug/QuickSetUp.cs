using System.Collections;
using QV.Protocol.Debug;
using QV.Wire;
using Record = QV.Wire.Record;

namespace QV;

/// <summary>Prepares a new test account: with currencies, presents, a high rank, and without the tutorial and the first quests.</summary>
public static class QuickSetUp
{
    private const int Gold = 10, Gems = 100_000, Ranks = 100;

    private const string Gift = "from_marlow";

    private static readonly string[] IntroQuests = ["first_light", "four_lamps"];

    /// <param name="done">Called at the end, unless the server isn't for developers.</param>
    public static IEnumerator Run(Action? done = null)
    {
        var (settings, isAllowed) = (ConfigManager.Data.Settings, false);
        yield return Ask(new GiveCurrencyRequest(settings.GoldCurrencyId, Gold), accepted: () => isAllowed = true);
        // Each further request would show the same message.
        if (!isAllowed) yield break;
        yield return Ask(new GiveInboxGiftRequest(Gift));
        yield return Ask(new LevelUpRequest { NumberOfLevels = Ranks });
        yield return Ask(new ClearAllTutorialStatesRequest());
        // Quests that the player has already completed can't be completed again.
        foreach (var quest in IntroQuests)
            if (ProfileManager.Player.Quests?.GetValueOrDefault(quest) is { Status: Profile.QuestStatus.Active })
                yield return Ask(new SetQuestCompletedRequest(quest));
        yield return Ask(new GiveCurrencyRequest(settings.HardCurrencyId, Gems));
        done?.Invoke();
    }

    /// <summary>Sends a request behind the spinner.</summary>
    public static IEnumerator Ask<T>(IRequest<T> request, string text = "", Action? accepted = null) where T : Record, new()
    {
        var spinner = ChromeManager.Instance.RequestSpinner(0, text);
        try
        {
            var response = ThriftServer.Instance.Send(request);
            yield return response;
            if (response.Payload is not null) accepted?.Invoke();
        }
        finally { ChromeManager.Instance.SpinnerDone(spinner); }
    }
}
