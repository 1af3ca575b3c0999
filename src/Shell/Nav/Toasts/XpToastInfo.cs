namespace QV;

/// <summary>A toast that animates the player's gain in experience.</summary>
public sealed class XpToastInfo : ToastInfo
{
    public required int XpGained { get; init; }
}
