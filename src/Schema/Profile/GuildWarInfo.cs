using QV.Config;

namespace QV.Profile;

public partial class GuildWarInfo
{
    private Data? _data;

    /// <summary>Null if the configuration no longer has the activity.</summary>
    public GuildWarActivity? ConfigActivity => _data?.GuildWarActivities.GetValueOrDefault(ActivityId);

    /// <summary>What the player knows about the season before this one, or null.</summary>
    public GuildWarInfo? PreviousGuildWarInfo => ConfigActivity?.PreviousGuildWarActivity?.GuildWarInfo;

    /// <summary>What the player knows about the season after this one, or null.</summary>
    public GuildWarInfo? NextGuildWarInfo => ConfigActivity?.NextGuildWarActivity?.GuildWarInfo;

    public void Setup(Data data) => _data = data;
}
