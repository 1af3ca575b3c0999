using QV.Profile;

namespace QV;

/// <summary>The player's friends, requests for friendship, and a search for new friends.</summary>
[Place("FriendManagement")]
public sealed class FriendManagementModel() : InboxPlaceModel(Scene.FriendManagement, InboxSegmentedBar.Friends)
{
    /// <summary>Whether friends have a button that leads to their removal.</summary>
    public bool EditMode { get; set; }

    /// <summary>Whether to keep the settings below, since the player returns from a profile.</summary>
    public bool KeepSortSpecOnDismiss { get; set; }

    // The player's sort and filter settings.
    public CardFilterSpec? FriendsSorter { get; set; }
    public CardFilterSpec? RequestsSorter { get; set; }

    /// <summary>Creates settings for the leaders of other players. By default, whoever was online last comes first.</summary>
    /// <param name="former">The settings to take over.</param>
    internal static CardFilterSpec SorterFor(IEnumerable<SocialBasicInfo> players, CardFilterSpec? former)
    {
        var spec = CardFilterManager.NewPlayerFilter([.. players.Select(static player => player.GetProfileHero(ConfigManager.Data))]);
        if (former is not null) spec.CopySettings(former);
        return spec;
    }
}
