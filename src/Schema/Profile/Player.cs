namespace QV.Profile;

public partial class Player
{
    /// <summary>How many members an update brings. The tags of the social poll change with every answer and don't count.</summary>
    public int DeltaSize => Enumerable.Range(0, Shape.Fields.Count).Count(IsRaised) - (IsSetSocialPollTags ? 1 : 0);

    public bool InGuild => GuildInfo is not null && GuildBasicInfo is not null;

    /// <summary>Also for the word that stands in an empty slot of a team.</summary>
    public static bool IsStringValueEmpty(string? text) => string.IsNullOrEmpty(text) || text == ProfileConstants.EmptyString;
}
