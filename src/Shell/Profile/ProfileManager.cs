using System.Text;
using QV.Profile;
using QV.Wire;
using Vantorial.Engine;

namespace QV;

/// <summary>Owns the live profile, which only changes with updates from the server.</summary>
public sealed partial class ProfileManager : Singleton<ProfileManager>, IUpdate
{
    /// <summary>All members except the chat, which has its own updates, and unused ones.</summary>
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

    /// <summary>Null until the first sign-in has completed: whatever can run earlier has to ask. Replaced if the account changes.</summary>
    public static Player Player => Instance._player!;

    /// <summary>Whether the profile is the signed-in player's own. Some views show other players too.</summary>
    public static bool IsYou(Player player) => player.BasicInfo?.GamerId == Player?.BasicInfo?.GamerId;

    public static long PlayerRevision => Player?.BasicInfo?.Revision ?? -1;

    public CraftingCache CraftingCache { get; } = new();

    /// <summary>
    /// Raised with an update after the profile is linked with the configuration again. The members that are set in
    /// the update are the changed ones.
    /// </summary>
    public event Action<Player>? Updated;

    /// <summary>Deactivates the subscription when it ends. The server reports that only in its next response.</summary>
    public void Update()
    {
        if (_player?.VipInfo is not { Active: true, EndTime: { } end } vip || end.ToDateTime() > ServerTimeManager.Instance.GetUTC()) return;
        vip.Active = false;
        PollingManager.Instance.ForcePollAll();
    }

    /// <summary>Replaces the player's members with those that are set in the update.</summary>
    /// <returns>The number of replaced members. Views are out of date unless it is 0.</returns>
    public int ApplyUpdate(Player delta)
    {
        var size = delta.DeltaSize;
        // Another account starts with an empty profile, so that no old data remains.
        var isNew = _player is null || (delta.BasicInfo is { } now && _player.BasicInfo is { } last && now.GamerId != last.GamerId);
        if (isNew) (_player, _changes) = (new Player(), new());
        var player = _player!;
        Merge(delta, player);
        // Most polls contain no changes, so the links stay valid.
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

    /// <summary>
    /// Links a profile with the configuration. Screens also call it for the profiles of other players.
    /// </summary>
    public void SetupProfile(Config.Data data, Player player)
    {
        player.Setup(data);
        if (player.HasAutoDustToShow) player.HasPendingAutoDustToShow = true;
    }

    /// <summary>Writes a profile to a file for developers, without the token of the account.</summary>
    /// <returns>The path of the file.</returns>
    public static string WriteProfileJson(Player player)
    {
        using var json = new DumpProtocol();
        player.Write(json);
        var file = Path.Combine(Directory.CreateDirectory(Path.Combine(Path.GetTempPath(), "vantorial")).FullName, "local-profile.txt");
        File.WriteAllText(file, "\n\nData: " + Encoding.UTF8.GetString(json.Written));
        return file;
    }

    private static void Merge(Player delta, Player player)
    {
        foreach (var member in Merged)
            if (delta.IsSet(member)) player[member] = delta[member];
        // Applies only to this response.
        player.HasAutoDustToShow = delta.HasAutoDustToShow;
        if (player.GuildBasicInfo?.GuildId == ProfileConstants.NoGuild) player.GuildBasicInfo = null;
        if (player.GuildInfo?.GuildId == ProfileConstants.NoGuild) player.GuildInfo = null;
        if (delta.TestBuckets is { } buckets) ConfigManager.Instance.UpdateTestBuckets(buckets);
    }

    private sealed class DumpProtocol : TSimpleJSONProtocol
    {
        public override void WriteSecret(string value) => WriteString("");
    }
}
