namespace QV.Server;

internal static class PopupMessages
{
    private const string WelcomeBack = "welcome_back";

    /// <summary>Lets the greeting for returning players appear again.</summary>
    public static void Greet(this Player player) => player.Notes.PopupsShown[WelcomeBack] = 0;

    /// <summary>Updates the list of messages that are hidden from the player: those in their pause, and those shown as often as allowed.</summary>
    public static void UpdateRestingMessages(this Player player)
    {
        var (config, notes) = (player.Game.Config.PopupMessages, player.Notes);
        // The greeting counts as shown until the player has been away for long.
        notes.PopupsShown.TryAdd(WelcomeBack, 1);
        List<string> resting = [.. from shown in notes.PopupsShown
                                   where config.TryGetValue(shown.Key, out var message)
                                       && ((message.MaxShown > 0 && shown.Value >= message.MaxShown)
                                           || notes.PopupsShownAt.GetValueOrDefault(shown.Key) + message.RepeatSeconds > player.Game.UnixSeconds)
                                   select shown.Key];
        if (!resting.SequenceEqual(player.Profile.PopupMessagesBlacklist ?? [])) player.Profile.PopupMessagesBlacklist = resting;
    }
}
