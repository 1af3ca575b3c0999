using QV.Profile;

namespace QV;

/// <summary>Owns the one live profile, and is the only one to change it: with what the server sends.</summary>
public sealed partial class ProfileManager : Singleton<ProfileManager>
{
    /// <summary>All but the chat, which grows by itself, and what nobody reads any more.</summary>
    private static readonly string[] Merged =
    [
        .. Player.StaticShape.Fields.Select(field => field.Member).Except(
        [
            nameof(Player.GuildChatMessages), nameof(Player.GuildChatMessagesIncremental), nameof(Player.HasAutoDustToShow), nameof(Player.GachaSpins),
            nameof(Player.PvpActivityInfosDeprecated), nameof(Player.PvpRevengeInfosDeprecated), nameof(Player.PvpDefenderTeamInfoDeprecated),
        ]),
    ];

    private Player? _player;
    private ProfileChanges _changes = new();
    private int _configRev;

    /// <summary>None before the first sign-in has been answered. Another account has another one.</summary>
    public static Player? Player => Instance._player;

    public static long PlayerRevision => Player?.BasicInfo?.Revision ?? -1;

    public CraftingCache CraftingCache { get; } = new();

    /// <summary>
    /// Raised with an update as soon as the profile is joined with the configuration again. The members of the update tell
    /// what is new.
    /// </summary>
    public event Action<Player>? Updated;

    /// <summary>Members that are there replace the player's whole; others stay as they are.</summary>
    /// <returns>How many there were, which tells whether views are out of date.</returns>
    public int ApplyUpdate(Player delta)
    {
        var size = delta.DeltaSize;
        // Where an update is silent, nothing of another account may shine through.
        var isNew = _player is null || (delta.BasicInfo is { } now && _player.BasicInfo is { } last && now.GamerId != last.GamerId);
        if (isNew) (_player, _changes) = (new Player(), new());
        var player = _player!;
        Merge(delta, player);
        // Most polls bring nothing, and leave everything as it was joined.
        if (ConfigManager.Data is not { } data || (size == 0 && _configRev == ConfigManager.Rev)) return size;

        _configRev = ConfigManager.Rev;
        CraftingCache.Clear();
        SetupProfile(data, player);
        if (delta.CardOffersPurchased is not null || delta.GachaOffersPurchased is not null) player.OffersUpdated(forceUpdate: true);
        if (delta.SeenOfferIds is { } seen) player.PendingOffersSeen.ExceptWith(seen);
        player.UpdateGuildChatMessages(delta);
        Updated?.Invoke(delta);
        _changes.Report(player);
        if (isNew) player.SetLastToastedXp();
        return size;
    }

    /// <summary>Joins a profile with the configuration. Screens do it with the profiles of others.</summary>
    public void SetupProfile(Config.Data data, Player player)
    {
        player.Setup(data);
        if (player.HasAutoDustToShow) player.HasPendingAutoDustToShow = true;
    }

    private static void Merge(Player delta, Player player)
    {
        foreach (var member in Merged)
            if (delta.IsSet(member)) player[member] = delta[member];
        // It tells of one answer alone.
        player.HasAutoDustToShow = delta.HasAutoDustToShow;
        if (player.GuildBasicInfo?.GuildId == ProfileConstants.NoGuild) player.GuildBasicInfo = null;
        if (player.GuildInfo?.GuildId == ProfileConstants.NoGuild) player.GuildInfo = null;
        if (delta.TestBuckets is { } buckets) ConfigManager.Instance.UpdateTestBuckets(buckets);
    }
}
