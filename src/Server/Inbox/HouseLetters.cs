namespace QV.Server;

/// <summary>Sends the letters that every player gets once: a few in the first half hour, then at most one a day.</summary>
internal static class HouseLetters
{
    private const int FirstLetters = 3;

    private static readonly TimeSpan FirstPause = TimeSpan.FromMinutes(2), Pause = TimeSpan.FromMinutes(8);

    /// <summary>Sends the first letter whose condition holds, if it is time for one.</summary>
    public static void SendHouseLetter(this Player player)
    {
        var (game, notes) = (player.Game, player.Notes);
        if (!IsTime(player)) return;
        foreach (var (id, letter) in game.Rules.Letters)
        {
            if (letter.Condition is null || notes.HouseLetters.Contains(id) || !player.Allows(letter.Condition)) continue;
            player.SendLetter(id);
            notes.HouseLetters.Add(id);
            notes.LastHouseLetter = game.UnixSeconds;
            return;
        }
    }

    private static bool IsTime(Player player)
    {
        var (now, notes) = (player.Game.Now, player.Notes);
        if (!notes.IsSetLastHouseLetter) return player.Profile.BasicInfo?.Created is not { } created || now - created.ToDateTime() >= FirstPause;
        var last = DateTimeOffset.FromUnixTimeSeconds(notes.LastHouseLetter).UtcDateTime;
        // The clock may have been ahead.
        return last > now || (notes.HouseLetters.Count < FirstLetters ? now - last >= Pause : now.Date > last.Date);
    }
}
