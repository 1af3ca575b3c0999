using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Keeps the text about a player's last activity up to date while its page is open.</summary>
public sealed class ActivityText : Component, IUpdate
{
    /// <summary>The smallest unit of the texts.</summary>
    private static readonly TimeSpan Interval = TimeSpan.FromMinutes(1);

    private SocialBasicInfo? _player;
    private Action<SocialBasicInfo>? _show;
    private DateTime _shown;
    private long _revision;

    /// <param name="show">Writes the text. It gets newer records of friends and guild mates.</param>
    public void Setup(SocialBasicInfo player, Action<SocialBasicInfo> show)
    {
        (_player, _show) = (player, show);
        Show(player);
    }

    public void Update()
    {
        if (_player is null) return;
        if (_revision != ProfileManager.PlayerRevision || (ServerTimeManager.Instance.GetUTC() - _shown).Duration() >= Interval) Show(_player);
    }

    private void Show(SocialBasicInfo player)
    {
        (_revision, _shown) = (ProfileManager.PlayerRevision, ServerTimeManager.Instance.GetUTC());
        var (friends, mates) = (ProfileManager.Player?.Friends, ProfileManager.Player?.GuildMembers);
        foreach (var known in new[] { friends?.GetValueOrDefault(player.GamerId), mates?.Find(mate => mate.GamerId == player.GamerId) })
            if (known?.LastActivity.CompareTo(player.LastActivity) > 0) player = known;
        _player = player;
        _show!(player);
    }
}
