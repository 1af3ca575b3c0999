using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>The statistics of a player, one on each line.</summary>
public sealed class ProfileStatsView : Component, IStaticLocalizer
{
    private static readonly LocalizedString
        PROFILE_STATS_ONLINE = LocalizedString.Create("PROFILE_STATS_ONLINE", "Last Online"),
        PROFILE_STATS_DAYSONLINE = LocalizedString.Create("PROFILE_STATS_DAYSONLINE", "Consecutive Days Online"),
        PROFILE_STATS_CREATEDAGE = LocalizedString.Create("PROFILE_STATS_CREATEDAGE", "Days in Game"),
        PROFILE_STATS_GIFTS = LocalizedString.Create("PROFILE_STATS_GIFTS", "Gifts Sent"),
        PROFILE_STATS_CAMPAIGN_STARS_FORMAT = LocalizedString.Create("PROFILE_STATS_CAMPAIGN_STARS_FORMAT", "{0} Stars");

    private readonly List<SceneObject> _lines = [];
    private bool _isOwn;

    [Set] public required ObjectTemplate StatLinePrefab { get; init; }
    [Set] public required SceneObject Container { get; init; }

    private static Data Data => ConfigManager.Data;

    public void Setup(Player player)
    {
        Reset();
        _isOwn = ProfileManager.IsYou(player);
        var (info, stats) = (player.BasicInfo!, player.Stats);
        // The own profile has the time of the sign-in, which may be hours ago.
        var activity = _isOwn ? DateTimeUTC.FromDateTime(ServerTimeManager.Instance.GetUTC()) : info.LastActivity;
        Add($"{PROFILE_STATS_ONLINE}", activity.DateUnitSinceNow());
        Add($"{PROFILE_STATS_DAYSONLINE}", Number(stats?.ConsecutiveDaysOnline ?? 0));
        if (info.Created is { } created) Add($"{PROFILE_STATS_CREATEDAGE}", Number(DaysSince(created.ToDateTime())));
        Add($"{PROFILE_STATS_GIFTS}", Number(stats?.GiftsSent ?? 0));
        foreach (var world in Data.Settings.ProfileCampaignStarsWorldIds ?? []) AddStars(world, player);
    }

    public void Reset()
    {
        foreach (var line in _lines) line.Destroy();
        _lines.Clear();
        _isOwn = false;
    }

    protected override void OnEnabled() => ProfileManager.Instance.Updated += OnProfileUpdated;

    protected override void OnDisabled() => ProfileManager.Instance.Updated -= OnProfileUpdated;

    /// <summary>The next day can begin while the own profile is open.</summary>
    private void OnProfileUpdated(Player changes)
    {
        if (_isOwn && changes.IsSet(nameof(changes.Stats))) Setup(ProfileManager.Player);
    }

    private void AddStars(string worldId, Player player)
    {
        var regions = Data.WorldRegionIdsLookup[worldId].RegionIds.ConvertAll(static id => Data.Regions[id]);
        Add(PROFILE_STATS_CAMPAIGN_STARS_FORMAT.Format(Data.Worlds[worldId].Display),
            Util.Format("{0:N0}/{1:N0}", regions.Sum(region => region.StarCount(player)), regions.Sum(static region => region.MaxStars)));
    }

    private void Add(string label, string value)
    {
        var line = StatLinePrefab.Make(Container);
        var script = line.Need<StatLineScript>();
        (script.Label.Text, script.Text.Text) = (label, value);
        _lines.Add(line);
    }

    /// <summary>Not negative, even if the clock was ahead when the account was created.</summary>
    private static double DaysSince(DateTime time) => Math.Max(0, (ServerTimeManager.Instance.GetUTC() - time).TotalDays);

    private static string Number(double value) => Util.Format("{0:N0}", value);
}
