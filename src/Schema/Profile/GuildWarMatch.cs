namespace QV.Profile;

public partial class GuildWarMatch
{
    public enum Side { Ours, Theirs }
}
