using QV.Config;

namespace QV.Profile;

/// <summary>
/// All that the game knows of a player. The one who plays has one that lives as long as the account is signed in; others
/// are looked at, or carry what has changed.
/// </summary>
public partial class Player
{
    private Data? _data;

    public bool InGuild => GuildInfo is not null && GuildBasicInfo is not null;

    /// <summary>How many members an update brings. The tags of the social poll change with every answer and don't count.</summary>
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

    /// <summary>A result of dust that the player hasn't been shown yet; who shows it clears it.</summary>
    public bool HasPendingAutoDustToShow { get; set; }

    /// <summary>Offers that the player has seen, and the server hasn't heard of.</summary>
    public HashSet<string> PendingOffersSeen { get; } = [];

    /// <summary>When offers were last bought; stores fill their shelves again after it.</summary>
    public DateTime OffersUpdatedTimestamp { get; private set; } = DateTime.UnixEpoch;

    private Data Data => _data ?? throw new InvalidOperationException("this profile has not been set up");

    private Circumstances Circumstances => _data?.Circumstances ?? Circumstances.Default;

    /// <summary>The one who plays, whoever is looked at.</summary>
    private Player Live => Circumstances.Player ?? this;

    /// <summary>Also for the word that stands in an empty slot of a team.</summary>
    public static bool IsStringValueEmpty(string? text) => string.IsNullOrEmpty(text) || text == ProfileConstants.EmptyString;

    public void OffersUpdated(bool forceUpdate)
    {
        if (forceUpdate || OffersUpdatedTimestamp == DateTime.UnixEpoch) OffersUpdatedTimestamp = Circumstances.Now;
    }
}
