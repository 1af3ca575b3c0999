namespace QV.Server;

internal static class PopupMessages
{
    /// <summary>Keeps the list of messages that the player is not to see now: those that rest, and those that came often enough.</summary>
    public static void RestMessages(this Player player)
    {
        var (config, notes) = (player.Realm.Config.PopupMessages, player.Notes);
        List<string> resting = [.. from shown in notes.PopupsShown
                                   where config.TryGetValue(shown.Key, out var message)
                                       && ((message.MaxShown > 0 && shown.Value >= message.MaxShown) || notes.PopupsShownAt.GetValueOrDefault(shown.Key) + message.RepeatSeconds > player.Realm.Seconds)
                                   select shown.Key];
        if (!resting.SequenceEqual(player.Profile.PopupMessagesBlacklist ?? [])) player.Profile.PopupMessagesBlacklist = resting;
    }
}
