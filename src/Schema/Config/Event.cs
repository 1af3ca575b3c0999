namespace QV.Config;

public partial class Event
{
    /// <summary>After one recap and before the next preview it is <see cref="After"/>; <see cref="None"/> is no boundary at all.</summary>
    public enum Phase { Before, Preview, Main, Recap, After, None }
}
