using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>A player who wants to become a friend.</summary>
public sealed class FriendRequestsHeroCard : PlayerCard
{
    [Set] public required DarkenButton Button { get; init; }
    [Set] public required DarkenButton AcceptButton { get; init; }
    [Set] public required DarkenButton RejectButton { get; init; }

    public SocialBasicInfo? Player { get; private set; }

    public bool CanAnswer { set => AcceptButton.Disabled = RejectButton.Disabled = !value; }

    public void Setup(SocialBasicInfo inviter, bool canAnswer)
    {
        (Player, CanAnswer) = (inviter, canAnswer);
        Show(inviter, inviter.DisplayWithTag);
    }
}
