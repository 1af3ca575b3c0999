namespace QV;

/// <summary>The player's experience grows before his eyes.</summary>
public sealed class XpToastInfo : ToastInfo
{
    public required int XpGained { get; init; }
}
