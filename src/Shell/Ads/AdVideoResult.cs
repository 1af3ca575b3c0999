namespace QV;

public enum AdVideoResult
{
    NotShown,

    /// <summary>The player has closed the video early, and gets nothing.</summary>
    Skipped,

    Rewarded,
}
