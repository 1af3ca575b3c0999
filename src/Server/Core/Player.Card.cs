using QV.Config;
using QV.Profile;

namespace QV.Server;

public sealed partial class Player
{
    /// <summary>The precision of the last activity. Storing the exact time would cost a write per request.</summary>
    private static readonly TimeSpan ActivityStep = TimeSpan.FromMinutes(1);

    /// <summary>The player's public card, as others see it. <see cref="GameState.FindCard"/> returns it without loading the player.</summary>
    public SocialBasicInfo Card => CardOf(Game.LastActivityOf(Id, _lastActivity));

    /// <summary>When the player last sent a request, to the minute.</summary>
    public DateTime LastActivity => _lastActivity;

    /// <summary>Remembers that the player is active now.</summary>
    public void Touch() => Touch(Game.Now);

    internal void Touch(DateTime time)
    {
        // The stored time is later if the machine's clock was ahead.
        if (time - _lastActivity >= ActivityStep || _lastActivity > Game.Now) _lastActivity = time.AddTicks(-(time.Ticks % TimeSpan.TicksPerSecond));
    }

    /// <summary>Lets the player seem absent since then, until the next request.</summary>
    internal void PretendAbsence(DateTime since) => _lastActivity = since;

    private SocialBasicInfo CardOf(DateTimeUTC lastActivity)
    {
        var leader = Profile.LeaderHeroId is { } id && Heroes.TryGetValue(id, out var chosen) ? chosen : Heroes.Values.FirstOrDefault();
        var card = new SocialBasicInfo(Id, Name, lastActivity, (int)AmountOf(Game.Config.Settings.XpCurrencyId), Stats.Level,
            leader?.Xp ?? 0, leader?.Level ?? 0, leader?.ConfigHeroId ?? "", leader?.AwakeningLevel ?? 0);
        if (leader?.Skin is { } skin) card.LeaderSkinId = skin;
        if (Profile.GuildBasicInfo is { } guild) card.GuildBasicInfo = guild;
        if (Profile.Bio is { } bio) card.InvitationType = bio.InvitationType;
        return card;
    }
}
