using QV.Config;

namespace QV.Profile;

/// <summary>
/// A player's profile. The signed-in player has one for the whole session; others are for viewing other players, or
/// contain updates.
/// </summary>
public partial class Player
{
    private Data? _data;

    public bool InGuild => GuildInfo is not null && GuildBasicInfo is not null;

    /// <summary>The number of members that an update contains, without the social poll tags, which change with every response.</summary>
    public int DeltaSize
    {
        get
        {
            var size = IsSetSocialPollTags ? -1 : 0;
            for (var i = 0; i < Shape.Fields.Count; i++)
                if (IsRaised(i)) size++;
            return size;
        }
    }

    /// <summary>The language of the player's game. Only the server sets it: the game itself has it in its <see cref="DataContext"/>.</summary>
    public string? Language { get; set; }

    /// <summary>The version of the player's game. The server only knows it while it serves that player, and otherwise uses its own.</summary>
    public Version ClientVersion { get; set; } = GameVersion.Short;

    /// <summary>Whether an auto-dust result has not been shown yet. The screen that shows it resets this.</summary>
    public bool HasPendingAutoDustToShow { get; set; }

    /// <summary>Offers that the player has seen but that were not reported to the server yet.</summary>
    public HashSet<string> PendingOffersSeen { get; } = [];

    /// <summary>The time at which the server last counted the purchases of offers. Later restocks are not included yet.</summary>
    public DateTime OffersUpdatedTimestamp { get; private set; } = DateTime.UnixEpoch;

    private Data Data => _data ?? throw new InvalidOperationException("this profile has not been set up");

    private DataContext Context => _data?.Context ?? DataContext.Default;

    /// <summary>The signed-in player, even if this is another player's profile.</summary>
    private Player Live => Context.Player ?? this;

    /// <summary>Also true for the placeholder in empty team slots.</summary>
    public static bool IsStringValueEmpty(string? text) => string.IsNullOrEmpty(text) || text == ProfileConstants.EmptyString;

    /// <param name="at">The time of the count; now if there is none.</param>
    public void OffersUpdated(bool forceUpdate, DateTime? at = null)
    {
        if (forceUpdate || OffersUpdatedTimestamp == DateTime.UnixEpoch) OffersUpdatedTimestamp = at ?? Context.Now;
    }
}
