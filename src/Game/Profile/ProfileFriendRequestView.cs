using Vantorial.Engine;

namespace QV;

/// <summary>The strip at the lower edge of a profile that was opened from a request.</summary>
public sealed class ProfileFriendRequestView : Component
{
    [Set] public required DarkenButton AcceptButton { get; init; }
    [Set] public required DarkenButton RejectButton { get; init; }
    [Set] public required Label HeaderText { get; init; }
}
