namespace QV.Config;

public partial class GuildWarActivity : IPvpActivity, IConfigSetup
{
    /// <summary>How many members a guild needs for a match.</summary>
    public const int SmallestGuild = 5;

    private Data? _data;

    /// <summary>The season before this one, or null.</summary>
    public GuildWarActivity? PreviousGuildWarActivity { get; private set; }

    /// <summary>The season after this one, or null.</summary>
    public GuildWarActivity? NextGuildWarActivity { get; private set; }

    /// <summary>What the signed-in player knows about the season. Null without a guild.</summary>
    public Profile.GuildWarInfo? GuildWarInfo => _data?.Context.Player?.GuildWars?.GetValueOrDefault(GuildWarActivityId);

    public void Setup(Data data)
    {
        _data = data;
        PreviousGuildWarActivity = data.GuildWarActivities.GetValueOrDefault(PreviousGuildWarActivityId ?? "");
        if (PreviousGuildWarActivity is not null) PreviousGuildWarActivity.NextGuildWarActivity = this;
    }
}
